/*
 * Gives the effects empty bodies, so nothing is drawn, while NewGame and ChangeLevel still keep
 * the shared settings.
 */
#include "junk/effects.h"

namespace Effects {
	void Init() {}
	void NewGame()
	{
		effects_original.reset();
		require_restart = false;
	}
	void Step() {}
	void Wipe() {}
	void ChangeLevel(int to)
	{
		// Any other number leaves the old level in place.
		if(to >= 1 && to <= 3)
			level = to;
	}

	void EatNew(const Burst &) {}
	void TearNew(const Burst &) {}
	void SplashNew(const Burst &) {}
	void FootprintNew(const Footprint &) {}
	// Callers get an empty link, which reads as null, just as for a beam that has ended.
	Link<Stream> StreamNew(Vec, Colour, std::optional<int>, double, bool) { return {}; }
	void StreamStep(Stream &) {}
	void StreamPriority(Stream &, double) {}
	void ReleaseStream(Link<Stream>) {}

	void GlowEyesInit(Thing &, const GlowEyeData &) {}
	void GlowEyes(Thing &, const std::string &, bool, bool) {}
	void GlowEyesPriority(Thing &, double) {}
	void DisableGlowEyes(Thing &) {}
	void WipeGlowEyes(Thing &) {}
}
