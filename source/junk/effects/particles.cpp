/*
 * Simulates bursts of crumbs, tears and drops, and bubbles that rise. Emit fills a Shower through
 * a maker function, and one picture draws all its particles; StepBursts moves them, lets them lie
 * for a while once landed, and ends the shower when it is empty or its time is up. SparkleNew
 * gives each bubble pictures of its own and a negative step as its delay. StepSparkles has Rise
 * move each bubble until it bursts, and releases the whole sparkle when its timer is reached.
 */
#include "junk/effects/particles.h"

#include "engine/engine.h"
#include "engine/resources.h"
#include "platform/chance.h"
#include "platform/pen.h"

#include <algorithm>

// Crumbs and drops that fall, fly and land, and bubbles that rise.
namespace Effects {
	enum class Sort { eat, tear, splash };

	struct Particle
	{
		Vec at;
		Colour colour;
		double size;
		int stay_time; // once it has landed; the burst is over when all are gone
		double stop;   // the height at which it lands
		bool landed = false;
		int side = 1;
		double up = 0, aside = 0, fall = 0;
	};

	struct Shower
	{
		Sort sort;
		PropRef prop;
		int timer;
		std::vector<Particle> particles;
	};
	static std::vector<std::unique_ptr<Shower>> showers;

	// Equal or reversed bounds give low, so a lightest colour that is no lighter than the darkest
	// leaves that channel at the darkest.
	static double Between(double low, double high) { return low < high ? Chance::Real(low, high) : low; }

	static Particle Crumb(const Burst &burst, int)
	{
		Particle made;
		made.at.x = Chance::Whole(int(-burst.spread.x / 2), int(burst.spread.x / 2));
		made.at.y = burst.height + Chance::Whole(int(-burst.spread.y / 2), int(burst.spread.y / 2));
		const Colour &dark = burst.colour, &light = burst.lightest;
		made.colour.r = Between(dark.r, light.r);
		made.colour.g = Between(dark.g, light.g);
		made.colour.b = Between(dark.b, light.b);
		made.size = Chance::Whole(1, 3) * .5 + .5;
		made.stay_time = 24 + Chance::Whole(1, 24);
		// Particle places are relative to the shower's picture, so a crumb lands about 24 below
		// the burst's own place.
		made.stop = -24 + Chance::Whole(-1, 1);
		return made;
	}

	static Colour Jittered(Colour colour, double jitter)
	{
		// One draw shifts red and green by the same amount, and blue stays as it is.
		const double by = Chance::Real(-jitter, jitter);
		return {colour.r + by, colour.g + by, colour.b, 1};
	}

	static Particle Tear(const Burst &burst, int side)
	{
		Particle made;
		made.side = side;
		made.at.x = side * burst.spread.x + Chance::Real(-burst.spread.x / 4, burst.spread.x / 4);
		made.at.y = burst.height + Chance::Whole(int(-burst.spread.y / 2), int(burst.spread.y / 2));
		made.colour = Jittered(burst.colour, .1);
		made.size = Chance::Real(1, 1.4);
		made.stay_time = 24 + Chance::Whole(1, 24);
		made.stop = -24 + Chance::Whole(-1, 1);
		return made;
	}

	static Particle Drop(const Burst &burst, int side)
	{
		Particle made;
		made.side = side;
		made.at.x = Chance::Real(-burst.spread.x, burst.spread.x);
		made.at.y = burst.height + Chance::Whole(int(-burst.spread.y / 2), int(burst.spread.y / 2));
		made.colour = Jittered(burst.colour, burst.jitter);
		made.size = .5 * Chance::Whole(3, 6);
		made.stay_time = Chance::Whole(2, 6);
		// With no stop given and a height of 16, drops land between 8 below and 8 above the
		// burst's place.
		made.stop = burst.stop ? *burst.stop : Chance::Whole(int(-burst.height / 2), int(burst.height / 2));
		made.up = burst.speed * Chance::Real(.5, 1);
		// With speed 1 and no range given, a drop starts with .5 to 1 upwards and 0 to .5 sideways
		// for each step.
		const Range aside = burst.aside.value_or(Range{0, burst.speed / 2});
		made.aside = Chance::Real(aside.low, aside.high);
		return made;
	}

