/*
 * Keeps three groups of pictures at the screen's edges: watch tabs in a column at the left, held
 * keycards and the countdown to the next wave at the right. Numbers on the watch tabs are read
 * from the counts of Sheeple, Drones and Posters, in StepTabs or when a poster event comes in. A
 * press runs from PickWatchTab through Object to the director, which then shows that thing. Each
 * group is held in a static variable and placed from the present screen size, so PlaceTabs can set
 * all of them anew. ShowNextWave and UpdateSwarmClock do nothing until BuildSwarmHUD has run.
 */
#include "engine/hud/tabs.h"

#include "engine/camera.h"
#include "engine/campaign.h"
#include "engine/dialog.h"
#include "engine/director/scenes.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/hud/internal.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "junk/posters.h"
#include "junk/things.h"

#include <algorithm>

namespace HUD {
	constexpr Colour CLEAR{0, 0, 0, 0}, DIM{.4, .4, .4, .4};

	// Tabs that show who is in the level.

	enum class Watched { townsfolk, drones, posters };
	struct WatcherTab
	{
		Watched category;
		std::string kind;
		PropRef back, icon;
		TextRef count;
		// Counts from 1; 0 means that nobody has been watched yet, so the first press shows number
		// 1.
		int last = 0; // the number of the one watched last
	};
	static std::vector<WatcherTab> tabs;
	// Kept apart from each tab's own last, so going round does not disturb where a press on a tab
	// continues. Neither is reset when the tabs are rebuilt.
	static std::size_t round_tab = 0; // the tab that NextWatchObjectAll has come to
	static int round_object = 0;

	// Shapes that are not listed here get no tab, and ShowNextWave draws them with a face instead.
	static const std::map<std::string, std::string> drone_pictures{{"circle", "drone-circle-red.png"},
		{"square", "drone-square-blue.png"}, {"triangle", "drone-triangle-yellow.png"}};
	constexpr int DRONE_FRAME = 8;

	static int CountOf(const WatcherTab &tab)
	{
		// A kind that is missing from its table counts as 0.
		return util::value_or(tab.category == Watched::townsfolk ? Sheeple::kinds_count
				: tab.category == Watched::drones                ? Drones::shapes_count
																 : Posters::counts,
			tab.kind, 0);
	}

	static void Light(const WatcherTab &tab, Colour colour) { tab.back->colour = tab.icon->colour = colour; }

	static void AddTab(Watched category, const std::string &kind, const std::string &picture, int frame, double scale)
	{
		// One tab for each pair of category and kind. Adding it again changes nothing, so a
		// rebuild keeps the tab's colour and the place its presses have reached.
		if(std::ranges::any_of(tabs, [&](const auto &tab) { return tab.category == category && tab.kind == kind; }))
			return;
		const PropRef back = Resources::Picture(Engine::hud_layer, "tab-watch.png");
		// Icon and number are children of the back, which is why PlaceWatcherTabs moves only the
		// back.
		const PropRef icon = Resources::Picture(Engine::hud_layer, picture,
			{.at = {0, 4}, .parent = back, .frame = frame, .priority = 50, .scale = {scale, scale}});
		back->tag = icon->tag = "watch";
		tabs.push_back({category, kind, back, icon, Count({0, -8}, .52, back)});
		Write(*tabs.back().count, CountOf(tabs.back()));
	}

	void ReBuildWatcherTabs()
	{
		if(Record.no_tabs() || Game::HasArg("notabs"))
			return;
		std::map<std::string, int> faces; // each kind shows the face of its last person
		for(const sheeple &each : Sheeple::objects)
			faces[each.get_watch_kind()] = each.head_showcase_index();
		// The map has already reduced the people to one entry per kind, so the number of tabs
		// depends on the kinds, not on the people.
		for(const auto &[kind, face] : faces)
			AddTab(Watched::townsfolk, kind, "sheeple-faces.png", face, .7);
		// A shape needs at least one drone now to get a tab. If its drones are destroyed later,
		// the tab stays.
		for(const auto &[shape, count] : Drones::shapes_count)
			if(const auto picture = drone_pictures.find(shape); count > 0 && picture != drone_pictures.end())
				AddTab(Watched::drones, shape, picture->second, DRONE_FRAME, .5);
		// New tabs join at the end of the column, below any posters, and have no proper place
		// until this call.
		PositionWatcherTabs();
	}

