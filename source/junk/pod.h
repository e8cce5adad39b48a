#pragma once

#include "junk/appliance.h"

// A machine that keeps a seed under glass. Once the glass is broken, the player can take the seed.
struct pod : appliance
{
	bool delivered = false, shattered = false;

	pod(int orientation, Vec at);
	void info(const InfoObject &note) override;
	void step() override;
	bool harm(double amount, const std::string &cause) override; // one more crack, however hard the blow
	void plant_liberation();                                     // the player takes the seed

private:
	void Shatter();

	std::string seed_kind; // none: it is empty
	PropRef glass, lid, item;
	int frame_timer, harm_time = 0, pickup_time = 0, damage = 0;
};
