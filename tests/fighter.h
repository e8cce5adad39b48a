#pragma once

#include "player.h"

struct circle_boss;

// Fights the saucer: between its bolts, and where the arrow shows. On hard, where there is none, he knows the place.
class Fighter : public Player
{
public:
	Fighter(int seed, int difficulty);

	bool Wins(int patience = 10 * 60 * 30); // with one life, once it has come

private:
	void Decide();
	void Prepare();
	void Plant(circle_boss &boss);
	void Strike(circle_boss &boss);
	void Breathe(circle_boss &boss);
	void Feed(circle_boss &boss);

	void Dance(const std::function<double(Vec)> &worth); // one tick towards what is worth most, past all that flies
	void KeepAway(circle_boss &boss, double distance);
	bool Dash(Vec goal, double near, int patience);
	void Munch(const std::string &kind, const std::function<bool()> &enough);
	bool Gather(const std::string &kind, int amount);

	Vec way;
	int last_shot = -1000; // the tick of it
};
