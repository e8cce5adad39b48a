// Packs the albums into the atlases of the finished game: pack <list of pictures> <folder of the game> <album>...
//
// Files that would not change are left alone.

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

	// An image of the game: its file without ending, and the areas that are free for pictures. Without a size it
	// becomes as large as necessary.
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

	// What there is to pack, and where.
	std::vector<Listed> list;
	std::map<std::string, std::map<int, Painted>> painted; // the frames of each picture
	std::map<std::string, std::vector<std::string>> facts; // by their first word
	fs::path game;

	// Pages of the comic book have images of their own, since they are read one at a time.
	constexpr char COMIC[] = "comic/";
	std::vector<Image> AllImages()
	{
		std::vector<Image> images = IMAGES;
		for(const Listed &row : list)
			if(row.atlas.starts_with(COMIC) && row.atlas != images.back().atlas)
				images.push_back({row.atlas, "art/comics/" + row.atlas.substr(std::strlen(COMIC))});
		return images;
	}

	// The folders of pictures that aren't in an atlas.
	const std::map<std::string, std::string> FOLDERS{{"art/menu", "art/menu/"}, {"sections", "art/sections/"},
		{"maps", ""}, {"comics", "art/comics/"}, {"fonts", "art/fonts/"}};

	// Pictures that are allowed to reach the edge of their cell.
	const std::set<std::string> RUN_ON{// the waterfall continues in the next piece
		"ground/waterfall-full.png", "ground/waterfall_0000_1.png", "ground/waterfall_0001_2.png",
		"ground/waterfall_0002_3.png", "ground/waterfall_0003_4.png", "ground/waterfall_0004_5.png",
		// put together to boards and lines
		"structure/black.png", "third/black-line-16x1.png", "third/left-cap.png", "third/middle-1.png",
		"third/middle-2.png", "third/middle-3.png", "third/right-cap.png", "third/story-left.png",
		"third/story-left2.png", "third/story-middle.png", "third/story-middle2.png", "third/story-right.png",
		"third/story-right2.png",
		// joined to the first and last item, and to the edge of the screen
		"third/hud-item-left.png", "third/hud-item-right.png", "third/tab-watch.png",
		// portraits end at the chest, behind a ribbon or the edge of a frame
		"third/story-granny-cry.png", "third/story-portraits.png", "third/tillwick-whew.png"};

	// Is the picture cut off by its cell? That is the case if more than a unit of one edge is painted.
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

	// Where the cells of a grid are in an image, in units.
	struct Grid
	{
		int columns, width, height, top = 0, left = 0;
		int X(int number) const { return left + (number - 1) % columns * width; }
		int Y(int number) const { return top + (number - 1) / columns * height; }
	};
	const std::map<std::string, Grid> TILES{{GROUND, {31, 66, 34, 0}}, {BACKDROP, {4, 512, 128, 0}},
		{STRUCTURE, {31, 66, 66, 0}}, {TALL, {32, 64, 128, 1024}}, {BIG, {16, 128, 128, 1152}}};

	// Finds places for rectangles. It keeps a list of all free areas, which may overlap, and uses the one that fits
	// best.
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
		Canvas(int wide, int high)
			: width(wide * PIXELS_A_UNIT),
			  height(high * PIXELS_A_UNIT),
			  pixels(size_t(width) * height)
		{}

		void Lay(const std::string &picture, const Grid &grid)
		{
			for(const auto &[number, frame] : painted[picture])
				Lay(frame, grid.X(number) * PIXELS_A_UNIT, grid.Y(number) * PIXELS_A_UNIT);
		}

	private:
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

	// The rectangle that is painted in one frame or in several, in units.
	struct Bounds
	{
		int left = 1 << 20, top = 1 << 20, right = 0, bottom = 0;
		void Add(const Painted &frame, int x, int y)
		{
			for(int i = 0; i < frame.height; i++)
				if(const Painted::Row &row = frame.rows[i]; !row.pixels.empty())
				{
					const int end = row.left + int(row.pixels.size());
					left = std::min(left, x + row.left / PIXELS_A_UNIT);
					right = std::max(right, x + (end + PIXELS_A_UNIT - 1) / PIXELS_A_UNIT);
					top = std::min(top, y + i / PIXELS_A_UNIT);
					bottom = std::max(bottom, y + i / PIXELS_A_UNIT + 1);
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

	// Writes a file under another name and renames it, so that a running game never reads half of it.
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

	std::set<fs::path> images; // everything that belongs to the game

	// Saves an image unless the same one exists already.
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

	void ReadFrom(const std::string &file)
	{
		AlbumFile album = ReadAlbum(file);
		for(Painted &frame : album.frames)
			if(std::string key = frame.key; !painted[key].emplace(frame.frame, std::move(frame)).second)
				throw std::runtime_error("Painted twice: " + key);
		std::istringstream lines(album.facts);
		for(std::string word, rest; lines >> word && std::getline(lines >> std::ws, rest);)
			facts[word].push_back(rest);
	}

	// Stops the build if a picture is missing, has other frames than the list says, or is cut off by its cell.
	void Check()
	{
		std::string missing, cut;
		for(const Listed &row : list)
			if(int(painted[row.Key()].size()) != row.frames)
				missing += ' ' + row.Key();
		if(!missing.empty())
			throw std::runtime_error("Not painted as the list says:" + missing);

		for(const Listed &row : list)
			if(std::set<std::string>{"ground", "structure", "third", "boss", "scenery"}.contains(row.atlas)
				&& !RUN_ON.contains(row.Key()))
				for(const auto &[number, frame] : painted[row.Key()])
					if(IsCutOff(frame))
						cut += ' ' + row.Key() + ':' + std::to_string(number);
		if(!cut.empty())
			throw std::runtime_error("Cut off by their cell (RUN_ON lists those that may be):" + cut);
	}

	// Places all pictures of an image, the largest first. An image without a fixed size grows until there is room.
	std::map<const Listed *, Area> Arrange(Image &image)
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

		const bool grows = !image.width;
		std::map<const Listed *, Area> places;
		for(int tries = 0; places.size() < rows.size(); tries++)
		{
			places.clear();
			if(grows)
			{
				image.width = std::max((widest + 7) / 8 * 8, (int(std::sqrt(area)) + 7) / 8 * 8);
				image.height = (int(area / image.width * (1.02 + tries * .04)) + 15) / 8 * 8;
				image.room = {{0, 0, image.width, image.height}};
			}
			Shelf shelf(image.room);
			for(const Listed *row : rows)
				if(Area place; shelf.Place(
					   int(std::lround(row->width * row->columns)), int(std::lround(row->height * row->rows)), place))
					places[row] = place;
				else if(grows)
					break;
				else
					throw std::runtime_error("No room for " + row->Key());
		}
		return places;
	}

	Grid GridOf(const Listed &row, const Area &place = {})
	{
		return {row.columns, int(row.width), int(row.height), place.y, place.x};
	}

	// Makes the entry of a picture for the table of its atlas.
	Table Describe(const Listed &row, const Area &place, const Image &image)
	{
		Bounds bounds;
		for(const auto &[number, frame] : painted[row.Key()])
			bounds.Add(frame, GridOf(row).X(number), GridOf(row).Y(number));
		AtlasFrame::Rect source{0, 0, place.width, place.height};
		AtlasFrame::Size size{place.width, place.height};
		for(const std::string &fact : facts["place"]) // <picture>|<x> <y> [<width> <height> of the source]
			if(fact.starts_with(row.Key() + '|'))
			{
				std::istringstream words(fact.substr(row.Key().size() + 1));
				words >> source.x >> source.y;
				if(AtlasFrame::Size larger; words >> larger.width >> larger.height)
					size = larger;
			}

		Table entry;
		entry["name"] = row.name;
		entry["spriteColorRect"] = TableOf(source);
		entry["uvRect"]["u0"] = double(place.x) / image.width;
		entry["uvRect"]["v0"] = double(place.y) / image.height;
		entry["uvRect"]["u1"] = double(place.x + place.width) / image.width;
		entry["uvRect"]["v1"] = double(place.y + place.height) / image.height;
		entry["spriteSourceSize"]["width"] = size.width;
		entry["spriteSourceSize"]["height"] = size.height;
		entry["spriteTrimmed"] = size.width != place.width || size.height != place.height;
		entry["textureRotated"] = false;
		entry["bounds"] = TableOf(bounds.Rect());
		if(const auto &sheets = facts["sheet"]; std::find(sheets.begin(), sheets.end(), row.Key()) != sheets.end())
		{
			entry["columns"] = row.columns;
			entry["rows"] = row.rows;
			entry["place"] = std::vector<Table>{row.place.left, row.place.bottom, row.place.right, row.place.top};
		}
		return entry;
	}

	// Adds the tiles that can stand for others, see atlas.h.
	void AddTileFacts(const Image &image, Table &table)
	{
		for(const char *fact : {"mirror", "variant"}) // <atlas> <tile> <tile to draw, or one of them>
			for(const std::string &each : facts[fact])
			{
				std::istringstream words(each);
				std::string atlas;
				int tile = 0, other = 0;
				words >> atlas >> tile >> other;
				if(atlas != image.atlas)
					continue;
				if(fact == std::string("mirror"))
					table["mirrors"][tile] = other;
				else
					table["variants"][tile].Add(other);
			}
		if(image.atlas == "ground")
			for(const std::string &tile : facts["bank"])
				table["banks"].Add(std::stoi(tile));
	}

	void PackImage(Image image)
	{
		const std::map<const Listed *, Area> places = Arrange(image);
		Canvas canvas(image.width, image.height);
		for(const auto &[key, tiles] : TILES)
			if(key.starts_with(image.atlas + '/'))
				canvas.Lay(key, tiles);
		Table table;
		table["texture"] = fs::path(image.file).filename().string() + ".png";
		table["width"] = image.width;
		table["height"] = image.height;
		table["frames"] = std::vector<Table>{};
		for(const Listed &row : list)
			if(row.atlas == image.atlas)
			{
				const Area &place = places.at(&row);
				canvas.Lay(row.Key(), GridOf(row, place));
				table["frames"].Add(Describe(row, place, image));
			}
		AddTileFacts(image, table);
		SaveText(game / (image.file + ".tbl"), WriteTable(table));
		SaveImage(game / (image.file + ".bc7"), canvas);
	}

	// Saves the pictures that are in no atlas.
	void SaveSingles()
	{
		for(const Listed &row : list)
			if(const auto folder = FOLDERS.find(row.atlas); folder != FOLDERS.end())
			{
				Canvas canvas(int(row.width) * row.columns, int(row.height) * row.rows);
				canvas.Lay(row.Key(), GridOf(row));
				SaveImage(game / (folder->second + fs::path(row.name).replace_extension(".bc7").string()), canvas);
			}
	}

	// Removes images that the game doesn't use any more.
	void RemoveOld()
	{
		std::set<fs::path> old;
		for(const auto &each : fs::recursive_directory_iterator(game / "art"))
			if(each.path().extension() == ".bc7" && !images.contains(each.path()))
				old.insert(each.path());
		for(const fs::path &each : old)
			fs::remove(each);
	}

	void SavePoints()
	{
		Table points;
		// <sheet> <frame> <head x> <y> <hand x> <y> [<second hand x> <y>]
		for(const std::string &fact : facts["points"])
		{
			std::istringstream words(fact);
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
	}

	// Saves a level map as the game reads it: which tile is where in each layer, from back to front.
	void SaveMap(const std::string &name, int columns, int rows)
	{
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
		for(const std::string &fact : facts["cell"]) // <map> <layer> <column> <row> <tile>
		{
			std::istringstream words(fact);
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

int main(int count, char **arguments)
try
{
	if(count < 4)
		throw std::runtime_error("It needs the list of pictures, the game's folder and albums");
	list = ReadList(arguments[1]);
	game = arguments[2];
	for(int i = 3; i < count; i++)
		ReadFrom(arguments[i]);
	Check();
	for(const Image &image : AllImages())
		PackImage(image);
	SaveSingles();
	RemoveOld();
	SavePoints();
	for(const std::string &fact : facts["map"]) // <name> <columns> <rows>
	{
		std::istringstream words(fact);
		std::string name;
		int columns = 0, rows = 0;
		words >> name >> columns >> rows;
		SaveMap(name, columns, rows);
	}
}
catch(const std::exception &error)
{
	std::cerr << "pack: " << error.what() << '\n';
	return 1;
}
