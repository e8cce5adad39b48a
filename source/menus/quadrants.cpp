#include "menus/quadrants.h"

#include "engine/audio.h"
#include "engine/dialog.h"
#include "engine/game.h"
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

constexpr int ISLANDS = 4, MANSION = 4;
constexpr double APART = 90; // degrees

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
	{"skyscraper-island", 1, 1, 1, {0, -30}, "square", {-74, 84}, .5, -105, 5, 7},
	{"desert-island", 1, 1, 1, {0, -30}, "triangle", {66, 66}, .5, -100, 3, 4},
	{"mansion-island", 6, 1, 2, {0, -30}, "", {}, .6, -100, 1, 12}};

struct Island
{
	PropRef place, hover, picture; // each hangs on the one before
	PropRef stars[3], lock;
	std::vector<std::pair<PropRef, double>> parts; // all that is drawn, and what stands before what on the island
	double depth = 0;                              // what that is counted from
	bool shaking = false;                          // its lock
};
static Island islands[ISLANDS];

// The first island wakes up when it is seen for the first time.
static PropRef waterfall, shadow, head, small_symbols[2], status;
static const Vec settling[] = {{-13, 18}, {21, -2}};
static int frame = 0;
static double shake = 0;
static bool finished = false;

static PropRef Add(int island, const PropRef &prop, const PropRef &parent, Vec at, double priority, double scale = 1)
{
	prop->parent = parent;
	prop->location = at;
	prop->scale = {scale, scale};
	islands[island].parts.emplace_back(prop, priority);
	islands_layer.Insert(prop);
	return prop;
}

static PropRef Picture(const std::string &file, int columns = 1, int rows = 1)
{
	return Resources::TextureToProp("art/sections/" + file + ".png", nullptr, 0, columns, rows);
}

static PropRef Sign(const char *name)
{
	const PropRef prop = std::make_shared<Prop>();
	Resources::SpriteTexture(prop, name);
	return prop;
}

static void Bob(const PropRef &prop, double by, double seconds)
{
	animations->MoveBy(prop, {0, by}, seconds, Ease::soft_smooth, Repeat::ping_pong)->SetTime(Chance::Real(0, 2));
}

static void BuildIsland(int i)
{
	constexpr double STAR = 70;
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
	for(int star = 0; star < 3; ++star)
	{
		island.stars[star] = Add(i, Sign("ratings.png"), ratings, {STAR * (star - 1), 0}, 100, 0);
		Bob(island.stars[star], -3, i ? 2 : Chance::Real(2, 3));
	}
	if(i == 0)
		return;
	island.lock = Add(i, Sign("ratings.png"), island.picture, {0, 20}, 100, 1.5);
	island.lock->frame = CLOSED;
}

// What only some of them have.
static void BuildExtras()
{
	const PropRef &forest = islands[0].picture, &mansion = islands[MANSION - 1].picture;
	waterfall = Add(0, Picture("forest-island-waterfall", 5), forest, {103, -44}, 100);
	shadow = Add(0, Picture("forest-island-shadow"), forest, {}, 101);
	shadow->colour = {0, 0, 0, 0};
	head = Add(0, Sign(plans[0].symbol), forest, plans[0].head, 100);
	for(PropRef &each : small_symbols)
		each = Add(0, Sign(plans[0].symbol), forest, plans[0].head, 100, .5);
	for(const PropRef &each : {head, small_symbols[0], small_symbols[1]})
	{
		each->visible = false;
		if(const Curve *glow = Resources::Animation("symbol-glow"))
			animations->Animate(each, *glow);
	}
	status = Add(0, Sign("status-bars.png"), islands[0].hover, {70, 75}, 200);
	status->colour = {.9, .9, .9, 1};
	status->visible = false;

	Add(MANSION - 1, Picture("mansion-island", 6), mansion, {}, 110)->frame = 6;
	const PropRef lights = Add(MANSION - 1, Picture("mansion-island", 6), mansion, {}, 120);
	lights->frame = 5;
	animations->Tint(lights, {0, 0, 0, 0}, 4, Ease::smooth, Repeat::ping_pong);
}

