/*
 * Shows four islands on a slanted ring in space and opens the map of levels for the one in front
 * when the player picks it. Turn sets way and target, and KeepTurning moves theta step by step
 * until SetQuadrant makes the target the current island; in between, current_quadrant is 0. Step
 * also runs the waking of an open island in front, a script driven by step and the island's frame,
 * and moves the streams of symbols that these scripts wait for. The islands, streams and
 * animations are shared by the whole file, so FirstRun has to build them before Step runs.
 */
#include "menus/quadrants.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/campaign/progress.h"
#include "engine/debug.h"
#include "engine/dialog.h"
#include "engine/game.h"
#include "engine/keys.h"
#include "engine/loading.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "junk/effects.h"
#include "menus/levels.h"
#include "platform/chance.h"
#include "platform/input.h"
#include "platform/pen.h"

#include <algorithm>
#include <numbers>

quadrants Quadrants;

constexpr int ISLANDS = 4, MANSION = 4; // the mansion stands on the last one
constexpr double APART = 90;            // degrees

static Layer black(Game::viewport), space(Game::menu_viewport), islands_layer(Game::menu_viewport),
	edges(Game::menu_viewport);
static ActionRef animations; // of this screen; they rest while it isn't seen

// How an island is drawn. Places are counted from the middle of its picture.
struct Plan
{
	const char *file;
	int columns, rows, frame;
	Vec offset;
	const char *symbol;
	Vec head;
	double stars_scale, stars_below;
	int earned, empty; // frames of its stars
};
static const Plan plans[ISLANDS] = {{"forest-island", 6, 2, 1, {0, 0}, "circle", {71.5, 44}, .6, -120, 8, 9},
	{"skyscraper-island", 5, 2, 1, {0, -30}, "square", {-74, 84}, .5, -105, 5, 7},
	{"desert-island", 4, 4, 1, {0, -30}, "triangle", {66, 66}, .5, -100, 3, 4},
	{"mansion-island", 6, 1, 2, {0, -30}, "", {}, .6, -100, 1, 12}};

struct Island
{
	// PlaceIslands moves place round the ring, Bob moves hover, and picture is scaled and shaken.
	// With a prop for each, these movements add up instead of overwriting one another.
	PropRef place, hover, picture; // each hangs on the one before
	PropRef stars[Game::DIFFICULTIES], lock;
	// All that is drawn, with its priority on the island, and the priority of the island itself.
	std::vector<std::pair<PropRef, double>> parts;
	double depth = 0;
	bool open = false, shaking = false; // of its lock

	// It wakes up when it is in front for the first time: its symbol comes out, and three small ones spread.
	PropRef head;
	std::vector<PropRef> small;
	std::vector<Vec> settling; // where they settle, and later the symbols that flow here
	// frame counts the stages of waking up; the picture shown is picture->frame. next_place goes
	// round the entries of settling.
	int frame = 0, next_place = 0;
	bool out = false, finished = false; // its symbol has come out; it is awake
};
static Island islands[ISLANDS];
static const std::vector<Vec> places[ISLANDS]{
	{{-13, 18}, {21, -2}}, {{-31, 10}, {10, 35}, {68, 20}}, {{-93, 21}, {-41, 2}, {3.5, 42}}, {}};

static PropRef waterfall, shadow, status;
static double shake = 0; // how strongly the island in front still shakes

// Whether the island's levels exist and have been reached.
static bool Reached(int quadrant)
{
	return quadrant == 1
		|| (Levels.FirstLevel(quadrant) <= Campaign::HighestUnlockedLevel()
			&& Levels.LastLevel(quadrant) <= Campaign::LastLevel());
}
// The argument opens an island here but not in Reached, so BuildIsland still gives it a lock,
// which UpdateLocks then opens.
static bool IsOpen(int quadrant) { return Reached(quadrant) || Game::ArgNumber("unlock") == quadrant; }

static PropRef Add(int island, const PropRef &prop, const PropRef &parent, Vec at, double priority, double scale = 1)
{
	prop->parent = parent;
	prop->location = at;
	prop->scale = {scale, scale};
	// PlaceIslands renews the priorities of these parts whenever the ring moves. A prop put into
	// the layer without this entry keeps the priority it has.
	islands[island].parts.emplace_back(prop, priority);
	islands_layer.Insert(prop);
	return prop;
}

static PropRef Picture(const std::string &file, int columns = 1, int rows = 1)
{
	return Resources::TextureToProp("art/sections/" + file + ".png", nullptr, 0, columns, rows);
}

// All symbols glow, each in its own time.
static PropRef Symbol(const char *name)
{
	const PropRef prop = Resources::Picture(name);
	if(const Curve *glow = Resources::Animation("symbol-glow"))
		animations->Animate(prop, *glow)->SetTime(Chance::Real(0, glow->Length()));
	return prop;
}