	void BuildWatcherTabs()
	{
		tabs.clear();
		ReBuildWatcherTabs();
		// At HARD and above, posters get no tabs.
		if(Engine::difficulty >= Game::HARD || Record.no_tabs() || Game::HasArg("notabs"))
			return;
		// Icon 0 stands for no icon, and such a poster is left out.
		for(const auto &[kind, count] : Posters::counts)
			if(const int icon = Dialog::Icon("yuck-" + kind))
				AddTab(Watched::posters, kind, "dialog-icons.png", icon, 1);
		// Needed a second time, because the poster tabs were added after ReBuildWatcherTabs had
		// placed the others.
		PositionWatcherTabs();
	}

	static double tabs_down = 0; // while a scene frames the view

	static void PlaceWatcherTabs()
	{
		// The first tab hangs one step below top. With worldHeight2 at 240, no phone, no small
		// screen and tabs_down 0, top is 224 and the tabs lie at 179, 134, 89 and so on.
		const double apart = Game::phone ? 38 : 45, top = Game::worldHeight2 - 16 - tabs_down - (Game::small ? 24 : 0);
		for(std::size_t i = 0; i < tabs.size(); ++i)
			tabs[i].back->location = {14 - Game::worldWidth2, top - apart * double(i + 1)};
	}

	void PositionWatcherTabs(double down)
	{
		// The offset is remembered for later calls of PlaceWatcherTabs. Called without an
		// argument, this takes the offset back to 0.
		tabs_down = down;
		PlaceWatcherTabs();
	}

	// The tab of a drone's shape that was gone once stays dim.
	void StepTabs()
	{
		for(const WatcherTab &tab : tabs)
		{
			// Posters change only through OnPosterRemove and OnPosterReset, which update their
			// tabs themselves.
			if(tab.category == Watched::posters)
				continue;
			const int count = CountOf(tab);
			Write(*tab.count, count);
			// Townsfolk are lit again as soon as one of their kind is back; drones have no such
			// branch.
			if(count <= 0)
				Light(tab, DIM);
			else if(tab.category == Watched::townsfolk)
				Light(tab, {});
		}
	}

	// An empty kind means all poster tabs. Without lighten, a tab can only turn dim: going from 2
	// to 1 leaves its colour alone, going from 1 to 0 dims it. With lighten, the colour is set
	// either way.
	static void CountPosters(const std::string &kind, bool lighten)
	{
		for(const WatcherTab &tab : tabs)
			if(tab.category == Watched::posters && (kind.empty() || kind == tab.kind))
			{
				const int count = CountOf(tab);
				Write(*tab.count, count);
				if(count <= 0 || lighten)
					Light(tab, count > 0 ? Colour() : DIM);
			}
	}
	void OnPosterRemove(const std::string &kind) { CountPosters(kind, false); }
	void OnPosterReset() { CountPosters("", true); }

	// A tab of townsfolk leads through all of them, whatever their kind.
	static int Most(const WatcherTab &tab)
	{
		// Posters give 0, so a press on their tab leads to nobody.
		return tab.category == Watched::townsfolk ? Sheeple::objects.Size()
			: tab.category == Watched::drones     ? CountOf(tab)
												  : 0;
	}

	static Thing *Object(const WatcherTab &tab, int number)
	{
		// Numbers start at 1. This also catches the 1 that PickWatchTab falls back to when there
		// is nobody to watch.
		if(number > Most(tab))
			return nullptr;
		if(tab.category == Watched::townsfolk)
			return Sheeple::Get(number);
		return Drones::GetShape(tab.kind, number);
	}

