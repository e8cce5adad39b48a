// Draws what a player would see after some keys and some time:
//   look level=1 ticks=90 keys=right:30,right+space:5 out.png
//   look map=house-03 view=map house.png
//   look level=1 keys=right:60 strip=12 every=3 size=480x360 walk.png
// Also: language=German seed=5 difficulty=2 click=800/400 (held to the end) menu=settings (a screen instead of a level;
// with level=2 over it, and then keys work in it),
// at=24/30 (the cell where he stands) activate=1 (what happens when he steps on that mark),
// as=phone or as=tablet, items=apple+hoe or items=all (what he has besides), story=axe (somebody tells it),
// and what the program itself knows: seedsoil=apple-seed nohud=true

#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/map/cells.h"
#include "engine/shell.h"
#include "heart/tillwick.h"
#include "junk/things.h"
#include "junk/tree.h"
#include "menus/languages.h"
#include "menus/menus.h"
#include "platform/image.h"
#include "platform/render.h"
#include "play.h"

#include <fmt/core.h>

#include <cstring>
#include <map>
#include <memory>
#include <sstream>

static std::map<std::string, std::string> arguments;

static std::string Argument(const std::string &name, const std::string &otherwise)
{
	auto found = arguments.find(name);
	return found == arguments.end() ? otherwise : found->second;
}
static int Number(const std::string &name, int otherwise)
{
	return std::stoi(Argument(name, std::to_string(otherwise)));
}

static Vec Pair(const std::string &text, char between)
{
	return {std::stoi(text), std::stoi(text.substr(text.find(between) + 1))};
}

// Moves the world's camera back until the whole map is in view, with every plant on it and nothing before it.
static void ShowMap()
{
	const auto &edge = Map::boundaries;
	HUD::visible = Engine::story_layer.base->visible = Engine::flash_layer.base->visible = false;
	Engine::visible_world_left_x = edge.x_left;
	Engine::visible_world_right_x = edge.x_right;
	Engine::visible_world_top_y = edge.y_top;
	Engine::visible_world_bottom_y = edge.y_bottom;
	Director::StepBackgrounds();
	for(tree &each : Things::All<tree>())
		each.step();

	PropRef camera = Engine::sprite_layer.camera;
	const Vec size(edge.x_right - edge.x_left, edge.y_top - edge.y_bottom), view = Engine::sprite_layer.viewport->units;
	const double scale = 1.03 * std::max(size.x / view.x, size.y / view.y);
	camera->location = {(edge.x_left + edge.x_right) / 2, (edge.y_top + edge.y_bottom) / 2};
	camera->rotation = 0;
	camera->scale = {scale, scale};
}

static Image Picture()
{
	if(Argument("view", "player") == "map")
		ShowMap();
	Image picture;
	Render::GrabNext([&](const Image &drawn) { picture = drawn; });
	Shell::Draw();
	return picture;
}

static void Paste(Image &sheet, const Image &picture, int left)
{
	for(int y = 0; y < picture.height; ++y)
		std::memcpy(&sheet.pixels[4 * (std::size_t(y) * sheet.width + left)],
			&picture.pixels[4 * std::size_t(y) * picture.width], 4 * std::size_t(picture.width));
}

int main(int count, char **words)
{
	std::string out = "look.png";
	for(int i = 1; i < count; ++i)
		if(const std::string word = words[i]; word.find('=') != word.npos)
			arguments[word.substr(0, word.find('='))] = word.substr(word.find('=') + 1);
		else
			out = word;
	if(out[0] != '/')
		out = std::string(get_current_dir_name()) + "/" + out;

	StartProgram(Pair(Argument("size", "1920x1080"), 'x'));
	Languages.PickLanguage(Argument("language", "English"));
	Game::args.insert(arguments.begin(), arguments.end());
	if(const std::string device = Argument("as", "desktop"); device != "desktop")
	{
		Game::mobile = Game::pretendTouch = true;
		Game::phone = device == "phone";
		Game::desktop = Game::no_touch = false;
		HUD::Init();
	}
	std::unique_ptr<Play> game;
	const int seed = Number("seed", 5), difficulty = Number("difficulty", 2);
	if(arguments.contains("menu") && !arguments.contains("level"))
		Menus::Show(arguments["menu"]);
	else if(arguments.contains("map"))
		game = std::make_unique<Play>(arguments["map"], seed, difficulty);
	else
		game = std::make_unique<Play>(Number("level", 1), seed, difficulty);
	if(game && arguments.contains("menu"))
	{
		Engine::Pause();
		Menus::Show(arguments["menu"]);
	}

	if(arguments.contains("at"))
	{
		const Vec cell = Pair(arguments["at"], '/');
		Tillwick.Warp(Map::GridToIsoStaggerPoint({int(cell.x), int(cell.y)}));
		game->Ticks(2);
	}
	std::istringstream items(Argument("items", ""));
	for(std::string kind; std::getline(items, kind, '+');)
		kind == "all" ? Tillwick.GiveAllItems() : void(Tillwick.NewItem(kind, 10));
	if(arguments.contains("story"))
	{
		Director::StopStories();
		Director::ClearToldStories();
		Director::AddStory(arguments["story"]);
	}
	if(arguments.contains("activate"))
		Director::Activate(Number("activate", 1));

	// The last frames of a strip show the last moments of the keys.
	const int strip = Number("strip", 1), every = Number("every", 3);
	std::vector<Image> pictures;
	int left = 0;
	std::istringstream keys(Argument("keys", ""));
	std::vector<std::pair<std::string, int>> held;
	for(std::string each; std::getline(keys, each, ',');)
	{
		const std::size_t colon = each.find(':');
		held.emplace_back(each.substr(0, colon), colon == each.npos ? 1 : std::stoi(each.substr(colon + 1)));
		left += held.back().second;
	}
	held.emplace_back("", Number("ticks", left ? 1 : 30));
	left += held.back().second;
	auto tick = [&] {
		for(int i = 0; i < 2; ++i)
			Shell::Step();
		if(--left % every == 0 && left / every < strip)
			pictures.push_back(Picture());
	};
	auto press = [&](const std::string &names, bool pressed) {
		std::istringstream each(names);
		for(std::string name; std::getline(each, name, '+');)
			game->Key(name, pressed);
	};
	if(arguments.contains("click"))
	{
		game->Point(Pair(arguments["click"], '/'));
		game->Mouse(true);
	}
	for(const auto &[names, ticks] : held)
	{
		if(game)
			press(names, true);
		for(int i = 0; i < ticks; ++i)
			tick();
		if(game)
			press(names, false);
	}

	Image sheet(pictures[0].width * int(pictures.size()), pictures[0].height);
	for(std::size_t i = 0; i < pictures.size(); ++i)
		Paste(sheet, pictures[i], int(i) * pictures[0].width);
	if(!WriteImage(sheet, out))
		return 1;
	fmt::print("{}: {} x {}, {} sprites in {} calls, {:.2f} ms\n", out, sheet.width, sheet.height,
		Render::costs.sprites, Render::costs.calls, Render::costs.seconds * 1000);
	return 0;
}
