#include "drawing.h"

#include "engine/map/groups.h"
#include "junk/things/tiles.h"
#include "tiles.h"

#include <algorithm>
#include <fmt/format.h>
#include <fstream>
#include <set>
#include <sstream>
#include <stdexcept>

namespace gids = Map::gids;

namespace {
	// Edges of a cell that a thin wall can stand on.
	enum Edge {
		LOWER_LEFT = 1,
		LOWER_RIGHT = 2,
	};

	const char *AREAS = "Areas";
	// Marks a poster that the people of the house have on their minds.
	constexpr uint32_t POSTER_PLACE = TILESETS[2].first + 69;

	std::vector<std::string> Words(const std::string &line)
	{
		std::istringstream stream(line);
		std::vector<std::string> words;
		for(std::string word; stream >> word;)
			words.push_back(word);
		return words;
	}

	int Number(const std::string &text)
	{
		size_t read = 0;
		int number = 0;
		try
		{
			number = std::stoi(text, &read);
		}
		catch(const std::exception &)
		{}
		if(!read || read != text.size())
			throw std::runtime_error(fmt::format("'{}' is no number", text));
		return number;
	}

	// Reads "8x12" as two numbers.
	std::pair<int, int> Size(const std::string &text)
	{
		size_t cross = text.find('x');
		if(cross == std::string::npos)
			throw std::runtime_error(fmt::format("'{}' is no size such as 8x12", text));
		return {Number(text.substr(0, cross)), Number(text.substr(cross + 1))};
	}

	// Is this a cell, such as "(8,12)"?
	bool IsPlace(const std::string &word) { return word.size() > 4 && word.front() == '(' && word.back() == ')'; }

	Place ReadPlace(const std::string &word)
	{
		size_t comma = word.find(',');
		if(!IsPlace(word) || comma == std::string::npos)
			throw std::runtime_error(fmt::format("'{}' is no cell such as (3,4)", word));
		return {Number(word.substr(1, comma - 1)), Number(word.substr(comma + 1, word.size() - comma - 2))};
	}

	// Which edges of its cell a structure closes in the game, as a wall, a corner piece or a door.
	int EdgesOf(uint32_t tile)
	{
		const int number = Structure(tile);
		const auto edge = [&](bool left) { return left != bool(tile & MIRRORED) ? LOWER_LEFT : LOWER_RIGHT; };
		if(gids::left_wall[number] || gids::right_wall[number])
			return edge(gids::left_wall[number]);
		if(gids::joint_wall[number])
			return LOWER_LEFT | LOWER_RIGHT;
		if(const auto door = Doors::gids.find(number); door != Doors::gids.end())
			return edge(Doors::kinds.at(door->second).top != number);
		return 0;
	}

	// Does a structure fill its cell, so that nobody can stand there?
	bool Fills(uint32_t tile)
	{
		const int number = Structure(tile);
		return tile
			&& (!number || gids::cube[number] || gids::cube_low[number] || gids::fridge[number]
				|| gids::repeater[number] || gids::toilet[number]);
	}

	struct Walls
	{
		uint32_t wall;  // for a lower left edge, or mirrored for a lower right one
		uint32_t joint; // for a cell with both
	};

	// Reads a drawing line by line.
	class Reader
	{
	public:
		Reader(const std::string &folder, const std::string &name) : folder(folder) { drawing.name = name; }

		Drawing Read()
		{
			std::string path = folder + "/" + drawing.name + ".map";
			std::ifstream file(path);
			if(!file)
				throw std::runtime_error(path + ": no such drawing");
			int number = 0;
			try
			{
				for(std::string line; std::getline(file, line);)
				{
					++number;
					ReadLine(line.substr(0, line.find(" #")));
				}
				if(in_plan)
					throw std::runtime_error("the plan has no end");
				BuildWalls();
				DrawAreas();
				Check();
			}
			catch(const std::exception &error)
			{
				throw std::runtime_error(fmt::format("{}:{}: {}", path, number, error.what()));
			}
			return drawing;
		}