	static void WatchObject(Thing *object)
	{
		if(object)
			Director::DayInTheLifeOf(*object);
	}

	void PickWatchTab(const PropRef &hit)
	{
		const auto tab =
			std::ranges::find_if(tabs, [&](const auto &each) { return each.back == hit || each.icon == hit; });
		if(tab == tabs.end())
			return;
		// With three to watch, presses give 1, 2, 3, 1. If two of them vanish after number 2 was
		// shown, the 3 is too high and it starts again at 1.
		if(++tab->last > Most(*tab))
			tab->last = 1;
		WatchObject(Object(*tab, tab->last));
	}

	void NextWatchObjectAll()
	{
		if(tabs.empty())
			return;
		// The list may have become shorter since the last call. Both counters go back to 0, and
		// the next line makes the object 1.
		if(round_tab >= tabs.size())
			round_tab = std::size_t(round_object = 0);
		// Finishes one tab before it goes to the next. With 2 objects in the first tab, the third
		// call moves to object 1 of the second tab; after the last tab comes the first again.
		if(++round_object > Most(tabs[round_tab]))
		{
			round_tab = (round_tab + 1) % tabs.size();
			round_object = 1;
		}
		WatchObject(Object(tabs[round_tab], round_object));
	}

	// The HUD keeps pictures and texts in separate layers, the director has one for both, hence
	// the two parameters.
	static void MoveTabs(Layer &pictures, Layer &texts)
	{
		for(const WatcherTab &tab : tabs)
		{
			pictures.Insert(tab.back);
			pictures.Insert(tab.icon);
			texts.Insert(tab.count);
		}
	}
	void TransferWatcherTabsToDirector() { MoveTabs(Engine::director_layer, Engine::director_layer); }
	void TransferWatcherTabsToHUD()
	{
		PositionWatcherTabs();
		MoveTabs(Engine::hud_layer, Engine::text_layer);
	}

	// Keycards.

	struct Keycard
	{
		PropRef icon, back;
	};
	static std::vector<Keycard> keycards;

	// On touch devices there is less room for the cards.
	static Vec KeycardPlace(std::size_t number)
	{
		const Vec corner{Game::worldWidth2, Game::worldHeight2};
		// The number starts at 1. The cards' centres lie 22, 62, 102 below the upper edge on touch
		// devices, and 64, 112, 160 elsewhere.
		return corner - (touchControls ? Vec{16, 40 * double(number) - 18} : Vec{16, 48 * double(number) + 16});
	}

	static void PositionKeycardTabs()
	{
		for(std::size_t i = 0; i < keycards.size(); ++i)
			if(!keycards[i].icon->place_prop) // one that still flies gets its place on arrival
				keycards[i].icon->location = keycards[i].back->location = KeycardPlace(i + 1);
	}

