/*
 * Keeps the footprints and beams of light, and moves the effects on in Step: bursts and sparkles
 * first, then prints whose time is up, then the beams. The streams list owns the beams, and
 * callers get links. A caller sets a beam's parent after StreamNew, since StreamStep leaves a beam
 * without one alone. HaloNew joins such a beam with bubbles from SparkleNew.
 */
#include "junk/effects/halo.h"
#include "junk/effects/particles.h"

#include "engine/campaign.h"
#include "engine/engine.h"
#include "engine/resources.h"
#include "platform/chance.h"

namespace Effects {
	// A mark on the ground that fades.
	struct Print
	{
		PropRef prop;
		int timer;
	};
	static std::vector<Print> prints;
	static std::vector<std::unique_ptr<Stream>> streams;

	void NewGame()
	{
		effects_original.reset();
		require_restart = false;
	}

	void Step()
	{
		StepBursts();
		StepSparkles();
		std::erase_if(prints, [](const Print &each) {
			if(!Engine::Reached(each.timer))
				return false;
			Engine::map_layer.Remove(each.prop);
			return true;
		});
		// The index moves on only past a beam that stays. Releasing one closes the gap, so the
		// next beam already stands at i.
		for(std::size_t i = 0; i < streams.size();)
			if(Engine::Reached(streams[i]->timer))
				ReleaseStream(streams[i].get());
			else
				StreamStep(*streams[i++]);
	}

	void Wipe()
	{
		WipeBursts();
		WipeSparkles();
		ForgetGlowEyes();
		prints.clear();
		streams.clear();
	}

	void FootprintNew(const Footprint &print)
	{
		constexpr double STRENGTH = .35;
		PropRef prop = std::make_shared<Prop>();
		Resources::ShadowTexture(prop, "shadow-tiny.png"); // soft, and half as wide as the usual 16
		prop->location = print.at;
		prop->rotation = print.rotation;
		prop->scale = print.scale * Vec(2, 4);
		prop->priority = print.priority;
		prop->colour = {print.colour.r, print.colour.g, print.colour.b, STRENGTH};
		Engine::map_layer.Insert(prop);
		// Fade and life are separate: if life runs out first, Step takes the print away before it
		// has faded.
		Engine::animations->Tint(prop, {0, 0, 0, 0}, print.fade_seconds);
		prints.push_back({prop, Engine::step + print.life});
	}

	Link<Stream> StreamNew(Vec offset, Colour colour, std::optional<int> life, double priority, bool dome)
	{
		constexpr double STRENGTH = .95;
		// The list holds pointers, so a beam keeps its address when the list grows, and links to
		// it still hold.
		Stream &made = *streams.emplace_back(std::make_unique<Stream>());
		auto picture = [&](const std::string &image, Vec at) {
			return Resources::Picture(image, {.at = at, .priority = priority});
		};
		const std::string plain = Plain() ? "-nt.png" : ".png";
		made.prop = picture("stream1" + plain, offset);
		made.prop->colour = {colour.r, colour.g, colour.b, STRENGTH};
		made.prop2 = picture("stream1-bottom" + plain, {offset.x, -1});
		made.prop3 = picture("dome1.png", {offset.x, 0});
		made.xoffset = offset.x;
		if(life)
			made.timer = Engine::step + *life;
		Engine::sprite_layer.Insert(made.prop);
		Engine::sprite_layer.Insert(made.prop2);
		// Without a dome the picture is made all the same, since StreamStep and StreamPriority use
		// prop3 unchecked.
		if(dome)
			Engine::sprite_layer.Insert(made.prop3);
		return &made;
	}

	static Link<Stream> Beam(const PropRef &who, Colour light)
	{
		constexpr int LIFE = 8192;
		const Link<Stream> made = StreamNew({}, {.5, .75, 1, 1}, LIFE, who->priority + 1, false);
		for(const PropRef &part : {made->prop, made->prop2})
			part->place_prop = who;
		// Only the beam itself is tinted below; its lower end is pointed at the beam for its
		// colour.
		made->prop2->colour_prop = made->prop;
		made->parent = who;
		made->yoffset = -2;
		made->yoffset3 = 16;
		made->xmult = 1.3;
		Engine::animations->Tint(made->prop, light, 2, Ease::soft_smooth, Repeat::ping_pong);
		return made;
	}

