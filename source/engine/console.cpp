/*
 * Runs a panel of log lines and a command line over the level, with clickable labels and watches
 * on thinkers. Keys gather in a command; Enter splits it into words and looks the first one up in
 * two tables, the second just while a level stands. Show builds the panel and labels the thinkers,
 * Step refreshes the watches while it is visible, and GetRenderTables hands over the three layers.
 * Labels and watches hold links that turn empty when their thing goes, so they are tested before
 * use. NewGame wipes everything drawn, and the next Show builds it anew.
 */
#include "engine/console.h"

#include "engine/camera.h"
#include "engine/campaign.h"
#include "engine/debug.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map.h"
#include "engine/map/water.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "heart/drones.h"
#include "heart/tillwick.h"
#include "junk/things.h"
#include "menus/menus.h"
#include "platform/text.h"
#include "platform/window.h"

#include <cstdio>
#include <deque>

namespace Console {
	// The label with a thinker's name, and the panel behind it.
	struct Label
	{
		Link<Thing> thing;
		TextRef name;
		PropRef back;
	};
	struct Watch
	{
		Link<Thing> thing;
		TextRef text;
		PropRef mind; // draws what the thing has in mind, at its place
	};

	// Help writes eight lines, so its whole text stays in view with one more line after it; a
	// tenth line pushes out the heading.
	static constexpr std::size_t LINES = 9;
	static std::deque<std::string> buffer;
	static std::vector<Label> labels;
	static std::vector<Watch> watches;
	static std::string command;
	static Vec pointer; // in pixels of the window
	static bool world_hidden = false;
	static bool ever_shown = false; // from then on, lines go to standard output as well

	// Backs and names move with the world.
	static Layer back_layer(Game::viewport), name_layer(Game::viewport), console_layer(Game::viewport);
	// Null until Build makes them, and again after Wipe.
	static TextRef lines, prompt;

	// Text.

	static TextRef AddText(Layer &layer, const std::string &words, double size, Rect box)
	{
		TextRef text = std::make_shared<Text>(words, Resources::fonts["ubuntu"], size, box, Align::left, Align::top);
		text->priority = 1;
		layer.Insert(text);
		return text;
	}

	static void ShowText()
	{
		// Without a panel the line stays in the buffer, and Build shows it later through its own
		// call of this function.
		if(!lines)
			return;
		lines->words.clear();
		for(const std::string &line : buffer)
			lines->words += line + "\n";
		prompt->words = ">> " + command;
	}

	void Write(const std::string &line)
	{
		buffer.push_back(line);
		if(buffer.size() > LINES)
			buffer.pop_front();
		ShowText();
		if(ever_shown)
			std::puts(("> " + line).c_str());
	}

	static void Help()
	{
		for(const char *line : {"DEVELOPMENT CONTROL KEYS", "\\ - flip", "[ - pause", "] - resume", "' - step",
				"; - physics", "/ - control", "? - help"})
			Write(line);
	}

	void Control(bool take)
	{
		// This flag is not tested in OnKeyboardEvent, so whoever passes on the keys has to test it
		// first.
		control = take;
		Window::TakeText(take);
		Write(take ? "console in control (press / to lose)" : "console out of control (press / to regain)");
	}

	// A dark band across the window, `height` units from `top` down.
	static PropRef AddBand(double top, double height)
	{
		PropRef band = std::make_shared<Prop>();
		band->deck = Resources::backs["black"];
		// The location is the middle of the band: 76 units down from a top of 100 give a y of 62.
		band->location = {0, top - height / 2};
		band->scale = {Game::worldWidth / 16, height / 16};
		band->colour = {0.5, 0.5, 0.5, 0.5};
		console_layer.Insert(band);
		return band;
	}

