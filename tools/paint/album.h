#pragma once

// A family of pictures on its way to the atlases. Each file in `families` paints one: it says what each frame of its
// pictures shows, and gets the sizes from the list in `data/art/pictures.tsv`.

#include "pen.h"

#include <cstdint>
#include <map>
#include <string>

// A row of the list.
struct Listed
{
	std::string atlas, name;
	double width = 0, height = 0; // of a cell
	int columns = 1, rows = 1, frames = 1;
	Cell place{}; // where the game shows a cell, round the place of the thing
	Cell cell{};  // the same as it is painted: some are shown smaller
	std::string Key() const { return atlas + '/' + name; }
};
std::vector<Listed> ReadList(const std::string &file);

// A frame as painted: its pixels from the first painted one on in each row.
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

// Tells what a frame shows; frames are counted from 1.
using Painter = std::function<void(Pen &pen, int frame)>;

// The tiles have areas of their own in the atlases; they are pictures in the album like all others.
constexpr char GROUND[] = "ground/ground-tiles", BACKDROP[] = "ground/backdrop-tiles";
constexpr char STRUCTURE[] = "structure/structure-tiles", TALL[] = "structure/tall-tiles",
			   BIG[] = "structure/big-tiles";

class Album
{
public:
	explicit Album(std::vector<Listed> list) : list(std::move(list)) {}

	// Names the atlas of the pictures that follow.
	void Into(const std::string &name) { atlas = name; }

	// Paints all frames of a picture. The pen's origin lies in the cell as the list says (for most in its middle),
	// moved by `origin`: {0, -20} where the ground is 20 below the middle. A sheet keeps the frame that its prop shows,
	// even if it has but one; a single picture knows no frames.
	void Sheet(const std::string &name, Point origin, Painter paint);
	void Picture(const std::string &name, Point origin, const std::function<void(Pen &)> &paint);
	// Paints a picture as large as it is on the list, with the origin in its upper left corner and y running down.
	void Flat(const std::string &name, const std::function<void(Pen &, Point size)> &paint);
	// Paints a layer of a scene: all layers are drawn in the scene's own space, whose upper left corner is the origin; the
	// picture shows the part that begins at (x, y), y running down there as in the tables. A picture trimmed out of a
	// larger one tells how large that is.
	void Layer(const std::string &name, double x, double y, const std::function<void(Pen &)> &paint, Point scene = {});
	// The same, where the list says in its rectangle which part of the scene, counted from the lower left, the picture shows.
	void Layer(const std::string &name, const std::function<void(Pen &)> &paint, Point scene);
	void Glow(const std::string &name, const std::string &from, Point moved = {}); // its white silhouette, soft
	bool Has(const std::string &name) const;                                       // whether the list asks for it

	// Tells where the game hangs the head and what the hands hold, from the place of the sheet.
	void Anchor(const std::string &sheet, int frame, Point head, Point hand, const Point *hand2 = nullptr);

	// Paints a tile round the middle of the diamond that it stands on.
	void Tile(const char *area, int number, const std::function<void(Pen &)> &paint, unsigned seed = 7);
	// The same for tiles that are alike: `paint` is told which of them it is, from 0 on.
	void Tiles(const char *area, std::initializer_list<int> numbers, const std::function<void(Pen &, int)> &paint);

	// Names the structure to draw where a tile is asked for turned round: the light on it stays.
	void Mirror(int tile, int other) { Fact("mirror structure " + std::to_string(tile) + ' ' + std::to_string(other)); }

	// Facts about pictures that go into the tables: a line as the packer reads it.
	void Fact(const std::string &line) { facts += line + '\n'; }

	// Paints everything and writes it down.
	void Save(const std::string &file);

private:
	struct Job
	{
		std::string key;
		int frame;
		Cell cell;
		std::function<void(Pen &)> paint;
		unsigned seed = 7;
		std::string glow{}; // the picture whose silhouette this is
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

// What a family file defines.
void PaintFamily(Album &album);
