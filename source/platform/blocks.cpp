#include "platform/blocks.h"

#include <algorithm>
#include <atomic>
#include <bit>
#include <cmath>
#include <cstring>
#include <fstream>
#include <stdexcept>
#include <thread>
#include <utility>

#include <zstd.h>

namespace {
	// Red, green, blue and alpha from 0 to 255, which the processor calculates at once.
	using Pixel = float __attribute__((vector_size(16)));
	using Whole = int __attribute__((vector_size(16)));
	using Square = std::array<Pixel, 16>;

	// Two of the format's eight kinds of blocks. In the first, the colours of a block lie on one line through the
	// colour space; in the second, which keeps thin ink intact, on two lines, each for some of the pixels. A line is
	// stored as its two ends, each with `bits` for every channel, of which all channels share the lowest. A pixel is
	// stored as a step from 0 to `last` between the two ends.
	struct Mode
	{
		int number, lines, bits, step_bits, last;
	};
	constexpr Mode ONE_LINE{6, 1, 8, 4, 15}, TWO_LINES{7, 2, 6, 2, 3};

	// The ways to divide a block between two lines, as the format defines them: a bit for each pixel on the second
	// line. One step of each line is stored without its top bit: that of pixel 0, and for the second line that of the
	// pixel in SHORT (from a to p).
	constexpr std::array<unsigned, 64> PARTS{0xcccc, 0x8888, 0xeeee, 0xecc8, 0xc880, 0xfeec, 0xfec8, 0xec80, 0xc800,
		0xffec, 0xfe80, 0xe800, 0xffe8, 0xff00, 0xfff0, 0xf000, 0xf710, 0x008e, 0x7100, 0x08ce, 0x008c, 0x7310, 0x3100,
		0x8cce, 0x088c, 0x3110, 0x6666, 0x366c, 0x17e8, 0x0ff0, 0x718e, 0x399c, 0xaaaa, 0xf0f0, 0x5a5a, 0x33cc, 0x3c3c,
		0x55aa, 0x9696, 0xa55a, 0x73ce, 0x13c8, 0x324c, 0x3bdc, 0x6996, 0xc33c, 0x9966, 0x0660, 0x0272, 0x04e4, 0x4e40,
		0x2720, 0xc936, 0x936c, 0x39c6, 0x639c, 0x9336, 0x9cc6, 0x817e, 0xe718, 0xccf0, 0x0fcc, 0x7744, 0xee22};
	constexpr char SHORT[] = "pppppppppppppppppcicciipcicciiccppgicippcicccppggcgippccpppppccp";

	struct Line
	{
		std::array<std::array<int, 4>, 2> ends{}; // without the lowest bit
		std::array<int, 2> low{};
		std::array<int, 16> steps{};
		float error = 1e30f;
	};

	// The line that fits some pixels best: their mean, the direction in which they differ most, and how far they stray
	// from it.
	struct Trend
	{
		Pixel middle, axis;
		float stray;
	};

	// The 128 bits of a block, written and read from the lowest on.
	struct Bits
	{
		unsigned __int128 all = 0;
		int at = 0;

		void Put(int value, int count)
		{
			all |= static_cast<unsigned __int128>(value) << at;
			at += count;
		}
		int Get(int count)
		{
			at += count;
			return int(all >> (at - count)) & ((1 << count) - 1);
		}
	};

	float Dot(Pixel a, Pixel b)
	{
		const Pixel c = a * b;
		return (c[0] + c[1]) + (c[2] + c[3]);
	}
	int Widen(int value, int bits) { return value << (8 - bits) | value >> (2 * bits - 8); }
	bool In(unsigned part, int i) { return part >> i & 1; }
	bool IsSecond(const Mode &mode, int part, int i) { return mode.lines == 2 && In(PARTS[part], i); }
	bool IsShort(const Mode &mode, int part, int i) { return !i || (mode.lines == 2 && i == SHORT[part] - 'a'); }

	// How much of the far end a step contains, out of 64, as graphics cards mix it.
	constexpr int16_t WeightOf(int step, int last) { return int16_t((step * 64 + last / 2) / last); }

