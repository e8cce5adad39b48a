/*
 * Keeps the see-through calls without effect: a search finds null, the rest do nothing.
 */
#include "engine/engine.h"
#include "engine/engine/own.h"

namespace Engine {
	void TransparentReplacementUnblocking(Vec, double, bool, bool) {}
	See_Through *FindTRUViewHelp(int, int) { return nullptr; }
	void ReleaseTRUViewHelp(See_Through *) {}
	void StepSeeThrough() {}
	void WipeSeeThrough() {}
}
