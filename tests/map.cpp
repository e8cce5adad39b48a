/*
 * Checks the map of a level: how places convert into each other, how map documents are read or
 * refused, and how walls, routes, rivers, patrols and areas behave once a level is loaded. Tests
 * that need terrain of their own draw it layer by layer, save it under a name that belongs to the
 * process, and start a game with that name. The loaded level is shared state behind Map, so a game
 * has to be started before anything is asked about tiles, bodies or routes. Changes that a test
 * makes to the level, such as a blocked tile or a broken wall, are therefore seen by the calls
 * that follow.
 */
#include "engine/map.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map/areas.h"
#include "engine/map/building.h"
#include "engine/map/damage.h"
#include "engine/map/paths.h"
#include "engine/map/water.h"
#include "heart/tillwick.h"
#include "platform/files.h"
#include "platform/table.h"
#include "play.h"

#include <fmt/format.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <random>

// Returns what the action writes to standard output. GoogleTest allows only one such capture at a
// time, so the action must not start another.
static std::string PrintedBy(const std::function<void()> &action)
{
	testing::internal::CaptureStdout();
	action();
	return testing::internal::GetCapturedStdout();
}

// Every drawn map can be played at every difficulty, and has no faults.
TEST(Map, EveryDrawingLoadsWithoutComplaint)
{
	StartProgram();
	for(const std::string &file : Files::List("maps"))
	{
		const std::string name = file.substr(0, file.rfind('.'));
		// The last prefix is the one that Drawn::NAME begins with. A test in another process may
		// delete its map between the listing and the loading, so the two must be changed together.
		if(!file.ends_with(".tbl") || name == "level-data" || name == "themes" || name.starts_with("quadrant")
			|| name.starts_with("for-a-test"))
			continue; // not a playable map, or one that another test has made
		// The game begins and ends inside the capture, so a message printed while leaving the
		// level counts as well.
		for(int difficulty = Game::EASY; difficulty <= Game::DIFFICULTIES; ++difficulty)
			EXPECT_EQ(PrintedBy([&] { Play game(name, 5, difficulty); }), "")
				<< name << " at difficulty " << difficulty;
	}
}

// A map that exists only during one test.
class Drawn
{
public:
	// The size is kept twice: the document needs it for whoever reads the map, and Layer needs it
	// to place its cells.
	Drawn(int width, int height) : width(width), height(height)
	{
		StartProgram();
		document["width"] = width;
		document["height"] = height;
	}
	// The tests declare the game after the map, so the game ends before its file is deleted. All
	// objects of this class in one process share that file, so only one of them should exist at a
	// time.
	~Drawn() { Files::Remove(PATH); }

	// A place counted from 1 in both directions, and the number to write there, to which
	// Map::MIRRORED may have been added.
	struct Put
	{
		Cell at;
		std::uint32_t gid;
	};
	// Writes a full list of cells, row by row, with 0 wherever nothing is put.
	Drawn &Layer(const std::string &name, const std::vector<Put> &tiles)
	{
		std::vector<Table> cells(std::size_t(width) * height, Table(0));
		// In a map 24 wide, cell {10, 10} has the index 9 * 24 + 10 - 1 = 225. Places aren't
		// checked, so they must lie within the map. If one is given twice, the later entry wins. A
		// double holds every 32-bit number exactly.
		for(const Put &put : tiles)
			cells[(put.at.h - 1) * width + put.at.w - 1] = Table(double(put.gid));
		Table layer;
		layer["name"] = name;
		layer["data"] = Table(std::move(cells));
		return Add(std::move(layer));
	}
	// Appends a finished layer, so the order of calls is the order in the file. Tests use this
	// directly for layers that Layer can't express, such as packed or faulty ones.
	Drawn &Add(Table layer)
	{
		document["layers"].Add(std::move(layer));
		return *this;
	}
	// Layers added after this call reach the file only with another call. The result is the name
	// that a game is started with.
	std::string Save()
	{
		Files::Save(PATH, WriteTable(document));
		return NAME;
	}
	// Tests run side by side, so each program needs a map of its own.
	static inline const std::string NAME = fmt::format("for-a-test-{}", getpid()), PATH = "maps/" + NAME + ".tbl";

private:
	int width, height;
	Table document;
};

