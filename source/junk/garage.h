#pragma once

#include "junk/appliance.h"

// Gathers energy, and lets out a drone when it has enough.
struct garage : appliance
{
	double energy = 0;

	garage(const std::string &size, int orientation, Vec at);
	void step() override;
	void wipe() override;
	void fluctuate(double amount) override;

private:
	enum { closed, waiting, opening, introducing, closing };
	void ChooseShape();
	void Light();
	void Door();
	void ShowWarning(bool seen);
	bool IntroduceDrone();

	int state = closed, door_timer = 0, most_drones;
	double factor;
	std::vector<std::string> shapes;
	std::string shape; // of the next drone
	PropRef light, panel, warning, hole, leaf;
	ActionRef alarm;
	int light_timer = 0, light_until = 0;
	bool light_aside = false;
};
