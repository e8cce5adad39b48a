#pragma once

#include "engine/thing.h"

// A waterfall. Whatever doesn't hover falls over its edge. Things at its tip stay dry.
struct waterfall : Thing
{
	explicit waterfall(Vec at);
	void step() override;
	void activate() override;
	void inactivate() override;
	void wipe() override;

private:
	void Sound();

	PropRef flow_prop;
	int flow_stage = 0, flow_timer = 0;
	BodyRef tip_body;
};
