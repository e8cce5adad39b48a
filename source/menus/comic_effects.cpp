// What moves over the panels of the comic book.

#include "engine/resources.h"
#include "menus/comic.h"
#include "menus/comic_panel.h"
#include "platform/chance.h"

static Resources::SpritePack pictures, effects;

void comic_book::LoadSheets()
{
	if(pictures)
		return;
	Resources::RegisterSheet("interesting-discovery/boy-glow.png", 128, 154);
	pictures = Resources::LoadSpriteLibs("art/comics/comic-all");
	effects = Resources::LoadSpriteLibs("art/comics/comic-effects-A");
}

bool comic_book::ShowThumb(const PropRef &prop, int of_page)
{
	LoadSheets();
	return pictures.Show(prop, std::string("thumbs/") + pages[std::size_t(of_page - 1)].key + ".png");
}

// Its picture lies on the panel where it was painted.
PropRef comic_book::AddOverlay(ComicPanel &panel, const std::string &picture, double above)
{
	const std::string name = std::string(pages[std::size_t(page - 1)].key) + "/" + picture;
	const PropRef prop = std::make_shared<Prop>();
	prop->parent = prop->colour_prop = panel.prop;
	prop->priority = panel.prop->priority + above;
	if(effects.Show(prop, name))
	{
		const AtlasFrame &frame = effects.frames.find(name)->second;
		const auto &[x, y, width, height] = frame.spriteColorRect;
		const auto &[whole_width, whole_height] = frame.spriteSourceSize;
		const Vec middle{x + (width - whole_width) / 2., (whole_height - height) / 2. - y};
		prop->location = middle - prop->Bounds().Centre();
	}
	else if(const auto film = Resources::quadTiles.find(name); film != Resources::quadTiles.end())
		prop->deck = film->second;
	return prop;
}

// It pulses between dark and its brightest.
void comic_book::AddGlow(ComicPanel &panel, const std::string &picture, double brightest, int speed, double grow)
{
	const PropRef prop = AddOverlay(panel, picture, 2);
	prop->colour = {0, 0, 0, 0};
	panel.effects.push_back({{prop}, speed, [=, light = Chance::Real(0, brightest), grow = grow]() mutable {
								 light += grow;
								 if(light >= brightest || light <= 0)
								 {
									 light = light <= 0 ? 0 : brightest;
									 grow = -grow;
								 }
								 prop->colour = {light, light, light, light};
							 }});
}

void comic_book::AddShake(ComicPanel &panel, const std::string &picture, int reach, int speed)
{
	const PropRef prop = AddOverlay(panel, picture, 1);
	panel.effects.push_back({{prop}, speed,
		[=, origin = prop->location] { prop->location = origin + Vec(Chance::Whole(-reach, reach), 0); }});
}

void comic_book::AddFlipbook(ComicPanel &panel, const std::string &picture, const Curve &frames)
{
	const PropRef prop = AddOverlay(panel, picture, 1);
	panel.effects.push_back({.props = {prop}, .film = clock->Animate(prop, frames)});
	panel.effects.back().film->Pause();
}

// The panel changes its picture four times, and the player cannot leave before the last.
void comic_book::AddStages(ComicPanel &panel)
{
	constexpr int SPEED = 4, LAST = 4;
	constexpr double FADE = .4;
	std::vector<PropRef> stages;
	for(int picture = 3; picture < 3 + LAST; ++picture)
		stages.push_back(AddOverlay(panel, "panel" + std::to_string(picture) + ".png", 1));
	panel.effects.push_back({.props = stages, .speed = SPEED, .withheld = true});
	panel.effects.back().update = [=, this, stage = 0, most = 7, timer = 4]() mutable {
		hold = stage < LAST;
		if(!hold)
			return;
		if(hurry)
			most = 2;
		if(++timer < most)
			return;
		timer = 0;
		const PropRef &next = stages[std::size_t(stage++)];
		next->colour = {0, 0, 0, 0};
		clock->Tint(next, {}, FADE);
		panel.prop->layer->Insert(next);
	};
}

void comic_book::AddEffects(ComicPanel &panel)
{
	pictures.Show(
		panel.prop, std::string(pages[std::size_t(page - 1)].key) + "/panel" + std::to_string(panel.number) + ".png");

	struct Glow
	{
		int page, panel;
		const char *picture;
		double brightest;
		int speed;
		double grow = .2;
	};
	static constexpr Glow glows[]{{1, 7, "panel10-glow.png", .9, 20}, {2, 6, "panel6-glow.png", .5, 10, .1},
		{2, 7, "panel7-glow.png", .9, 20}, {3, 1, "panel1-bossglow.png", .5, 15},
		{3, 1, "panel1-machineglow.png", .9, 20}, {3, 2, "panel2-bossglow.png", .5, 15},
		{3, 2, "panel2-symbolsglow.png", .9, 10}, {3, 3, "panel3-bossglow.png", .9, 15},
		{3, 3, "panel3-symbolsglow.png", .9, 10}, {3, 5, "panel5-machineglow.png", .9, 30},
		{3, 6, "panel6-bossglow.png", .9, 6}, {4, 1, "panel1-bossglow.png", 1, 12},
		{4, 7, "panel7-questionmark.png", 1, 16}};
	for(const Glow &each : glows)
		if(each.page == page && each.panel == panel.number)
			AddGlow(panel, each.picture, each.brightest, each.speed, each.grow);

	static const Curve boy = [] {
		constexpr int FRAMES = 22;
		constexpr double EACH = .125;
		Curve curve;
		for(int frame = 1; frame <= FRAMES; ++frame)
			curve.keys.push_back({(frame - 1) * EACH, frame});
		return curve;
	}();
	if(page == 1 && panel.number == 3)
		AddStages(panel);
	if(page == 2 && panel.number == 5)
		AddFlipbook(panel, "boy-glow.png", boy);
	if(page == 4 && panel.number == 1)
		AddShake(panel, "panel1-hand.png", 1, 2);
}