static void Bob(const PropRef &prop, double by, double seconds)
{
	animations->MoveBy(prop, {0, by}, seconds, Ease::soft_smooth, Repeat::ping_pong)->SetTime(Chance::Real(0, 2));
}

static void BuildIsland(int i)
{
	constexpr double STAR = 70, IN_FRONT = 130; // of the mansion, too
	constexpr int CLOSED = 10;
	const Plan &plan = plans[i];
	Island &island = islands[i];
	island.place = std::make_shared<Prop>();
	island.hover = std::make_shared<Prop>();
	island.hover->parent = island.place;
	Bob(island.hover, -5, Chance::Real(1.9, 2.1));
	island.picture = Add(i, Picture(plan.file, plan.columns, plan.rows), island.hover, {}, 1);
	island.picture->frame = plan.frame;
	const PropRef ratings = std::make_shared<Prop>();
	ratings->parent = island.picture;
	ratings->location = {0, plan.stars_below};
	ratings->scale = {plan.stars_scale, plan.stars_scale};
	for(int star = 0; star < Game::DIFFICULTIES; ++star)
	{
		// The row is centred: three stars would lie at -70, 0 and 70. They start at scale 0 and
		// stay unseen until ShowStars enlarges them.
		island.stars[star] = Add(
			i, Resources::Picture("ratings.png"), ratings, {STAR * (star - (Game::DIFFICULTIES - 1) / 2.), 0}, 100, 0);
		Bob(island.stars[star], -3, i ? 2 : Chance::Real(2, 3));
	}
	island.settling = places[i];
	if(i < MANSION - 1)
	{
		island.head = Add(i, Symbol(plan.symbol), island.picture, plan.head, 100);
		for(std::size_t each = 0; each < island.settling.size(); ++each)
			island.small.push_back(Add(i, Symbol(plan.symbol), island.picture, plan.head, 100, .5));
		for(const PropRef &each : island.small)
			each->visible = false;
		island.head->visible = false;
	}
	// An island that has been reached by now gets no lock, so lock can be null wherever it is
	// used.
	if(Reached(i + 1))
		return;
	island.lock = Add(i, Resources::Picture("ratings.png"), island.picture, {0, 20}, IN_FRONT, 1.5);
	island.lock->frame = CLOSED;
}

// What only some islands have.
static void BuildExtras()
{
	const PropRef &forest = islands[0].picture, &mansion = islands[MANSION - 1].picture;
	waterfall = Add(0, Picture("forest-island-waterfall", 5), forest, {103, -44}, 100);
	shadow = Add(0, Picture("forest-island-shadow"), forest, {}, 101);
	shadow->colour = {0, 0, 0, 0};
	status = Add(0, Resources::Picture("status-bars.png"), islands[0].hover, {70, 75}, 200);
	status->colour = {.9, .9, .9, 1};
	status->visible = false;

	const PropRef house = Add(MANSION - 1, Picture("mansion-island", 6), mansion, {}, 110);
	house->frame = 6;
	const PropRef lights = Add(MANSION - 1, Picture("mansion-island", 6), mansion, {}, 120);
	lights->frame = 5;
	animations->Tint(lights, {0, 0, 0, 0}, 4, Ease::smooth, Repeat::ping_pong);
}

// The ring is seen from above at a slant: near islands are larger, brighter and in front of the others.
static void PlaceIslands(double theta)
{
	constexpr double WIDE = 200, DEEP = 50, NEAR = 75, LIFT = 70, BRIGHT = 35, DIM = 25;
	for(int i = 0; i < ISLANDS; ++i)
	{
		Island &island = islands[i];
		// With theta = 0 the first island is at 270 degrees: back = -50, y = 20, near = 2.5, so it
		// is drawn at scale 1.25 in full light. The third, opposite, is at 90 degrees: y = 120,
		// near = .5, scale .25 and light 25 / 120, about .21. The second stands at the right, at x
		// = 200 before its offset.
		const double angle = (theta + 180 + APART * (i + 1)) * std::numbers::pi / 180;
		const double back = DEEP * std::sin(angle), near = (NEAR - back) / DEEP, y = back + LIFT;
		const double light = y < BRIGHT ? 1 : std::clamp(DIM / y, 0., 1.);
		island.place->location = Vec(WIDE * std::cos(angle), y) + plans[i].offset * std::min(near, 1.);
		island.picture->scale = {near / 2, near / 2};
		island.picture->colour = {light, light, light, 1};
		for(const PropRef &star : island.stars)
			star->colour = island.picture->colour;
		// The front gets -20000 and the back -120000. Parts add 200 at most, so those of a near
		// island stay before those of a far one.
		island.depth = -1000 * y;
		for(const auto &[prop, priority] : island.parts)
			prop->priority = priority + island.depth;
	}
}

