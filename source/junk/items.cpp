/*
 * Bodies without effect for pots, decoys, smoke, crates and the makers of debris: nothing is
 * created or changed, and questions get fixed answers.
 */
#include "junk/items.h"

Vec pot::get_location() const { return {}; }
// True whatever the pot holds, so a touch doesn't pick the plant.
bool pot::take_or_pickup() const { return true; }
bool pot::test_seed(const std::string &) const { return false; }
bool pot::add_seed_kind(const std::string &) { return false; }
void pot::remove_seed() {}
void pot::add_plant(Thing &) {}
void pot::remove_plant() {}
bool pot::deplete_soil(int) { return false; }
void pot::build_physics(Vec) {}
void pot::remove_physics() {}

void decoy::grow() {}
void smoke::scale_up(double, double, double) {}
void crate::explode() {}
void equipment::step() {}

namespace Items {
	// Null is also the answer at the cap, so callers must be ready for it.
	junk *NewJunk(Vec, int, const junk::Plan &) { return nullptr; }
	void NewDebris(Vec, int, int, Sheet) {}
	void NewPage(Vec) {}
	void NewPuff(Vec, double) {}
	void NewChunk(Vec, const std::string &, int) {}
	void NewExplosion(const Explosion &) {}
	crate *NewCrate(Vec, int, int) { return nullptr; }
}