	// The keycard flies from where it lay to its tab, which then slides in.
	void AnimateKeycardPickup(const std::string &colour, Thing &keycard)
	{
		constexpr double FLIGHT = 1.1, FADE = 1, SLIDE = .5, PULSE = 1.5, ASIDE = 48;
		constexpr int GLOW = 5;
		// Without a prop there is no starting point, and no tab is added either.
		if(!keycard.prop)
			return;
		const int frame = util::value_or(Things::keycards_indexes, colour, 1);
		// Taken before the card joins the list, hence the + 1: with two cards held, this is place
		// 3.
		const Vec place = KeycardPlace(keycards.size() + 1);

		const PropRef icon = Resources::Picture(
			Engine::hud_layer, "keycards-hud.png", {.at = place, .frame = frame, .priority = 2, .scale = {1.5, 1.5}});
		icon->colour = CLEAR;
		const PropRef glow = Resources::Picture(Engine::hud_layer, "keycards-held.png",
			{.at = {-1, -1}, .parent = icon, .frame = GLOW, .priority = 1, .scale = {2, 2}});
		glow->colour = {1, .75, .2, 1};
		glow->visible = false;
		// Mirrored by the scale of -1, for the right edge. It stays hidden until the card has
		// arrived.
		const PropRef back = Resources::Picture(Engine::hud_layer, "tab-watch.png", {.priority = -1, .scale = {-1, 1}});
		back->visible = false;
		icon->tag = back->tag = "keycard";
		// Added before the flight ends, so that a second card picked up meanwhile gets the next
		// place and RightTabsWidth counts this one when PlaceStats runs.
		keycards.push_back({icon, back});
		PlaceStats();

		// The card lies in the world's layer and the flight happens in the HUD's, so its place
		// goes through window coordinates.
		const Vec start = Engine::hud_layer.FromWindow(Engine::sprite_layer.ToWindow(keycard.prop->WorldLocation()));
		const PropRef flying = Resources::Picture(Engine::hud_layer, "keycards-held.png",
			{.at = start, .frame = frame, .scale = keycard.prop->WorldScale() * (1 / Camera::ZoomFactor())});
		// Both fades last 1 and the flight 1.1, so the held picture has turned into the icon
		// before it is removed.
		Engine::animations->Scale(flying, icon->scale * 2, FADE);
		Engine::animations->Tint(flying, CLEAR, FADE, Ease::ease_out);
		Engine::animations->Tint(icon, {}, FADE, Ease::ease_out);
		// The icon rides on the flying picture without an offset. While place_prop is set,
		// PositionKeycardTabs leaves it alone.
		icon->location = {};
		icon->place_prop = flying;
		Engine::animations->Move(flying, place, FLIGHT)->OnEnd(self, [=] {
			icon->KeepPlace();
			Engine::hud_layer.Remove(flying);
			glow->visible = back->visible = true;
			PositionKeycardTabs(); // the window may have changed meanwhile
			// Comes after PositionKeycardTabs, which would overwrite it. The back starts 48 to the
			// right and the move by -48 ends exactly at its place.
			back->location.x += ASIDE;
			Engine::animations->Tint(glow, CLEAR, PULSE, Ease::bounce, Repeat::ping_pong);
			Engine::animations->MoveBy(back, {-ASIDE, 0}, SLIDE, Ease::ease_in);
		});
	}

	// The next wave.

	static struct
	{
		PropRef back, clock, hand, face, who, what;
		TextRef amount, left;
		int next_tick = 0, next_blink = 0;
	} swarm;

	// Only the back is moved; the other parts follow it through their place_prop.
	static void PositionSwarmTab()
	{
		if(swarm.back)
			swarm.back->location = {Game::worldWidth2 - 18, Game::worldHeight2 - (touchControls ? 42 : 100)};
	}

	// The location given in at is an offset from prop.
	static PropRef Beside(const PropRef &prop, const std::string &picture, double priority, Vec at = {})
	{
		const PropRef shown = Resources::Picture(Engine::hud_layer, picture, {.at = at, .priority = priority});
		shown->place_prop = prop;
		return shown;
	}

	void BuildSwarmHUD()
	{
		constexpr int FACE = 64, TOP = 65;
		// Takes away an earlier tab first, so that there is never more than one, and starts both
		// timers at 0.
		WipeSwarmTab();
		const PropRef back = swarm.back = Resources::Picture(Engine::hud_layer, "tab-watch.png");
		back->scale = {-2, 2};
		back->tag = "countdown";
		swarm.clock = Beside(back, "clock.png", 6, {-3, 16});
		swarm.clock->frame = TOP;
		swarm.hand = Beside(back, "clock.png", 5, {-3, 16});
		swarm.hand->colour = {1, .1, .1, 1};
		swarm.face = Beside(back, "clock.png", 4, {-3, 16});
		swarm.face->frame = FACE;
		swarm.face->colour = {0, .7, 0, 1};
		// These two have no picture until ShowNextWave chooses one.
		swarm.who = Beside(back, "", 2);
		swarm.what = Beside(back, "", 3);
		swarm.amount = Count({6, -20}, .56, nullptr);
		swarm.left = Count({0, -29}, .45, nullptr);
		swarm.amount->place_prop = swarm.left->place_prop = back;
		PositionSwarmTab();
	}

