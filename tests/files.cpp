/*
 * Checks that tables, saved files, packed pictures and packed data come back as they went in, and
 * that bad input is refused. Each test built on Folder gets a folder of its own under the system's
 * temporary one, which is removed at its end. One of them forks a child that saves without end and
 * kills it at varying moments.
 */
#include "platform/files.h"
#include "platform/blocks_reader.h"
#include "platform/table.h"

#include <gtest/gtest.h>

#include <csignal>
#include <filesystem>
#include <sys/wait.h>
#include <unistd.h>

TEST(Tables, WhatIsWrittenReadsBackEqual)
{
	Table table;
	table["a key with ' and \\"] = "line\nbreak, \r, 'quotes' and \xC3\xA9";
	table["deep"]["deeper"][3] = .1;
	table["deep"]["deeper"][2] = -1e-300;
	table["empty"] = Table(std::vector<Table>());
	// The number 1 and the text "1" are different keys. Add() then takes 2, the first free number,
	// so List() has two entries and stops before 12.
	table[1] = true;
	table["1"] = false;
	table[12] = 12;
	table.Add("second");
	const TableRead read = ReadTable(WriteTable(table));
	ASSERT_TRUE(read) << read.error;
	EXPECT_EQ(read.table, table);
	EXPECT_EQ(read.table.List().size(), 2u);
	EXPECT_FALSE(read.table["1"].Flag(true));
}

TEST(Tables, ReadsWhatPeopleWrite)
{
	const TableRead read = ReadTable(R"(
		# The first level.
		{ width = 24, win-rule = 'none', [12] = true; { 7, }, "it's",
		  [2.5] = -3, # a remark
		  ['two words'] = false })");
	ASSERT_TRUE(read) << read.error;
	const Table &table = read.table;
	EXPECT_EQ(table["width"].Whole(), 24);
	EXPECT_EQ(table["win-rule"].Text(), "none");
	// Values without a key count from 1, whatever [12] has set before them.
	EXPECT_EQ(table[1][1].Number(), 7);
	EXPECT_EQ(table[2].Text(), "it's");
	EXPECT_TRUE(table[12].Flag());
	EXPECT_TRUE(table["two words"].Exists());
	EXPECT_FALSE(table["two words"].True());
	// Looking into a number or a missing key gives an absent value, however deep it goes.
	EXPECT_FALSE(table["width"]["no"][3]["such"].Exists());
	EXPECT_EQ(table.Find(2.5).Number(), -3);
}

TEST(Tables, BadTextsAreRefusedWithTheirLine)
{
	// The whole message must match, line number included. The 100000 braces must meet a limit on
	// depth before they exhaust the stack.
	struct
	{
		std::string text, error;
	} const cases[] = {
		{"", "line 1: a table begins with {"},
		{"{\n a = }", "line 2: a value is missing before '}'"},
		{"{ a = 'x", "line 1: a text without its end"},
		{"{ 1 2 }", "line 1: a comma or } is missing"},
		{"{ a = b }", "line 1: 'b' is no value"},
		{"{ 1e999 }", "line 1: no number, though it begins like one"},
		{"{} {}", "line 1: something stands behind the table"},
		{std::string(100000, '{'), "line 1: tables within tables, too deep"},
	};
	for(const auto &each : cases)
		EXPECT_EQ(ReadTable(each.text).error, each.error) << each.text.substr(0, 20);
	EXPECT_EQ(LoadTable("no/such.tbl").error, "no/such.tbl: cannot be read");
}

struct Folder : testing::Test
{
	std::string path = std::filesystem::temp_directory_path() / ("tillwick-files-" + std::to_string(getpid()));
	Folder() { Files::MakeFolder(path); }
	~Folder() { std::filesystem::remove_all(path); }
};

// Kills a program again and again while it is saving.
TEST_F(Folder, KilledWhileSavingLeavesAWholeFile)
{
	// Different letters and lengths tell a mixed or cut file from a whole one.
	const std::string file = path + "/progress", first(300000, 'a'), second(200000, 'b');
	ASSERT_TRUE(Files::Save(file, first));
	for(int i = 0; i < 25; ++i)
	{
		const pid_t child = fork();
		if(!child)
			for(;;)
				Files::Save(file, second), Files::Save(file, first);
		// The wait grows from 500 to 18092 microseconds, so the kill falls on different moments of
		// a save.
		usleep(500 + 733 * i);
		kill(child, SIGKILL);
		waitpid(child, nullptr, 0);
		const auto text = Files::Read(file);
		ASSERT_TRUE(text == first || text == second) << i;
	}
	// Files left by killed saves are dated back an hour, and the next Save() is expected to clear
	// them away.
	const auto before = std::filesystem::file_time_type::clock::now() - std::chrono::hours(1);
	for(const std::string &left : Files::List(path))
		std::filesystem::last_write_time(path + "/" + left, before);
	Files::Save(file, first);
	EXPECT_EQ(Files::List(path), std::vector<std::string>{"progress"});
}

