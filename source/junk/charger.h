#pragma once

#include "junk/appliance.h"
#include "junk/tubes.h"

// Gives drones their power. A "battery" is filled through tubes. The others are never empty: "collect", which also feeds
// the beam that turns land to cement, and "protect", which the player can switch off.
struct charger : appliance
{
	int id;
	bool switched_on = true, disabled = false;
	double energy = 5000;

	charger(const std::string &kind, int orientation, Vec at);
	void step() override;
	void wipe() override;
	void fluctuate(double amount) override;
	void request_power(Thing &drone) override;
	void pass_command(const std::string &command, Vec) override { disabled |= command == "disable"; }

	void touch_switch(); // the player leans against it
	void flip_switch();
	void drain_all_energy() { fluctuate(-energy); }

private:
	bool Endless() const { return kind != "battery"; }
	void SwitchOff();
	void Blink();
	void Feed();
	void ShowStream(bool seen);

	Tubes tubes;
	PropRef indicator;
	bool red = false;
	double factor, cost;
	int tube_timer = 0, blink_timer = 0, blink_frame = 0, switch_time = 0, touched = -100;
};
