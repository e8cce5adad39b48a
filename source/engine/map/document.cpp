/*
 * Reads a drawn map from a table file into a MapDocument: its size, then each layer with its
 * cells, its notes or both. ReadDocument checks the size first, because ReadCells needs the
 * product of width and height to know how many cells a layer owes. What fails here is thrown as a
 * runtime_error, and faults inside a layer get the path and the layer's name on the way out.
 */
#include "engine/map/building.h"
#include "platform/chance.h"
#include "platform/files.h"
#include "platform/table.h"

#include <fmt/format.h>
#include <stdexcept>

namespace Map {
	constexpr int LARGEST = 500; // columns or rows

	// The cells of a layer: a list of numbers, or the same as packed text.
	static std::vector<std::uint32_t> ReadCells(const Table &layer, std::size_t count)
	{
		std::vector<std::uint32_t> cells;
		const Table &data = layer["data"];
		const std::string compression = layer["compression"].Text();
		if(layer["encoding"].Text() == "base64")
		{
			if(!compression.empty() && compression != "gzip")
				throw std::runtime_error(fmt::format("its compression \"{}\" is unknown", compression));
			std::optional<std::string> bytes = Files::FromBase64(data.Text());
			// A cell takes four bytes, so a layer of 10 by 10 is given 400 for its unpacked data.
			if(bytes && !compression.empty())
				bytes = Files::Inflate(*bytes, 4 * count);
			if(!bytes)
				throw std::runtime_error("its data are damaged");
			cells = Files::Cells(*bytes);
		}
		else
			for(const Table &cell : data.List())
			{
				// The fallback of -1 lands in the refused range. The test must precede the cast,
				// as a double outside 32 bits has no defined conversion.
				const double value = cell.Number(-1);
				if(value < 0 || value > 0xFFFFFFFFp0)
					throw std::runtime_error(fmt::format("cell {} is no tile", cells.size() + 1));
				cells.push_back(std::uint32_t(value));
			}
		// Too few cells are an error; extra ones are cut off below.
		if(cells.size() < count)
			throw std::runtime_error(fmt::format("it has {} cells of {}", cells.size(), count));
		cells.resize(count);
		return cells;
	}

	static MapDocument::Note ReadNote(const Table &object)
	{
		MapDocument::Note note;
		note.place = {object["x"].Number(), object["y"].Number()};
		note.object.name = object["name"].Text();
		note.object.type = object["type"].Text();
		for(const auto &[key, value] : object["properties"].Fields())
			if(const std::string *name = std::get_if<std::string>(&key))
				note.object.properties[*name] = value.Text();
		return note;
	}

	MapDocument ReadDocument(const std::string &path)
	{
		const TableRead read = LoadTable(path);
		if(!read)
			throw std::runtime_error(read.error);

		MapDocument document;
		document.path = path;
		document.width = read.table["width"].Whole();
		document.height = read.table["height"].Whole();
		if(document.width < 1 || document.height < 1 || document.width > LARGEST || document.height > LARGEST)
			throw std::runtime_error(
				fmt::format("{}: a map cannot have {} by {} cells", path, document.width, document.height));

		for(const Table &each : read.table["layers"].List())
		{
			MapDocument::Layer &layer = document.layers.emplace_back();
			layer.name = each["name"].Text();
			try
			{
				if(each["data"].Exists())
					layer.cells = ReadCells(each, std::size_t(document.width) * document.height);
				for(const Table &object : each["objects"].List())
					layer.notes.push_back(ReadNote(object));
			}
			catch(const std::exception &error)
			{
				throw std::runtime_error(fmt::format("{}: layer \"{}\": {}", path, layer.name, error.what()));
			}
		}
		return document;
	}

	// An empty cell stays 0, since the flag alone would make it count as filled. A tile that is
	// already mirrored may be turned back.
	std::uint32_t FlipRandomGid(std::uint32_t gid) { return gid && Chance::OneIn(2) ? gid ^ MIRRORED : gid; }
}
