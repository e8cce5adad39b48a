#pragma once

#include "engine/thing.h"

#include <vector>

// The great saucer. It comes for Granny: lands, flies to her, draws her up and carries her off, which ends the level.
struct circle_boss : Thing
{
	explicit circle_boss(Vec at);
	void step() override;
	void wipe() override;

private:
	enum class Phase { intro, kidnap, capture, abduct, liftoff, escape };
	void Enter(Phase next);
	void Fly();
	void DrawUp();
	void Turbulence();
	PropRef Part(const char *sheet, int frame, Vec at, int behind);

	struct Piece
	{
		PropRef prop;
		int behind; // the hull: how much deeper it lies
	};
	std::vector<Piece> pieces;
	PropRef dome, granny, tube, jet, vacuum, rider, dust;
	Phase phase{};
	double hover = 250; // over its body
	int timer = 0, index = 0, frame_timer = 0, close_timer = 0;
};