static void ShowStars(int quadrant, bool shown)
{
	for(const PropRef &star : islands[quadrant - 1].stars)
		animations->Scale(star, shown ? Vec(1, 1) : Vec(), shown ? .4 : .3, shown ? Ease::ease_in : Ease::ease_out);
}

// Symbols flow from the mansion to the three others.
namespace {
	struct Spark
	{
		PropRef prop;
		// A symbol is idle, and free to be sent out, when it has no distance and isn't settling.
		std::optional<double> distance; // of its way, from 0 to 1
		bool settling = false;
	};
	struct Stream
	{
		std::vector<Spark> sparks;
		Vec source;
	};
}
static Stream streams[ISLANDS - 1] = {{{}, {8, 48}}, {{}, {0, 50}}, {{}, {-8, 48}}};
static int next_stream = 0, until_next = 0;
static Linkable self;

static void BuildStreams()
{
	// The way takes 1 / .002 = 500 steps, and a stream gets a new symbol every 27, so about 19 are
	// under way at once. The others make up for those that are still settling.
	constexpr int SPARKS = 24;
	for(int i = 0; i < ISLANDS - 1; ++i)
		for(int count = 0; count < SPARKS; ++count)
		{
			const PropRef prop = Symbol(plans[i].symbol);
			prop->visible = false;
			islands_layer.Insert(prop);
			// Arrive leaves a reference to a Spark in its OnEnd handler, so these vectors must not
			// grow once symbols are flowing.
			streams[i].sparks.push_back({prop, {}});
		}
}

// On an island that is awake the symbols settle; elsewhere they vanish.
static void Arrive(int i, Spark &spark)
{
	Island &island = islands[i];
	spark.distance.reset();
	spark.prop->visible = island.finished;
	if(!island.finished)
		return;
	spark.settling = true;
	// As a child of the picture, the symbol is placed in the island's own coordinates, in which
	// head and settling are given.
	spark.prop->parent = island.picture;
	spark.prop->priority = island.depth + 100;
	spark.prop->location = plans[i].head;
	spark.prop->scale = {1, 1};
	spark.prop->colour = {};
	const double seconds = Chance::Real(1, 2);
	// The places are taken in turn. This divides by their number, so an island that can finish
	// waking up needs at least one.
	island.next_place = (island.next_place + 1) % int(island.settling.size());
	animations->Scale(spark.prop, {.5, .5}, seconds);
	animations
		->Move(spark.prop, island.settling[std::size_t(island.next_place)], seconds,
			Resources::RandomAnimationTypeUnflat())
		->OnEnd(self, [&spark] {
			// Now the symbol is idle again. It must lose its parent, because Flow places it in
			// world coordinates.
			spark.settling = spark.prop->visible = false;
			spark.prop->parent = nullptr;
		});
}

static void Flow(int i, Spark &spark, Vec from, Vec to, bool to_head, bool from_front)
{
	constexpr double PACE = .002, LARGE = 1.5;
	// v is the brightness. It grows from 0 to 1 as a symbol comes from a mansion further back, and
	// falls from 1 to 0 as it leaves a mansion in front for the distance.
	const double way = *spark.distance, v = from_front ? 1 - way : way, half = Game::menuHeight / 2;
	const Vec at = from + (to - from) * way;
	const double near = std::max(LARGE, LARGE * islands[i].head->WorldScale().x),
				 far = islands[MANSION - 1].picture->scale.x;
	// On the way to a head the scale passes from the mansion's to the head's. Otherwise it depends
	// on the height alone: 0 at the upper edge, 1.1 in the middle and 2.2 at the lower edge.
	const double scale = to_head ? (near * way + far * (1 - way)) / 2 : (half - at.y) / Game::menuHeight * 2.2;
	spark.prop->location = at;
	spark.prop->scale = {scale, scale};
	// The mansion's own parts have higher priorities than its bare depth, so the symbols come out
	// from behind it.
	spark.prop->priority = islands[MANSION - 1].depth;
	const double light = from_front ? 1 : islands[i].picture->colour.r;
	spark.prop->colour = Colour{light, light, light, 1} * Colour{v, v, v, 1};
	spark.prop->visible = true;
	spark.distance = way + PACE;
	if(*spark.distance >= 1)
		Arrive(i, spark);
}