	// Finds the trend of some pixels: their covariance turns any vector towards the axis. If they are sure to stray
	// more than `most`, it gives up early and returns a lower bound.
	Trend TrendOf(const Square &square, unsigned part, float most = 1e30f)
	{
		float count = 0, all = 0, size = 0;
		Pixel sum{}, axis{}, pulled{};
		std::array<Pixel, 4> spread{};
		for(int i = 0; i < 16; i++)
			if(In(part, i))
			{
				count++;
				sum += square[i];
				for(int channel = 0; channel < 4; channel++)
					spread[channel] += square[i] * square[i][channel];
			}
		for(int channel = 0; channel < 4; channel++)
		{
			spread[channel] -= sum * (sum[channel] / count);
			all += spread[channel][channel];
			size += Dot(spread[channel], spread[channel]);
			if(Dot(spread[channel], spread[channel]) > Dot(pulled, pulled))
				pulled = spread[channel];
		}
		constexpr float ROUNDING = .999f;
		if(const float least = all * ROUNDING - std::sqrt(size); least > most)
			return {sum, axis, least};
		for(int i = 0; i < 4; i++)
		{
			axis = pulled / std::sqrt(Dot(pulled, pulled) + 1e-9f);
			pulled = spread[0] * axis[0] + spread[1] * axis[1] + spread[2] * axis[2] + spread[3] * axis[3];
		}
		return {sum / count, axis, std::max(0.f, all - Dot(pulled, axis))};
	}

	// Stores a line with the given low bits and puts every pixel on its nearest step.
	Line Lay(const Square &square, unsigned part, const Mode &mode, const std::array<Pixel, 2> &ends, int low)
	{
		Line line{.low = {low & 1, low >> 1}, .error = 0};
		std::array<Whole, 2> stored;
		const int top = (1 << mode.bits) - 1;
		for(int end = 0; end < 2; end++)
			for(int channel = 0; channel < 4; channel++)
			{
				const float wanted = (ends[end][channel] * top / 255 - line.low[end]) / 2;
				line.ends[end][channel] = std::clamp(int(wanted + .5f), 0, top / 2);
				stored[end][channel] = Widen(line.ends[end][channel] * 2 + line.low[end], mode.bits);
			}
		Square colors;
		for(int step = 0; step <= mode.last; step++)
			colors[step] = __builtin_convertvector(
				stored[0] + (((stored[1] - stored[0]) * WeightOf(step, mode.last) + 32) >> 6), Pixel);
		const Pixel way = colors[mode.last] - colors[0], scaled = way * (mode.last / std::max(1.f, Dot(way, way)));
		for(int i = 0; i < 16; i++)
			if(In(part, i))
			{
				line.steps[i] = std::clamp(int(Dot(square[i] - colors[0], scaled) + .5f), 0, mode.last);
				const Pixel miss = square[i] - colors[line.steps[i]];
				line.error += Dot(miss, miss);
			}
		return line;
	}

	// Finds the best line for some pixels: first along their trend, then twice more with the ends that suit the steps
	// found.
	Line Fit(const Square &square, unsigned part, const Mode &mode)
	{
		const Trend trend = TrendOf(square, part);
		float least = 0, most = 0;
		for(int i = 0; i < 16; i++)
		{
			const float along = In(part, i) ? Dot(square[i] - trend.middle, trend.axis) : 0;
			least = std::min(least, along);
			most = std::max(most, along);
		}
		std::array<Pixel, 2> ends{trend.middle + trend.axis * least, trend.middle + trend.axis * most};
		Line best;
		for(int round = 0; round < 3; round++)
		{
			for(int low = trend.middle[3] > 254.99f ? 3 : 0; low < 4; low++) // what is solid stays solid
				if(const Line line = Lay(square, part, mode, ends, low); line.error < best.error)
					best = line;
			Pixel near{}, far{}, sums{};
			for(int i = 0; i < 16; i++)
				if(In(part, i))
				{
					const float way = float(best.steps[i]) / float(mode.last), rest = 1 - way;
					sums += Pixel{rest * rest, rest * way, way * way};
					near += square[i] * rest;
					far += square[i] * way;
				}
			const float size = std::max(.001f, sums[0] * sums[2] - sums[1] * sums[1]);
			ends = {(near * sums[2] - far * sums[1]) / size, (far * sums[0] - near * sums[1]) / size};
		}
		return best;
	}