// As the tests below show, the left wall closes the lower left edge of its cell and the right wall
// the lower right one, while the cube fills the cell.
constexpr std::uint32_t LEFT_WALL = Map::STRUCTURES + 8, RIGHT_WALL = Map::STRUCTURES + 86, CUBE = Map::STRUCTURES + 1;

TEST(Map, PlacesTurnIntoEachOther)
{
	Play game("field");
	// A tile's x and y are both odd or both even, so row 1 begins with x = 1 and row 2 with x = 2.
	for(int y = 1; y <= Map::tiles_height; ++y)
		for(int x = 1 + (y + 1) % 2; x <= 2 * Map::tiles_width; x += 2)
		{
			const Tile tile{x, y};
			EXPECT_EQ(Map::PhysicsIsoToStaggerGrid(Map::StaggerGridToIsoPoint(tile)), tile);
			EXPECT_EQ(Map::GridToIsoStaggerTile(Map::StaggerTileToGrid(tile)), tile);
			EXPECT_EQ(Map::CellCoords(Map::CellAddress(tile)), tile);
			EXPECT_EQ(Map::GroundCoords(Map::GroundCellOf(tile)), tile);
		}

	// Going there and back would also succeed if both directions shared a mistake, so these points
	// are fixed. The centre of a tile is at (32 * x, -16 * y). The point {64, -16} is the corner
	// where tiles {1, 1} and {3, 1} touch, and it belongs to the right one.
	const struct
	{
		Vec point;
		Tile tile;
	} cases[] = {{{0, 0}, {0, 0}}, {{32, -16}, {1, 1}}, {{64, -16}, {3, 1}}, {{63.9, -16}, {1, 1}},
		{{100, -40}, {3, 3}}, {{-32, 16}, {-1, -1}}, {{-64, 32}, {-2, -2}}};
	for(const auto &each : cases)
		EXPECT_EQ(Map::PhysicsIsoToStaggerGrid(each.point), each.tile) << each.point.x << ", " << each.point.y;

	// Whatever is written outside the map must not appear somewhere else.
	Map::Matrix(Cell{0, 1}).structure = 5;
	// An even x in an odd row is no tile at all. Its neighbour {1, 1} is checked below, since a
	// rounded index would end up there.
	Map::Matrix(Tile{2, 1}).structure = 5;
	EXPECT_FALSE(Map::Matrix(Cell{0, 1}).structure);
	EXPECT_FALSE(Map::MatrixStructure(Tile{1, 1}));
}

// Whoever is lower on the screen is in front, except that nobody comes in front of a thin wall from behind it.
TEST(Map, PriorityNearThinWalls)
{
	Play game("field");
	const Tile tile{5, 3};
	// The top corner of the tile's diamond: its centre is at -48, and the corner 16 above that, at
	// -32. The second point, 31 further down, is just above the bottom corner.
	const double top = 16 - 16 * tile.y, across = Map::y_across, row = Map::CalculateStructureTilePriority(tile);
	EXPECT_EQ(Map::IsoGridPriority({160, top}), across + top);
	EXPECT_EQ(Map::IsoGridPriority({160, top - 31}), across + top - 31);
	Map::MarkThinWall(tile);
	EXPECT_EQ(Map::IsoGridPriority({160, top}), across + top);
	// Smaller numbers are in front. Half a step more than the structure's own number puts him just
	// behind the wall, although he stands low in the tile.
	EXPECT_EQ(Map::IsoGridPriority({160, top - 31}), row + .5);
}

