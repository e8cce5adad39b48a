#include "junk/symbols.h"

#include "junk/machines.h"

namespace Symbols {
	symbol *New(const std::string &, Vec, bool) { return nullptr; }
	soul *NewSoul(const SoulPlan &) { return nullptr; }
	void NewKarma(Vec, double) {}
	PropRef AnimProp(const std::string &, double, Layer &, const ActionRef &) { return nullptr; }
}

void symbol::scale_up(double, double, double) {}
void symbol::remove_physics(bool) {}
void symbol::world_to_vendor(Vec, double) {}
void symbol::explode() {}
void symbol::fade() { dead = true; }

void soul::build_physics(Vec, int) {}
void soul::scale(double) {}
void soul::reverse_indexes() {}
void soul::follow() {}
void soul::animate_to_drone(Thing &) {}
