// Packs albums into the atlases of the finished game: pack <list of pictures> <folder of the game> <album>...
// What has not changed since the last time is left as it is.

#include "album.h"

#include "platform/atlas.h"
#include "platform/blocks.h"
#include "platform/table.h"

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <set>
#include <sstream>

namespace {
	namespace fs = std::filesystem;

	struct Area
	{
		int x = 0, y = 0, width = 0, height = 0;
	};

	// An image of the game: its file without ending, and the room for its pictures. No size: as large as it needs.
	struct Image
	{
		std::string atlas, file;
		int width = 0, height = 0;
		std::vector<Area> room{};
	};
	const std::vector<Image> IMAGES{
		{"ground", "art/sheets/ground-sky-tiles", 2048, 2048, {{0, 1536, 2048, 512}}},
		{"structure", "art/sheets/structure-hud-tiles", 2048, 2048, {{0, 1280, 2048, 768}, {0, 990, 2048, 34}}},
		{"third", "art/sheets/structure-third-tiles", 2048, 2048, {{0, 0, 2048, 2048}}},
		{"boss", "art/sheets/boss-tiles"},
		{"scenery", "art/sheets/scenery-tiles"},
		{"main-menu", "art/menu/main-menu"},
		{"shack-menu", "art/menu/shack-menu"},
		{"chalk-menu", "art/menu/chalk-menu"},
		{"splash", "art/splash/splash-medium"},
		{"cutframes-all", "art/cutframes/cutframes-all"},
	};

	// The pages of the comic book are read one at a time: each has images of its own.
	constexpr char COMIC[] = "comic/";
	std::vector<Image> AllImages(const std::vector<Listed> &list)
	{
		std::vector<Image> images = IMAGES;
		for(const Listed &row : list)
			if(row.atlas.starts_with(COMIC) && row.atlas != images.back().atlas)
				images.push_back({row.atlas, "art/comics/" + row.atlas.substr(std::strlen(COMIC))});
		return images;
	}

	// Where the pictures that are in no atlas lie.
	const std::map<std::string, std::string> FOLDERS{{"art/menu", "art/menu/"}, {"sections", "art/sections/"},
		{"maps", ""}, {"comics", "art/comics/"}, {"fonts", "art/fonts/"}};

	// Pictures that may run on beyond their cell.
	const std::set<std::string> RUN_ON{// the fall goes on in the next piece
		"ground/waterfall-full.png", "ground/waterfall_0000_1.png", "ground/waterfall_0001_2.png",
		"ground/waterfall_0002_3.png", "ground/waterfall_0003_4.png", "ground/waterfall_0004_5.png",
		// boards and lines are put together from pieces
		"structure/black.png", "third/black-line-16x1.png", "third/left-cap.png", "third/middle-1.png",
		"third/middle-2.png", "third/middle-3.png", "third/right-cap.png", "third/story-left.png",
		"third/story-left2.png", "third/story-middle.png", "third/story-middle2.png", "third/story-right.png",
		"third/story-right2.png",
		// the first and last item, and the screen's edge, join them
		"third/hud-item-left.png", "third/hud-item-right.png", "third/tab-watch.png",
		// portraits end at the chest: a ribbon or a frame's edge lies there
		"third/story-granny-cry.png", "third/story-portraits.png", "third/tillwick-whew.png"};

	// Tells whether a cell cuts its picture off: more than a unit of one rim is painted over.
	bool IsCutOff(const Painted &frame)
	{
		constexpr unsigned SOLID = 200;
		const auto solid = [](uint32_t pixel) { return pixel >> 24 > SOLID; };
		const auto along = [&](const Painted::Row &row) {
			return std::count_if(row.pixels.begin(), row.pixels.end(), solid);
		};
		long left = 0, right = 0;
		for(const Painted::Row &row : frame.rows)
			if(!row.pixels.empty())
			{
				left += row.left == 0 && solid(row.pixels.front());
				right += row.left + int(row.pixels.size()) == frame.width && solid(row.pixels.back());
			}
		return std::max({left, right, long(along(frame.rows.front())), long(along(frame.rows.back()))}) > PIXELS_A_UNIT;
	}

