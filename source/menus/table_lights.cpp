/*
 * Animates lights with one shared step counter and a set of file-wide variables. Build makes the
 * props once, hidden, and has to run before Point and Step, which index the lists it fills. Point
 * only resets state when the pointer comes or goes; Step then does the showing, fading and timing.
 * The stars are no props of their own: two props draw them from the shared list.
 */
#include "menus/table_lights.h"

#include "junk/effects.h"
#include "menus/sliding_screen.h"
#include "platform/chance.h"
#include "platform/pen.h"

#include <numbers>

namespace TableLights {
	static std::vector<PropRef> rings, lines, panels; // of the globe, on the map, in the comic book
	static PropRef windows;                           // of the shed
	static std::vector<int> ages;                     // of each panel's light, in steps; -1: it is dark
	// The `next_` values are the last step to wait out, not the step of the change itself.
	static int step, next_ring, next_line, next_window;
	static std::size_t rings_lit, line; // how many rings are lit, and which line is seen
	static bool globe, map, comic;      // pointed at

	// The stars circle the island, the nearer half in front of it.
	struct Star
	{
		double size, angle, height, light, change;
		Vec reach, at;
		Colour colour;
		bool front = false;
	};
	static std::vector<Star> stars;
	static double speed; // half degrees a step

	static Colour StarColour()
	{
		// A channel is mostly full, so many stars are white or nearly so.
		const auto part = [] { return Chance::OneIn(4) ? Chance::Real(.2, 1) : 1; };
		Colour colour;
		colour.r = part();
		colour.g = part();
		colour.b = part();
		return colour;
	}

	static void DrawStars(Pen &pen, bool front)
	{
		for(const Star &each : stars)
			if(each.front == front)
			{
				pen.colour = each.colour * Colour{each.light, each.light, each.light, each.light};
				pen.Box({each.at.x, each.at.y, each.at.x + each.size, each.at.y + each.size});
			}
	}

	static void TurnStars()
	{
		constexpr double SLOW = .5, FAST = 25, RADIAN = std::numbers::pi / 180;
		constexpr Vec RING{26, 8};
		// From rest, speed grows by .1 up to 2, then by .025, so reaching 25 takes about 935
		// steps. It falls back by .1 a step, in about 245.
		speed = globe ? std::min(FAST, speed + (speed < 2 ? .1 : .025)) : std::max(SLOW, speed - .1);
		for(Star &star : stars)
		{
			star.angle = std::fmod(star.angle + speed / 2, 360);
			const Vec way{std::cos(star.angle * RADIAN), std::sin(star.angle * RADIAN)};
			star.at = way * RING * star.reach + Vec(0, star.height);
			star.front = way.y < 0;
			// Plain stars have no change and keep their full light.
			if(!star.change)
				continue;
			star.light += star.change / 2;
			if(star.light >= 1)
				star.change = -Chance::Real(.01, .05);
			// A star that has gone dark is born again elsewhere. `at` still holds the old place
			// until the next step, which is not seen because the light is 0.
			if(star.light > 0)
				continue;
			star.angle = Chance::Whole(0, 359);
			star.height = Chance::Whole(-10, 16);
			star.colour = StarColour();
			star.light = 0;
			star.change = Chance::Real(.001, .02);
		}
	}

	static void AddStars(Layer &scenery, const PropRef &table)
	{
		constexpr int MANY = 192, FEW = 88;
		constexpr double BEHIND = 235, BEFORE = 260; // the island stands between
		const bool plain = Effects::Plain();
		for(int i = 0; i < (plain ? FEW : MANY); ++i)
		{
			Star star{Chance::OneIn(2) ? 1 : 1.5, double(Chance::Whole(0, 359)), double(Chance::Whole(-10, 16)), 1, 0,
				{}, {}, StarColour()};
			star.reach.x = Chance::Real(1, 1.5);
			star.reach.y = Chance::Real(1, 1.5);
			if(!plain)
			{
				star.light = Chance::Real(.8, 1);
				star.change = Chance::Real(.001, .02) * Chance::Sign();
			}
			stars.push_back(star);
		}
		// A prop has a single priority, so the ring is drawn by two props, one on each side of the
		// island.
		for(const bool front : {false, true})
		{
			const PropRef ring = std::make_shared<Prop>();
			ring->bounds = Rect::Around({120, 120});
			ring->draw = [front](Pen &pen) { DrawStars(pen, front); };
			ring->location = {55, -56};
			ring->parent = table;
			ring->priority = front ? BEFORE : BEHIND;
			scenery.Insert(ring);
		}
	}

