#pragma once

#include "engine/thing.h"

#include <optional>
#include <string>

// Crumbs, tears, splashes, bubbles, beams of light and footprints: short-lived pictures that nobody can touch.
namespace Effects {
	inline int level = 1;                      // 1: all effects; 2: fewer; 3: the fewest
	inline bool Rich() { return level == 1; }  // for fast machines
	inline bool Plain() { return level == 3; } // for slow ones

	// If the player changes `level` during a game level: what it was before, and whether the game level must restart.
	inline std::optional<int> effects_original;
	inline bool require_restart = false;

	void NewGame();
	void Step();
	void Wipe();

	struct Range
	{
		double low, high;
	};

	constexpr Colour EARTH{.390625, .1953125, 0}, WATER{.2, .4, 1}; // what splashes

	// A burst of crumbs or drops.
	struct Burst
	{
		Vec at, spread;
		double height = 0; // over `at`, where they start
		Colour colour;
		int life = 256; // ticks
		int count = 8;
		double priority = 0;
		double speed = 1;             // splashes: how fast they fly up
		std::optional<double> stop{}; // the height at which they land
		int side = 0;                 // 1: all fly to the right; -1: to the left; 0: to both sides
		std::optional<Range> aside{}; // how fast; none: up to half of `speed`
		double jitter = .1;           // how much their colours differ
		Colour lightest{};            // crumbs: `colour` is their darkest
	};
	void EatNew(const Burst &burst);    // crumbs fall down
	void TearNew(const Burst &burst);   // tears run down both sides
	void SplashNew(const Burst &burst); // drops fly up and fall back

	struct Footprint
	{
		Vec at;
		Colour colour;
		int life = 256;
		double fade_seconds = 8, priority = 0;
		Vec scale{1, 1};
		double rotation = 0;
	};
	void FootprintNew(const Footprint &print);

	// A beam of light. Its maker keeps a link to it, which reads as null once the beam has ended.
	struct Stream : Linkable
	{
		PropRef prop, prop2, prop3;                  // beam, bottom, dome
		PropRef parent;                              // what the beam stands on; it reaches up to the top of the window
		double xmult = 1, yoffset = 0, yoffset3 = 0; // width; how far up, and the dome further still

		double xoffset = 0, xscale = 0, x_mod = .05, minscale = 0; // its width swells
		std::optional<int> timer;                                  // none: endless
	};
	Link<Stream> StreamNew(Vec offset, Colour colour, std::optional<int> life, double priority, bool dome = true);
	void StreamStep(Stream &stream); // puts it in its place at once
	void StreamPriority(Stream &stream, double priority);
	void ReleaseStream(Link<Stream> stream);
	int StreamCount();

	// Bubbles that rise, changing their colour.
	struct Sparkles
	{
		Vec at, spread;
		double height = 0;
		int count = 8, life = 256;
		int stay_time = 64, stay_time_random = 1;             // of each bubble
		Range red{0, 1}, green{0, 1}, blue{0, 1};             // the colours in which they begin
		Range red_end{0, 1}, green_end{0, 1}, blue_end{0, 1}; // and those in which they end
		double priority = 0;
	};
	struct Sparkle;
	Link<Sparkle> SparkleNew(const Sparkles &plan);
	void ReleaseSparkle(Link<Sparkle> sparkle);

	// Eyes that glow in the colour of whatever controls a mind: "circle", "square", "triangle", "pipe" or "soul". Frames
	// are those of "glow-eyes.png".
	struct GlowEyeData
	{
		Vec offset, offset_mouth;
		std::optional<Vec> offset_symbol{}; // the small symbol over the head; nothing: it has none
		int white = 0, white_attack = 0;
		int frames[5]{}, attack[5]{}; // eyes and mouth, in the order above
		PropRef head{};               // none: the thing's own picture
	};
	void GlowEyesInit(Thing &thing, const GlowEyeData &data);
	void GlowEyes(Thing &thing, const std::string &kind, bool on, bool attack = false);
	void GlowEyesPriority(Thing &thing); // call it when the head's priority has changed
	void DisableGlowEyes(Thing &thing);
	void WipeGlowEyes(Thing &thing);
}
