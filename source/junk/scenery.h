#pragma once

#include "engine/thing.h"

// A picture that moves by itself: turtles in their pond, or a goat on a tree.
struct easteregg : Thing
{
	easteregg(const std::string &kind, int orientation, Vec at);
	void step() override;
	void activate() override;
	void inactivate() override;

private:
	int flow_speed, flow_timer = 0, stage = 1; // how many ticks a frame lasts; when the next comes; the frame
	bool waits = false;                        // the goat rests
};

struct fountain : Thing
{
	fountain(int orientation, Vec at);
	void step() override;
	void wipe() override;

private:
	int flow_stage = 0, flow_timer = 0;
};
