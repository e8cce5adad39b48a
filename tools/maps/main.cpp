/*
 * Walks one folder and writes a .tbl file into another for the .map and .tbl files it finds there.
 * A drawing goes through ReadDrawing, which parses and checks it, then Document, which lays it out
 * as a table, and then WriteTable and Write. Other tables keep their text, except themes.tbl,
 * whose tile names become numbers. An error in one file is reported and counted, and the rest are
 * still compiled.
 */
#include "drawing.h"
#include "platform/table.h"
#include "tiles.h"

#include <filesystem>
#include <fmt/format.h>
#include <fstream>
#include <sstream>

// Compiles the drawings of a folder into the maps that the game reads, and copies the other tables.

namespace {
	// The game looks for settings in the middle of their cell, in pixels.
	Table InfoObject(const DrawnInfo &info)
	{
		Table object;
		// Odd rows sit half a cell further left: cell (3,5) gives x = 192 - 32 = 160 and y = 80,
		// cell (3,6) gives x = 192 and y = 96.
		object["x"] = 64 * info.place.w - 32 * (info.place.h % 2);
		object["y"] = 16 * info.place.h;
		object["type"] = info.type;
		object["properties"] = std::vector<Table>();
		for(const auto &[key, value] : info.properties)
			object["properties"][key] = value;
		return object;
	}

	Table Document(const Drawing &drawing)
	{
		Table document;
		document["width"] = drawing.width;
		document["height"] = drawing.height;
		for(const Tileset &each : TILESETS)
		{
			Table tileset;
			tileset["name"] = each.name;
			tileset["firstgid"] = each.first;
			document["tilesets"].Add(tileset);
		}
		document["layers"] = std::vector<Table>();
		for(const DrawnLayer &each : drawing.layers)
		{
			Table layer;
			layer["name"] = each.name;
			layer["data"] = std::vector<Table>();
			// Cells go out row by row. A double holds every 32-bit number exactly, so the mirror
			// bit survives.
			for(uint32_t cell : each.cells)
				layer["data"].Add(double(cell));
			document["layers"].Add(layer);
		}
		if(!drawing.infos.empty())
		{
			Table layer;
			layer["name"] = "Info";
			for(const DrawnInfo &each : drawing.infos)
				layer["objects"].Add(InfoObject(each));
			document["layers"].Add(layer);
		}
		return document;
	}

	// Converts themes.tbl, where tiles have the same names as in the drawings.
	Table Themes(const Table &written)
	{
		Table themes;
		for(const auto &[name, lists] : written.Fields())
		{
			Table &theme = themes.Make(name) = std::vector<Table>();
			// Items under "shapes" are copied as they stand; those of the other lists are tile
			// names.
			for(const auto &[list, items] : lists.Fields())
				for(const Table &each : items.List())
					theme.Make(list).Add(list == Table::Key("shapes") ? each : Table(double(ReadTile(each.Text()))));
		}
		return themes;
	}

	std::string ReadWhole(const std::filesystem::path &path)
	{
		std::ostringstream text;
		text << std::ifstream(path, std::ios::binary).rdbuf();
		return text.str();
	}

	// Leaves the file alone if it has that text already.
	void Write(const std::filesystem::path &path, const std::string &text)
	{
		if(std::filesystem::exists(path) && ReadWhole(path) == text)
			return;
		std::ofstream(path, std::ios::binary) << text;
	}
}

int main(int count, char **words)
try
{
	if(count != 3)
	{
		fmt::print(stderr, "compile_maps FROM-FOLDER TO-FOLDER\n");
		return 2;
	}
	const std::filesystem::path from = words[1], to = words[2];
	std::filesystem::create_directories(to);
	int failed = 0;
	ReadTileNames((from / "tiles.txt").string());
	for(const auto &entry : std::filesystem::directory_iterator(from))
	{
		const std::filesystem::path &path = entry.path();
		try
		{
			// The text is complete before Write opens the target, so a drawing that throws leaves
			// its earlier output as it was.
			if(path.extension() == ".map")
				Write(to / path.stem().concat(".tbl"),
					WriteTable(Document(ReadDrawing(from.string(), path.stem().string()))));
			else if(path.extension() == ".tbl")
			{
				// Parsed even if it is only copied, so that a broken table is reported here and
				// not passed on.
				const TableRead read = LoadTable(path.string());
				if(!read)
					throw std::runtime_error(read.error);
				Write(to / path.filename(), path.stem() == "themes" ? WriteTable(Themes(read.table)) : ReadWhole(path));
			}
		}
		catch(const std::exception &error)
		{
			fmt::print(stderr, "{}\n", error.what());
			++failed;
		}
	}
	return failed ? 1 : 0;
}
catch(const std::exception &error)
{
	fmt::print(stderr, "{}\n", error.what());
	return 1;
}