	// Writes a block: its mode, how it is parted, the ends, their low bits, the steps.
	Bits Write(const Mode &mode, int part, std::array<Line, 2> lines)
	{
		Bits bits;
		bits.Put(1 << mode.number, mode.number + 1);
		bits.Put(part, mode.lines == 2 ? 6 : 0);
		for(int i = 0; i < 16; i++)
			if(Line &line = lines[IsSecond(mode, part, i)]; IsShort(mode, part, i) && line.steps[i] > mode.last / 2)
			{
				std::swap(line.ends[0], line.ends[1]);
				std::swap(line.low[0], line.low[1]);
				for(int &step : line.steps)
					step = mode.last - step;
			}
		for(int channel = 0; channel < 4; channel++)
			for(int i = 0; i < mode.lines * 2; i++)
				bits.Put(lines[i / 2].ends[i % 2][channel], mode.bits - 1);
		for(int i = 0; i < mode.lines * 2; i++)
			bits.Put(lines[i / 2].low[i % 2], 1);
		for(int i = 0; i < 16; i++)
			bits.Put(lines[IsSecond(mode, part, i)].steps[i], mode.step_bits - IsShort(mode, part, i));
		return bits;
	}

	// Unpacks a block: first the colours of all steps, two at a time, then the one that each pixel shows.
	template<const Mode &mode> std::array<uint32_t, 16> Read(Bits bits)
	{
		using Pair = int16_t __attribute__((vector_size(16)));
		using Bytes = uint8_t __attribute__((vector_size(8)));
		constexpr int COLORS = mode.last + 1;
		bits.at = mode.number + 1;
		const int part = bits.Get(mode.lines == 2 ? 6 : 0);
		std::array<std::array<int16_t, 8>, mode.lines * 2> ends;
		for(int channel = 0; channel < 4; channel++)
			for(auto &end : ends)
				end[channel] = int16_t(bits.Get(mode.bits - 1) * 2);
		for(auto &end : ends)
			for(int channel = 0, low = bits.Get(1); channel < 4; channel++)
				end[channel] = end[channel + 4] = int16_t(Widen(end[channel] + low, mode.bits));
		std::array<uint32_t, size_t(mode.lines * COLORS)> colors;
		for(int i = 0; i < mode.lines * COLORS; i += 2)
		{
			const int line = i / COLORS * 2, step = i % COLORS;
			const int16_t one = WeightOf(step, mode.last), next = WeightOf(step + 1, mode.last);
			const Pair from = std::bit_cast<Pair>(ends[line]), way = std::bit_cast<Pair>(ends[line + 1]) - from;
			const Pair weight{one, one, one, one, next, next, next, next};
			const Bytes bytes = __builtin_convertvector(from + ((way * weight + 32) >> 6), Bytes);
			std::memcpy(&colors[i], &bytes, sizeof bytes);
		}
		// Steps that were stored without their top bit get it back.
		uint64_t steps = uint64_t(bits.all >> bits.at);
		for(int line = 0; line < mode.lines; line++)
			steps += steps & ~0ull << ((line ? SHORT[part] - 'a' + 1 : 1) * mode.step_bits - 1);
		std::array<uint32_t, 16> pixels;
		for(int i = 0; i < 16; i++)
			pixels[i] = colors[IsSecond(mode, part, i) * COLORS + (steps >> i * mode.step_bits & mode.last)];
		return pixels;
	}

	// Packs a block of a single colour without loss: step 7 between two nearly equal ends gives every possible value.
	Bits PackFlat(Pixel color)
	{
		const int solid = color[3] == 255;
		Line line{.low = {solid, 1}};
		line.steps.fill(7);
		for(int channel = 0; channel < 4; channel++)
		{
			const int value = int(color[channel]);
			line.ends[0][channel] = value / 2;
			line.ends[1][channel] = std::max(0, value / 2 + value % 2 - solid);
		}
		return Write(ONE_LINE, 0, {line});
	}

