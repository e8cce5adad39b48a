#pragma once

#include "heart/creature.h"

// Guards its cubs and the stumps. Who carries a hive, or stays near one, is safe.
struct bear : creature
{
	static constexpr double SMELLS_HONEY = 150; // so far from a hive it is calm

	bool grab_tillwick = false; // its touch
	bool forever_pursuit = false;

	bear(int orientation, Vec at);
	void step() override;
	void ai() override;
	void notify(const std::string &message) override;
	void wipe() override;
	void inactivate() override {}

private:
	enum class Mood { calm, rising, rushing };
	void Calm();
	std::optional<double> Threat();
	void Roar() const;

	Mood mood = Mood::calm;
	bool shake_tillwick = false, attacks = false;
	Vec origin;
	int home_facing;
	ActionRef rise;
};
