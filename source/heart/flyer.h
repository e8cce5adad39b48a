#pragma once

#include "heart/creature.h"

// Butterflies and birds, which fall to the ground when they are struck. Bees share their flight.
struct flyer : creature
{
	flyer(const std::string &kind, int orientation, Vec at);
	void step() override;
	void activate() override;
	void inactivate() override;
	void wipe() override;
	bool harm(double amount, const std::string &cause) override;

protected:
	// Up and down between its height and `to`, in `least` to `most` seconds.
	void Bob(double to, double least, double most, Ease ease);
	ActionRef bob;
};
