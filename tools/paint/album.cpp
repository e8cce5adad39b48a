/*
 * Collects pictures to paint as jobs, paints them on several threads, and stores them in a binary
 * album that ReadAlbum reads back. The methods that add pictures look up sizes in the list under
 * the atlas last set by Into, and queue a cell with a function; painting waits until Save. Some
 * also add lines of facts, which the album keeps ahead of its frames. Whatever a queued function
 * captures must therefore last until Save.
 */
#include "album.h"

#include "platform/atlas.h"

#include <algorithm>
#include <atomic>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <thread>

namespace {
	// Copies the pixels of a picture, without the transparent ends of its rows.
	Painted Take(const std::string &key, int frame, cairo_surface_t *picture)
	{
		// Cairo may hold back drawing; the flush brings the pixels up to date before they are read
		// directly.
		cairo_surface_flush(picture);
		Painted painted{
			key, frame, cairo_image_surface_get_width(picture), cairo_image_surface_get_height(picture), {}};
		const uint8_t *data = cairo_image_surface_get_data(picture);
		for(int y = 0; y < painted.height; y++)
		{
			const auto *row =
				reinterpret_cast<const uint32_t *>(data + size_t(y) * cairo_image_surface_get_stride(picture));
			// Only the ends are cut: 0 0 A 0 B 0 gives left 2 and the pixels A 0 B. In an empty
			// row left reaches the width, and no pixels are stored.
			int left = 0, right = painted.width;
			while(left < right && !row[left])
				left++;
			while(right > left && !row[right - 1])
				right--;
			painted.rows.push_back({left, {row + left, row + right}});
		}
		return painted;
	}

	// The length comes first, so the text may contain spaces and line breaks, as the facts do: 5
	// hello.
	void Put(std::ostream &out, const std::string &text) { out << text.size() << ' ' << text; }
	std::string GetText(std::istream &in)
	{
		size_t size = 0;
		in >> size;
		in.get();
		std::string text(size, ' ');
		in.read(text.data(), std::streamsize(size));
		return text;
	}
}

// Reads the list of pictures: name, atlas, cell, grid, rectangle, frames.
std::vector<Listed> ReadList(const std::string &file)
{
	std::vector<Listed> list;
	std::ifstream in(file);
	for(std::string line; std::getline(in, line);)
	{
		if(line.empty() || line[0] == '#')
			continue;
		std::vector<std::string> fields;
		std::istringstream parts(line);
		for(std::string field; std::getline(parts, field, '\t');)
			fields.push_back(field);
		if(fields.size() < 8)
			throw std::runtime_error(file + ": too few fields: " + line);
		Listed row{.atlas = fields[1], .name = fields[0]};
		row.width = std::stod(fields[2]);
		row.height = std::stod(fields[3]);
		row.columns = std::stoi(fields[4]);
		row.rows = std::stoi(fields[5]);
		row.frames = std::stoi(fields[7]);
		row.place = row.cell = {-row.width / 2, -row.height / 2, row.width / 2, row.height / 2};
		if(char comma; !fields[6].empty())
			std::istringstream(fields[6]) >> row.place.left >> comma >> row.place.bottom >> comma >> row.place.right
				>> comma >> row.place.top;
		// A rectangle of another width leaves the painted cell centred at full size; one of the
		// same width moves it too, so its origin may be off the middle.
		if(row.place.right - row.place.left == row.width)
			row.cell = row.place;
		list.push_back(row);
	}
	if(list.empty())
		throw std::runtime_error("No list of pictures in " + file);
	return list;
}

const Listed &Album::Find(const std::string &name) const
{
	for(const Listed &row : list)
		if(row.atlas == atlas && row.name == name)
			return row;
	throw std::runtime_error("Not on the list of pictures: " + atlas + '/' + name);
}

bool Album::Has(const std::string &name) const
{
	return std::any_of(
		list.begin(), list.end(), [&](const Listed &row) { return row.atlas == atlas && row.name == name; });
}

void Album::Frame(const Listed &row, int frame, Point origin, const std::function<void(Pen &)> &paint)
{
	// Moving the cell against the origin moves the pen's zero: with an origin of {0, -20}, a cell
	// from -50 to 50 becomes -30 to 70, and zero lies 20 below its middle.
	const Cell cell{
		row.cell.left - origin.x, row.cell.bottom - origin.y, row.cell.right - origin.x, row.cell.top - origin.y};
	jobs.push_back({row.Key(), frame, cell, paint});
}

void Album::Sheet(const std::string &name, Point origin, Painter paint)
{
	const Listed &row = Find(name);
	Fact("sheet " + row.Key());
	for(int frame = 1; frame <= row.frames; frame++)
		Frame(row, frame, origin, [paint, frame](Pen &pen) { paint(pen, frame); });
}

void Album::Picture(const std::string &name, Point origin, const std::function<void(Pen &)> &paint)
{
	Frame(Find(name), 1, origin, paint);
}

void Album::Flat(const std::string &name, const std::function<void(Pen &, Point size)> &paint)
{
	const Listed &row = Find(name);
	const Point size{row.width, row.height};
	jobs.push_back({row.Key(), 1, {0, -size.y, size.x, 0}, [paint, size](Pen &pen) { paint(pen, size); }});
}

void Album::Layer(const std::string &name, double x, double y, const std::function<void(Pen &)> &paint, Point scene)
{
	const Listed &row = Find(name);
	// The scene's y runs down but the cell's runs up: y = 30 and a height of 50 give a cell from
	// -80 to -30.
	jobs.push_back({row.Key(), 1, {x, -y - row.height, x + row.width, -y}, paint});
	Fact("place " + row.Key() + '|' + std::to_string(int(x)) + ' ' + std::to_string(int(y))
		+ (scene.x > 0 ? ' ' + std::to_string(int(scene.x)) + ' ' + std::to_string(int(scene.y)) : ""));
}

