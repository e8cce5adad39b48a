#include "engine/campaign.h"
#include "engine/generator/builders.h"
#include "engine/log.h"
#include "platform/chance.h"

// Houses: each takes a free part of the map.

namespace {
	using namespace Generator;

	using Division = Cell; // its column and row

	// Free divisions, row by row. Rows without any are left out.
	std::vector<std::vector<Division>> FreeDivisions(int columns, int rows)
	{
		const auto dead = [](Division division) {
			for(const Table &each : Record.segment_house_dead_areas().List())
				if(each[1].Whole() == division.w && each[2].Whole() == division.h)
					return true;
			return false;
		};
		std::vector<std::vector<Division>> free;
		for(int row = 1; row <= rows; ++row)
		{
			std::vector<Division> divisions;
			for(int column = 1; column <= columns; ++column)
				if(!dead({column, row}))
					divisions.push_back({column, row});
			if(!divisions.empty())
				free.push_back(divisions);
		}
		return free;
	}

	Cell HouseOffset(const std::string &name, Division division)
	{
		Cell offset;
		for(const Table &row : Record.segment_house_offsets().List())
			if(row[1].Text() == name && row[2].Whole() == division.w && row[3].Whole() == division.h)
				offset = {row[4].Whole(), row[5].Whole()};
		return offset;
	}

	template<class Item> Item TakeOne(std::vector<Item> &list)
	{
		const auto drawn = list.begin() + Chance::Whole(0, int(list.size()) - 1);
		const Item item = *drawn;
		list.erase(drawn);
		return item;
	}
}

void Generator::BuildHousingDivisions()
{
	const TextList names = Record.segment_house_names();
	const int houses = Record.segment_houses();
	const Table &grid = Record.segment_house_divisions();
	const int columns = grid[1].Whole(), rows = grid[2].Whole();
	if(!Record.segment_houses.Given() || names.empty())
		return;
	if(columns < 1 || rows < 1)
		return log("The level has houses, but no segment_house_divisions to put them in");
	const int width = Map::tiles_width / columns, height = Map::tiles_height / rows;
	const Table &size = Record.segment_size();

	std::vector<std::vector<Division>> free = FreeDivisions(columns, rows);
	TextList bag; // every house stands once before any stands twice
	for(int i = 0; i < houses; ++i)
	{
		if(bag.empty())
			bag = names;
		const std::string name = TakeOne(bag);
		if(free.empty())
			return log("out of division space 1");
		const auto row = free.begin() + Chance::Whole(0, int(free.size()) - 1);
		const Division division = TakeOne(*row);
		if(row->empty())
			free.erase(row);

		const Cell offset = HouseOffset(name, division);
		const int x0 = (division.w - 1) * width + (division.w == 1 ? 2 : 0) + offset.w;
		const int y0 = (division.h - 1) * height + (division.h == 1 ? 4 : 0) - (division.h == rows ? 2 : 0) + offset.h;
		remove_from_prefab = Record.segment_houses_novendors();
		CreatePrefabSegment({name, size[1].Whole(), size[2].Whole(), x0, y0});
		remove_from_prefab = false;
	}
}
