#pragma once

#include <string>

// The file that the game plays for a sound. A sound without an entry in the game's table has a file of the same name.
std::string FileOf(const std::string &sound);