TEST(Map, LayerNames)
{
	const struct
	{
		const char *name, *base;
		int difficulty;
		char sign;
	} forms[] = {{"Things(Easy+)", "Things", 1, '+'}, {"Things(Med+)", "Things", 2, '+'},
		{"Structures(Hard-)", "Structures", 3, '-'}, {"Things(Medium+)", "Things", 0, 0}, {"Things", "Things", 0, 0},
		{"Structures2", "Structures", 0, 0}};
	// A zero stands for a name without a mode. The middle difficulty is written "Med" in brackets,
	// and "Medium" isn't accepted there, whereas numbered layers below spell it out.
	for(const auto &each : forms)
	{
		const auto mode = Map::ParseMode(each.name, each.base);
		EXPECT_EQ(mode ? mode->difficulty : 0, each.difficulty) << each.name;
		EXPECT_EQ(mode ? mode->sign : 0, each.sign) << each.name;
	}

	const struct
	{
		const char *name;
		int number, difficulty;
	} numbers[] = {
		{"Waypoints-1", 1, 0}, {"Waypoints-2-Hard", 2, 3}, {"Sheeple-3-Medium", 3, 2}, {"Waypoints-2-Hard-1", 2, 0}};
	// The difficulty counts only at the end of the name: "Waypoints-2-Hard-1" keeps its number 2
	// but has no difficulty.
	for(const auto &each : numbers)
	{
		const Map::LayerNumber found = Map::ParseNumber(each.name);
		EXPECT_EQ(found.number, each.number) << each.name;
		EXPECT_EQ(found.difficulty.value_or(0), each.difficulty) << each.name;
	}
}

// Compressed cells are read like plain ones. If something is wrong with them, one line says where.
TEST(Map, DocumentsAreReadOrRefused)
{
	// Each number becomes four bytes, the lowest first, so 7 is written as 7, 0, 0, 0.
	std::string bytes;
	for(std::uint32_t gid : {7u, 0u, Map::MIRRORED + 8, 6u})
		for(int i = 0; i < 4; ++i)
			bytes += char(gid >> 8 * i);
	const std::string packed = Files::ToBase64(Files::Deflate(bytes));
	// An empty complaint means that the cells must be read correctly. The map has 2 * 2 cells, and
	// complaints count them from 1, so the "x" is cell 3.
	const struct
	{
		const char *what;
		std::string encoding, compression;
		Table data;
		std::string complaint;
	} cases[] = {
		{"listed", "", "", std::vector<Table>{7, 0, double(Map::MIRRORED + 8), 6}, ""},
		{"plain text", "base64", "", Files::ToBase64(bytes), ""},
		{"packed text", "base64", "gzip", packed, ""},
		{"one cell short", "", "", std::vector<Table>{7, 0, 8}, "it has 3 cells of 4"},
		{"no text at all", "base64", "gzip", "%%%", "its data are damaged"},
		{"not packed", "base64", "gzip", Files::ToBase64(bytes), "its data are damaged"},
		{"packed otherwise", "base64", "zstd", packed, "its compression \"zstd\" is unknown"},
		{"no number", "", "", std::vector<Table>{7, 0, "x", 6}, "cell 3 is no tile"},
	};
	for(const auto &each : cases)
	{
		Table layer;
		layer["name"] = "Ground";
		layer["encoding"] = each.encoding;
		layer["compression"] = each.compression;
		layer["data"] = each.data;
		Drawn map(2, 2);
		map.Add(layer).Save();
		try
		{
			const std::vector<std::uint32_t> expected{7, 0, Map::MIRRORED + 8, 6};
			EXPECT_EQ(Map::ReadDocument(Drawn::PATH).layers.at(0).cells, expected) << each.what;
			// Fails if a faulty layer was accepted, since then nothing has been thrown.
			EXPECT_EQ(each.complaint, "") << each.what;
		}
		catch(const std::exception &error)
		{
			// A sound layer that is refused fails here too, because its expected text ends without
			// a reason.
			EXPECT_EQ(error.what(), fmt::format("{}: layer \"Ground\": {}", Drawn::PATH, each.complaint)) << each.what;
		}
	}
}