	Halo HaloNew(const PropRef &who, Vec at, const std::string &keycard)
	{
		// The count takes in every beam, not just halos. Level 1 has no limit, level 2 stops at 32
		// and level 3 at 12.
		if(!Rich() && StreamCount() >= (Plain() ? 12 : 32))
			return {};
		static const std::map<std::string, Colour> cards{{"blue", {0, 0, 1}}, {"green", {0, 1, 0}}, {"red", {1, 0, 0}}};
		Colour light{double(Chance::OneIn(3)), double(Chance::OneIn(3)), double(Chance::OneIn(3))};
		// All three draws fail in about 8 of 27 cases, which would leave the light black, so it
		// turns blue.
		if(light.r + light.g + light.b == 0)
			light.b = 1;
		if(const auto card = cards.find(keycard); card != cards.end())
			light = card->second;
		const bool low = Plain() && !Record.alpha_ascend_lowfx();
		// Softer than the colour by itself: several at once would drown the land.
		const auto soft = [low](double channel) { return (.3 + .7 * channel) * (low ? 1 : .65); };
		// At level 2, a channel of 0 becomes .3 * .65 = .195 and a channel of 1 becomes .65.
		Halo made{Beam(who, {soft(light.r), soft(light.g), soft(light.b), low ? 1 : .5}), nullptr};
		if(Rich())
			made.bubbles = SparkleNew({.at = at,
				.spread = {8, 16},
				.height = -2,
				.count = 24,
				.life = 512,
				.stay_time = 96,
				.stay_time_random = 64,
				.red = {.7 * light.r, .8 * light.r},
				.green = {.7 * light.g, .8 * light.g},
				.blue = {light.b, light.b},
				.red_end = {.6 * light.r, .6 * light.r},
				.green_end = {.75 * light.g, .75 * light.g},
				.blue_end = {light.b, 1.25 * light.b},
				.priority = who->priority + 1});
		return made;
	}

	// A beam reaches from its foot to the top of the window. Its width swings, ever less.
	void StreamStep(Stream &stream)
	{
		constexpr double WIDEST = 2, THINNEST = 1.5; // once it stands
		constexpr double FOOT = 8;                   // half the height of its lower end
		constexpr double ROUNDED = 1;                // so much its place may be rounded down
		if(!stream.parent)
			return;
		const double top = Engine::visible_world_top_y;
		const bool seen = stream.parent->WorldLocation().y < top;
		for(const PropRef &each : {stream.prop, stream.prop2, stream.prop3})
			each->visible = seen;
		// A beam whose parent is above the window also stops swinging, and later goes on from the
		// same width.
		if(!seen)
			return;
		// Taking away the beam's own location leaves the place it hangs from. With that at 100,
		// yoffset -2 and the window's top at 200, foot is 98 and up is 103. The middle then lies
		// at floor(51.5 - 2) = 49 over that place, so the beam ends at 200.5 and still reaches the
		// top in spite of the rounding.
		const double foot = (stream.prop->WorldLocation() - stream.prop->location).y + stream.yoffset;
		const double up = top - foot + ROUNDED;
		stream.xscale += stream.x_mod;
		// Each bound turns x_mod round and makes it smaller: .05, then about -.045, then about
		// .041. minscale is 0 until the first turn, so the beam can grow from nothing; after that
		// it swings between 1.5 and 2.
		if(stream.xscale > WIDEST)
		{
			stream.xscale = WIDEST;
			stream.x_mod /= -1.1;
			stream.minscale = THINNEST;
		}
		else if(stream.xscale < stream.minscale)
		{
			stream.xscale = stream.minscale;
			stream.x_mod /= -1.1;
		}
		const double width = stream.xscale * stream.xmult;
		// Without a deck there is no picture height to divide by, so the height is left unscaled.
		stream.prop->scale = {width, stream.prop->deck ? up / stream.prop->deck->Size(stream.prop->frame).y : 1};
		stream.prop->location = {stream.xoffset, std::floor(up / 2 + stream.yoffset)};
		stream.prop2->scale = {width, 1};
		stream.prop2->location = {stream.xoffset, stream.prop->location.y - up / 2 - FOOT};
		stream.prop3->location = {stream.xoffset, stream.prop3->scale.y + 4 + stream.yoffset + stream.yoffset3};
	}

	void StreamPriority(Stream &stream, double priority)
	{
		for(const PropRef &each : {stream.prop, stream.prop2, stream.prop3})
			each->priority = priority;
	}

	void ReleaseStream(Link<Stream> stream)
	{
		if(!stream)
			return;
		for(const PropRef &each : {stream->prop, stream->prop2, stream->prop3})
			Engine::sprite_layer.Remove(each);
		// Comes last, because it destroys the beam from which the pictures above are read.
		std::erase_if(streams, [&](const std::unique_ptr<Stream> &each) { return stream == each.get(); });
	}

	int StreamCount() { return int(streams.size()); }
}