	// Makes the panel over the upper third of the window. Its text keeps clear of what the HUD shows at the left.
	static void Build()
	{
		static constexpr double ASIDE = 70, SIZE = 16;
		static ActionRef breath;
		const Vec size{Game::worldWidth, Game::worldHeight / 3};
		console_layer.Clear();
		console_layer.base->colour = {.9, .9, .9, .9};
		back_layer.base->colour = name_layer.base->colour = {.8, .8, .8, .8};
		// The tint goes back and forth without an end of its own, so the one on the former band is
		// cancelled before the new band gets another. Otherwise one more would be left running
		// after each Show.
		if(breath)
			breath->Cancel();
		breath = Shell::menus->Tint(
			AddBand(Game::worldHeight2, size.y), {0.25, 0.25, 0.25, 0.25}, 5, Ease::smooth, Repeat::ping_pong);
		lines = AddText(console_layer, "", SIZE, Rect::Around(size, {ASIDE, size.y - 8}));
		prompt = AddText(console_layer, "", SIZE, Rect::Around({size.x, 50}, {ASIDE, 47}));
		ShowText();
	}

	// Watches.

	static Label *FindLabel(const Thing &thing)
	{
		// The pointer returned leads into the vector, so it holds only until labels are added or
		// removed.
		const auto found =
			std::find_if(labels.begin(), labels.end(), [&](const Label &each) { return each.thing == &thing; });
		return found == labels.end() ? nullptr : &*found;
	}

	static void AddLabel(Thing &thing)
	{
		// Show offers every thinker again each time it opens, so those that have a label are
		// skipped.
		if(FindLabel(thing))
			return;
		Label label{&thing, AddText(name_layer, thing.get_id_name(), 15, {0, -20, 55, 0}), std::make_shared<Prop>()};
		label.name->across = Align::right;
		label.name->up = Align::centre;
		label.name->place_body = thing.body;
		// The name follows the body, or the prop of a thing that has no body.
		label.name->place_prop = thing.body ? nullptr : thing.prop;
		label.name->location = {22, 22};
		label.back->deck = Resources::backs["brown"];
		// The panel hangs on the name, not on the thing, so the two move together. OnPressEvent
		// recognises the label by this panel.
		label.back->place_prop = label.name;
		label.back->location = {40, -10};
		label.back->scale = {50 / 16., 1};
		label.back->colour = {.5, .5, .5, .8};
		back_layer.Insert(label.back);
		labels.push_back(label);
	}

	static void RemoveLabel(const Label &label)
	{
		name_layer.Remove(label.name);
		back_layer.Remove(label.back);
	}

	static std::string Describe(Thing &thing)
	{
		const std::string more = thing.debug_string();
		return thing.get_id_name() + (Engine::thinker == &thing && thing.active ? " ai" : "")
			+ (more.empty() ? "" : "\n" + more);
	}

	// Places the watches below the console, five in a row.
	static void Arrange()
	{
		static constexpr std::size_t COLUMNS = 5;
		static constexpr double HEIGHT = 76, MARGIN = 8;
		static PropRef band;
		console_layer.Remove(band);
		const double top = Game::worldHeight2 - Game::worldHeight / 3, width = Game::worldWidth / COLUMNS;
		// Rows are rounded up: five watches need (5 - 1) / 5 + 1 = 1 row, six need 2 and so a band
		// of 152 units. With no watches the unsigned subtraction would wrap round, hence the test
		// before it.
		if(!watches.empty())
			band = AddBand(top, HEIGHT * double((watches.size() - 1) / COLUMNS + 1));
		for(std::size_t i = 0; i < watches.size(); ++i)
		{
			TextRef &text = watches[i].text;
			text->box = {0, -HEIGHT, width - MARGIN, -MARGIN / 2};
			// The seventh watch has i = 6, which puts it in column 1 and row 1: one width from the
			// left and 76 units below the first row.
			text->location = {
				double(i % COLUMNS) * width - Game::worldWidth2 + MARGIN, top - double(i / COLUMNS) * HEIGHT};
			console_layer.Insert(text);
		}
	}