// The symbols flow to the large symbol of an island that has one or is in front, else just to the island.
static void StreamFlows(int in_front)
{
	constexpr int EACH = 9;
	// The index is the stream that was just served: 0 leads to 2, 2 to 1 and 1 back to 0.
	static const int after[] = {2, 0, 1}; // circle, triangle, square
	if(--until_next <= 0)
	{
		auto &sparks = streams[next_stream].sparks;
		const auto idle =
			std::ranges::find_if(sparks, [](const Spark &each) { return !each.distance && !each.settling; });
		// The count starts again only when a symbol was sent. With none idle, the same stream is
		// tried again in the next step.
		if(idle != sparks.end())
		{
			idle->distance = 0;
			until_next = EACH;
			next_stream = after[next_stream];
		}
	}
	for(int i = 0; i < ISLANDS - 1; ++i)
	{
		const Vec from = islands[MANSION - 1].picture->ToWorld(streams[i].source);
		const bool to_head = IsOpen(i + 1) && (islands[i].out || in_front == i + 1);
		const Vec to = (to_head ? islands[i].head : islands[i].picture)->WorldLocation();
		for(Spark &spark : streams[i].sparks)
			if(spark.distance)
				Flow(i, spark, from, to, to_head, in_front == MANSION);
	}
}

// Whether a symbol has flowed further than that.
static bool StreamBeyond(int i, double way)
{
	// An empty distance compares as less than any number, so symbols that aren't under way don't
	// count, neither here nor in CutStream.
	return std::ranges::any_of(streams[i].sparks, [&](const Spark &each) { return each.distance > way; });
}

// Takes away the symbols that have flowed at least that far.
static void CutStream(int i, double way)
{
	for(Spark &spark : streams[i].sparks)
		if(spark.distance >= way)
		{
			spark.distance.reset();
			spark.prop->visible = false;
		}
}

// The stars behind the islands glimmer, and now and then one shoots by.
namespace {
	struct Star
	{
		Vec at;
		Colour colour;
		double size = 1, light = 0, change = 0;
	};
	struct Trail
	{
		Vec at, way;
		Colour colour;
		int length = 0;
		double glow = 0, change = .002;
		double behind = 0; // from one of its lights to the next
	};
}
static const Vec SKY{640, 180}; // to each side
static std::vector<Star> stars;
static std::vector<Trail> trails;

static Colour StarColour()
{
	if(Chance::Whole(1, 4) > 1)
		return {};
	const double r = Chance::Real(.2, 1), g = Chance::Real(.2, 1), b = Chance::Real(.2, 1);
	return {r, g, b, 1};
}

static Vec SomewhereInTheSky()
{
	const double x = Chance::Whole(int(-SKY.x), int(SKY.x)), y = Chance::Whole(int(-SKY.y), int(SKY.y));
	return {x, y};
}

static Star NewStar()
{
	const Vec at = SomewhereInTheSky();
	const Colour colour = StarColour();
	const double size = Chance::OneIn(2) ? 1 : 1.5;
	return {at, colour, size, 0, Chance::Real(.001, .02)};
}

static void StepStars()
{
	for(Star &star : stars)
	{
		// Light climbs by .001 to .02 a step, which takes 50 to 1000 steps, then fades faster, in
		// 20 to 100. A star that has gone out is replaced by a new one elsewhere.
		star.light += star.change;
		if(star.light >= 1)
			star.change = -Chance::Real(.01, .05);
		if(star.light <= 0)
			star = NewStar();
	}
	for(Trail &trail : trails)
	{
		constexpr double PACE = 2;
		trail.at += trail.way * PACE;
		trail.glow += trail.change;
		// The glow swings between about .2 and .8: up by .025 a step, in some 24 steps, and down
		// by .002, in some 300. In between, the direction is kept.
		trail.change = trail.glow > .8 ? -.002 : trail.glow <= .2 ? .025 : trail.change;
		trail.behind = Chance::Real(1.8, 2.6);
		// A trail flies on unseen to twice the sky's extent before it starts anew, which leaves
		// gaps between its passes.
		if(std::abs(trail.at.x) < 2 * SKY.x && std::abs(trail.at.y) < 2 * SKY.y)
			continue;
		trail.at = SomewhereInTheSky();
		trail.colour = StarColour();
		trail.glow = 0;
		trail.change = .075;
	}
}

static void DrawStars(Pen &pen)
{
	const auto square = [&](Vec at, double size, Colour colour) {
		pen.colour = colour;
		pen.Box(Rect::Around({size, size}, at));
	};
	for(const Star &star : stars)
		square(star.at, star.size, star.colour * Colour{star.light, star.light, star.light, star.light});
	for(const Trail &trail : trails)
	{
		const auto &[r, g, b, a] = trail.colour;
		// The far end is drawn first and smallest. With a length of 5 the sizes run from .5 at the
		// end to 2.5 next to the head.
		for(int i = trail.length; i; --i)
			square(trail.at - trail.way * (trail.behind * i), (trail.length - i + 1) / 2.,
				{r + trail.glow, g + trail.glow, b + trail.glow, 1});
	}
}