	static void Emit(const Burst &burst, Sort sort, Particle (*make)(const Burst &, int))
	{
		Shower &shower = *showers.emplace_back(std::make_unique<Shower>());
		shower.sort = sort;
		shower.timer = Engine::step + burst.life;
		// The first side is random and then they alternate, so both sides get equal numbers, give
		// or take one. A side set in the burst overrides this.
		int side = Chance::Sign();
		for(int i = 0; i < burst.count; ++i)
			shower.particles.push_back(make(burst, side = burst.side ? burst.side : -side));
		shower.prop = std::make_shared<Prop>();
		shower.prop->location = burst.at;
		shower.prop->priority = burst.priority;
		shower.prop->bounds = {-32, -48, 32, 48};
		// The lambda holds a reference to the shower. Growing the list does not move the shower,
		// as it has an allocation of its own, but its picture must not be drawn once the shower is
		// destroyed.
		shower.prop->draw = [&shower](Pen &pen) {
			for(const Particle &each : shower.particles)
			{
				const double radius = each.size / 2;
				// A particle's place is the lower left corner of the square round its disc, so the
				// radius is added to get the middle.
				const Vec middle = each.at + Vec(radius, radius);
				pen.colour = each.colour;
				pen.Disc(middle, radius);
				pen.colour = {.5, .5, .5, .5}; // lit from the upper left
				pen.Disc(middle + Vec(-.3, .3) * radius, .4 * radius);
			}
		};
		Engine::sprite_layer.Insert(shower.prop);
	}

	void EatNew(const Burst &burst)
	{
		if(!Plain())
			Emit(burst, Sort::eat, Crumb);
	}
	void TearNew(const Burst &burst) { Emit(burst, Sort::tear, Tear); }
	void SplashNew(const Burst &burst) { Emit(burst, Sort::splash, Drop); }

	static void Move(Particle &each, Sort sort)
	{
		constexpr double FALL = .05;
		if(sort == Sort::splash)
		{
			// The pull itself grows with each step. A drop that starts with up = 1 moves by 1,
			// .95, .85, .7, .5 and .25, and sinks from the seventh step on, with -.05.
			each.up += each.fall;
			each.at += Vec(each.side * each.aside, each.up);
			each.fall -= FALL;
			return;
		}
		// Crumbs wobble to either side, while tears drift only outwards, to their own side.
		if(sort == Sort::eat && Chance::OneIn(3))
			each.at.x += Chance::Whole(-1, 1);
		else if(sort == Sort::tear && Chance::OneIn(5))
			each.at.x += each.side;
		each.at.y -= Chance::Whole(0, 2);
	}

	void StepBursts()
	{
		std::erase_if(showers, [](const std::unique_ptr<Shower> &shower) {
			for(Particle &each : shower->particles)
			{
				// The stay is counted only after landing, so a long fall does not shorten it.
				if(each.landed)
					--each.stay_time;
				else
				{
					Move(each, shower->sort);
					each.landed = each.at.y < each.stop;
				}
			}
			std::erase_if(shower->particles, [](const Particle &each) { return each.stay_time <= 0; });
			// A shower ends early once its last particle is gone; when its timer is reached, it
			// ends even with particles in flight.
			if(!shower->particles.empty() && !Engine::Reached(shower->timer))
				return false;
			Engine::sprite_layer.Remove(shower->prop);
			return true;
		});
	}

	void WipeBursts() { showers.clear(); }

	struct Sparkle : Linkable
	{
		struct Bubble
		{
			PropRef prop, inner;
			Vec at, speed;
			Colour from, to;
			double size;
			int step, stay_time; // below 0 it is still to come
		};
		PropRef prop;
		int timer = 0;
		std::vector<Bubble> bubbles;
	};
	static std::vector<std::unique_ptr<Sparkle>> sparkles;

	static constexpr int BUBBLES = 64, AT_ONCE = 2;

	static Colour Drawn(Range red, Range green, Range blue)
	{
		return Colour{
			Chance::Real(red.low, red.high), Chance::Real(green.low, green.high), Chance::Real(blue.low, blue.high), 1};
	}