// The ring is seen from above at a slant: who is near is larger, brighter and before the others.
static void PlaceIslands(double theta)
{
	constexpr double WIDE = 200, DEEP = 50, NEAR = 75, LIFT = 70, BRIGHT = 35, DIM = 25;
	for(int i = 0; i < ISLANDS; ++i)
	{
		Island &island = islands[i];
		const double angle = (theta + 180 + APART * (i + 1)) * std::numbers::pi / 180;
		const double back = DEEP * std::sin(angle), near = (NEAR - back) / DEEP, y = back + LIFT;
		const double light = y < BRIGHT ? 1 : util::clamp(0., DIM / y, 1.);
		island.place->location = Vec(WIDE * std::cos(angle), y) + plans[i].offset * std::min(near, 1.);
		island.picture->scale = {near / 2, near / 2};
		island.picture->colour = {light, light, light, 1};
		for(const PropRef &star : island.stars)
			star->colour = island.picture->colour;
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
static int next_stream = 0, until_next = 0, next_place = 0;
static Linkable self;

static void BuildStreams()
{
	constexpr int SPARKS = 24;
	for(int i = 0; i < ISLANDS - 1; ++i)
		for(int count = 0; count < SPARKS; ++count)
		{
			const PropRef prop = Sign(plans[i].symbol);
			prop->visible = false;
			islands_layer.Insert(prop);
			streams[i].sparks.push_back({prop, {}});
		}
}

// On an island that is awake they settle.
static void Arrive(int i, Spark &spark)
{
	spark.distance.reset();
	spark.prop->visible = i == 0 && finished;
	if(!spark.prop->visible)
		return;
	spark.settling = true;
	spark.prop->parent = islands[0].picture;
	spark.prop->location = plans[0].head;
	spark.prop->scale = {1, 1};
	spark.prop->colour = {};
	const double seconds = Chance::Real(1, 2);
	next_place = (next_place + 1) % int(std::size(settling));
	animations->Scale(spark.prop, {.5, .5}, seconds);
	animations->Move(spark.prop, settling[next_place], seconds, Resources::RandomAnimationTypeUnflat())
		->OnEnd(self, [&spark] {
			spark.settling = spark.prop->visible = false;
			spark.prop->parent = nullptr;
		});
}

static void Flow(int i, Spark &spark, Vec from, Vec to, bool to_head, bool from_front)
{
	constexpr double PACE = .002, LARGE = 1.5;
	const double way = *spark.distance, v = from_front ? 1 - way : way, half = Game::menuHeight / 2;
	const Vec at = from + (to - from) * way;
	const double near = std::max(LARGE, LARGE * head->WorldScale().x), far = islands[MANSION - 1].picture->scale.x;
	const double scale = to_head ? (near * way + far * (1 - way)) / 2 : (half - at.y) / Game::menuHeight * 2.2;
	spark.prop->location = at;
	spark.prop->scale = {scale, scale};
	spark.prop->priority = islands[MANSION - 1].depth;
	spark.prop->colour = (from_front ? Colour() : islands[i].picture->colour) * Colour{v, v, v, 1};
	spark.prop->visible = true;
	spark.distance = way + PACE;
	if(*spark.distance >= 1)
		Arrive(i, spark);
}

static void StreamFlows(bool mansion_in_front)
{
	constexpr int EACH = 9;
	static const int after[] = {2, 0, 1}; // circle, triangle, square
	if(--until_next <= 0)
	{
		auto &sparks = streams[next_stream].sparks;
		const auto idle =
			std::ranges::find_if(sparks, [](const Spark &each) { return !each.distance && !each.settling; });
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
		const Vec to = i == 0 ? head->WorldLocation() : islands[i].picture->WorldLocation();
		for(Spark &spark : streams[i].sparks)
			if(spark.distance)
				Flow(i, spark, from, to, i == 0, mansion_in_front);
	}
}

static bool StreamBeyond(double way)
{
	return std::ranges::any_of(streams[0].sparks, [&](const Spark &each) { return each.distance > way; });
}

static void CutStream(double way)
{
	for(Spark &spark : streams[0].sparks)
		if(spark.distance >= way)
		{
			spark.distance.reset();
			spark.prop->visible = false;
		}
}

// The stars behind them glimmer, and now and then one shoots by.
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
		double glow = 0;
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
	const double size = util::random_boolean() ? 1 : 1.5;
	return {at, colour, size, 0, Chance::Real(.001, .02)};
}

static void StepStars()
{
	for(Star &star : stars)
	{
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
		trail.glow = std::min(trail.glow + .002, .8);
		if(std::abs(trail.at.x) < 2 * SKY.x && std::abs(trail.at.y) < 2 * SKY.y)
			continue;
		trail.at = SomewhereInTheSky();
		trail.colour = StarColour();
		trail.glow = 0;
	}
}

static void DrawStars(Pen &pen)
{
	constexpr double GAP = 2.2;
	const auto square = [&](Vec at, double size, Colour colour, double light) {
		pen.colour = colour * Colour{light, light, light, light};
		pen.Box({at.x - size / 2, at.y - size / 2, at.x + size / 2, at.y + size / 2});
	};
	for(const Star &star : stars)
		square(star.at, star.size, star.colour, util::clamp(0., star.light, 1.));
	for(const Trail &trail : trails)
		for(int i = trail.length; i; --i)
			square(trail.at - trail.way * (GAP * i), (trail.length - i + 1) / 2., trail.colour, trail.glow / i);
}

static void BuildSpace()
{
	constexpr int MANY = 256, FEW = 32, TRAILS = 3;
	const PropRef night = std::make_shared<Prop>();
	night->deck = Resources::backs["black"];
	night->scale = {100, 100};
	black.Insert(night);

	const PropRef sky = Picture("quadrant-space-clear");
	sky->location = {-320, 0};
	space.Insert(sky);
	animations->Move(sky, {320, 0}, 100, Ease::linear, Repeat::ping_pong);
	if(Effects::level < 3)
	{
		const PropRef glow = Picture("quadrant-space-glow");
		glow->parent = sky;
		glow->priority = 1;
		glow->colour = {0, 0, 0, 0};
		space.Insert(glow);
		animations->Tint(sky, {1, .8, .8, .8}, 10, Ease::soft_smooth, Repeat::ping_pong);
		animations->Tint(glow, {1, 1, 1, .75}, 15, Ease::soft_smooth, Repeat::ping_pong);
	}

	for(int count = Effects::level < 3 ? MANY : FEW; count; --count)
	{
		stars.push_back(NewStar());
		stars.back().light = Chance::Real(0, 1);
	}
	for(int count = 0; count < TRAILS; ++count)
	{
		const double angle = Chance::Whole(0, 360) * std::numbers::pi / 180;
		const Vec at = SomewhereInTheSky();
		const Colour colour = StarColour();
		trails.push_back({at, {std::cos(angle), std::sin(angle)}, colour, Chance::Whole(2, 5)});
	}
	const PropRef field = std::make_shared<Prop>();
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
	animations = Action::Root();
	Shell::menus->Each(*this, [this] {
		if(visible)
			animations->Advance();
	});
	BuildSpace();
	for(int i = 0; i < ISLANDS; ++i)
		BuildIsland(i);
	BuildExtras();
	BuildStreams();
	allow_choice = !Game::first_run;
	SetQuadrant(current_quadrant);
	for(int count = 0; count < EARLIER; ++count)
		StreamFlows(false);
}

void quadrants::SwitchToDefaultQuadrant()
{
	if(const auto wanted = Game::ArgNumber("quadrant"))
		SetQuadrant(util::clamp(1, int(*wanted), ISLANDS));
	else
		SetQuadrant(1);
}

static double Angle(int quadrant) { return APART - APART * quadrant; }

void quadrants::SetQuadrant(int quadrant)
{
	if(!animations)
	{
		current_quadrant = quadrant;
		return;
	}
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
	if(Menus::last_menu == "main")
		SwitchToDefaultQuadrant();
	for(int i = 0; i < ISLANDS; ++i)
		for(int star = 0; star < 3; ++star)
			islands[i].stars[star]->frame = star < Levels.QuadrantRating(i + 1) ? plans[i].earned : plans[i].empty;
	status->visible = held = leaves_down = false;
	shake = 0;
	Letterbox();
	Audio::PlayMenuMusic("hehehe");
}

void quadrants::Hide(const std::string &next)
{
	leaves_down = next != "main";
	SlidingScreen::Hide(next);
}

Vec quadrants::Aside() const { return {0, leaves_down ? -Game::menuHeight : Game::menuHeight}; }
void quadrants::OnResize()
{
	if(built)
		Letterbox();
}

void quadrants::Back(int) { Menus::Show("main"); }

static void ShakeLock(int quadrant)
{
	constexpr int CLOSED = 10, REFUSING = 11;
	constexpr double LARGE = 1.5, LARGER = 1.7;
	Audio::PlayMenuSound("injure", .5);
	Island &island = islands[quadrant - 1];
	if(!island.lock || std::exchange(island.shaking, true))
		return;
	island.lock->frame = REFUSING;
	island.lock->colour = {2, 2, 2, 2};
	animations->Scale(island.lock, {LARGER, LARGER}, .75, Ease::ease_in)->OnEnd(self, [&island] {
		island.lock->frame = CLOSED;
		island.lock->scale = {LARGE, LARGE};
		island.lock->colour = {};
		island.shaking = false;
	});
}

void quadrants::Turn(int to)
{
	if(way)
		return;
	const int next = (current_quadrant - 1 + to + ISLANDS) % ISLANDS + 1;
	if(!may_look_round && current_quadrant == 1)
		return ShakeLock(next);
	Audio::PlayMenuSound(to > 0 ? "worldmap-fwd" : "worldmap-back", .75);
	ShowStars(current_quadrant, false);
	islands[0].picture->location = {};
	current_quadrant = 0;
	way = to;
	target = next;
}

void quadrants::TurnOn()
{
	constexpr double PACE = 1.75;
	if(util::angle_within_range(theta, Angle(target), PACE))
		return SetQuadrant(target);
	theta = util::nice_angle(theta - way * PACE);
	PlaceIslands(theta);
}

void quadrants::Select()
{
	if(way)
		return;
	if(!allow_choice)
		status->colour = {.9, .9, .9, 1};
	else if(current_quadrant > 1) // they belong to later episodes
		ShakeLock(current_quadrant);
	else
	{
		Audio::PlayMenuSound("warmup-1", .6);
		Levels.SetQuadrant(current_quadrant);
		if(!Menus::Show("levels"))
			return;
		have_selected = true;
	}
}

// A circle's light arrives, the island shakes, and what it has become shows.
void quadrants::WakeUp()
{
	constexpr int LIGHT = 11, DONE = 21, BAR_LEVELS = 15, BARS = 10;
	if(frame > DONE || (frame == LIGHT && !StreamBeyond(.98)))
		return;
	++frame;
	if(frame == 1)
		CutStream(.85);
	const double dark = frame < 8 ? frame / 14. : 0;
	shadow->colour = {0, 0, 0, dark};
	if(frame > 5)
		islands[0].picture->frame = std::min(frame - 4, 11);
	if(frame == 8 || frame == 9)
		shake += frame == 8 ? 5 : 2.5;
	if(frame == 8)
		Audio::PlaySound("word-crash");
	if(frame == 12)
	{
		head->visible = true;
		head->scale = {.5, .5};
		animations->Scale(head, {1, 1}, 1);
	}
	if(frame == 16 || frame == 18)
	{
		const int which = (frame - 16) / 2;
		const PropRef &symbol = small_symbols[which];
		symbol->visible = true;
		symbol->scale = {.95, .95};
		animations->Move(symbol, settling[which], 1);
		animations->Scale(symbol, {.5, .5}, 1);
	}
	if(frame >= LIGHT && frame < DONE)
	{
		status->visible = true;
		status->frame = Dialog::red_status + BARS * (((frame - LIGHT) * BAR_LEVELS + 8) / 9);
	}
	if(frame != DONE)
		return;
	if(!allow_choice)
		animations->Tint(status, {0, 0, 0, 0}, 5, Ease::ease_out);
	allow_choice = may_look_round = finished = true;
}

void quadrants::Step()
{
	constexpr int WATER = 10, WATER_FRAMES = 5, WAKING = 12;
	++step;
	if(way)
		TurnOn();
	if(step % WATER == 0)
		waterfall->frame = waterfall->frame % WATER_FRAMES + 1;
	if(current_quadrant == 1 && step % WAKING == 0)
		WakeUp();
	StepStars();
	StreamFlows(current_quadrant == MANSION);
	if(shake <= 0 || !current_quadrant)
		return;
	const int most = int(shake);
	const double x = Chance::Whole(-most, most), y = Chance::Whole(-most, most);
	shake -= .25;
	islands[current_quadrant - 1].picture->location = shake > 0 ? Vec(2 * x, 2 * y) : Vec();
}

void quadrants::OnKeyboardEvent(int code, bool pressed)
{
	if(!pressed)
		return;
	if(const int side = Sideways(code) + (code == 109) - (code == 110))
		Turn(side);
	else if(util::in_table(code, {13, 32, 106, 107}))
		Select();
}

static int Side(Vec pixel)
{
	constexpr double MIDDLE = 120;
	const double x = islands_layer.FromWindow(pixel).x;
	return (x > MIDDLE) - (x < -MIDDLE);
}

void quadrants::OnPointerMoveEvent(double x, double y)
{
	if(const int side = Side({x, y}); held && side)
		Turn(side);
}

// Beside the island in front: turns the ring. On it, when let go: chooses it.
void quadrants::OnMouseLeftEvent(bool pressed)
{
	const int side = Side(Input::pointer);
	if(pressed && side)
		Turn(side);
	else if(!pressed && held && !side)
		Select();
	held = pressed;
}
