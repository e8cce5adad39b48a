/*
 * Reports no buffer change and a default stripe, whatever the position.
 */
#include "engine/engine.h"

namespace Engine {
	void AddBufferMarker(double) {}
	bool CheckBufferChange(double) { return false; }
	void ActivateDeactivate() {}
	Stripe FindBufferZone(double) { return {}; }
}
