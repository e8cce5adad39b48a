#pragma once

#include "heart/eater.h"

struct StatusBar;

// Runs for fruit and seeds, and away from the player.
struct squirrel : eater
{
	squirrel(int orientation, Vec at);
	void step() override;
	void ai() override;
	void wipe() override;
	bool harm(double amount, const std::string &cause) override;
	bool convert_item(const Thing &food) const override;

private:
	void Roam();
	Link<StatusBar> health_status;
};
