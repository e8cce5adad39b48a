#pragma once

#include "menus/menus.h"

// What is to come in the next episode.
struct cutframe : Screen
{
	std::string scene_name;

	void SetScene(const std::string &scene);
};
extern cutframe Cutframe;
