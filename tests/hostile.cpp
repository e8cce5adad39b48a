/*
 * Feeds damaged files to the loaders of pictures, fonts, tables, maps and sounds. Each Kind pairs
 * good content with a function that reads it, which must first accept it undamaged. Then Damaged()
 * alters a copy each round, the function says whether it was refused, and the captured output is
 * searched for the file's path, so that silent refusals show.
 */
#include "harness.h"

#include "engine/map/building.h"
#include "platform/blocks.h"
#include "platform/files.h"
#include "platform/sound.h"
#include "platform/table.h"
#include "platform/text.h"

#include <fmt/core.h>
#include <sys/resource.h>
#include <zlib.h>

#include <filesystem>
#include <fstream>
#include <random>

using namespace std::string_literals;

// Whatever is in a file, it is either read, or one line of output names it and says what is wrong.
namespace {
	// The seed is fixed, so that a failing run can be repeated.
	std::mt19937 chance(7);
	int Any(std::size_t most) { return int(chance() % std::max<std::size_t>(most, 1)); }

	std::string Damaged(std::string data)
	{
		const char edges[] = {0, 1, 0x7F, char(0x80), char(0xFF), '{', '\'', '9'};
		for(int changes = 1 + Any(4); changes-- && !data.empty();)
		{
			// At least half of the changes fall into the first 100 bytes, where headers lie.
			const std::size_t at = Any(2) ? Any(data.size()) : Any(std::min<std::size_t>(data.size(), 100));
			switch(Any(6))
			{
				case 0: data[at] ^= char(1 << Any(8)); break;
				case 1: data[at] = edges[Any(sizeof edges)]; break;
				case 2: data.replace(at, 4, 4, edges[Any(sizeof edges)]); break;
				case 3: data.insert(at, data.substr(Any(data.size()), Any(50))); break;
				case 4: data.erase(at, 1 + Any(20)); break;
				// Cuts the data off in one case of eight and otherwise leaves it alone.
				case 5: data.resize(Any(8) ? data.size() : at); break;
			}
		}
		return data;
	}

	// Corrects the checksums of a damaged PNG. Otherwise no file would get past them.
	void Mend(std::string &png)
	{
		// After 8 bytes of signature, each chunk has 12 bytes besides its data: length, type and
		// checksum. The sum covers type and data, hence length + 4 below.
		for(std::size_t at = 8; at + 12 <= png.size();)
		{
			const auto byte = [&](std::size_t i) { return std::size_t(std::uint8_t(png[at + i])); };
			const std::size_t length = byte(0) << 24 | byte(1) << 16 | byte(2) << 8 | byte(3);
			// A damaged length may point past the end. The loop's condition keeps this subtraction
			// from wrapping around.
			if(length > png.size() - at - 12)
				return;
			const uLong sum = crc32(0, reinterpret_cast<const Bytef *>(&png[at + 4]), uInt(length + 4));
			for(int i = 0; i < 4; ++i)
				png[at + 8 + length + i] = char(sum >> (24 - 8 * i));
			at += length + 12;
		}
	}

	struct Kind
	{
		const char *name;
		std::string good;
		int rounds;
		std::function<bool(const std::string &path)> read; // false if the file was refused
	};

	bool ReadPicture(const std::string &path)
	{
		const TextureRef texture = LoadTexture(path);
		return texture && texture->At(3, 3).a >= 0;
	}

	bool ReadFont(const std::string &path)
	{
		const FontRef font = LoadFont(path);
		// Shaping and drawing reach glyph data that loading alone may not touch.
		for(const Font::Letter &letter : font ? font->Shape(U"AV\u00E9?", false).letters : std::vector<Font::Letter>())
			font->Draw(letter.glyph, 30);
		return bool(font);
	}

	bool ReadMap(const std::string &path)
	{
		try
		{
			Map::ReadDocument(path);
			return true;
		}
		catch(const std::exception &error)
		{
			// Map errors arrive as exceptions, so the message is printed here to be counted as
			// told.
			fmt::print("{}\n", error.what());
			return false;
		}
	}