// Layers for some difficulties are applied last, wherever they are in the file.
TEST(Map, DifficultyAddsAndTakesAway)
{
	const Cell first{10, 10}, second{12, 10};
	Drawn map(24, 20);
	// The plain layer comes last on purpose. If layers were applied in the order of the file, it
	// would put the cube back on hard after "Structures(Hard-)" had taken it away.
	map.Layer("Structures(Hard-)", {{first, 1}})
		.Layer("Structures(Easy+)", {{second, CUBE}})
		.Layer("Structures", {{first, CUBE}})
		.Save();
	for(int difficulty = Game::EASY; difficulty <= Game::DIFFICULTIES; ++difficulty)
	{
		Play game(Drawn::NAME, 5, difficulty);
		EXPECT_EQ(bool(Map::Matrix(first).structure), difficulty < 3) << difficulty;
		EXPECT_EQ(bool(Map::Matrix(second).structure), difficulty == 1) << difficulty;
	}
}

// A wall stands on one edge of its cell, and there it stops bodies, views, shots and routes.
TEST(Map, ThinWallsStandOnTheirEdge)
{
	const Cell cell{10, 10};
	// Rows of tiles are counted downwards, while the y of a point grows upwards.
	const Tile tile = Map::GridToIsoStaggerTile(cell), down_left{-1, 1}, down_right{1, 1};
	const struct
	{
		const char *what;
		std::uint32_t gid;
		bool left, right;
	} cases[] = {
		{"left", LEFT_WALL, true, false},
		{"left, mirrored", LEFT_WALL + Map::MIRRORED, false, true},
		{"right", RIGHT_WALL, false, true},
		{"right, mirrored", RIGHT_WALL + Map::MIRRORED, true, false},
		{"joint", Map::STRUCTURES + 53, true, true},
	};
	for(const auto &each : cases)
	{
		Drawn map(24, 20);
		map.Layer("Structures", {{cell, each.gid}}).Save();
		Play game(Drawn::NAME);
		for(const auto &[step, closed] : {std::pair{down_left, each.left}, {down_right, each.right}})
		{
			const Vec here = Map::StaggerGridToIsoPoint(tile), there = Map::StaggerGridToIsoPoint(tile + step);
			// The wall belongs to one cell only, but must also stop whoever comes from the
			// neighbouring tile, so each edge is tried in both directions.
			EXPECT_EQ(Map::CanPathNextTile(step, tile), !closed) << each.what;
			EXPECT_EQ(Map::CanPathNextTile(Tile{} - step, tile + step), !closed) << each.what;
			EXPECT_EQ(Map::CanSee(here, there), !closed) << each.what;
			EXPECT_EQ(Map::CanThrow(there, here), !closed) << each.what;
			EXPECT_EQ(Map::physics.FirstHit(here, there).has_value(), closed) << each.what;
		}
	}
}

// The way out of a room leads through its one open edge, and not along the corners of the walls.
TEST(Map, WaysGoRoundThinWalls)
{
	const Cell inside{10, 10};
	const Tile room = Map::GridToIsoStaggerTile(inside);
	auto beside = [&](Tile step) { return Map::StaggerTileToGrid(room + step); };
	Drawn map(24, 20);
	// The room's own wall closes its lower left edge. Its upper edges are closed by the neighbours
	// above: the left one has a wall on its lower right edge, the right one on its lower left
	// edge. Only the lower right edge stays open.
	map.Layer("Structures", {{inside, LEFT_WALL}, {beside({-1, -1}), RIGHT_WALL}, {beside({1, -1}), LEFT_WALL}}).Save();
	Play game(Drawn::NAME);
	for(const auto find : {Map::FindWanderGrid, Map::FindPathGrid})
	{
		const Route route = find(room, room + Tile{-3, 1});
		ASSERT_GT(route.size(), 2u);
		EXPECT_EQ(Map::CellCoords(route.front()), room);
		// The goal lies to the left, yet the first step has to go right, through the opening.
		EXPECT_EQ(Map::CellCoords(route[1]), room + Tile(1, 1));
		EXPECT_EQ(Map::CellCoords(route.back()), room + Tile(-3, 1));
	}
}