	static void Erase(const Watch &watch)
	{
		console_layer.Remove(watch.text);
		back_layer.Remove(watch.mind);
	}

	static void Refresh()
	{
		// Things that were removed lose their labels and watches.
		std::erase_if(labels, [](const Label &label) {
			// The drawn parts must leave their layers here, while the entry still holds them;
			// after it is erased nothing could find them.
			if(!label.thing)
				RemoveLabel(label);
			return !label.thing;
		});
		std::erase_if(watches, [](const Watch &watch) {
			if(!watch.thing)
				Erase(watch);
			return !watch.thing;
		});
		Arrange();
		// Every link left is set, because the empty ones were erased above; Describe could not be
		// called on them.
		for(Watch &watch : watches)
			watch.text->words = Describe(*watch.thing);
	}

	static bool IsWatched(const Thing &thing)
	{
		return std::any_of(watches.begin(), watches.end(), [&](const Watch &each) { return each.thing == &thing; });
	}

	static void AddWatch(Thing &thing, bool follow = false)
	{
		constexpr double REACH = 2000;
		if(!Game::console || IsWatched(thing))
			return;
		// This prop has no picture of its own. It follows the body and calls the thing's
		// debug_draw whenever the layer is drawn.
		PropRef mind = std::make_shared<Prop>();
		mind->bounds = {-REACH, -REACH, REACH, REACH};
		mind->place_body = thing.body;
		mind->solid = false; // so that the labels beneath can be clicked
		// Holds a link instead of the reference, since the layer may be drawn after the thing has
		// gone and before Refresh drops the watch. The thing may also have lost its body.
		mind->draw = [who = Link<Thing>(&thing)](Pen &pen) {
			if(who && who->body)
				who->debug_draw(pen);
		};
		back_layer.Insert(mind);
		watches.push_back({&thing, AddText(console_layer, "WATCH " + thing.get_id_name(), 15, {}), mind});
		// A thinker that appeared after Show has no label yet, and without one its watch could not
		// be ended by a click.
		AddLabel(thing);
		if(follow)
			Camera::SetCameraParent(thing.prop, false, thing.body);
		Refresh();
	}

	// Leaves the label in place, so a click can start the watch again, and leaves the camera where
	// it is.
	static void RemoveWatch(Thing &thing)
	{
		for(const Watch &watch : watches)
			if(watch.thing == &thing)
				Erase(watch);
		std::erase_if(watches, [&](const Watch &watch) { return watch.thing == &thing; });
		Arrange();
	}

	// Watches all thinkers of a category, "drones" or "sheeple"; without one, all thinkers.
	static void WatchAll(const std::string &category)
	{
		for(Thing &each : Engine::thinkers)
			if(category.empty() || each.category == category)
				AddWatch(each);
	}

	static void ClearWatches()
	{
		// Goes over a copy, because RemoveWatch erases from the vector itself. Watches with an
		// empty link are left for Refresh.
		for(const Watch &watch : std::vector(watches))
			if(watch.thing)
				RemoveWatch(*watch.thing);
	}

	// Commands.

	using Words = std::vector<std::string>; // the command and what follows it

	// "boost 2" gives 2, while "boost" and "boost x" both give the fallback.
	static double Number(const Words &words, double otherwise = 1)
	{
		return words.size() < 2 ? otherwise : util::number_of(words[1]).value_or(otherwise);
	}

	static Vec Player() { return Tillwick.body ? Tillwick.body->Centre() : Vec(); }

