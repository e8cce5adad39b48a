/*
 * Shows a boss's health as a bar and a face on the hud layer; until Build has made them, Update
 * does nothing.
 */
#include "heart/boss_bar.h"

#include "engine/engine.h"
#include "engine/game.h"
#include "engine/resources.h"

void BossBar::Build(const std::string &faces, int row)
{
	if(bar)
		return;
	const double y = Game::worldHeight2 - 16 - 16 * row;
	bar = Resources::Picture(Engine::hud_layer, "status-bars.png", {.at = {0, y}, .scale = {2, 1.5}});
	face = Resources::Picture(Engine::hud_layer, faces, {.at = {-51, y}, .scale = {.5, .5}});
}

void BossBar::Update(int colour, double part, int expression)
{
	constexpr int FULL = 15;
	if(!bar)
		return;
	// Rounding up keeps a notch while any health is left: a part of .01 gives 1, hence frame
	// colour + 10.
	bar->frame = colour + 10 * std::clamp(int(std::ceil(FULL * part)), 0, FULL);
	face->frame = expression;
}

void BossBar::Remove()
{
	for(PropRef *each : {&bar, &face})
		if(*each)
			Engine::hud_layer.Remove(std::exchange(*each, nullptr));
}
