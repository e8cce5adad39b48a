#pragma once

#include "platform/table.h"

#include <optional>
#include <string>

// Reads what was saved. The table is empty if there is nothing, or if it is broken; then `complaint` is logged.
Table ParseSaved(const std::optional<std::string> &text, const char *complaint);
Table ReadSaved(const std::string &path, const char *complaint); // a broken file is renamed

void WriteSaved(const std::string &path, const Table &saved);
void TellNothingIsSaved(); // warns the player, once
