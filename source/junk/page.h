#pragma once

#include "engine/thing.h"

#include <string>

// A sheet of a comic: it flies up, flutters down, and lies there until a blast blows it away.
struct page : Thing
{
	explicit page(Vec from);
	void step() override;
	void pass_command(const std::string &command, Vec from) override;

private:
	enum class Stage { lift, fall, settle, blow };
	void Turn();
	void Show(double priority);
	void Lift();
	void Flutter();

	Stage stage = Stage::lift;
	Vec at, blow_point;
	double up = 8, top, bottom = 0;
	int dx = 0, dy = 8, side, next_fall = 0;
};
