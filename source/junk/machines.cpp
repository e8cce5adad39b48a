#include "junk/machines.h"

namespace Repeaters {
	const std::map<std::string, std::set<int>> sets{
		{"blue", {125}}, {"orange", {130}}, {"black", {132}}, {"desk", {168}}};
	const std::map<std::string, std::vector<int>> tubes{{"straight-right", {290, 291, 292, 293}},
		{"straight-left", {321, 322, 323, 324}}, {"corner-right", {352, 353, 354, 355}},
		{"corner-top", {383, 384, 385, 386}}, {"corner-bottom", {414, 415, 416, 417}},
		{"corner-left", {445, 446, 447, 448}}};

	static std::set<int> AllFrames()
	{
		std::set<int> all;
		for(const auto &[piece, frames] : tubes)
			all.insert(frames.begin(), frames.end());
		return all;
	}
	const std::set<int> tube_gids = AllFrames();
}

void vendor::set_shape(int) {}
void vendor::ding() {}
void vendor::open_panel() {}
void vendor::deliver_package() {}

void fridge::OpenUp(bool) {}
bool fridge::WantInventory(const std::string &) const { return false; }
bool fridge::WantOpenInventory(const std::string &) const { return false; }
bool fridge::ThrowInventory(const std::string &, const PropRef &) { return false; }
void fridge::AddInventory(Thing &) {}
int fridge::TotalItems() const { return 0; }
int fridge::TotalWantItems() const { return 0; }
int fridge::TotalWantLeftItems() const { return 0; }
std::string fridge::FirstWantKind() const { return ""; }
fridge::Item *fridge::TopInventoryItem() { return nullptr; }
void fridge::RemoveTopInventory(bool, bool) {}
void fridge::add_sheeple_count() {}
void fridge::remove_sheeple_count() {}
int fridge::get_sheeple_divisor() const { return 1; }

void charger::flip_switch() {}
void charger::drain_all_energy() {}
void pod::plant_liberation() {}