	// Packs a block on one line if it is off by less than 1 of 255, else on two lines if one of the best divisions is
	// better.
	Bits Pack(const Square &square)
	{
		if(std::all_of(square.begin(), square.end(), [&](Pixel p) { return Dot(p - square[0], p - square[0]) == 0; }))
			return PackFlat(square[0]);
		const Line whole = Fit(square, 0xffff, ONE_LINE);
		Bits best = Write(ONE_LINE, 0, {whole});
		float error = whole.error;
		if(error < 64)
			return best;
		std::array<std::pair<float, int>, 3> ways;
		ways.fill({1e30f, 0});
		for(int i = 0; i < int(PARTS.size()); i++)
		{
			const float most = ways.back().first, first = TrendOf(square, PARTS[i], most).stray;
			if(first > most)
				continue;
			ways.back() = std::min(ways.back(), {first + TrendOf(square, ~PARTS[i], most - first).stray, i});
			std::sort(ways.begin(), ways.end());
		}
		for(const auto &[stray, way] : ways)
		{
			const unsigned part = PARTS[way];
			const std::array<Line, 2> lines{Fit(square, ~part, TWO_LINES), Fit(square, part, TWO_LINES)};
			if(lines[0].error + lines[1].error >= error)
				continue;
			error = lines[0].error + lines[1].error;
			best = Write(TWO_LINES, way, lines);
		}
		return best;
	}

	// Calls work(0) to work(count - 1) on up to `processors` processors.
	template<class Work> void Share(size_t count, size_t processors, const Work &work)
	{
		std::atomic<size_t> next = 0;
		const auto share = [&] {
			for(size_t i; (i = next++) < count;)
				work(i);
		};
		std::vector<std::jthread> threads;
		for(size_t i = 1; i < std::min<size_t>(processors, std::thread::hardware_concurrency()); i++)
			threads.emplace_back(share);
		share();
	}

	// Calls work(row, column, first byte) for each block of a picture. Small pictures are done before a second thread
	// has started.
	template<class Work> void ForBlocks(uint32_t width, uint32_t height, const Work &work)
	{
		const uint32_t columns = (width + 3) / 4;
		Share((height + 3) / 4, 1 + (size_t(columns) * height >> 15), [&](size_t row) {
			for(uint32_t column = 0; column < columns; column++)
				work(uint32_t(row), column, (row * columns + column) * 16);
		});
	}

	// Cuts a piece out of the blocks of its level and compresses it.
	std::vector<char> Compress(const BlocksPiece &piece, const std::vector<char> &level, uint32_t width)
	{
		constexpr int EFFORT = 9; // more costs much time and gains little
		std::vector<char> blocks;
		for(uint32_t y = 0; y < piece.height; y += 4)
		{
			const char *from = &level[BytesOf(width, piece.y + y) + BytesOf(piece.x, 4)];
			blocks.insert(blocks.end(), from, from + BytesOf(piece.width, 4));
		}
		std::vector<char> packed(ZSTD_compressBound(blocks.size()));
		packed.resize(ZSTD_compress(packed.data(), packed.size(), blocks.data(), blocks.size(), EFFORT));
		return packed;
	}
}

std::vector<BlocksPiece> PiecesOf(const BlocksHead &head)
{
	constexpr uint32_t WIDTH = 1024, HEIGHT = 256;
	std::vector<BlocksPiece> pieces;
	for(uint32_t level = 0; level < head.levels; level++)
	{
		const uint32_t width = std::max(1u, head.width >> level), height = std::max(1u, head.height >> level);
		for(uint32_t y = 0; y < height; y += HEIGHT)
			for(uint32_t x = 0; x < width; x += WIDTH)
				pieces.push_back({level, x, y, std::min(WIDTH, width - x), std::min(HEIGHT, height - y)});
	}
	return pieces;
}

