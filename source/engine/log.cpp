#include "engine/log.h"

#include "engine/game.h"

#include <cstdio>

void log(std::string_view text, bool) { std::printf("%.*s\n", int(text.size()), text.data()); }

void logai(std::string_view) {}

void log_unclear(const std::string &file, const std::vector<std::string> &lines)
{
	if(!lines.empty())
		log(file + ": " + std::to_string(lines.size()) + " not understood, first this line: " + lines[0]);
}

void onGameError(const std::string &message, const std::string &) { log("ERROR CRASH\n" + message); }

namespace util {
	bool post_error(const std::string &) { return false; }
}
