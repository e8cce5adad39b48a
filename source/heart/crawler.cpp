/*
 * Builds the small ground animals by name and runs them tick by tick: a led one follows its order,
 * and a free one gets a random push, then coasts until the next.
 */
#include "heart/crawler.h"

#include "engine/engine.h"
#include "engine/map/cells.h"
#include "junk/things.h"
#include "platform/chance.h"

crawler::crawler(const std::string &name, int facing, Vec at)
{
	low = true;
	looks_left = name != "ladybug";
	walk = name == "ladybug" ? "ladybug-run" : name == "mouse" ? "mouse" : nullptr;
	const bool heavy = name == "turtle";
	Make(name, facing, at,
		{.image = name + (name == "ladybug" || heavy ? "-tiles.png" : ".png"),
			.radius = heavy ? 5. : 2.,
			.filter = GROUND,
			.mass = heavy ? 0. : 1.,
			.shadow = heavy ? 40. : 30.,
			.feet = -8});
	if(!heavy)
		prop->scale.x = 1; // not mirrored at first
	ponder = Chance::Whole(1, 40);
}

void crawler::step()
{
	constexpr double FAST = 10; // units a second; below that the picture stands still
	if(height)
		Engine::ZDimension(*this);
	Map::CalculateIsometricPriority(*this);
	Things::Float(*this, {-3, 11});
	// The clock counts only while nothing leads the animal, since Led is asked first.
	if(!Led(pace, pace) && ++ponder >= WANDER)
	{
		Wander(push ? Chance::Real(1, push) : 0, false);
		ponder = 0;
	}
	Play(Fast(type == "turtle" ? 1 : FAST) ? walk : nullptr);
}
