#pragma once

#include "junk/loose.h"

// A piece of an outfit that lies about for the player to put on.
struct bling : loose
{
	std::string bling_kind;
	int bling_index;

	bling(const std::string &kind, int piece, Vec at);
};
