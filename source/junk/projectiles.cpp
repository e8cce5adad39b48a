#include "junk/projectiles.h"

namespace Projectiles {
	void Init() {}
	void NewGame() {}
	void Wipe() {}
	laser *Spawn(const Shot &) { return nullptr; }
	laser *SpawnRectangle(const Shot &, int) { return nullptr; }
}
