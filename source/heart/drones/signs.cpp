#include "engine/campaign.h"
#include "engine/engine.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/drones/kinds.h"
#include "junk/effects.h"
#include "junk/things.h"
#include "platform/chance.h"
#include "platform/pen.h"

#include <fmt/format.h>
#include <numbers>

// What shows the player where drones look and fly.

void drone::enable_scanner()
{
	constexpr double REACH = 250;
	if(Effects::Plain() || Things::bosses.Size())
		return;
	if(!scanner)
	{
		scanner = std::make_shared<Prop>();
		scanner->bounds = {-REACH, -REACH, REACH, REACH};
		scanner->place_body = body;
		scanner->priority = 2;
		scanner->draw = [this](Pen &pen) {
			const Colour light = Drones::colors.at(shape);
			pen.colour = light * Colour{scan_alpha, scan_alpha, scan_alpha, scan_alpha};
			if(!fan.empty())
				pen.Fan(fan);
		};
	}
	Engine::shadow_layer.Insert(scanner);
}

void drone::wipe_scanner()
{
	if(!scanner)
		return;
	scanner->draw = nullptr;
	Engine::shadow_layer.Remove(std::exchange(scanner, nullptr));
}

// Works out the fan of light that shows what the drone can see, cut off by walls. It flickers, and goes out while the
// drone shoots.
void drone::Scan()
{
	constexpr double HALF_FIELD = 30 * std::numbers::pi / 180;
	fan.clear();
	const Vec from = body->Centre();
	if(!scanner || !scanner->layer || attack || !Things::InView(from) || Chance::OneIn(64))
		return;
	const bool fine = Effects::Rich() || Record.improved_drone_scanner();
	const int rays = fine ? 4 : 2;
	const double middle = std::atan2(aim.y, aim.x);
	fan.push_back({0, prop->location.y});
	for(int i = 0; i <= rays; ++i)
	{
		const double angle = middle + HALF_FIELD * (1 - 2. * i / rays);
		const Vec to = from + Vec(std::cos(angle), std::sin(angle)) * sight_distance;
		const auto wall = Map::sight.FirstHit(from, to);
		fan.push_back((wall ? wall->point : to) - from);
	}
	scan_alpha = fine ? Chance::Real(.2, .25) : .25;
}

// An arrow at the window's edge points at a drone out of view that is after the player.
void drone::Warn()
{
	constexpr double INSIDE = 8, INTO_CORNER = 2;
	if(!warning)
		return;
	const Rect view = Engine::hud_layer.View();
	const Vec at = Engine::hud_layer.FromWindow(Engine::sprite_layer.ToWindow(prop->WorldLocation()));
	const Vec beyond{(at.x > view.right) - (at.x < view.left), (at.y > view.top) - (at.y < view.bottom)};
	if(goal == Goal::patrol || goal == Goal::twirl || beyond == Vec())
	{
		if(warning_blinks)
			std::exchange(warning_blinks, nullptr)->Cancel();
		return Engine::hud_layer.Remove(warning);
	}
	warning->location = {std::clamp(at.x, view.left + INSIDE, view.right - INSIDE),
		std::clamp(at.y, view.bottom + INSIDE, view.top - INSIDE)};
	if(beyond.x && beyond.y)
		warning->location += beyond * INTO_CORNER;
	warning->rotation = std::atan2(beyond.y, beyond.x) * 180 / std::numbers::pi;
	if(warning->layer)
		return;
	Engine::hud_layer.Insert(warning);
	warning->colour = Drones::colors.at(shape);
	warning_blinks = Engine::animations->Tint(
		warning, warning->colour * Colour{.1, .1, .1, .1}, .1, Ease::linear, Repeat::ping_pong);
}

// The frame of an arrow that points from one place to the next.
static int ArrowFrame(Vec from, Vec to)
{
	if(from.x < to.x)
		return from.y < to.y ? 7 : from.y > to.y ? 2 : 3;
	if(from.x > to.x)
		return from.y < to.y ? 6 : from.y > to.y ? 1 : 8;
	return from.y < to.y ? 4 : from.y > to.y ? 5 : 0;
}

