#pragma once

#include "junk/loose.h"

// A key card that lies about. It opens the doors of its colour, which is its `kind`.
struct keycard : loose
{
	keycard(const std::string &colour, int orientation, Vec at);
	void step() override;
	void wipe() override;

private:
	PropRef glow_prop;
};