// Somebody pressed against a rock still finds a way out, and the rock doesn't move.
TEST(Map, WayOutOfABlockedTile)
{
	Play game("field");
	const Tile start{21, 21};
	const Vec from = Map::StaggerGridToIsoPoint(start), to = from + Vec(128, 0);
	Map::SetPathTile(start, Map::completely_blocked);
	EXPECT_FALSE(Map::FindWanderPath(from, to).empty());
	// The search may start on a blocked tile, but must leave the tile's entry as it was.
	EXPECT_EQ(Map::WanderTile(start), Map::completely_blocked);
	// Only the start may be blocked. A blocked goal gives no route.
	EXPECT_FALSE(Map::FindPath(to, from));
	EXPECT_TRUE(Map::FindWanderPath(to, from).empty());
}

TEST(Map, BrokenWallsOpenTheWay)
{
	const Cell cell{10, 10};
	const Tile tile = Map::GridToIsoStaggerTile(cell);
	// Neighbours in the same row are two apart in x, which makes 64 in points, so the line from
	// left to right passes through the middle of the cube.
	const Vec here = Map::StaggerGridToIsoPoint(tile), left = here - Vec(64, 0), right = here + Vec(64, 0);
	Drawn map(24, 20);
	map.Layer("Structures", {{cell, CUBE}}).Save();
	Play game(Drawn::NAME);
	const BodyRef wall = Map::physics.FirstHit(left, right)->body;
	// The first blow leaves the wall standing and blocking the view. The second one breaks it.
	Map::DamageWall(wall);
	EXPECT_TRUE(wall->Alive());
	EXPECT_FALSE(Map::CanSee(left, right));
	Map::DamageWall(wall);
	EXPECT_FALSE(wall->Alive());
	EXPECT_TRUE(Map::CanSee(left, right));
	EXPECT_TRUE(Map::CanThrow(left, right));
	// The wall is recorded in several places besides its body, and all of them have to be cleared,
	// or routes and pictures would still show it.
	EXPECT_EQ(Map::PathTile(tile), Map::empty_space);
	EXPECT_EQ(Map::Matrix(cell).structure, 0);
	EXPECT_EQ(Map::StructureTile(tile), 0);
	// Hitting a wall that is already gone must simply be survived, so nothing is compared
	// afterwards.
	Map::DamageWall(wall);
}

// Tillwick slides round a round obstacle, whether he comes from the front or from behind.
TEST(Map, NobodyHangsAtRocksAndBushes)
{
	const Cell bush{6, 10}, rock{16, 10};
	Drawn map(24, 20);
	map.Layer("Structures", {{bush, Map::STRUCTURES + 249}, {rock, Map::BIG + 6}}).Save();
	Play game(Drawn::NAME);
	for(const Cell &cell : {bush, rock})
		for(const int up : {1, -1})
			for(int aside = -20; aside <= 20; aside += 4)
			{
				// He starts 40 below the middle when going up, and 40 above it when going down. An
				// offset of 0 becomes 2, so that he is never exactly in line with the middle.
				const Vec middle = Map::GridToIsoStaggerPoint(cell), from = middle + Vec(aside ? aside : 2, -40 * up);
				Tillwick.Warp(from);
				game.Ticks(1);
				game.Hold(up > 0 ? "up" : "down", 70);
				// Multiplying by the direction lets one check serve both ways: he must have got
				// more than 20 past the middle.
				EXPECT_GT((Tillwick.body->Centre().y - middle.y) * up, 20) << cell.w << ", up " << up << ", " << aside;
			}
}