// Marks the next points of the drone's way with arrows, along which a light runs. Each `number` has them at another
// height, so that the arrows of several drones stay apart.
void drone::ShowPredictionPath(int number)
{
	constexpr std::size_t MOST = 6;
	const std::size_t all = PointCount();
	if(!all)
		return;
	const std::size_t count = std::min(MOST, plan == Plan::loop ? all : all - std::min(waypoint, all));
	if(arrows.empty())
	{
		arrow_lit = 0;
		next_arrow = Engine::step + Chance::Whole(0, 2);
	}
	if(Engine::Passed(next_arrow))
	{
		arrow_lit = arrow_lit >= int(count) ? 0 : arrow_lit + 1;
		next_arrow = Engine::step + 3;
	}
	while(arrows.size() > count)
	{
		Engine::sprite_layer.Remove(arrows.back());
		arrows.pop_back();
		if(arrow_shadows.size() > count)
		{
			Engine::shadow_layer.Remove(arrow_shadows.back());
			arrow_shadows.pop_back();
		}
	}
	Vec before = Map::StaggerGridToIsoPoint(Map::PhysicsIsoToStaggerGrid(body->Centre()));
	for(std::size_t i = 0; i < count; ++i)
	{
		const Vec at = Point((waypoint + i) % all);
		if(i == arrows.size())
			arrows.push_back(Resources::Picture(Engine::sprite_layer, "drone-arrows.png"));
		if(i == arrow_shadows.size() && Effects::Rich()) // effects may have been turned up just now
		{
			arrow_shadows.push_back(Resources::Picture(Engine::shadow_layer, "drone-arrows.png"));
			arrow_shadows[i]->colour = {0, 0, 0, .25};
		}
		Prop &arrow = *arrows[i];
		arrow.colour = int(i) + 1 == arrow_lit ? Colour{.75, .441, .196, .75} : Colour{.35, .129, 0, .35};
		arrow.location = at + Vec(0, (number % 4 + 2) * 4);
		arrow.frame = ArrowFrame(before, at);
		Map::CalculateIsometricPriorityXYProp(arrow, at);
		if(i < arrow_shadows.size())
		{
			arrow_shadows[i]->location = at;
			arrow_shadows[i]->frame = arrow.frame;
			arrow_shadows[i]->priority = arrow.priority + 1;
		}
		before = at;
	}
}

void drone::RemovePredictionPath()
{
	for(const PropRef &each : arrows)
		Engine::sprite_layer.Remove(each);
	for(const PropRef &each : arrow_shadows)
		Engine::shadow_layer.Remove(each);
	arrows.clear();
	arrow_shadows.clear();
}

std::string drone::get_id_name() const { return "Drone " + std::to_string(body->id); }

std::string drone::debug_string() const
{
	static const char *const goals[] = {
		"none", "patrol", "pursuit", "investigate", "track", "hunt", "twirl", "random", "short", "arena"};
	static const char *const plans[] = {
		"none", "waypath", "rejoin", "follow", "station", "track", "investigate", "hunt", "twirl", "random", "arena"};
	return fmt::format("goal {}\nplan {}\nbattery {}\ntravel {}\nattack {}\navoids {}", goals[int(goal)],
		plans[int(plan)], int(battery), util::boolYN(travel), util::boolYN(attack), util::boolYN(avoidance != Vec()));
}

// Draws where the drone looks (red), flies (green) and dodges (blue), and what is left of its way (white).
void drone::debug_draw(Pen &pen)
{
	constexpr double LENGTH = 40;
	const std::pair<Vec, Colour> lines[] = {{aim, {1, 0, 0, 1}}, {move, {0, 1, 0, 1}}, {avoidance, {0, 0, 1, 1}}};
	for(const auto &[way, colour] : lines)
	{
		pen.colour = colour;
		pen.Line({}, way * LENGTH);
	}
	pen.colour = {1, 1, 1, 1};
	Vec before;
	for(std::size_t i = waypoint; travel && i < PointCount(); ++i)
	{
		const Vec next = Point(i) - body->Centre();
		pen.Line(before, next);
		before = next;
	}
}
