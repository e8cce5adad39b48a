#pragma once

#include <string>
#include <string_view>

void log(std::string_view text); // one line to standard output; the developer console shows it too

// Where every error ends that nothing else has caught: it is printed, sent (where `url` says), written to the error
// log, and ends a release.
void onGameError(const std::string &message, const std::string &trace = {});

bool post_error(const std::string &report); // was it taken?