	private:
		void ReadLine(const std::string &line)
		{
			struct Verb
			{
				size_t least; // how many words must follow
				void (Reader::*read)(const std::vector<std::string> &words);
			};
			static const std::map<std::string, Verb> verbs{
				{"map", {1, &Reader::Begin}},
				{"like", {1, &Reader::Like}},
				{"layer", {0, &Reader::AddLayers}},
				{"key", {2, &Reader::Key}},
				{"plan", {0, &Reader::BeginPlan}},
				{"at", {3, &Reader::Put}},
				{"fill", {2, &Reader::Fill}},
				{"diamond", {4, &Reader::FillDiamonds}},
				{"rim", {4, &Reader::Rim}},
				{"room", {4, &Reader::AddRoom}},
				{"walls", {2, &Reader::WallRooms}},
				{"gap", {1, &Reader::LeaveGaps}},
				{"posters", {2, &Reader::HangPosters}},
				{"touch", {4, &Reader::Touch}},
				{"info", {1, &Reader::Info}},
				{"expect", {2, &Reader::Expect}},
			};
			std::vector<std::string> words = Words(line);
			if(words.empty() || words[0][0] == '#')
				return;
			if(in_plan)
				return PlanRow(words);
			const std::string name = words[0];
			words.erase(words.begin());
			if(!drawing.width && name != "map")
				throw std::runtime_error("a drawing begins with its size: map 8x12");
			const auto verb = verbs.find(name);
			if(verb == verbs.end())
				throw std::runtime_error(fmt::format("'{}' means nothing here", name));
			if(words.size() < verb->second.least)
				throw std::runtime_error(fmt::format("'{}' wants more words", name));
			(this->*verb->second.read)(words);
		}

		void Begin(const std::vector<std::string> &words)
		{
			std::tie(drawing.width, drawing.height) = Size(words[0]);
			if(drawing.width < 1 || drawing.width > 200 || drawing.height < 1 || drawing.height > 200)
				throw std::runtime_error("a map has 1 to 200 columns and rows");
			drawing.rooms.assign(size_t(drawing.width * drawing.height), 0);
		}

		void AddLayers(const std::vector<std::string> &words)
		{
			for(const std::string &each : words)
				drawing.Layer(each);
		}

		void Key(const std::vector<std::string> &words)
		{
			if(words[0].size() != 1)
				throw std::runtime_error("a key is one character");
			keys[words[0][0]].assign(words.begin() + 1, words.end());
		}

		void BeginPlan(const std::vector<std::string> &)
		{
			in_plan = true;
			row = 0;
		}

		void Put(const std::vector<std::string> &words)
		{
			const uint32_t tile = ReadTile(words[1]);
			for(size_t i = 2; i < words.size(); ++i)
				Set(words[0], tile, ReadPlace(words[i]));
		}

		void Fill(const std::vector<std::string> &words)
		{
			for(uint32_t &each : drawing.Layer(words[0]))
				if(!each)
					each = ReadTile(words[1]);
		}

		void FillDiamonds(const std::vector<std::string> &words)
		{
			const uint32_t tile = ReadTile(words[1]);
			EachOfDiamond(words, 2, [&](Place place) { Set(words[0], tile, place); });
		}

		void AddRoom(const std::vector<std::string> &words)
		{
			const int number = Number(words[0]);
			const uint32_t tile = words[1] == "-" ? 0 : ReadTile(words[1]);
			EachOfDiamond(words, 2, [&](Place place) {
				if(tile)
					Set("Ground", tile, place);
				if(drawing.Holds(place))
					drawing.rooms[size_t(drawing.Index(place))] = number;
			});
		}

		void WallRooms(const std::vector<std::string> &words)
		{
			for(int room : drawing.rooms)
				if(room)
					walls.try_emplace(room, Walls{ReadTile(words[0]), ReadTile(words[1])});
		}