TEST_F(Folder, FailuresAreTold)
{
	EXPECT_FALSE(Files::Save(path + "/no/such/folder", "x"));
	EXPECT_FALSE(Files::Read(path));
	EXPECT_FALSE(Files::Read(path + "/nothing"));
	EXPECT_TRUE(Files::Save(path + "/a", ""));
	EXPECT_EQ(Files::Read(path + "/a"), "");
	EXPECT_TRUE(Files::SetAside(path + "/a"));
	// The second file set aside must not replace the first. ReadLines() then drops the byte order
	// mark and the carriage return but keeps the empty line.
	EXPECT_TRUE(Files::Save(path + "/a", "\xEF\xBB\xBFone\r\n\ntwo"));
	EXPECT_TRUE(Files::SetAside(path + "/a"));
	EXPECT_EQ(Files::List(path), (std::vector<std::string>{"a.broken", "a.broken-2"}));
	EXPECT_EQ(Files::ReadLines(path + "/a.broken-2"), (std::vector<std::string>{"one", "", "two"}));
}

// Parts of compressed pictures arrive in strips, put together from several pieces, with a border that repeats the edge.
TEST_F(Folder, PartsOfPackedPicturesAreAsPainted)
{
	Image painted(1100, 600);
	for(int y = 0; y < painted.height; ++y)
		for(int x = 0; x < painted.width; ++x)
		{
			// Blocks with one colour on the left and two on the right need both ways of storing a block.
			const unsigned colours = unsigned(y / 4 * 1000 + x / 4) * 2654435761u;
			const unsigned colour = colours >> (x % 4 < 2 ? 0 : 3 + y % 2 * 4);
			std::uint8_t *pixel = &painted.pixels[std::size_t(y * painted.width + x) * 4];
			for(int channel = 0; channel < 3; ++channel)
				pixel[channel] = std::uint8_t(colour >> channel * 8);
			pixel[3] = 255;
		}
	SaveBlocks(path + "/a.bc7", painted.pixels.data(), 1100 * 4, {.width = 1100, .height = 600, .levels = 1});
	BlocksReader reader(path + "/a.bc7");
	ASSERT_TRUE(reader);
	// The whole picture, a part off the grid of 4-pixel blocks, a small one across x = 1024 and y
	// = 256, and a single pixel.
	for(const auto &[left, top, width, height] :
		{std::array{0, 0, 1100, 600}, {3, 5, 1090, 590}, {1021, 253, 7, 9}, {702, 255, 1, 1}})
	{
		int rows = 0, worst = 0;
		reader.Part(0, left, top, width, height, [&](int first, const Image &strip) {
			ASSERT_EQ(first, rows);
			rows += strip.height;
			for(int y = 0; y < strip.height; ++y)
				for(int x = 0; x < strip.width; ++x)
				{
					// A strip has one more pixel on each side. For left = 1021 and width = 7, x =
					// 0 and x = 1 both show column 1021, and x = 8 shows 1027 again.
					const int from_x = left + std::clamp(x - 1, 0, width - 1);
					const int from_y = top + std::clamp(first + y - 1, 0, height - 1);
					const std::uint8_t *is = &strip.pixels[std::size_t(y * strip.width + x) * 4];
					const std::uint8_t *was = &painted.pixels[std::size_t(from_y * painted.width + from_x) * 4];
					for(const auto &[red, blue] :
						{std::pair(0, 2), {1, 1}, {2, 0}, {3, 3}}) // SaveBlocks expects blue first
						worst = std::max(worst, std::abs(is[red] - was[blue]));
				}
		});
		EXPECT_EQ(rows, height + 2);
		// Packing loses a little, so a channel may be off by up to 8.
		EXPECT_LE(worst, 8) << left << " " << top;
	}
}

TEST(Files, PackedData)
{
	std::string data;
	// Lengths from 0 to 39 cover each remainder by 3 that Base64 has to pad.
	for(int size = 0; size < 40; ++size, data += char(size * 37))
	{
		EXPECT_EQ(Files::FromBase64(Files::ToBase64(data)), data);
		EXPECT_EQ(Files::Inflate(Files::Deflate(data), 100), data);
	}
	EXPECT_FALSE(Files::FromBase64("a*b"));
	const std::string bomb = Files::Deflate(std::string(10000000, ' '));
	// A limit one byte below the true size must refuse it. The cut stream below is refused even
	// with room to spare.
	EXPECT_FALSE(Files::Inflate(bomb, 9999999));
	EXPECT_FALSE(Files::Inflate(bomb.substr(0, 50), 99999999));
	// Four bytes make a cell, lowest first, and the fifth is dropped. The length is given because
	// the text holds a zero byte.
	EXPECT_EQ(Files::Cells({"\x01\x02\x00\x80\xFF", 5}), (std::vector<std::uint32_t>{0x80000201}));
}