	Link<Sparkle> SparkleNew(const Sparkles &plan)
	{
		Sparkle &made = *sparkles.emplace_back(std::make_unique<Sparkle>());
		made.timer = Engine::step + plan.life;
		// Not put in a layer here: it gives the bubbles their common place and priority.
		made.prop = std::make_shared<Prop>();
		made.prop->location = plan.at;
		made.prop->priority = plan.priority;
		int wait = 0;
		for(int i = 0; i < std::min(plan.count, BUBBLES); ++i)
		{
			// The first two bubbles start together. Each later one adds its own pause to the sum,
			// so they follow one after another.
			if(i >= AT_ONCE)
				wait += Chance::Whole(2, 12);
			Sparkle::Bubble bubble;
			bubble.at.x = Chance::Real(-plan.spread.x / 2, plan.spread.x / 2);
			bubble.at.y = plan.height + Chance::Real(-plan.spread.y / 2, plan.spread.y / 2);
			bubble.speed = Vec{Chance::Real(-3, 3), Chance::Real(1, 2)} * (1. / 6);
			bubble.from = Drawn(plan.red, plan.green, plan.blue);
			bubble.to = Drawn(plan.red_end, plan.green_end, plan.blue_end);
			bubble.size = Chance::Real(.25, .65);
			bubble.step = -wait;
			bubble.stay_time = plan.stay_time + Chance::Whole(1, plan.stay_time_random);
			for(PropRef *each : {&bubble.prop, &bubble.inner})
			{
				// Roughly half the bubbles get the inner picture; for the others inner stays null,
				// which Rise checks for.
				if(each == &bubble.inner && !Chance::OneIn(2))
					continue;
				*each = Resources::Picture(Engine::sprite_layer,
					each == &bubble.prop ? "bubble-22x22.png" : "bubble-22x22-int.png", {.parent = made.prop});
				(*each)->visible = false;
			}
			made.bubbles.push_back(std::move(bubble));
		}
		return &made;
	}

	static void Pop(const Sparkle::Bubble &bubble)
	{
		Engine::sprite_layer.Remove(bubble.prop);
		Engine::sprite_layer.Remove(bubble.inner);
	}

	// Each bubble swells, rises, and shrinks before it bursts. False: it has burst.
	static bool Rise(Sparkle::Bubble &each, double priority)
	{
		constexpr double SWELLS = 12;
		if(each.step >= each.stay_time)
			return false;
		// A bubble with step -5 waits through five calls, then moves and shows itself in the
		// sixth.
		if(each.step < 0)
		{
			++each.step;
			return true;
		}
		each.at += each.speed;
		// In the last step t is 1 and strength 0, so the bubble has faded out completely before
		// the next call reports it burst.
		const double t = double(++each.step) / each.stay_time, strength = 1 - t;
		const Colour colour{std::lerp(each.from.r, each.to.r, t), std::lerp(each.from.g, each.to.g, t),
			std::lerp(each.from.b, each.to.b, t), 1};
		for(const auto &[prop, suffix, before] :
			{std::tuple(each.prop, ".png", 4), std::tuple(each.inner, "-int.png", 3)})
		{
			if(!prop)
				continue;
			prop->visible = true;
			prop->location = each.at;
			// It swells to its full size over its first 12 steps.
			prop->scale = Vec(1, 1) * each.size * std::min(each.step / SWELLS, 1.);
			prop->priority = priority + before;
			// With a stay_time of 100, the smaller pictures come at steps 52 and 84. A bubble that
			// stays 48 steps or fewer skips the first change, as step is at least 1 here.
			if(each.step == each.stay_time - 48)
				Resources::SpriteTexture(prop, std::string("bubble-18x18") + suffix);
			else if(each.step == each.stay_time - 16)
				Resources::SpriteTexture(prop, std::string("bubble-14x14") + suffix);
		}
		each.prop->colour =
			colour * Colour{strength, strength, strength, strength / 2}; // it shines more than it covers
		if(each.inner)
			each.inner->colour = {strength, strength, strength, strength};
		return true;
	}

	void StepSparkles()
	{
		for(const auto &sparkle : sparkles)
			std::erase_if(sparkle->bubbles, [&](Sparkle::Bubble &each) {
				if(Rise(each, sparkle->prop->priority))
					return false;
				Pop(each);
				return true;
			});
		// Runs backwards: releasing a sparkle shifts only those behind it, which have been checked
		// already.
		for(std::size_t i = sparkles.size(); i--;)
			if(Engine::Reached(sparkles[i]->timer))
				ReleaseSparkle(sparkles[i].get());
	}

	void ReleaseSparkle(Link<Sparkle> sparkle)
	{
		if(!sparkle)
			return;
		// The pictures must go first, while the sparkle that lists them still exists.
		for(const Sparkle::Bubble &each : sparkle->bubbles)
			Pop(each);
		std::erase_if(sparkles, [&](const std::unique_ptr<Sparkle> &each) { return sparkle == each.get(); });
	}

	void WipeSparkles() { sparkles.clear(); }
}
