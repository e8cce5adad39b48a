#pragma once

#include "heart/creature.h"

// Guards its cubs and the stumps. A player who carries a hive, or stays near one, is safe from it.
struct bear : creature
{
	static constexpr double SMELLS_HONEY = 150; // so near a hive the player is safe

	bool grab_tillwick = false;   // it has just touched the player
	bool forever_pursuit = false; // the player came too near to a cub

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
