#pragma once

#include "junk/appliance.h"

namespace Vendors {
	constexpr int circle = 8; // the first tall tile of those for circles
}

// A vending machine. It takes symbols of its shape, and hands out a package when it has enough.
struct vendor : appliance
{
	std::string shape = "circle";
	int symbols = 0;
	bool wait = false; // a townsperson is paying
	int wait_expire = 0, ding_time = 0;

	vendor(int orientation, Vec at);
	void step() override;
	bool harm(double amount, const std::string &cause) override;
	void wipe() override;
	void intake_symbol(Thing &symbol);

	void set_shape(int tall_tile);
	void ding(); // for a while no other symbol flashes as it arrives
	void open_panel();
	void deliver_package();

private:
	enum { closed, open, delivering };
	void Draw(int frame);

	int state = closed, tile_start = Vendors::circle, package_timer = 0;
	std::optional<int> deliver_timer;
};