		void Expect(const std::vector<std::string> &words) { expected.push_back({words[0], Number(words[1])}); }

		void Set(const std::string &layer, uint32_t tile, Place place)
		{
			if(!drawing.Holds(place))
				throw std::runtime_error(fmt::format("({},{}) lies outside the map", place.w, place.h));
			if(tile)
			{
				const std::string &letters = LettersOf(layer);
				char letter = TilesetOf(tile).letter;
				if(letters.find(letter) == std::string::npos)
					throw std::runtime_error(fmt::format("{} takes no tile of '{}'", layer, TilesetOf(tile).name));
				if((tile & MIRRORED) && !TakesMirrored(layer))
					throw std::runtime_error(fmt::format("{} takes no mirrored tile", layer));
			}
			uint32_t &cell = drawing.Layer(layer)[size_t(drawing.Index(place))];
			const bool again = !drawn.insert({layer, drawing.Index(place)}).second;
			if(layer.starts_with("Structures") && tile && again && cell)
				throw std::runtime_error(fmt::format("({},{}) holds another structure already", place.w, place.h));
			cell = tile;
		}

		// One row of the plan: a key or a point for each column.
		void PlanRow(const std::vector<std::string> &words)
		{
			if(words[0] == "end")
			{
				if(row != drawing.height)
					throw std::runtime_error(fmt::format("the plan has {} rows, the map {}", row, drawing.height));
				in_plan = false;
				return;
			}
			++row;
			if(int(words.size()) != drawing.width)
				throw std::runtime_error(
					fmt::format("row {} has {} cells, the map {}", row, words.size(), drawing.width));
			for(int w = 1; w <= drawing.width; ++w)
			{
				const std::string &word = words[size_t(w - 1)];
				if(word == ".")
					continue;
				if(word.size() != 1 || !keys.contains(word[0]))
					throw std::runtime_error(fmt::format("row {}: '{}' is no key", row, word));
				for(const std::string &each : keys[word[0]])
				{
					size_t colon = each.find(':');
					if(colon == std::string::npos)
						throw std::runtime_error(fmt::format("key '{}': '{}' names no layer and tile", word, each));
					if(each.substr(0, colon) == "room")
						drawing.rooms[size_t(drawing.Index({w, row}))] = Number(each.substr(colon + 1));
					else
						Set(each.substr(0, colon), ReadTile(each.substr(colon + 1)), {w, row});
				}
			}
		}

		// Takes over another drawing, moved by columns and rows; what falls outside is dropped.
		void Like(const std::vector<std::string> &words)
		{
			Drawing other = ReadDrawing(folder, words[0]);
			int across = words.size() > 2 ? Number(words[1]) : 0;
			int down = words.size() > 2 ? Number(words[2]) : 0;
			if(down % 2)
				throw std::runtime_error("rows move by even numbers only");
			for(const DrawnLayer &layer : other.layers)
			{
				std::vector<uint32_t> &cells = drawing.Layer(layer.name);
				for(int h = 1; h <= other.height; ++h)
					for(int w = 1; w <= other.width; ++w)
						if(Place to{w + across, h + down}; drawing.Holds(to))
							cells[size_t(drawing.Index(to))] = layer.cells[size_t(other.Index({w, h}))];
			}
			for(int h = 1; h <= other.height; ++h)
				for(int w = 1; w <= other.width; ++w)
					if(Place to{w + across, h + down}; drawing.Holds(to))
						drawing.rooms[size_t(drawing.Index(to))] = other.Room({w, h});
			for(DrawnInfo info : other.infos)
			{
				info.place = {info.place.w + across, info.place.h + down};
				drawing.infos.push_back(info);
			}
		}

		// Calls `each` for the cells of some diamonds. From word `first` on, each diamond is given as its top cell and
		// its size along the diagonals.
		template<class Each> void EachOfDiamond(const std::vector<std::string> &words, size_t first, Each &&each)
		{
			if((words.size() - first) % 2)
				throw std::runtime_error("each top cell wants a size");
			for(size_t i = first; i < words.size(); i += 2)
			{
				Place top = ReadPlace(words[i]);
				auto [right, left] = Size(words[i + 1]);
				for(int b = 0; b < left; ++b)
					for(int a = 0; a < right; ++a)
						each(Diagonal(top, a, b));
			}
		}