	static void Spawn(const Words &words)
	{
		if(words.size() < 2)
			return;
		// "spawn bee" and "spawn bee x" make one, "spawn bee 500" makes 100.
		const int count = words.size() < 3 ? 1 : std::clamp(int(util::number_of(words[2]).value_or(1)), 0, 100);
		// The direction Tillwick moves in decides where things land and which side they get. With
		// a way of {1, 0} the first lands 33 units to his right and the following ones a unit
		// further each, so they don't share one spot.
		const Vec way{Tillwick.move_normal_x, Tillwick.move_normal_y};
		for(int i = 1; i <= count; ++i)
			Things::New(words[1], way.x < 0 ? -1 : 1, Player() + way * Vec{32, 16} + way * i);
		// A paused game would not move on by itself, so it takes one step with the new things in
		// it.
		if(Engine::Paused())
			Engine::Advance();
	}

	static void DescribeTile()
	{
		const Vec at = Player();
		const Tile tile = Map::PhysicsIsoToStaggerGrid(at);
		const auto place = [](double x, double y) { return util::number_text(x) + "," + util::number_text(y); };
		const std::string here = " tile at " + place(tile.x, tile.y) + " = ";
		const Water *water = Map::WaterTile(tile);
		Write("game coordinates " + place(at.x, at.y) + " cell " + std::to_string(int(Map::GroundCellOf(tile)))
			+ " area " + std::to_string(Map::AreaTile(tile)));
		Write("ground" + here + std::to_string(Map::GroundTile(tile)));
		Write("structure" + here + std::to_string(Map::StructureTile(tile)));
		Write("area" + here + std::to_string(Map::AreaTile(tile)));
		Write("water" + here + (water ? water->direction : "none"));
	}

	static void Watching(const Words &words)
	{
		// "watch" alone takes all thinkers, "watch drones" that category, and "watch clear" ends
		// the watches.
		const std::string whom = words.size() < 2 ? "" : words[1];
		if(whom == "clear" || whom == "none")
			ClearWatches();
		else
			WatchAll(whom);
	}

	static void Wear(const Words &words, const char *kind)
	{
		// "hat" alone changes nothing, "hat 3" puts on number 3, and "hat x" number 1, through the
		// fallback of Number.
		if(words.size() > 1)
			Tillwick.Wear(kind, int(Number(words)));
	}

	static void Restart(int level)
	{
		Engine::NewGame(level, true);
		// This can be typed while a menu is open, as it needs no standing level.
		Menus::Hide();
	}