static void BuildSpace()
{
	constexpr int MANY = 256, FEW = 32, TRAILS = 3;
	SlidingScreen::Darken(black);

	const PropRef sky = Picture("quadrant-space-clear");
	sky->location = {-320, 0};
	space.Insert(sky);
	animations->Move(sky, {320, 0}, 100, Ease::linear, Repeat::ping_pong);
	if(!Effects::Plain())
	{
		const PropRef glow = Picture("quadrant-space-glow");
		glow->parent = sky;
		glow->priority = 1;
		glow->colour = {0, 0, 0, 0};
		space.Insert(glow);
		animations->Tint(sky, {1, .8, .8, .8}, 10, Ease::soft_smooth, Repeat::ping_pong);
		animations->Tint(glow, {1, 1, 1, .75}, 15, Ease::soft_smooth, Repeat::ping_pong);
	}

	for(int count = !Effects::Plain() ? MANY : FEW; count; --count)
	{
		stars.push_back(NewStar());
		// The first stars start bright, so the sky isn't empty when the screen opens for the first
		// time.
		stars.back().light = Chance::Real(.8, 1);
	}
	for(int count = 0; count < TRAILS; ++count)
	{
		const double angle = Chance::Whole(0, 360) * std::numbers::pi / 180;
		const Vec at = SomewhereInTheSky();
		const Colour colour = StarColour();
		trails.push_back({at, {std::cos(angle), std::sin(angle)}, colour, Chance::Whole(2, 5)});
	}
	const PropRef field = std::make_shared<Prop>();
	// Hanging on the sky, the stars drift along with it.
	field->parent = sky;
	field->priority = 2;
	field->bounds = {-SKY.x, -SKY.y, SKY.x, SKY.y};
	field->draw = DrawStars;
	space.Insert(field);
}

// The sky is as wide as an old screen; what is beyond stays black.
static void Letterbox()
{
	constexpr double WIDTH = 640;
	edges.Clear();
	// With a menu 854 units wide each bar is 107 wide and centred at 373.5 to its side, so it
	// covers 320 to 427. Enter and OnResize both come here, hence the Clear before.
	const double bar = (Game::menuWidth - WIDTH) / 2;
	if(bar <= 0)
		return;
	for(const int side : {-1, 1})
	{
		const PropRef prop = std::make_shared<Prop>();
		prop->bounds = Rect::Around({bar, Game::menuHeight});
		prop->location = {side * (WIDTH + bar) / 2, 0};
		prop->draw = [bar](Pen &pen) {
			pen.colour = {0, 0, 0, 1};
			pen.Box(Rect::Around({bar, Game::menuHeight}));
		};
		edges.Insert(prop);
	}
}

void quadrants::FirstRun()
{
	constexpr int EARLIER = 333; // steps that the streams have been flowing for
	Engine::LoadResources();
	layers = {&black, &space, &islands_layer, &edges};
	// The functions that build the screen add their movements to this, so it has to exist before
	// them.
	animations = Action::Root();
	Shell::menus->Each(*this, [this] {
		if(visible)
			animations->Advance();
	});
	// The order matters: BuildExtras hangs its props on the islands' pictures, SetQuadrant places
	// the islands, and StreamFlows needs both their places and the symbols.
	BuildSpace();
	for(int i = 0; i < ISLANDS; ++i)
		BuildIsland(i);
	BuildExtras();
	BuildStreams();
	allow_choice = !Game::first_run;
	SwitchToDefaultQuadrant();
	// After 333 steps of .002 the first symbol has covered two thirds of its way, so the streams
	// are well under way at the first look.
	for(int count = 0; count < EARLIER; ++count)
		StreamFlows(current_quadrant);
}

void quadrants::SwitchToDefaultQuadrant()
{
	if(const auto wanted = Game::ArgNumber("quadrant"))
		SetQuadrant(std::clamp(int(*wanted), 1, ISLANDS));
	else
		SetQuadrant(1);
}

static void UpdateLocks()
{
	constexpr int CLOSED = 10, OPEN = 13;
	for(int i = 1; i < ISLANDS; ++i)
	{
		Island &island = islands[i];
		// The exchange happens only for an open island, so opens is true just once, at the first
		// visit that finds it open. Then the lock bursts; at later visits it is simply hidden.
		const bool open = IsOpen(i + 1), opens = open && !std::exchange(island.open, open);
		if(!island.lock)
			continue;
		if(!opens)
		{
			island.lock->visible = !open;
			island.lock->frame = CLOSED;
			continue;
		}
		island.lock->frame = OPEN;
		island.lock->colour = {2, 2, 2, 2};
		animations->Scale(island.lock, {4, 4}, 2);
		animations->Tint(island.lock, {0, 0, 0, 0}, 4);
	}
}

static double Angle(int quadrant) { return APART - APART * quadrant; }