		// Puts eight tiles, from `first` on, round a floor: the top corner, the upper right side, the right corner, and
		// so on clockwise.
		void Rim(const std::vector<std::string> &words)
		{
			const uint32_t first = ReadTile(words[1]);
			const Place top = ReadPlace(words[2]);
			const auto [right, left] = Size(words[3]);
			for(int b = 0; b < left; ++b)
				for(int a = 0; a < right; ++a)
				{
					bool up_right = b == 0, up_left = a == 0;
					bool low_left = b == left - 1, low_right = a == right - 1;
					int step = up_left && up_right ? 0
						: up_right && low_right    ? 2
						: low_right && low_left    ? 4
						: low_left && up_left      ? 6
						: up_right                 ? 1
						: low_right                ? 3
						: low_left                 ? 5
						: up_left                  ? 7
												   : -1;
					if(step >= 0)
						Set(words[0], first + uint32_t(step), Diagonal(top, a, b));
				}
		}

		// "(3,4)/" leaves the lower right edge of a cell without a wall, "(3,4)\" the lower left one.
		void LeaveGaps(const std::vector<std::string> &words)
		{
			for(const std::string &word : words)
			{
				const Place place = ReadPlace(word.substr(0, word.size() - 1));
				if(!drawing.Holds(place) || (word.back() != '/' && word.back() != '\\'))
					throw std::runtime_error(fmt::format("'{}' is no edge such as (3,4)/", word));
				open[drawing.Index(place)] |= word.back() == '/' ? LOWER_RIGHT : LOWER_LEFT;
			}
		}

		// Hangs posters that the people of the house have on their minds, and marks the cells in front of them.
		void HangPosters(const std::vector<std::string> &words)
		{
			const uint32_t tile = ReadTile(words[0]);
			for(size_t i = 1; i < words.size(); ++i)
			{
				const Place place = ReadPlace(words[i]);
				Set("Decorations", tile, place);
				Set("Sheeple-1", POSTER_PLACE, (tile & MIRRORED) ? Diagonal(place, 0, 1) : Diagonal(place, 1, 0));
			}
		}

		// Marks the cells that border on tiles of the given layers.
		void Touch(const std::vector<std::string> &words)
		{
			const uint32_t tile = ReadTile(words[1]);
			const auto held = [&](Place place) {
				return std::any_of(
					words.begin() + 3, words.end(), [&](const std::string &layer) { return drawing.At(layer, place); });
			};
			std::vector<Place> found;
			for(int h = 1; h <= drawing.height; ++h)
				for(int w = 1; w <= drawing.width; ++w)
				{
					std::vector<Place> near = Touching({w, h});
					if(!held({w, h}) && std::any_of(near.begin(), near.end(), held))
						found.push_back({w, h});
				}
			for(Place each : found)
				Set(words[0], tile, each);
		}

		void Info(const std::vector<std::string> &words)
		{
			DrawnInfo info;
			info.place = ReadPlace(words[0]);
			for(size_t i = 1; i < words.size(); ++i)
			{
				size_t equals = words[i].find('=');
				if(equals == std::string::npos)
					throw std::runtime_error(fmt::format("'{}' is no setting such as apple=24", words[i]));
				std::string key = words[i].substr(0, equals), value = words[i].substr(equals + 1);
				if(key == "type")
					info.type = value;
				else
					info.properties[key] = value;
			}
			std::erase_if(drawing.infos,
				[&](const DrawnInfo &each) { return each.place.w == info.place.w && each.place.h == info.place.h; });
			drawing.infos.push_back(info);
		}