	void Build(const Resources::SpritePack &pack, Layer &scenery, Layer &above, const PropRef &table)
	{
		const auto hidden = [&](Layer &layer, const std::string &frame, double priority) {
			const PropRef prop = SlidingScreen::ShowFrame(layer, pack, frame + ".png", priority, table);
			prop->visible = false;
			return prop;
		};
		for(int i = 1; i <= 8; ++i)
			rings.push_back(hidden(scenery, "globe-glow-" + std::to_string(i), 215));
		for(int i = 1; i <= 21; ++i)
			lines.push_back(hidden(above, "map-scribble-" + std::to_string(i), 205));
		for(int i = 1; i <= 6; ++i)
			panels.push_back(hidden(above, "comic-glow-" + std::to_string(i), 350));
		ages.assign(panels.size(), -1);
		windows = hidden(above, "shack-lights", 1000);
		AddStars(scenery, table);
		// Gives the stars their first places and sides, and lifts the speed from 0 to SLOW.
		TurnStars();
	}

	void Point(const std::string &button, bool at)
	{
		if(button == "quadrants")
		{
			globe = at;
			rings_lit = 0;
			// Step counts up before it compares, so the first ring lights on the very next step.
			next_ring = step;
			for(const PropRef &each : rings)
				each->visible = false;
		}
		else if(button == "levels")
		{
			map = at;
			line = 0;
			next_line = step;
			for(const PropRef &each : lines)
				each->visible = false;
		}
		else if(button == "comic")
		{
			comic = at;
			ages.assign(panels.size(), -1);
			if(at)
				ages.front() = 0;
			for(const PropRef &each : panels)
				each->visible = false;
		}
	}

	// A wave of light runs through the panels for as long as the book is pointed at.
	static void LightPanels()
	{
		// For example, light is .5 at age 16, full from 32 to 48, .5 again at 64 and gone at 80.
		constexpr int RISES = 32, FALLS = 48, NEXT = 56, OUT = 80;
		for(std::size_t i = 0; i < panels.size(); ++i)
		{
			if(ages[i] < 0)
				continue;
			const int age = ++ages[i];
			const double light = age < RISES ? double(age) / RISES : age < FALLS ? 1 : double(OUT - age) / RISES;
			panels[i]->visible = light > 0;
			panels[i]->colour = {light, light, light, light};
			// The next panel starts while this one fades, so two overlap for a while. The last
			// hands over to the first.
			if(age == NEXT)
				ages[(i + 1) % panels.size()] = 0;
			if(age >= OUT)
				ages[i] = -1;
		}
	}

	void Step()
	{
		constexpr int RING = 13, LINE = 6; // steps
		++step;
		TurnStars();
		LightPanels();
		if(globe && step > next_ring && rings_lit < rings.size())
		{
			rings[rings_lit++]->visible = true;
			next_ring = step + RING - 1;
		}
		if(map && step > next_line && line < lines.size())
		{
			// Only one line is seen at a time, and the last one stays.
			if(line)
				lines[line - 1]->visible = false;
			lines[line++]->visible = true;
			next_line = step + LINE - 1;
		}
		if(step > next_window)
		{
			// Lit for 24 to 64 steps, dark for 128 to 512.
			windows->visible = !windows->visible;
			next_window = step + (windows->visible ? Chance::Whole(24, 64) : Chance::Whole(128, 512));
		}
	}
}
