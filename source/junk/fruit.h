#pragma once

#include "junk/food.h"

// An apple or orange that lies about. If nobody takes it, it rots and leaves seeds.
struct fruit : food
{
	int decay_time; // when it begins to rot
	bool decaying = false;
	bool smushed = false;   // it has hit the circle boss
	bool swallowed = false; // it flies into Granny's mouth

	fruit(const std::string &kind, int orientation, Vec at);
	void step() override;
	bool harm(double amount, const std::string &cause) override; // it rots at once, and leaves more seeds
	void splat();                                                // it is gone with the next tick
	void remove_body();                                          // the picture stays where it is

private:
	void Decay();
	void LeaveSeeds();

	int multi_seed = 0;                  // the seeds of one that was struck; 0: it wasn't
	int decay_index = 0, decay_step = 0; // its picture while it rots, 0 if there are none, and when the next one comes
};