		// Builds a wall wherever a room ends, on the upper of the two cells. An edge where the drawing has a window, a
		// door or another wall already is left alone. If the cell already has a structure, the wall goes to the second
		// layer.
		void BuildWalls()
		{
			for(int h = 1; h <= drawing.height; ++h)
				for(int w = 1; w <= drawing.width; ++w)
				{
					const Place place{w, h};
					CheckRim(place);
					int edges = LOWER_LEFT | LOWER_RIGHT;
					if(auto found = open.find(drawing.Index(place)); found != open.end())
						edges &= ~found->second;
					edges &= ~(EdgesOf(drawing.At("Structures", place)) | EdgesOf(drawing.At("Structures2", place)));
					const Walls *left = edges & LOWER_LEFT ? WallsBetween(place, Diagonal(place, 0, 1)) : nullptr;
					const Walls *right = edges & LOWER_RIGHT ? WallsBetween(place, Diagonal(place, 1, 0)) : nullptr;
					if(left && right && left->joint == right->joint)
					{
						PutWall(place, left->joint);
						continue;
					}
					if(left)
						PutWall(place, left->wall);
					if(right)
						PutWall(place, right->wall ^ MIRRORED);
				}
		}

		// At the edge of the map there is no cell above a room that its wall could stand on, so something else must
		// close it.
		void CheckRim(Place place) const
		{
			if(!walls.contains(drawing.Room(place)) || Fills(drawing.At("Structures", place)))
				return;
			for(Place above : {Diagonal(place, -1, 0), Diagonal(place, 0, -1)})
				if(!drawing.Holds(above))
					throw std::runtime_error(
						fmt::format("({},{}) is open: its wall would stand outside the map", place.w, place.h));
		}

		// The walls between two cells. There are none within a room, and none where the drawing didn't ask for them.
		const Walls *WallsBetween(Place a, Place b) const
		{
			const auto [outer, inner] = std::minmax({drawing.Room(a), drawing.Room(b)});
			if(outer == inner)
				return nullptr;
			const auto found = walls.find(walls.contains(inner) ? inner : outer);
			return found == walls.end() ? nullptr : &found->second;
		}

		void PutWall(Place place, uint32_t tile)
		{
			const char *layer = drawing.At("Structures", place) ? "Structures2" : "Structures";
			if(drawing.At(layer, place))
				throw std::runtime_error(fmt::format("({},{}) has no room left for its wall", place.w, place.h));
			Set(layer, tile, place);
		}

		// Makes the cells of each room an area of the level, except where furniture or machines stand and where the
		// drawing itself says something else.
		void DrawAreas()
		{
			for(int h = 1; h <= drawing.height; ++h)
				for(int w = 1; w <= drawing.width; ++w)
				{
					const Place place{w, h};
					const bool said = drawing.At(AREAS, place) || drawn.contains({AREAS, drawing.Index(place)});
					if(drawing.Room(place) > 0 && !said && !Fills(drawing.At("Structures", place)))
						Set(AREAS, NumberTile(drawing.Room(place)), place);
				}
		}

		// Finds mistakes that would only be noticed while playing, or never.
		void Check()
		{
			for(const auto &[what, count] : expected)
				CheckCount(what, count);
			for(const DrawnLayer &layer : drawing.layers)
				if(layer.name.starts_with("Waypoints-"))
					CheckLoop(layer);
			for(int h = 1; h <= drawing.height; ++h)
				for(int w = 1; w <= drawing.width; ++w)
				{
					const uint32_t marker = drawing.At("Sheeple-1", {w, h});
					if(marker == POSTER_PLACE)
						CheckPoster({w, h});
					else if(Things::people.contains(Local(marker)) && Fills(drawing.At("Structures", {w, h})))
						throw std::runtime_error(
							fmt::format("({},{}) is full: whoever lives there is walled in", w, h));
				}
			for(const DrawnInfo &info : drawing.infos)
			{
				const int structure = Structure(drawing.At("Structures", info.place));
				if(!gids::fridge[structure] && !gids::stump[structure] && !drawing.At("Things", info.place))
					throw std::runtime_error(
						fmt::format("info ({},{}): nothing there reads it", info.place.w, info.place.h));
			}
		}

