#pragma once

#include "junk/loose.h"

// A page of the comic, to be read from then on.
struct comic : loose
{
	int page = 1;

	comic(int orientation, Vec at);
	void step() override;
	void wipe() override;

private:
	PropRef glow_prop;
};
