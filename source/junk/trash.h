#pragma once

#include "junk/loose.h"

// Litter and tumbleweed: the wind drives them.
struct trash : loose
{
	trash(int orientation, Vec at, const std::string &image = "trash-tile.png", int frame = 0); // 0: any
	void step() override;

protected:
	trash() = default;
	void Blow(double shoved_from, bool rolls); // one tick of wind, which shoves it about if stronger than that

	int ponder = 0;
};
struct tumbleweed : trash
{
	tumbleweed(const std::string &size, int orientation, Vec at);
	void step() override;
};