void quadrants::SetQuadrant(int quadrant)
{
	// Before FirstRun there are no islands to move, so only the number is noted.
	if(!animations)
	{
		current_quadrant = quadrant;
		return;
	}
	// After a turn current_quadrant is 0, and the stars of the island that was left have already
	// been hidden by Turn.
	if(current_quadrant)
		ShowStars(current_quadrant, false);
	way = 0;
	current_quadrant = quadrant;
	theta = Angle(quadrant);
	PlaceIslands(theta);
	ShowStars(quadrant, true);
}

void quadrants::Enter()
{
	// Only a visit from the main menu starts at the default island. Whoever comes back from the
	// levels finds the ring as it was.
	if(Menus::last_menu == "main")
		SwitchToDefaultQuadrant();
	for(int i = 0; i < ISLANDS; ++i)
		for(int star = 0; star < Game::DIFFICULTIES; ++star)
			islands[i].stars[star]->frame = star < Levels.QuadrantRating(i + 1) ? plans[i].earned : plans[i].empty;
	UpdateLocks();
	status->visible = held = false;
	shake = 0;
	Letterbox();
	Resources::MouseCursorRot(-45);
	Audio::PlayMenuMusic("hehehe");
}

void quadrants::Hide(const std::string &next)
{
	Resources::MouseCursorRot(0);
	side = next == "main" ? Edge::above : Edge::below;
	SlidingScreen::Hide(next);
}

void quadrants::OnResize()
{
	if(built)
		Letterbox();
}

void quadrants::Back(int) { Menus::Show("main"); }

void quadrants::Refuse(int quadrant)
{
	constexpr int CLOSED = 10, REFUSING = 11;
	constexpr double LARGE = 1.5, LARGER = 1.7;
	Audio::PlayMenuSound("injure");
	Island &island = islands[quadrant - 1];
	// The sound comes with every refusal, but the lock's movement doesn't start again before it
	// has ended. Without a lock nothing is left to move.
	if(!island.lock || std::exchange(island.shaking, true))
		return;
	island.lock->frame = REFUSING;
	island.lock->colour = {2, 2, 2, 2};
	animations->Scale(island.lock, {LARGER, LARGER}, .75, Ease::ease_in)->OnEnd(*this, [&island] {
		// The handler restores the look that BuildIsland gave the lock, so LARGE has to match the
		// scale used there.
		island.lock->frame = CLOSED;
		island.lock->scale = {LARGE, LARGE};
		island.lock->colour = {};
		island.shaking = false;
	});
}

// The player may choose an open island. If all its levels are still locked, it must have woken up first.
bool quadrants::MayChoose() const
{
	return IsOpen(current_quadrant)
		&& (Campaign::IsUnlocked(Levels.FirstLevel(current_quadrant)) || islands[current_quadrant - 1].finished);
}

void quadrants::Turn(int to)
{
	constexpr double NEARLY_THERE = .2;
	// A turn under way finishes first, so a held button or key moves the ring by one island at a
	// time.
	if(way)
		return;
	// ISLANDS is added to keep the remainder from going negative: from island 1, to = -1 gives (0
	// - 1 + 4) % 4 + 1 = 4.
	const int next = (current_quadrant - 1 + to + ISLANDS) % ISLANDS + 1;
	// Until the forest has woken up, closed islands can't be reached from the first one on either
	// side, nor by going forward from the second or third.
	const bool refuses = current_quadrant == 1 || (to > 0 && current_quadrant < MANSION);
	if(!may_look_round && refuses && !IsOpen(next))
		return Refuse(next);
	Audio::PlayMenuSound(to > 0 ? "worldmap-fwd" : "worldmap-back", .75);
	ShowStars(current_quadrant, false);
	// A shake that is cut off here would leave the picture displaced, since Step doesn't shake
	// while current_quadrant is 0.
	islands[current_quadrant - 1].picture->location = {};
	current_quadrant = 0;
	way = to;
	target = next;
	// The island must not find its symbols already there. One just short of .2 now is near .3 when
	// the turn ends, about 51 steps later, and needs some 300 more to pass .9, which the towers
	// and the desert wait for.
	if(next < MANSION && IsOpen(next) && !islands[next - 1].finished)
		CutStream(next - 1, NEARLY_THERE);
}

void quadrants::KeepTurning()
{
	constexpr double PACE = 1.75;
	// The last bit is less than a full pace, so SetQuadrant puts the ring exactly in place. It
	// also sets way to 0, which ends the turn.
	if(util::angle_within_range(theta, Angle(target), PACE))
	{
		SetQuadrant(target);
		return GainFocus(target);
	}
	theta = util::nice_angle(theta - way * PACE);
	PlaceIslands(theta);
}

