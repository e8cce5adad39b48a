#pragma once

#include <string>

// Names the file that the game plays when it asks for a sound. One that it doesn't know lies under its own name.
std::string FileOf(const std::string &sound);
