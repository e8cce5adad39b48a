#include "engine/engine.h"

namespace Engine {
	void TransparentReplacementUnblocking(Vec, double, bool, bool) {}
	See_Through *FindTRUViewHelp(int, int) { return nullptr; }
	void ReleaseTRUViewHelp(See_Through *) {}
}
