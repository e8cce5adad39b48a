#pragma once

#include "heart/creature.h"

// Butterflies and birds. Struck, they fall to the ground.
struct flyer : creature
{
	flyer(const std::string &kind, int orientation, Vec at);
	void step() override;
	void activate() override;
	void inactivate() override;
	void wipe() override;
	bool harm(double amount, const std::string &cause) override;

protected:
	void Bob(double to, double least, double most, Ease ease);
	ActionRef bob;
};