	void ShowNextWave(const std::string &category, const std::string &kind, const std::string &symbol, int members,
		int wave, int waves)
	{
		constexpr int GIRL = 1, GUY = 25, BOTH = 26;
		if(!swarm.back)
			return;
		swarm.amount->words = std::to_string(members);
		swarm.left->words = std::to_string(wave) + "/" + std::to_string(waves);
		swarm.who->scale = swarm.what->scale = {-.75, .75};
		const auto drone = category == "drone" ? drone_pictures.find(kind) : drone_pictures.end();
		// The symbol is for townsfolk only. A drone of an unknown shape is not found either and is
		// treated as townsfolk, with the face for BOTH.
		swarm.what->visible = drone == drone_pictures.end() && !symbol.empty();
		if(drone != drone_pictures.end())
		{
			Resources::SpriteTexture(swarm.who, drone->second);
			swarm.who->frame = DRONE_FRAME;
			swarm.who->location = {5, -6};
			return;
		}
		const bool girl = kind == "girl" || kind == "ogirl", guy = kind == "guy" || kind == "oguy";
		Resources::SpriteTexture(swarm.who, "sheeple-faces.png");
		swarm.who->frame = girl ? GIRL : guy ? GUY : BOTH;
		swarm.who->location = {6, -8};
		if(!symbol.empty())
			Resources::SpriteTexture(swarm.what, symbol);
		swarm.what->location = {6.5, girl ? -3. : -4.};
	}

	// The clock ticks faster and faster, and blinks in the last quarter.
	void UpdateSwarmClock(int remaining, int interval)
	{
		constexpr int FRAMES = 64, TOP = 65, LATE = 48;
		// An interval of 0 would divide by zero below.
		if(!swarm.back || interval <= 0)
			return;
		// Goes from 0 to 64 as remaining falls from interval to 0. With an interval of 1200 and
		// 900 remaining, 300 * 64 / 1200 gives frame 16.
		const int frame = int(std::ceil(double(interval - remaining) * FRAMES / interval));
		swarm.hand->frame = frame;
		if(Engine::Passed(swarm.next_tick))
		{
			swarm.clock->frame = swarm.clock->frame == TOP ? TOP + 1 : TOP;
			// The wait shrinks as the hand advances: (65 - 16) / 4 is 12 steps at frame 16, 4 at
			// frame 49, and 0 at frame 64.
			swarm.next_tick = Engine::step + (TOP - frame) / 4;
		}
		// Also brings the face back when a new countdown starts after the blinking had left it
		// hidden.
		if(frame <= LATE)
			swarm.face->visible = true;
		else if(Engine::Passed(swarm.next_blink))
		{
			swarm.face->visible = !swarm.face->visible;
			swarm.next_blink = Engine::step + 2;
		}
	}

	void WipeSwarmTab()
	{
		for(const PropRef &each : {swarm.back, swarm.clock, swarm.hand, swarm.face, swarm.who, swarm.what})
			Engine::hud_layer.Remove(each);
		Engine::text_layer.Remove(swarm.amount);
		Engine::text_layer.Remove(swarm.left);
		// Clears the back, by which the other functions tell whether there is a tab, and both
		// timers.
		swarm = {};
	}

	// All tabs.

	double RightTabsWidth() { return swarm.back ? 52 : keycards.empty() ? 0 : 34; }

	void PlaceTabs()
	{
		// Not PositionWatcherTabs, which would lose the offset of a scene that is under way.
		PlaceWatcherTabs();
		PositionKeycardTabs();
		PositionSwarmTab();
	}

	void WipeTabs()
	{
		tabs.clear();
		keycards.clear();
		WipeSwarmTab();
	}
}