	bool Hear(const SoundRef &sound)
	{
		std::vector<float> samples(2 * 20000);
		if(sound)
		{
			// Loading alone may not decode the samples, so it is played from the start and again
			// after a jump.
			sound->Play();
			Mixer::Mix(samples.data(), 10000);
			sound->Seek(.1);
			Mixer::Mix(samples.data(), 10000);
		}
		return bool(sound);
	}

	long PeakMemory() // in MB
	{
		rusage usage;
		getrusage(RUSAGE_SELF, &usage);
		// Linux gives ru_maxrss in KB. A peak never falls, so a difference shows only growth
		// beyond all earlier use.
		return usage.ru_maxrss / 1024;
	}
}

TEST(Hostile, TenThousandDamagedFiles)
{
	const std::string folder = (std::filesystem::temp_directory_path() / fmt::format("hostile-{}", getpid())).string();
	ASSERT_TRUE(Files::MakeFolder(folder));
	const auto read = [](const std::string &path) { return Files::Read(path).value_or(""); };

	Image picture(13, 9, {.5, .2, 0, 1});
	for(std::size_t i = 0; i < picture.pixels.size(); i += 3)
		picture.pixels[i] = std::uint8_t(i % 128);
	ASSERT_TRUE(WriteImage(picture, folder + "/good.png"));
	SaveBlocks(folder + "/good.bc7", picture.pixels.data(), 13 * 4, {.width = 13, .height = 9, .levels = 3});
	// The s at the end keeps the zero bytes, at the first of which a plain literal would end.
	std::string wave = "RIFF\x24\x01\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1F\0\0\x80\x3E\0\0\2\0\x10\0data\0\1\0\0"s;
	wave += std::string(256, 'x');

	const Kind kinds[] = {
		{"picture.png", read(folder + "/good.png"), 2500, ReadPicture},
		{"atlas.bc7", read(folder + "/good.bc7"), 1500, ReadPicture},
		{"face.ttf", read(GAME_FOLDER "/fonts/NotoSans-Regular.ttf"), 1000, ReadFont},
		{"words.tbl", "{ a = 1.5, [12] = true, 'text', { 7, { b = 'c' } }, ['x y'] = -3e5 }\n", 2000,
			[](const std::string &path) {
				const TableRead table = LoadTable(path);
				fmt::print("{}\n", table.error);
				return bool(table);
			}},
		{"house.tbl", read(GAME_FOLDER "/maps/base-entrance.tbl"), 1000, ReadMap},
		{"tone.wav", wave, 1000, [](const std::string &path) { return Hear(Sound::Load(path)); }},
		{"song.ogg", read(TEST_FOLDER "/beep.ogg"), 1000,
			[](const std::string &path) { return Hear(Sound::Stream(path)); }},
	};
	for(const Kind &kind : kinds)
	{
		const std::string path = folder + "/" + kind.name;
		ASSERT_TRUE(Files::Save(path, kind.good));
		EXPECT_TRUE(kind.read(path)) << kind.name << " itself is good";

		const long before = PeakMemory();
		int refused = 0, told = 0;
		testing::internal::CaptureStdout();
		for(int round = 0; round < kind.rounds; ++round)
		{
			std::string data = Damaged(kind.good);
			// About two of three pictures get right checksums; the rest try the refusal of wrong
			// ones.
			if(path.ends_with(".png") && Any(3))
				Mend(data);
			// The temporary stream closes at the end of this statement, so the reader finds the
			// file complete.
			std::ofstream(path, std::ios::binary) << data;
			refused += !kind.read(path);
		}
		const std::string output = testing::internal::GetCapturedStdout();
		for(std::size_t at = 0; (at = output.find(path, at)) != output.npos; ++at)
			++told;
		// Too few refusals would mean that the damage hardly matters: of 2500 pictures more than
		// 50 must be refused.
		EXPECT_GT(refused, kind.rounds / 50) << kind.name;
		EXPECT_GE(told, refused) << kind.name << ": some were refused without a word";
		EXPECT_LT(PeakMemory() - before, 300) << kind.name << " took too much memory";
	}
	std::filesystem::remove_all(folder);
}