// The river's animation moves downstream from cell to cell, and so does anything that floats.
TEST(Map, RiversFlow)
{
	const std::uint32_t light = 330, downstream = Map::THINGS + 77;
	// Listed from the source downstream, which the comparisons below rely on.
	const std::vector<Cell> river{{6, 8}, {7, 9}, {7, 10}, {8, 11}};
	Drawn map(24, 20);
	std::vector<Drawn::Put> ground, flow;
	for(Cell cell : river)
	{
		ground.push_back({cell, light});
		flow.push_back({cell, downstream});
	}
	map.Layer("Ground", ground).Layer("Environment", flow).Save();
	Play game(Drawn::NAME);

	auto picture = [&](int i) { return Map::GroundTile(Map::GridToIsoStaggerTile(river[i])); };
	// Copied before the river moves, since the lambda reads the current picture each time.
	const int before[] = {picture(0), picture(1), picture(2)};
	Map::Rivers();
	for(int i = 0; i < 3; ++i)
		EXPECT_EQ(picture(i + 1), before[i]);
	// The first cell has no cell above it to take a picture from, but must change as well.
	EXPECT_NE(picture(0), before[0]);

	Thing &floating = Tillwick;
	floating.drag = 1;
	floating.body->Move(Map::GridToIsoStaggerPoint(river[1]));
	// He starts at rest, so the speed measured below comes from the water alone.
	floating.body->SetVelocity({});
	Map::CalculateIsometricPriority(floating);
	Map::WaterFlow(floating);
	EXPECT_TRUE(floating.water);
	const Vec speed = floating.body->Velocity();
	EXPECT_NEAR(speed.Length(), 50, .1) << "rapids: five times ten";
	// One tile to the lower right is (32, -16) in points, hence the ratio of -2.
	EXPECT_NEAR(speed.x / speed.y, -2, .01) << "along the diamond's edge";
}

// Finding the longest route on the largest map takes too little time to be noticed.
TEST(Map, WayAcrossALargeMapIsFast)
{
	Drawn map(60, 130);
	std::vector<Drawn::Put> cubes;
	// Eleven rows of cubes with gaps at alternating ends: row 10 is open at cells 57 to 60, row 20
	// at cells 1 to 3. The route has to cross almost the whole width between one row and the next.
	for(int h = 10; h < 120; h += 10)
		for(int w = h % 20 ? 1 : 4; w < (h % 20 ? 57 : 61); ++w)
			cubes.push_back({{w, h}, CUBE});
	map.Layer("Structures", cubes).Save();
	Play game(Drawn::NAME);
	Route route;
	double fastest = 1e9; // the fastest attempt counts, since other programs may be running
	for(int i = 0; i < 20; ++i)
	{
		const auto begin = std::chrono::steady_clock::now();
		route = Map::FindWanderGrid({7, 5}, {101, 125});
		const std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - begin;
		fastest = std::min(fastest, taken.count());
	}
	// Giving up at once would be fastest of all, so the route's length is checked as well as the
	// time.
	EXPECT_GT(route.size(), 100u);
	EXPECT_LT(fastest, 5) << "it is a quarter of a millisecond when nobody checks every access";
}

// If a level can't be read, one line says why, and the next level starts as if nothing had happened.
TEST(Map, MissingMapStopsOnlyItsLevel)
{
	StartProgram();
	try
	{
		Play game("no-such-map");
		ADD_FAILURE() << "it was played";
	}
	catch(const std::exception &error)
	{
		EXPECT_NE(std::string(error.what()).find("maps/no-such-map.tbl"), std::string::npos) << error.what();
	}
	Play game("field");
	game.Ticks(2);
	EXPECT_TRUE(Engine::Running());
}

// With a damaged file, the level either works or is refused with the name of the file.
TEST(Map, DamagedDocumentsDoNoHarm)
{
	StartProgram();
	constexpr int TRIES = 200;
	std::vector<std::string> good;
	for(const char *name : {"house-09", "vendor-circle+soil5", "waterfall-1", "stump-obstacle", "battery-start"})
		good.push_back(*Files::Read("maps/" + std::string(name) + ".tbl"));
	// The fixed seed gives the same damage in every run. The remainder is used instead of a
	// standard distribution, whose results differ between libraries.
	std::mt19937 chance(7);
	auto any = [&](std::size_t below) { return chance() % below; };
	int refused = 0;
	// The output is thrown away. The capture only keeps the many complaints off the screen.
	PrintedBy([&] {
		for(int i = 0; i < TRIES; ++i)
		{
			std::string text = good[any(good.size())];
			for(int j = 0; j < 8; ++j)
			{
				// Mostly replaces one number by another, so that the file can still be read.
				const std::size_t end = text.find_first_of(",}", any(text.size()));
				// In "width":24, the search stops at the comma, and going back over the digits
				// finds the 2. If no digits stand before the comma or brace, begin equals end and
				// nothing is replaced.
				const std::size_t begin = text.find_last_not_of("0123456789", end - 1) + 1;
				// About one change in fifty overwrites a single byte. Otherwise the new number is
				// below 1200 half the time, and anything up to 32 bits the other half.
				if(any(50) == 0)
					text[any(text.size())] = char(any(256));
				else if(end != std::string::npos && begin < end)
					text.replace(begin, end - begin, std::to_string(any(2) ? any(1200) : chance()));
			}
			Files::Save(Drawn::PATH, text);
			try
			{
				Play game(Drawn::NAME, i, 1 + i % 3);
				game.Ticks(2);
			}
			catch(const std::exception &error)
			{
				++refused;
				EXPECT_NE(std::string(error.what()).find(Drawn::PATH), std::string::npos) << error.what();
			}
		}
	});
	Files::Remove(Drawn::PATH);
	// If every file were refused, or none, the test would have tried only one of the two outcomes.
	EXPECT_GT(refused, 0);
	EXPECT_LT(refused, TRIES);
}