	// The fixed areas: columns, size of a cell, and the row at which they begin.
	struct Tiles
	{
		int columns, width, height, top;
	};
	const std::map<std::string, Tiles> TILES{{GROUND, {31, 66, 34, 0}}, {BACKDROP, {4, 512, 128, 0}},
		{STRUCTURE, {31, 66, 66, 0}}, {TALL, {32, 64, 128, 1024}}, {BIG, {16, 128, 128, 1152}}};

	// Finds room for rectangles: keeps all free areas, overlapping, and takes the one that fits most tightly.
	class Shelf
	{
	public:
		explicit Shelf(std::vector<Area> room) : free(std::move(room)) {}

		bool Place(int width, int height, Area &place)
		{
			constexpr int AIR = 1;
			int best = 1 << 30;
			for(const Area &area : free)
				if(area.width >= width && area.height >= height)
					if(const int rest = std::min(area.width - width, area.height - height); rest < best)
					{
						best = rest;
						place = {area.x, area.y, width, height};
					}
			if(best == 1 << 30)
				return false;
			Cut({place.x, place.y, width + AIR, height + AIR});
			return true;
		}

	private:
		void Cut(const Area &taken)
		{
			std::vector<Area> rest;
			for(const Area &a : free)
			{
				const int right = a.x + a.width, bottom = a.y + a.height;
				const int end = taken.x + taken.width, foot = taken.y + taken.height;
				if(taken.x >= right || end <= a.x || taken.y >= bottom || foot <= a.y)
				{
					rest.push_back(a);
					continue;
				}
				if(taken.x > a.x)
					rest.push_back({a.x, a.y, taken.x - a.x, a.height});
				if(end < right)
					rest.push_back({end, a.y, right - end, a.height});
				if(taken.y > a.y)
					rest.push_back({a.x, a.y, a.width, taken.y - a.y});
				if(foot < bottom)
					rest.push_back({a.x, foot, a.width, bottom - foot});
			}
			const auto within = [](const Area &a, const Area &b) {
				return a.x >= b.x && a.y >= b.y && a.x + a.width <= b.x + b.width && a.y + a.height <= b.y + b.height;
			};
			free.clear();
			for(size_t i = 0; i < rest.size(); i++)
			{
				bool needed = true;
				for(size_t j = 0; j < rest.size() && needed; j++)
					needed = i == j || !within(rest[i], rest[j]) || (within(rest[j], rest[i]) && i < j);
				if(needed)
					free.push_back(rest[i]);
			}
		}

		std::vector<Area> free;
	};

	// Pixels in memory, as Cairo has them.
	struct Canvas
	{
		int width, height;
		std::vector<uint32_t> pixels;
		Canvas(int width, int height) : width(width), height(height), pixels(size_t(width) * height) {}

		void Lay(const Painted &frame, int x, int y)
		{
			for(int row = 0; row < frame.height && y + row < height; row++)
			{
				const Painted::Row &from = frame.rows[row];
				const int count = std::min(int(from.pixels.size()), width - x - from.left);
				if(count > 0)
					std::memcpy(
						&pixels[size_t(y + row) * width + x + from.left], from.pixels.data(), size_t(count) * 4);
			}
		}
	};

	// What is painted in a frame, in units, or in several, laid over each other where they lie in the sheet.
	struct Bounds
	{
		int left = 1 << 20, top = 1 << 20, right = 0, bottom = 0;
		void Add(const Painted &frame, int x, int y)
		{
			for(int row = 0; row < frame.height; row++)
				if(!frame.rows[row].pixels.empty())
				{
					left = std::min(left, x + frame.rows[row].left / PIXELS_A_UNIT);
					right = std::max(right,
						x
							+ (frame.rows[row].left + int(frame.rows[row].pixels.size()) + PIXELS_A_UNIT - 1)
								/ PIXELS_A_UNIT);
					top = std::min(top, y + row / PIXELS_A_UNIT);
					bottom = std::max(bottom, y + row / PIXELS_A_UNIT + 1);
				}
		}
		AtlasFrame::Rect Rect() const
		{
			return right ? AtlasFrame::Rect{left, top, right - left, bottom - top} : AtlasFrame::Rect{};
		}
	};

