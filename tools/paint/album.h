#pragma once

// An album holds the painted pictures of one family until they are packed into the atlases. Each file in `families`
// paints an album: it says what every frame shows, and takes the sizes from `data/art/pictures.tsv`.

#include "pen.h"

#include <cstdint>
#include <map>
#include <string>

// A row of `data/art/pictures.tsv`.
struct Listed
{
	std::string atlas, name;
	double width = 0, height = 0; // of a cell
	int columns = 1, rows = 1, frames = 1;
	Cell place{}; // where the game draws a cell, relative to the place of the thing
	Cell cell{};  // the same in the painted picture, since some are shown smaller
	std::string Key() const { return atlas + '/' + name; }
};
std::vector<Listed> ReadList(const std::string &file);

// A painted frame. Each row begins with its first pixel that isn't transparent.
struct Painted
{
	struct Row
	{
		int left = 0;
		std::vector<uint32_t> pixels;
	};
	std::string key;
	int frame = 0, width = 0, height = 0;
	std::vector<Row> rows;
};

// Draws one frame of a picture. Frames are counted from 1.
using Painter = std::function<void(Pen &pen, int frame)>;

// Tiles have their own areas in the atlases, but albums treat them like other pictures.
constexpr char GROUND[] = "ground/ground-tiles", BACKDROP[] = "ground/backdrop-tiles";
constexpr char STRUCTURE[] = "structure/structure-tiles", TALL[] = "structure/tall-tiles",
			   BIG[] = "structure/big-tiles";

class Album
{
public:
	explicit Album(std::vector<Listed> list) : list(std::move(list)) {}

	// The pictures that follow belong to this atlas.
	void Into(const std::string &name) { atlas = name; }

	// Paints all frames of a picture. In each cell, the pen's origin is where the list says (usually in the middle),
	// moved by `origin`: {0, -20} if the ground is 20 below the middle. Use Sheet for everything that the game shows by
	// frame number, even if there is only one frame, and Picture for all else.
	void Sheet(const std::string &name, Point origin, Painter paint);
	void Picture(const std::string &name, Point origin, const std::function<void(Pen &)> &paint);
	// Paints a picture whose origin is its upper left corner, with y running down.
	void Flat(const std::string &name, const std::function<void(Pen &, Point size)> &paint);
	// Paints a layer of a scene. All layers are drawn in the space of the scene, with the origin in its upper left
	// corner; the picture shows the part that begins at (x, y), where y runs down. If the picture was trimmed out of a
	// larger one, `scene` is the size of that one.
	void Layer(const std::string &name, double x, double y, const std::function<void(Pen &)> &paint, Point scene = {});
	// The same, but the part is given by the rectangle in the list, counted from the lower left of the scene.
	void Layer(const std::string &name, const std::function<void(Pen &)> &paint, Point scene);
	void Glow(const std::string &name, const std::string &from, Point moved = {}); // a white silhouette, soft
	bool Has(const std::string &name) const;                                       // is it on the list?

	// Says where the game attaches the head and the things in the hands, relative to the place of the sheet.
	void Anchor(const std::string &sheet, int frame, Point head, Point hand, const Point *hand2 = nullptr);

	// Paints a tile. The origin is in the middle of the diamond that it stands on.
	void Tile(const char *area, int number, const std::function<void(Pen &)> &paint, unsigned seed = 7);
	// Paints several similar tiles. `paint` gets the index of the tile, from 0.
	void Tiles(const char *area, std::initializer_list<int> numbers, const std::function<void(Pen &, int)> &paint);

	// Names the tile to draw instead when this one is mirrored, since the light must still come from the left.
	void Mirror(int tile, int other) { Fact("mirror structure " + std::to_string(tile) + ' ' + std::to_string(other)); }

	// Adds a line for the packer, see pack.cpp.
	void Fact(const std::string &line) { facts += line + '\n'; }

	// Paints all pictures and writes the album.
	void Save(const std::string &file);

private:
	struct Job
	{
		std::string key;
		int frame;
		Cell cell;
		std::function<void(Pen &)> paint;
		unsigned seed = 7;
		std::string glow{}; // the picture of which this is the glow
	};
	const Listed &Find(const std::string &name) const;
	void Frame(const Listed &row, int frame, Point origin, const std::function<void(Pen &)> &paint);

	std::vector<Listed> list;
	std::string atlas, facts;
	std::vector<Job> jobs;
};

struct AlbumFile
{
	std::vector<Painted> frames;
	std::string facts;
};
AlbumFile ReadAlbum(const std::string &file);

// Every family file defines this.
void PaintFamily(Album &album);