// A loop of two corners goes there and back. A drone that has left its loop finds back to it. An area is searched from
// corner to corner.
TEST(Map, PatrolsAndAreas)
{
	const std::uint32_t first = Map::THINGS + 25, second = Map::THINGS + 26, drone = Map::THINGS + 102;
	Drawn map(24, 20);
	std::vector<Drawn::Put> area;
	for(int w = 10; w <= 14; ++w)
		area.push_back({{w, 10}, first});
	// Only the first of these becomes a loop here: the second is meant for hard, and the third has
	// a single corner.
	map.Layer("Waypoints-1", {{{5, 8}, first}, {{9, 8}, second}, {{6, 8}, drone}})
		.Layer("Waypoints-2-Hard", {{{5, 6}, first}, {{9, 6}, second}, {{6, 6}, drone}})
		.Layer("Waypoints-3", {{{5, 6}, first}, {{6, 6}, drone}})
		.Layer("Areas", area)
		.Layer("Structures", {{{14, 10}, CUBE}})
		.Save();
	Play game(Drawn::NAME);
	ASSERT_EQ(Map::waypaths.size(), 1u);
	const Waypath &loop = Map::waypaths.at(1);
	// The first corner, the second, and the first again, which closes the loop.
	EXPECT_EQ(loop.grid.size(), 3u);
	EXPECT_EQ(loop.total.front(), loop.total.back());
	EXPECT_EQ(Map::FindRejoinPath(1, loop.grid[0])->size(), 1u);
	// The way back ends at the first tile of the loop it reaches, so the last tile belongs to the
	// loop and the one before doesn't.
	const Route back = *Map::FindRejoinPath(1, loop.grid[0] + Tile(0, 6));
	EXPECT_TRUE(loop.total_test.contains(back.back()));
	EXPECT_FALSE(loop.total_test.contains(back[back.size() - 2]));
	EXPECT_FALSE(Map::FindRejoinPath(2, loop.grid[0]));

	// Five cells are marked, but the cube stands on the last one. That leaves four, and the right
	// corner moves from cell 14 to 13.
	const Area &searched = Map::areas.at(1);
	EXPECT_EQ(searched.tiles.size(), 4u) << "nobody searches a block";
	EXPECT_EQ(searched.corners.left, Map::GridToIsoStaggerTile({10, 10}));
	EXPECT_EQ(searched.corners.right, Map::GridToIsoStaggerTile({13, 10}));
	const Route search = *Map::GetAreaSearchPath(Map::GridToIsoStaggerPoint({10, 10}));
	for(Tile corner : {searched.corners.left, searched.corners.right, searched.corners.center})
		EXPECT_NE(std::find(search.begin(), search.end(), Map::CellAddress(corner)), search.end());
	// Whoever stands on the blocked cell is outside the area, although the cell was marked, and
	// gets no route.
	EXPECT_FALSE(Map::GetAreaSearchPath(Map::GridToIsoStaggerPoint({14, 10})));
}
