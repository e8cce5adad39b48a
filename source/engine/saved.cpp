#include "engine/saved.h"

#include "engine/log.h"
#include "platform/files.h"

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
	if(!saved.Exists() && Files::Exists(path))
		Files::SetAside(path);
	return saved;
}