	struct Entry
	{
		// Any of these names calls the command. What it runs gets the whole line, so words[1] is
		// its first argument.
		std::vector<const char *> names;
		std::function<void(const Words &)> run;
	};
	// These work without a level too. The number for "level" is clamped while it is still a
	// double, so a huge one can't overflow the int: "level 0" starts level 1, and anything past
	// the bonus level starts that one.
	static const std::vector<Entry> COMMANDS = {{{"quit", "q"}, [](auto &) { Game::Exit(); }},
		{{"debug"},
			[](const Words &words) {
				if(words.size() > 1 && words[1] == "camera")
					Write(Camera::Debug());
				else
					Game::debug = !Game::debug;
			}},
		{{"camera"}, [](auto &) { Write(Camera::Debug()); }}, {{"hide"}, [](auto &) { visible = false; }},
		{{"noworld"}, [](auto &) { world_hidden = !world_hidden; }}, {{"watch", "w"}, Watching},
		{{"clear", "c"}, [](auto &) { ClearWatches(); }}, {{"go", "resume"}, [](auto &) { Engine::Resume(); }},
		{{"pause", "stop"}, [](auto &) { Engine::Pause(); }}, {{"step", "advance"}, [](auto &) { Engine::Advance(); }},
		{{"help", "?"}, [](auto &) { Help(); }},
		{{"throttle"},
			[](const Words &words) {
				Shell::throttle = Number(words);
				Write("throttling at " + util::number_text(Shell::throttle));
			}},
		{{"fullscreen"}, [](auto &) { Game::FullScreenFlip(false); }},
		{{"reload"}, [](auto &) { Restart(Engine::level.value_or(1)); }},
		{{"level"},
			[](const Words &words) { Restart(int(std::clamp<double>(Number(words), 1, Campaign::BonusLevel()))); }},
		{{"boost"}, [](const Words &words) { Game::speed_boost = Number(words); }}};
	// These reach for Tillwick, the map or the director, so Command runs them only while a level
	// stands.
	static const std::vector<Entry> LEVEL_COMMANDS = {{{"bling"}, [](const Words &words) { Wear(words, "bling"); }},
		{{"hat"}, [](const Words &words) { Wear(words, "hats"); }},
		{{"face"}, [](const Words &words) { Wear(words, "face"); }},
		{{"tie"}, [](const Words &words) { Wear(words, "tie"); }},
		{{"jewel"}, [](const Words &words) { Wear(words, "jewelry"); }},
		{{"clothes"}, [](const Words &words) { Wear(words, "clothes"); }},
		{{"give"},
			[](const Words &words) {
				if(words.size() > 1 && words[1] == "bling")
					Tillwick.GiveAllBling();
				if(words.size() > 1 && words[1] == "items")
					Tillwick.GiveAllItems();
			}},
		{{"normal"},
			[](auto &) {
				// A tie or jewel stays on, as neither kind is in this list.
				for(const char *kind : {"hats", "face", "bling", "clothes"})
					if(!Tillwick.Wearing(kind, 1))
						Tillwick.Wear(kind, 1);
			}},
		{{"tile"}, [](auto &) { DescribeTile(); }}, {{"map"}, [](auto &) { Debug::DebugMap(); }},
		{{"sight"}, [](auto &) { Debug::ShowBodies(Map::sight); }},
		{{"halt"}, [](auto &) { Debug::ShowBodies(Map::halt); }}, {{"spawn"}, Spawn},
		{{"win"}, [](auto &) { Director::Win(); }}, {{"lose"}, [](auto &) { Director::Lose(); }},
		{{"alert"}, [](auto &) { Drones::Alert(Player(), nullptr, Tillwick); }}};

	static void Run(const std::vector<Entry> &commands, const Words &words)
	{
		// The first match ends the search, and an unknown word does nothing. Command tries both
		// tables, so a name put in both would run twice.
		for(const Entry &entry : commands)
			if(util::in_table(words[0], entry.names))
				return entry.run(words);
	}

	// Runs a line such as "spawn bee 3".
	static void Command(const std::string &text)
	{
		const Words words = util::explode(text, " ");
		Run(COMMANDS, words);
		if(Engine::Stands())
			Run(LEVEL_COMMANDS, words);
	}

	// Input.

	void OnKeyboardEvent(int code, bool pressed)
	{
		static constexpr int DELETE_KEY = 127;
		if(!pressed)
			return;
		if(code == '\r')
		{
			// The command is emptied before it runs, so one that starts a new game finds the
			// prompt already clear.
			const std::string entered = std::exchange(command, "");
			Write("> " + entered);
			Command(entered);
		}
		else if(code == '\b' && !command.empty())
			command.pop_back();
		else if(code == DELETE_KEY)
			command.clear();
		else if(code == ';')
			Debug::FlipBodies();
		else if(code == '/')
		{
			// Gives the keys back and lets the game go on, with the panel still in view.
			Control(false);
			Engine::Resume();
		}
		else if(code == ' ' || code == '?' || code == '.' || code == '-' || (code >= '0' && code <= '9')
			|| (code >= '@' && code <= 'Z') || (code >= 'a' && code <= 'z'))
			command += char(code);
		if(command.find("qqq") != command.npos) // quits without Enter
			Game::Exit();
		ShowText();
	}

	void OnMoveEvent(double x, double y) { pointer = {x, y}; }
	// A mouse press carries no place, so the last one from OnMoveEvent counts.
	void OnMouseLeftEvent(bool pressed) { OnPressEvent(pointer.x, pointer.y, pressed); }

