/*
 * Makes a new prop for each fetch; releasing does nothing, as shared ownership frees it.
 */
#include "engine/engine.h"

namespace Engine {
	PropRef FetchPoolProp() { return std::make_shared<Prop>(); }
	PropRef FetchShadowProp() { return std::make_shared<Prop>(); }
	void ReleasePoolProp(const PropRef &) {}
	void ReleaseShadowProp(const PropRef &) {}
}
