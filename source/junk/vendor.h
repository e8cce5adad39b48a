#pragma once

#include "junk/appliance.h"

// Takes symbols of its shape and pays with packages.
struct vendor : appliance
{
	std::string shape = "circle";
	int symbols = 0;
	bool wait = false; // somebody pays
	int wait_expire = 0, ding_time = 0;

	vendor(int orientation, Vec at);
	void step() override;
	bool harm(double amount, const std::string &cause) override;
	void wipe() override;
	void intake_symbol(Thing &symbol);

	void set_shape(int tall_tile);
	void ding();
	void open_panel();
	void deliver_package();

private:
	enum { closed, open, delivering };
	void Draw(int frame);

	int state = closed, tile_start = 8, package_timer = 0;
	std::optional<int> deliver_timer;
};

namespace Vendors {
	constexpr int circle = 8; // its tall tile
}