		// Compares a number of tiles with what the drawing expects: "Structures 12" counts all tiles of a layer,
		// "Structures:s24 3" only tile s24.
		void CheckCount(const std::string &what, int count)
		{
			size_t colon = what.find(':');
			uint32_t tile = colon == std::string::npos ? 0 : ReadTile(what.substr(colon + 1));
			int found = 0;
			for(uint32_t each : drawing.Layer(what.substr(0, colon)))
				found += each && (!tile || (each & ~MIRRORED) == tile);
			if(found != count)
				throw std::runtime_error(fmt::format("{}: {} expected, {} drawn", what, count, found));
		}

		// The points of a patrol must be numbered 1, 2, 3 … without a gap, and somebody must walk there.
		void CheckLoop(const DrawnLayer &layer)
		{
			std::set<int> points;
			int walkers = 0, count = 0;
			for(uint32_t each : layer.cells)
				if(each)
				{
					bool point = Local(each) >= FIRST_NUMBER && Local(each) <= LAST_NUMBER;
					walkers += !point;
					count += point;
					if(point)
						points.insert(Local(each) - FIRST_NUMBER + 1);
				}
			if(count && (int(points.size()) != count || *points.rbegin() != count || count < 2 || !walkers))
				throw std::runtime_error(layer.name + " is no loop 1, 2, 3 … with somebody on it");
		}

		void CheckPoster(Place place)
		{
			uint32_t left = drawing.At("Decorations", Diagonal(place, -1, 0));
			uint32_t right = drawing.At("Decorations", Diagonal(place, 0, -1));
			if(!(left && !(left & MIRRORED) && Posters::OfTile(Structure(left)))
				&& !((right & MIRRORED) && Posters::OfTile(Structure(right))))
				throw std::runtime_error(fmt::format("({},{}) marks a poster that isn't there", place.w, place.h));
			// As long as the poster hangs, the people who believe in it can't be freed.
			if(Fills(drawing.At("Structures", place)))
				throw std::runtime_error(
					fmt::format("({},{}) is full: nobody can tear down the poster before it", place.w, place.h));
		}

		const std::string folder;
		Drawing drawing;
		std::map<char, std::vector<std::string>> keys;
		bool in_plan = false;
		int row = 0;
		std::map<int, Walls> walls;                  // by room
		std::set<std::pair<std::string, int>> drawn; // cells that the drawing itself has filled or emptied, by layer
		std::map<int, int> open;
		std::vector<std::pair<std::string, int>> expected;
	};
}

std::vector<uint32_t> &Drawing::Layer(const std::string &layer_name)
{
	for(DrawnLayer &each : layers)
		if(each.name == layer_name)
			return each.cells;
	// The ground is the first layer, since soil and water need to know what is beneath them.
	auto place = layer_name == "Ground" ? layers.begin() : layers.end();
	return layers.insert(place, {layer_name, std::vector<uint32_t>(size_t(width * height), 0)})->cells;
}

uint32_t Drawing::At(const std::string &layer_name, Place place) const
{
	if(Holds(place))
		for(const DrawnLayer &each : layers)
			if(each.name == layer_name)
				return each.cells[size_t(Index(place))];
	return 0;
}

Place Diagonal(Place from, int right, int left)
{
	int x = 2 * from.w - (from.h & 1) + right - left;
	int y = from.h + right + left;
	return {(x + (y & 1)) / 2, y};
}

std::vector<Place> Touching(Place place)
{
	std::vector<Place> near;
	for(int right = -1; right <= 1; ++right)
		for(int left = -1; left <= 1; ++left)
			if(right || left)
				near.push_back(Diagonal(place, right, left));
	return near;
}

Drawing ReadDrawing(const std::string &folder, const std::string &name) { return Reader(folder, name).Read(); }
