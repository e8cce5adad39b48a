#pragma once

#include "heart/creature.h"

// Ladybugs, mice, lizards and scorpions.
struct crawler : creature
{
	crawler(const std::string &kind, int orientation, Vec at);
	void step() override;

protected:
	const char *walk = nullptr; // its animation
	double pace = 10, push = 100;
	Vec cut{16, 16};
};

// Follows whoever gives it to drink.
struct turtle : crawler
{
	turtle(int orientation, Vec at);
	void wipe() override;
	void add_water(double amount) override;

private:
	double water_drink = 0;
};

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

// Circles its hive, or the player who carries it.
struct bee : flyer
{
	bee(int orientation, Vec at);
	void step() override;
	void activate() override;
	bool harm(double amount, const std::string &cause) override;
};

// Runs for fruit and seeds, and away from him.
struct squirrel : creature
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

// Brings things from beyond the map and lets them fall.
struct eagle : creature
{
	eagle(int orientation, Vec at);
	void step() override;

private:
	double altitude;
	bool climbs;
	int next_turn = 2;
};

// Seeks fruit, and him when he holds some. Its mother is near.
struct cub : creature
{
	cub(int orientation, Vec at);
	void step() override;
	void ai() override;
};

// Guards its cubs and the stumps. Who carries a hive is safe.
struct bear : creature
{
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
	void Roar() const;

	Mood mood = Mood::calm;
	bool shake_tillwick = false, attacks = false;
	Vec origin;
	int home_facing;
	ActionRef rise;
};