// Each level is made from the one before: a pixel is the mean of four. Blocks that stick out repeat the last pixels.
void SaveBlocks(const std::string &file, const uint8_t *pixels, size_t stride, const BlocksHead &head)
{
	const std::vector<BlocksPiece> pieces = PiecesOf(head);
	std::vector<std::vector<char>> packed(pieces.size());
	std::vector<uint8_t> level, half;
	for(uint32_t i = 0, width = head.width, height = head.height; i < head.levels; i++)
	{
		const auto at = [&](uint32_t x, uint32_t y) {
			return pixels + std::min(y, height - 1) * stride + std::min(x, width - 1) * 4;
		};
		std::vector<char> blocks(BytesOf(width, height));
		ForBlocks(width, height, [&](uint32_t row, uint32_t column, size_t place) {
			Square square;
			for(uint32_t p = 0; p < 16; p++)
			{
				const uint8_t *from = at(column * 4 + p % 4, row * 4 + p / 4);
				square[p] = Pixel{float(from[2]), float(from[1]), float(from[0]), float(from[3])};
			}
			const Bits bits = Pack(square);
			std::memcpy(&blocks[place], &bits.all, 16);
		});
		Share(pieces.size(), pieces.size(), [&](size_t piece) {
			if(pieces[piece].level == i)
				packed[piece] = Compress(pieces[piece], blocks, width);
		});
		const uint32_t wide = std::max(1u, width / 2), tall = std::max(1u, height / 2);
		half.resize(size_t(wide) * tall * 4);
		ForBlocks(wide, tall, [&](uint32_t row, uint32_t column, size_t) {
			for(uint32_t y = row * 4; y < std::min(tall, row * 4 + 4); y++)
				for(uint32_t x = column * 4; x < std::min(wide, column * 4 + 4); x++)
					for(int channel = 0; channel < 4; channel++)
						half[(size_t(y) * wide + x) * 4 + channel] =
							uint8_t((at(x * 2, y * 2)[channel] + at(x * 2 + 1, y * 2)[channel]
										+ at(x * 2, y * 2 + 1)[channel] + at(x * 2 + 1, y * 2 + 1)[channel] + 2)
								/ 4);
		});
		std::swap(level, half);
		pixels = level.data();
		stride = size_t(wide) * 4;
		width = wide;
		height = tall;
	}
	std::ofstream out(file, std::ios::binary);
	out.write(reinterpret_cast<const char *>(&head), sizeof head);
	for(const std::vector<char> &each : packed)
	{
		const uint32_t size = uint32_t(each.size());
		out.write(reinterpret_cast<const char *>(&size), sizeof size);
	}
	for(const std::vector<char> &each : packed)
		out.write(each.data(), std::streamsize(each.size()));
	if(!out.flush())
		throw std::runtime_error("Cannot write " + file);
}

// Most blocks equal the one before them, whose pixels are used again.
void UnpackBlocks(const uint8_t *blocks, uint32_t wide, const BlocksCut &cut, uint8_t *to, size_t stride)
{
	const uint32_t end = cut.left + cut.width, foot = cut.top + cut.height;
	Bits last;
	std::array<uint32_t, 16> pixels{};
	for(uint32_t top = cut.top, bottom; top < foot; top = bottom)
	{
		bottom = std::min(foot, top / 4 * 4 + 4);
		const uint8_t *from = blocks + BytesOf(wide, top / 4 * 4) + BytesOf(cut.left / 4 * 4, 4);
		for(uint32_t left = cut.left, right; left < end; left = right, from += 16)
		{
			right = std::min(end, left / 4 * 4 + 4);
			Bits bits;
			std::memcpy(&bits.all, from, 16);
			if(bits.all != last.all)
				pixels = bits.all & 1 << ONE_LINE.number ? Read<ONE_LINE>(bits) : Read<TWO_LINES>(bits);
			last = bits;
			uint8_t *row = to + (top - cut.top) * stride + size_t(left - cut.left) * 4;
			for(uint32_t y = top; y < bottom; y++, row += stride)
				if(right - left == 4) // nearly always, and far quicker
					std::memcpy(row, &pixels[y % 4 * 4], 16);
				else
					std::memcpy(row, &pixels[y % 4 * 4 + left % 4], size_t(right - left) * 4);
		}
	}
}