void quadrants::Select()
{
	if(way)
		return;
	// Nothing can be chosen in the first run until an island has woken up; a press then only gives
	// the status bar its usual colour.
	if(!allow_choice)
		status->colour = {.9, .9, .9, 1};
	else if(!MayChoose())
		Refuse(current_quadrant);
	else
	{
		Audio::PlayMenuSound("warmup-1", .6);
		// The map must know its island before it is shown. Show returns false while a screen is
		// sliding, and then nothing counts as selected.
		Levels.SetQuadrant(current_quadrant);
		have_selected |= Menus::Show("levels");
	}
}

// Islands wake up.

// An island that has not finished waking up begins again.
void quadrants::GainFocus(int quadrant)
{
	// The scripts test step for multiples of their pace, so their timing starts from here. Step
	// calls them right after this, and the first stage begins at once.
	step = 0;
	Island &island = islands[quadrant - 1];
	if(!island.head || !IsOpen(quadrant) || island.finished)
		return;
	island.frame = 0;
	island.picture->frame = 1;
	island.out = island.head->visible = false;
	for(const PropRef &each : island.small)
		each->visible = false;
}

static void BringOut(Island &island, double from)
{
	island.out = island.head->visible = true;
	island.head->scale = {from, from};
	animations->Scale(island.head, {1, 1}, 1);
}

static void Send(Island &island, std::size_t which)
{
	const PropRef &symbol = island.small[which];
	symbol->visible = true;
	symbol->location = island.head->location;
	symbol->scale = {.95, .95};
	animations->Move(symbol, island.settling[which], 1);
	animations->Scale(symbol, {.5, .5}, 1);
}

static void Crash(Island &island, int picture)
{
	island.picture->frame = picture;
	Audio::PlaySound("word-crash");
}

void quadrants::Awake()
{
	islands[current_quadrant - 1].finished = allow_choice = true;
	may_look_round |= current_quadrant == 1;
}

// A circle's light arrives, the island shakes, and what it has become shows.
void quadrants::WakeForest()
{
	constexpr int PACE = 12, LIGHT = 11, DONE = 21, BAR_LEVELS = 15, BARS = 10;
	Island &island = islands[0];
	int &frame = island.frame;
	// Stage 11 is held until a symbol is past .98, that is, within ten steps of arriving. The
	// large symbol then comes out as the light gets there.
	if(step % PACE || frame > DONE || (frame == LIGHT && !StreamBeyond(0, .98)))
		return;
	++frame;
	if(frame == 1)
		CutStream(0, .85);
	// The shadow deepens to .5 at stage 7 and is gone at stage 8, together with the crash and the
	// strongest shake.
	const double dark = frame < 8 ? frame / 14. : 0;
	shadow->colour = {0, 0, 0, dark};
	if(frame > 5)
		island.picture->frame = std::min(frame - 4, 11);
	if(frame == 8 || frame == 9)
		shake += frame == 8 ? 5 : 2.5;
	if(frame == 8)
		Audio::PlaySound("word-crash");
	if(frame == 12)
		BringOut(island, .5);
	if(frame == 16 || frame == 18)
		Send(island, std::size_t(frame - 16) / 2);
	if(frame >= LIGHT && frame < DONE)
	{
		status->visible = true;
		// The bar fills from stage 11 to 20 and rounds up: 11 gives level 0, 12 gives 2 and 20
		// gives 15. A level is BARS frames away from the next in the picture.
		status->frame = Dialog::red_status + BARS * (((frame - LIGHT) * BAR_LEVELS + 8) / 9);
	}
	if(frame != DONE)
		return;
	if(!allow_choice)
		animations->Tint(status, {0, 0, 0, 0}, 5, Ease::ease_out);
	Awake();
}

// Tower after tower pushes upwards, until a square comes out between them.
void quadrants::WakeTowers()
{
	constexpr int RISEN = 9, LIT = 14, DONE = 17;
	Island &island = islands[1];
	int &frame = island.frame;
	// Once lit, the towers flicker on their own, even after the island is awake, so this stands
	// before the return.
	if(frame > LIT && step % 6 == 0)
		island.picture->frame = Chance::OneIn(7) ? 9 : 10;
	// Set anew at each step, this outweighs what Step takes away, and the tremor lasts as long as
	// the towers rise.
	if(frame > 1 && frame < RISEN)
		shake = .25 + .075 * frame;
	// After a turn the stages fall on steps 0, 16, 24, 48 and so on up to 168 for the ninth. There
	// the script waits for a symbol past .9 before the square comes out.
	if(frame > DONE || step % (frame < 2 ? 16 : frame <= RISEN ? 24 : 32))
		return;
	if(frame == 0)
		CutStream(1, .5);
	if(frame == RISEN && !StreamBeyond(1, .9))
		return;
	++frame;
	if(frame > 2 && frame <= RISEN)
		Crash(island, frame - 1);
	if(frame == RISEN + 1)
	{
		island.picture->frame = RISEN;
		BringOut(island, 0);
	}
	if(frame > 12 && frame <= 15)
		Send(island, std::size_t(frame - 13));
	if(frame == DONE)
		Awake();
}

