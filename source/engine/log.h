#pragma once

#include <string>
#include <string_view>

void log(std::string_view text); // one line to standard output; the developer console shows it too

// Handles every error that nothing else has caught: prints it, sends it to Game::url, saves it, and ends a release.
void onGameError(const std::string &message, const std::string &trace = {});

bool post_error(const std::string &report); // returns whether it was received
