#pragma once

#include "junk/appliance.h"

// Glass over a seed.
struct pod : appliance
{
	bool delivered = false, shattered = false;

	pod(int orientation, Vec at);
	void info(const InfoObject &note) override;
	void step() override;
	bool harm(double amount, const std::string &cause) override; // one crack, whatever it was
	void plant_liberation();                                     // its item goes to the player

private:
	void Shatter();

	std::string seed_kind; // none: it is empty
	PropRef glass, lid, item;
	int frame_timer, harm_time = 0, pickup_time = 0, damage = 0;
};
