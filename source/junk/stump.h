#pragma once

#include "engine/thing.h"

#include <string>
#include <vector>

// A tree stump that gives seeds or fruit to the player who touches it, and fills again. Some wait for an event first.
struct stump : Thing
{
	enum class State { await, arise, move, wait, empty };

	State state = State::await;
	std::string seed_kind; // what it offers; none: it is empty
	// What it offers now, or will offer again soon.
	const std::string &Gives() const { return respawns ? respawn_kind : seed_kind; }

	explicit stump(Vec at);
	void step() override;
	void wipe() override;
	void info(const InfoObject &note) override; // what it offers here, and whether it waits
	void pass_event(const std::string &name) override;

	bool initiate_delivery(); // false: one is on its way
	void undeliver();         // the player has gone: it takes the gift back
	void add_seed(const std::string &kind);

private:
	struct Spark
	{
		PropRef prop;
		int death_time, next_move;
	};
	bool Delivering() const { return state != State::await && state != State::empty; }
	void Show(const std::string &kind);
	void Bob();
	void Move(Vec to, double seconds, Ease ease, void (stump::*then)());
	void Float();
	void Settle();
	void Give();
	void Dim();
	void Glow(const PropRef &prop, int &next, int pause);
	void Sparks();

	std::string respawn_kind, event;
	bool respawns = true, caught = false;
	int respawn_check_timer = 0;
	Vec top, bottom; // between which the item bobs
	double seed_priority = 0;
	ActionRef anim;
	std::vector<ActionRef> pulses;
	PropRef front, back;
	int front_time = 0, back_time = 0, next_spark = 0;
	std::vector<Spark> sparks;
};