	void OnPressEvent(double x, double y, bool pressed)
	{
		// Releasing the button or pressing while the console is hidden hits nothing.
		const PropRef hit = visible && pressed ? back_layer.Pick(back_layer.FromWindow({x, y})) : nullptr;
		// A copy again, as AddWatch may change the labels through Refresh. A second click on the
		// same label ends the watch.
		for(const Label &label : std::vector(labels))
			if(hit && label.back == hit && label.thing)
				IsWatched(*label.thing) ? RemoveWatch(*label.thing) : AddWatch(*label.thing, true);
	}

	// Showing it.

	void Show(bool pause)
	{
		if(!Game::console)
			return;
		// Set before Control writes its line, so that this line reaches standard output as well.
		visible = ever_shown = true;
		Build(); // anew, since the window may have changed its width
		// Build cleared the layer that also holds the texts of the watches, so they must be put
		// back after it.
		Arrange();
		for(Thing &each : Engine::thinkers)
			AddLabel(each);
		if(pause && Engine::Running())
			Engine::Pause();
		if(!control)
			Control(true);
		// Needed when control was already taken: Hide stops the text input but leaves control set,
		// and then the call above is skipped.
		Window::TakeText(true);
	}

	void Hide()
	{
		visible = false;
		Window::TakeText(false);
		if(Engine::Stands())
		{
			// Ends any pause, including one that began before the console was shown.
			if(Engine::Paused())
				Engine::Resume();
			if(!Director::scene) // which leads the camera back itself
				Camera::SetDefaultCameraParent();
		}
	}

	void Flip() { visible ? Hide() : Show(); }

	void GetRenderTables(std::vector<Layer *> &list)
	{
		if(!visible)
			return;
		// Drops the layers gathered so far; the console's own are added below and stay visible.
		if(world_hidden)
			list.clear();
		// Sharing the sprites' camera keeps labels on their things, while console_layer stays
		// fixed to the window.
		for(Layer *layer : {&back_layer, &name_layer})
			layer->camera = Engine::sprite_layer.camera;
		list.insert(list.end(), {&back_layer, &name_layer, &console_layer});
	}

	// The life of a level.

	void Init() { NewGame(); }

	void NewGame()
	{
		if(!Game::console)
			return;
		Wipe();
		buffer.clear();
		command.clear();
		visible = false;
		// Goes into the emptied buffer and is seen at the next Show, since Wipe removed the texts.
		Help();
	}

	void SecondStep()
	{
		if(!Game::console)
			return;
		// With watch=drone alone, follow becomes "drone" too, so every drone is watched and the
		// camera follows the first.
		const std::string watch = Game::Arg("watch").value_or(""), follow = Game::Arg("follow").value_or(watch);
		const std::string category = follow == "drone" ? "drones" : follow;
		Thing *first = nullptr;
		for(Thing &each : Engine::thinkers)
			if(!first && !category.empty() && each.category == category)
				first = &each;
		if(!watch.empty())
		{
			Show(false);
			// Show takes the keys; they go back at once, so the level can be played while it is
			// watched.
			Control(false);
			if(watch == "drone")
				WatchAll("drones");
			else if(first)
				AddWatch(*first);
		}
		if(first)
			Camera::SetCameraParent(first->prop, false, first->body);
		for(std::string each : util::explode(Game::Arg("console").value_or(""), ","))
		{
			// Words are joined by underscores in the argument: console=spawn_bee_3,win runs "spawn
			// bee 3" and then "win".
			std::replace(each.begin(), each.end(), '_', ' ');
			Command(each);
		}
	}

	void Step()
	{
		if(visible)
			Refresh();
	}

	void Wipe()
	{
		watches.clear();
		labels.clear();
		for(Layer *layer : {&back_layer, &name_layer, &console_layer})
			layer->Clear();
		// Stops ShowText from writing into texts that are in no layer any more. The buffer is
		// kept.
		lines = prompt = nullptr;
	}
}