// The desert trembles for a while before something pointed comes up.
void quadrants::WakeDesert()
{
	constexpr int TREMBLES = 3, RISES = 4, RISEN = 7, BLOWS = 16, FIRST_GUST = 7, DONE = 25;
	Island &island = islands[2];
	int &frame = island.frame;
	// The gusts go round pictures 7 to 16 for good, also when the island is awake.
	if(frame > BLOWS && step % 12 == 0)
		island.picture->frame = island.picture->frame >= BLOWS ? FIRST_GUST : island.picture->frame + 1;
	if(frame == TREMBLES)
		shake = 1;
	else if(frame >= RISES && frame <= RISEN)
		shake = .25 + .075 * frame;
	// Stages 1 to 3 come at steps 0, 42 and 84. The third has a pace of 1, so it is tested at
	// every step and ends at step 100; until then the ground trembles.
	const int pace = frame < TREMBLES ? 42 : frame == TREMBLES ? 1 : frame <= RISEN ? 20 : frame <= BLOWS ? 14 : 32;
	if(frame > DONE || step % pace || (frame == TREMBLES && step < 100) || (frame == 18 && !StreamBeyond(2, .9)))
		return;
	if(frame == 0)
		CutStream(2, .5);
	++frame;
	if(frame == TREMBLES)
		island.picture->frame = 2;
	else if(frame > RISES && frame <= RISEN + 1)
		Crash(island, frame - 2);
	else if(frame > RISEN && frame <= BLOWS)
		island.picture->frame = frame - 2;
	if(frame == 14)
		BringOut(island, 0);
	if(frame == 19 || frame == 21 || frame == 23)
		Send(island, std::size_t(frame - 19) / 2);
	if(frame == DONE)
		Awake();
}

void quadrants::Step()
{
	constexpr int WATER = 10, WATER_FRAMES = 5;
	++step;
	if(way)
		KeepTurning();
	if(step % WATER == 0)
		waterfall->frame = waterfall->frame % WATER_FRAMES + 1;
	if(current_quadrant == 1)
		WakeForest();
	else if(current_quadrant == 2 && IsOpen(2))
		WakeTowers();
	else if(current_quadrant == 3 && IsOpen(3))
		WakeDesert();
	StepStars();
	// During a turn the island that is coming counts as the one in front, so its symbols already
	// head for its large symbol.
	StreamFlows(current_quadrant ? current_quadrant : target);
	if(shake <= 0 || !current_quadrant)
		return;
	// Cutting to whole units hides weak shakes: a strength of .4 gives at most .8, thus 0, and .85
	// gives 1 at most. The forest's 5 reaches up to 10 and dies away by .25 a step. The last step
	// puts the picture back.
	const double most = shake, x = int(2 * Chance::Real(-most, most)), y = int(2 * Chance::Real(-most, most));
	shake -= .25;
	islands[current_quadrant - 1].picture->location = shake > 0 ? Vec(x, y) : Vec();
}

void quadrants::OnKeyboardEvent(int code, bool pressed)
{
	if(!pressed)
		return;
	if(!Game::release)
		Debug::MoveProp(*islands[0].stars[0]->parent, code);
	if(const int side = Key::Sideways(code))
		Turn(side);
	else if(Key::Confirms(code))
		Select();
}

// -1: left of the island in front; 0: on it; 1: right of it.
static int Side(Vec pixel)
{
	constexpr double MIDDLE = 120;
	const double x = islands_layer.FromWindow(pixel).x;
	return (x > MIDDLE) - (x < -MIDDLE);
}

void quadrants::OnPointerMoveEvent(double x, double y)
{
	constexpr double SWIPE = 64; // pixels
	if(!held)
		return;
	if(!Menus::finger)
	{
		// Holding the mouse button beside the island and moving keeps the ring turning, since Turn
		// ignores calls until the last turn is over.
		if(const int side = Side({x, y}))
			Turn(side);
	}
	else if(std::abs(x - press_x) > SWIPE)
	{
		Turn(x < press_x ? 1 : -1);
		// Measuring starts again from here, so another 64 pixels turn the ring once more. swiped
		// keeps the finger's release from choosing an island.
		press_x = x;
		swiped = true;
	}
}

// A press beside the island in front turns the ring. Letting go on the island chooses it.
void quadrants::OnMouseLeftEvent(bool pressed)
{
	const int side = Side(Input::pointer);
	// Fingers turn the ring by swiping, so their press alone does nothing. A release counts only
	// if the press came to this screen too, as Enter clears held.
	if(pressed && side && !Menus::finger)
		Turn(side);
	else if(!pressed && held && !side && !swiped)
		Select();
	held = pressed;
	swiped = false;
	press_x = Input::pointer.x;
}
