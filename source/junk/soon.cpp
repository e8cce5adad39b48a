/*
 * Supplies empty weak definitions so that the program links; an ordinary definition of the same
 * function takes precedence over them.
 */
#include "engine/map/places.h"
#include "junk/harvest.h"

// Until the farm has its own.
[[gnu::weak]] void Harvest::Init() {}
[[gnu::weak]] void Harvest::NewGame() {}
[[gnu::weak]] void Harvest::Step() {}
[[gnu::weak]] void Harvest::Wipe() {}
[[gnu::weak]] void Harvest::SprinkleSoil(const std::string &) {}
[[gnu::weak]] Harvest::SoilTile *Harvest::AddSoilTile(Tile, int, bool) { return nullptr; }