	Table TableOf(const AtlasFrame::Rect &rect)
	{
		Table table;
		table["x"] = rect.x;
		table["y"] = rect.y;
		table["width"] = rect.width;
		table["height"] = rect.height;
		return table;
	}

	// Writes a file aside and renames it, so that a running game never reads half of one.
	void Replace(const fs::path &file, const std::function<void(const std::string &)> &write)
	{
		const fs::path aside = file.string() + ".new";
		fs::create_directories(file.parent_path());
		write(aside);
		fs::rename(aside, file);
	}

	void SaveText(const fs::path &file, const std::string &text)
	{
		Replace(file, [&](const std::string &aside) { std::ofstream(aside, std::ios::binary) << text; });
	}

	std::set<fs::path> images; // all that were asked for

	// Saves an image unless the same one is there already.
	void SaveImage(const fs::path &file, const Canvas &canvas)
	{
		images.insert(file);
		constexpr uint32_t LEVELS = 4;
		BlocksHead head{.width = uint32_t(canvas.width), .height = uint32_t(canvas.height), .levels = LEVELS};
		for(uint32_t pixel : canvas.pixels)
			head.source = (head.source ^ pixel) * 0x9e3779b97f4a7c15 + (head.source >> 29);
		BlocksHead there;
		if(std::ifstream(file, std::ios::binary).read(reinterpret_cast<char *>(&there), sizeof there) && there == head)
			return;
		Replace(file, [&](const std::string &aside) {
			SaveBlocks(aside, reinterpret_cast<const uint8_t *>(canvas.pixels.data()), size_t(canvas.width) * 4, head);
		});
		std::cout << "packed " << file.filename().string() << '\n';
	}
}

