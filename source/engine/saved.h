#pragma once

#include "platform/table.h"

#include <optional>
#include <string>

// What was saved. Nothing: there is none, or it is broken, which the complaint says in one line.
Table ParseSaved(const std::optional<std::string> &text, const char *complaint);
Table ReadSaved(const std::string &path, const char *complaint); // a broken file moves out of the way

void WriteSaved(const std::string &path, const Table &saved);
void TellNothingIsSaved(); // the player has to know it, once
