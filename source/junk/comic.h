#pragma once

#include "junk/loose.h"

// A page of the comic book that lies about. Once the player has taken it, he can read it at any time.
struct comic : loose
{
	int page = 1;

	comic(int orientation, Vec at);
	void step() override;
	void wipe() override;

private:
	PropRef glow_prop;
};
