/*
 * Reads and writes tables as text files without passing errors up: a failed read gives an empty
 * table, a failed write gives a log line and one warning to the player.
 */
#include "engine/saved.h"

#include "engine/game.h"
#include "engine/log.h"
#include "platform/files.h"
#include "platform/window.h"

Table ParseSaved(const std::optional<std::string> &text, const char *complaint)
{
	if(!text || text->empty())
		return {};
	const TableRead read = ReadTable(*text);
	if(read && read.table.IsTable())
		return read.table;
	log(complaint);
	return {};
}

Table ReadSaved(const std::string &path, const char *complaint)
{
	const Table saved = ParseSaved(Files::Read(path), complaint);
	// Only a file that exists is moved, so a first start without one is no fault. Moving it keeps
	// its contents from being overwritten by the next WriteSaved.
	if(!saved.Exists() && Files::Exists(path))
		Files::SetAside(path);
	return saved;
}

void WriteSaved(const std::string &path, const Table &saved)
{
	if(Files::Save(path, WriteTable(saved)))
		return;
	log("Could not be saved: " + path);
	TellNothingIsSaved();
}

void TellNothingIsSaved()
{
	static bool told = false;
	if(!std::exchange(told, true))
		Window::Tell(Game::gameName,
			"Nothing can be saved here:\n" + Game::documentDirectory
				+ "\n\nWhat you reach now is lost when you leave the game. Is the disk full, or the folder locked?");
}