int main(int count, char **arguments)
try
{
	if(count < 4)
		throw std::runtime_error("It needs the list of pictures, the game's folder and albums");
	const std::vector<Listed> list = ReadList(arguments[1]);
	const fs::path game = arguments[2];

	// All frames by picture, all facts by their first word.
	std::map<std::string, std::map<int, Painted>> painted;
	std::multimap<std::string, std::string> facts;
	for(int i = 3; i < count; i++)
	{
		AlbumFile album = ReadAlbum(arguments[i]);
		for(Painted &frame : album.frames)
			if(std::string key = frame.key; !painted[key].emplace(frame.frame, std::move(frame)).second)
				throw std::runtime_error("Painted twice: " + key);
		std::istringstream lines(album.facts);
		for(std::string word, rest; lines >> word && std::getline(lines, rest);)
			facts.emplace(word, rest);
	}

	std::set<std::string> sheets; // sheet <picture>
	for(auto [fact, end] = facts.equal_range("sheet"); fact != end; ++fact)
		sheets.insert(fact->second.substr(1));

	// Every picture that the game asks for is there with all its frames, and none has more than the list says.
	std::string missing;
	for(const Listed &row : list)
		if(int(painted[row.Key()].size()) != row.frames)
			missing += ' ' + row.Key();
	if(!missing.empty())
		throw std::runtime_error("Not painted as the list says:" + missing);

	// What moves or lies in the world ends within its cell.
	std::string cut;
	for(const Listed &row : list)
		if(std::set<std::string>{"ground", "structure", "third", "boss", "scenery"}.contains(row.atlas)
			&& !RUN_ON.contains(row.Key()))
			for(const auto &[number, frame] : painted[row.Key()])
				if(IsCutOff(frame))
					cut += ' ' + row.Key() + ':' + std::to_string(number);
	if(!cut.empty())
		throw std::runtime_error("Cut off by their cell (RUN_ON lists those that may be):" + cut);

	for(const Image &image : AllImages(list))
	{
		std::vector<const Listed *> rows;
		int area = 0, widest = 0;
		for(const Listed &row : list)
			if(row.atlas == image.atlas)
			{
				rows.push_back(&row);
				area += int((row.width * row.columns + 1) * (row.height * row.rows + 1));
				widest = std::max(widest, int(row.width * row.columns) + 1);
			}
		std::stable_sort(rows.begin(), rows.end(), [](const Listed *a, const Listed *b) {
			return std::max(a->height * a->rows, a->width * a->columns)
				> std::max(b->height * b->rows, b->width * b->columns);
		});
		// An image of no fixed size grows until all pictures have room.
		int width = image.width, height = image.height;
		std::map<const Listed *, Area> places;
		for(int tries = 0; places.size() < rows.size(); tries++)
		{
			places.clear();
			if(!image.width)
			{
				width = std::max((widest + 7) / 8 * 8, (int(std::sqrt(area)) + 7) / 8 * 8);
				height = (int(area / width * (1.02 + tries * .04)) + 15) / 8 * 8;
			}
			Shelf shelf(image.width ? image.room : std::vector<Area>{{0, 0, width, height}});
			for(const Listed *row : rows)
				if(Area place; shelf.Place(
					   int(std::lround(row->width * row->columns)), int(std::lround(row->height * row->rows)), place))
					places[row] = place;
				else if(image.width)
					throw std::runtime_error("No room for " + row->Key());
				else
					break;
		}

		Canvas canvas(width * PIXELS_A_UNIT, height * PIXELS_A_UNIT);
		for(const auto &[key, tiles] : TILES)
			if(key.starts_with(image.atlas + '/'))
				for(const auto &[number, frame] : painted[key])
					canvas.Lay(frame, (number - 1) % tiles.columns * tiles.width * PIXELS_A_UNIT,
						(tiles.top + (number - 1) / tiles.columns * tiles.height) * PIXELS_A_UNIT);
		Table table;
		table["texture"] = fs::path(image.file).filename().string() + ".png";
		table["width"] = width;
		table["height"] = height;
		Table frames{std::vector<Table>{}};
		for(const Listed &row : list)
			if(row.atlas == image.atlas)
			{
				const Area &place = places[&row];
				Bounds bounds;
				for(const auto &[number, frame] : painted[row.Key()])
				{
					const int x = (number - 1) % row.columns * int(row.width),
							  y = (number - 1) / row.columns * int(row.height);
					canvas.Lay(frame, (place.x + x) * PIXELS_A_UNIT, (place.y + y) * PIXELS_A_UNIT);
					bounds.Add(frame, x, y);
				}
				AtlasFrame::Rect source{0, 0, place.width, place.height};
				AtlasFrame::Size size{place.width, place.height};
				for(auto [fact, end] = facts.equal_range("place"); fact != end; ++fact)
				{
					// place <picture> <x> <y> [<width> <height> of the source]
					std::istringstream words(fact->second);
					std::string key;
					if(std::getline(words >> std::ws, key, '|') && key == row.Key())
					{
						words >> source.x >> source.y;
						if(AtlasFrame::Size larger; words >> larger.width >> larger.height)
							size = larger;
					}
				}
				Table entry;
				entry["name"] = row.name;
				entry["spriteColorRect"] = TableOf(source);
				entry["uvRect"]["u0"] = double(place.x) / width;
				entry["uvRect"]["v0"] = double(place.y) / height;
				entry["uvRect"]["u1"] = double(place.x + place.width) / width;
				entry["uvRect"]["v1"] = double(place.y + place.height) / height;
				entry["spriteSourceSize"]["width"] = size.width;
				entry["spriteSourceSize"]["height"] = size.height;
				entry["spriteTrimmed"] = size.width != place.width || size.height != place.height;
				entry["textureRotated"] = false;
				entry["bounds"] = TableOf(bounds.Rect());
				if(sheets.contains(row.Key()))
				{
					entry["columns"] = row.columns;
					entry["rows"] = row.rows;
					entry["place"] =
						std::vector<Table>{row.place.left, row.place.bottom, row.place.right, row.place.top};
				}
				frames.Add(entry);
			}
		table["frames"] = frames;
		// mirror <atlas> <tile> <tile to draw>; variant <atlas> <tile> <one of them>; bank <tile>
		for(auto [fact, end] = facts.equal_range("mirror"); fact != end; ++fact)
		{
			std::istringstream words(fact->second);
			std::string atlas;
			int tile = 0, other = 0;
			words >> atlas >> tile >> other;
			if(atlas == image.atlas)
				table["mirrors"][tile] = other;
		}
		for(auto [fact, end] = facts.equal_range("variant"); fact != end; ++fact)
		{
			std::istringstream words(fact->second);
			std::string atlas;
			int tile = 0, other = 0;
			words >> atlas >> tile >> other;
			if(atlas == image.atlas)
				table["variants"][tile].Add(other);
		}
		if(std::string(image.atlas) == "ground")
			for(auto [fact, end] = facts.equal_range("bank"); fact != end; ++fact)
				table["banks"].Add(std::stoi(fact->second));
		SaveText(game / (std::string(image.file) + ".tbl"), WriteTable(table));
		SaveImage(game / (std::string(image.file) + ".bc7"), canvas);
	}

	for(const Listed &row : list)
		if(const auto folder = FOLDERS.find(row.atlas); folder != FOLDERS.end() && !painted[row.Key()].empty())
		{
			Canvas canvas(int(row.width) * row.columns * PIXELS_A_UNIT, int(row.height) * row.rows * PIXELS_A_UNIT);
			for(const auto &[number, frame] : painted[row.Key()])
				canvas.Lay(frame, (number - 1) % row.columns * int(row.width) * PIXELS_A_UNIT,
					(number - 1) / row.columns * int(row.height) * PIXELS_A_UNIT);
			SaveImage(game / (folder->second + fs::path(row.name).replace_extension(".bc7").string()), canvas);
		}

	// What was packed once and is asked for no more would only take room.
	std::set<fs::path> old;
	for(const auto &each : fs::recursive_directory_iterator(game / "art"))
		if(each.path().extension() == ".bc7" && !images.contains(each.path()))
			old.insert(each.path());
	for(const fs::path &each : old)
		fs::remove(each);

	// points <sheet> <frame> <head x> <y> <hand x> <y> [<second hand x> <y>]
	Table points;
	for(auto [fact, end] = facts.equal_range("points"); fact != end; ++fact)
	{
		std::istringstream words(fact->second);
		std::string sheet;
		int frame = 0;
		words >> sheet >> frame;
		Table record;
		for(const char *name : {"head", "hand", "hand2"})
			if(double x, y; words >> x >> y)
				record[name] = std::vector<Table>{x, y};
		points[sheet][frame] = record;
	}
	SaveText(game / "art/points/anim-points.tbl", WriteTable(points));
	// map <name> <columns> <rows>; cell <map> <layer> <column> <row> <tile>
	for(auto [fact, end] = facts.equal_range("map"); fact != end; ++fact)
	{
		std::istringstream size(fact->second);
		std::string name;
		int columns = 0, rows = 0;
		size >> name >> columns >> rows;
		Table document;
		document["width"] = columns;
		document["height"] = rows;
		for(const auto &[tileset, first] : {std::pair{"map-tiles", 1}, {"map-backs", 145}, {"level-markers", 225}})
		{
			Table entry;
			entry["name"] = tileset;
			entry["firstgid"] = first;
			document["tilesets"].Add(entry);
		}
		std::map<std::string, std::vector<int>> layers;
		for(auto [cell, last] = facts.equal_range("cell"); cell != last; ++cell)
		{
			std::istringstream words(cell->second);
			std::string map, layer;
			int column = 0, row = 0, tile = 0;
			words >> map >> layer >> column >> row >> tile;
			if(map == name)
				layers.try_emplace(layer, size_t(columns * rows))
					.first->second[size_t((row - 1) * columns + column - 1)] = tile;
		}
		for(const char *layer : {"sky", "mountains", "hills-far", "hills-close", "grass", "river", "paths", "deco",
				"trees", "select", "select2", "houses", "front", "markers"})
		{
			Table entry;
			entry["name"] = layer;
			entry["data"] = std::vector<Table>();
			for(int tile : layers.try_emplace(layer, size_t(columns * rows)).first->second)
				entry["data"].Add(tile);
			document["layers"].Add(entry);
		}
		SaveText(game / ("maps/" + name + ".tbl"), WriteTable(document));
	}
}
catch(const std::exception &error)
{
	std::cerr << "pack: " << error.what() << '\n';
	return 1;
}