void Album::Layer(const std::string &name, const std::function<void(Pen &)> &paint, Point scene)
{
	const Listed &row = Find(name);
	jobs.push_back({row.Key(), 1, row.cell, paint});
	Fact("place " + row.Key() + '|' + std::to_string(int(row.cell.left)) + ' '
		+ std::to_string(int(scene.y - row.cell.top)) + ' ' + std::to_string(int(scene.x)) + ' '
		+ std::to_string(int(scene.y)));
}

void Album::Glow(const std::string &name, const std::string &from, Point moved)
{
	const Listed &row = Find(name);
	const std::string source = Find(from).Key();
	Fact("sheet " + row.Key());
	// The glow repeats jobs that are already queued, so its source must be added first. The count
	// is fixed beforehand because the loop itself adds jobs, and each job is copied out before
	// push_back can move the vector.
	for(size_t i = 0, count = jobs.size(); i < count; i++)
		if(jobs[i].key == source && jobs[i].frame <= row.frames)
		{
			Job copy = jobs[i];
			const Point middle = {
				(copy.cell.left + copy.cell.right) / 2 - moved.x, (copy.cell.bottom + copy.cell.top) / 2 - moved.y};
			copy.cell = {middle.x - row.width / 2, middle.y - row.height / 2, middle.x + row.width / 2,
				middle.y + row.height / 2};
			copy.key = row.Key();
			copy.glow = from;
			jobs.push_back(copy);
		}
}

void Album::Anchor(const std::string &sheet, int frame, Point head, Point hand, const Point *hand2)
{
	const Point *const points[]{&head, &hand, hand2};
	std::string fact = "points " + sheet + ' ' + std::to_string(frame);
	// Values are rounded to quarters, so 3.3 becomes 3.25. Without a second hand the line has four
	// coordinates instead of six.
	for(const Point *point : points)
		if(point)
			for(double value : {point->x, point->y})
				fact += ' ' + std::to_string(std::lround(value * 4) / 4.);
	Fact(fact);
}

void Album::Tile(const char *area, int number, const std::function<void(Pen &)> &paint, unsigned seed)
{
	const std::string key = area;
	// The text is compared, not the pointer. Any other area gets the last cell, 512 by 128.
	const Cell cell = key == GROUND ? Cell{-33, -17, 33, 17}
		: key == STRUCTURE          ? Cell{-33, -17, 33, 49}
		: key == TALL               ? Cell{-32, -16, 32, 112}
		: key == BIG                ? Cell{-64, -16, 64, 112}
									: Cell{-1, -1, 511, 127};
	jobs.push_back({key, number, cell, paint, seed});
}

void Album::Tiles(const char *area, std::initializer_list<int> numbers, const std::function<void(Pen &, int)> &paint)
{
	// Each function captures its own index when it is made, since the jobs run long after the
	// loop. The tile's number is its seed.
	int index = 0;
	for(int number : numbers)
		Tile(
			area, number, [paint, i = index++](Pen &pen) { paint(pen, i); }, unsigned(number));
}

void Album::Save(const std::string &file)
{
	std::vector<Painted> frames(jobs.size());
	std::atomic<size_t> next = 0;
	{
		// Jobs run at the same time, so paint functions mustn't change shared data. Each thread
		// takes the next index and writes only that element of frames, which keeps the order of
		// the jobs whatever the timing. The block ends by joining the threads, so all frames are
		// done before writing starts.
		std::vector<std::jthread> threads;
		for(unsigned i = 0; i < std::clamp(std::thread::hardware_concurrency(), 1u, 4u); i++)
			threads.emplace_back([&] {
				for(size_t i; (i = next++) < jobs.size();)
				{
					const Job &job = jobs[i];
					cairo_surface_t *picture = Paint(job.cell, PIXELS_A_UNIT, job.paint, job.seed);
					if(!job.glow.empty())
					{
						cairo_surface_t *glow = GlowCopy(picture, PIXELS_A_UNIT);
						cairo_surface_destroy(picture);
						picture = glow;
					}
					frames[i] = Take(job.key, job.frame, picture);
					cairo_surface_destroy(picture);
				}
			});
	}
	std::ofstream out(file, std::ios::binary);
	Put(out, facts);
	for(const Painted &frame : frames)
	{
		Put(out, frame.key);
		out << frame.frame << ' ' << frame.width << ' ' << frame.height << ' ';
		for(const Painted::Row &row : frame.rows)
		{
			out << row.left << ' ' << row.pixels.size() << ' ';
			out.write(reinterpret_cast<const char *>(row.pixels.data()), std::streamsize(row.pixels.size() * 4));
		}
	}
	if(!out.flush())
		throw std::runtime_error("Cannot write " + file);
}

AlbumFile ReadAlbum(const std::string &file)
{
	std::ifstream in(file, std::ios::binary);
	AlbumFile album{{}, GetText(in)};
	while(in.peek() != EOF)
	{
		Painted frame;
		frame.key = GetText(in);
		in >> frame.frame >> frame.width >> frame.height;
		frame.rows.resize(size_t(frame.height));
		for(Painted::Row &row : frame.rows)
		{
			size_t count = 0;
			in >> row.left >> count;
			// Takes just the one space after the count; the pixels are raw bytes, and skipping
			// more whitespace could swallow some of them.
			in.get();
			row.pixels.resize(count);
			in.read(reinterpret_cast<char *>(row.pixels.data()), std::streamsize(count * 4));
		}
		if(!in)
			throw std::runtime_error("Not an album: " + file);
		album.frames.push_back(std::move(frame));
	}
	return album;
}
