#pragma once

#include "engine/map/places.h"
#include "engine/thing.h"

#include <vector>

// What the player spits out after eating a flower, or throws up after a cactus. It flies, splashes, and sticks to drones or
// townsfolk. It exists only with `Game::all_episodes`.
struct glob : Thing
{
	enum class State { fly, drip, splat, stuck };
	State state = State::fly;

	glob(const std::string &type, int orientation);
	void build_physics(Vec at, double height);
	void step() override;
	void wipe() override;
	virtual void rotate(double angle) = 0;

	Link<Thing> target;
	bool do_splat = false; // it has hit something

protected:
	virtual void Fly() = 0;
	virtual void Act() = 0; // on its target, or where it lies
	virtual void Look(bool on_ground) = 0;
	virtual void Cling() = 0; // its picture moves with its target
	void Splat(bool on_ground);
	void Stick();

	std::vector<PropRef> props; // the first is `prop`
	bool on_ground = false;
	double hit_height = 0;
};

// Eats into drones, bosses and repeaters of triangles.
struct spit : glob
{
	explicit spit(int orientation);
	void drip(Vec at, double priority, double height); // the player drools
	void rotate(double angle) override;

private:
	void Fly() override;
	void Act() override;
	void Look(bool on_ground) override;
	void Cling() override;
	void Show(int look);

	int look = 3;
};

// Sticks to townsfolk, and runs down walls and their posters.
struct vomit : glob
{
	explicit vomit(int orientation);
	void add_particle_splat(Vec slide); // where it lands it slides on
	void rotate(double angle) override;

private:
	struct Particle
	{
		Vec at, slide, brake, drift;
		double size, wall_height = 0;
		Colour colour;
		int shrink_time = 0;
	};
	void Fly() override;
	void Act() override;
	void Look(bool on_ground) override;
	void Cling() override;
	void Expand(double speed, bool drifts);

	std::vector<Particle> particles;
	bool behind = false; // it runs down the target's back
	Tile cell;
};
