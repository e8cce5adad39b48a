#pragma once

#include "junk/food.h"

// An apple or orange that lies about. Nobody takes it: it rots and leaves seeds.
struct fruit : food
{
	int decay_time;
	bool decaying = false;
	bool smushed = false, grow = false, seek = false; // the circle boss has it

	fruit(const std::string &kind, int orientation, Vec at);
	void step() override;
	bool harm(double amount, const std::string &cause) override; // it rots at once, and leaves more seeds
	void splat();
	void remove_body(); // the picture stays where it is

private:
	void Decay();
	void LeaveSeeds();

	int multi_seed = 0;
	int decay_index = 0, decay_step = 0; // 0: there are no pictures of it
};
