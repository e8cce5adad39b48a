// Saves a picture of what a player would see after some input and some time:
//   look level=2 ticks=90 keys=right:30,right+space:5 out.png
//   look level=2 keys=right:60 strip=12 every=3 size=480x360 walk.png
//   look map=house-03 view=map house.png
//   look menu=settings keys=down,down language=German settings.png
// keys=right:30 holds a key for 30 ticks, and right+space holds two at once. strip=12 every=3 puts twelve pictures of
// the last 36 ticks side by side. view=map shows the whole map. More options:
//   seed=5 difficulty=2 as=phone       or as=tablet
//   menu=shack level=2                 shows a screen over the level
//   click=800/400                      holds the mouse button on that pixel
//   at=24/30                           puts Tillwick on a cell of the level: column/row
//   activate=1                         does what happens when he steps on mark 1
//   items=apple+hoe equip=axe          gives him items, or items=all, and puts one into his hands
//   story=axe                          tells a story
// Most arguments of the game work as well, such as seedsoil=apple-seed or nohud=true.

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
#include <filesystem>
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

// Moves the camera back until the whole map is in view, and removes everything in front of it.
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

// Starts what was asked for: a level, a single map, or a screen.
static std::unique_ptr<Play> Begin()
{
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
	if(arguments.contains("map"))
		game = std::make_unique<Play>(arguments["map"], seed, difficulty);
	else if(arguments.contains("level") || !arguments.contains("menu"))
		game = std::make_unique<Play>(Number("level", 1), seed, difficulty);
	if(arguments.contains("menu"))
	{
		if(game)
			Engine::Pause();
		Menus::Show(arguments["menu"]);
		constexpr int SLIDE = 40; // until the screen accepts keys
		Play::Ticks(SLIDE);
	}
	return game;
}

// Puts Tillwick in his place, gives him his items, and starts whatever is supposed to happen there.
static void Arrange()
{
	if(arguments.contains("at"))
	{
		const Vec cell = Pair(arguments["at"], '/');
		Tillwick.Warp(Map::GridToIsoStaggerPoint({int(cell.x), int(cell.y)}));
		Play::Ticks(2);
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
}

// Holds one key after another. Returns the last picture or, for a strip, the last few.
static std::vector<Image> Film()
{
	struct Held
	{
		std::string keys;
		int ticks;
	};
	std::vector<Held> all;
	int left = 0;
	std::istringstream keys(Argument("keys", ""));
	for(std::string each; std::getline(keys, each, ',');)
	{
		const std::size_t colon = each.find(':');
		all.push_back({each.substr(0, colon), colon == each.npos ? 1 : std::stoi(each.substr(colon + 1))});
		left += all.back().ticks;
	}
	all.push_back({"", Number("ticks", left ? 1 : 30)});
	left += all.back().ticks;

	if(arguments.contains("click"))
	{
		Play::Point(Pair(arguments["click"], '/'));
		Play::Mouse(true);
	}
	const int strip = Number("strip", 1), every = Number("every", 3);
	std::vector<Image> pictures;
	for(const Held &held : all)
		Play::Hold(held.keys, held.ticks, [&] {
			if(--left % every == 0 && left / every < strip)
				pictures.push_back(Picture());
		});
	return pictures;
}

int main(int count, char **words)
{
	std::string out = "look.png";
	for(int i = 1; i < count; ++i)
		if(const std::string word = words[i]; word.find('=') != word.npos)
			arguments[word.substr(0, word.find('='))] = word.substr(word.find('=') + 1);
		else
			out = word;
	out = std::filesystem::absolute(out); // the program changes its working directory

	const std::unique_ptr<Play> game = Begin();
	Arrange();
	const std::vector<Image> pictures = Film();
	Image sheet(pictures[0].width * int(pictures.size()), pictures[0].height);
	for(std::size_t i = 0; i < pictures.size(); ++i)
		Paste(sheet, pictures[i], int(i) * pictures[0].width);
	if(!WriteImage(sheet, out))
		return 1;
	fmt::print("{}: {} x {}, {} sprites in {} calls, {:.2f} ms\n", out, sheet.width, sheet.height,
		Render::costs.sprites, Render::costs.calls, Render::costs.seconds * 1000);
	return 0;
}
