/*
 * Writes small atlases to disk, loads them and checks where pictures land and which part of the
 * texture they show. Load saves a plain image and a table of frames under one path, and
 * LoadSpriteLibs reads the pair back. Single pictures are then shown through the pack, while
 * sheets of cells are found by name through SpriteTexture.
 */
#include "engine/resources.h"
#include "platform/deck.h"
#include "platform/files.h"
#include "platform/prop.h"

#include <gtest/gtest.h>
#include <unistd.h>

// An atlas of 100 by 100 units. Each test names the pictures in it.
struct Atlases : testing::Test
{
	// The process number keeps test programs that run at the same time from overwriting each
	// other's atlas.
	std::string path = testing::TempDir() + "tillwick-atlas-" + std::to_string(getpid());

	Resources::SpritePack Load(const std::string &frames)
	{
		EXPECT_TRUE(WriteImage(Image(100, 100, {1, 1, 1, 1}), path + ".png"));
		EXPECT_TRUE(Files::Save(path + ".tbl", "{ frames = {" + frames + "} }"));
		return Resources::LoadSpriteLibs(path);
	}
	~Atlases()
	{
		Files::Remove(path + ".png");
		Files::Remove(path + ".tbl");
	}
};

static constexpr const char *FRAMES = R"(
	{ name = 'plain.png', spriteColorRect = { x = 410, y = 173, width = 40, height = 20 },
		uvRect = { u0 = 0, v0 = 0, u1 = 0.4, v1 = 0.2 }, spriteSourceSize = { width = 40, height = 20 } },
	{ name = 'turned.png', spriteColorRect = { x = 0, y = 0, width = 20, height = 10 }, textureRotated = true,
		uvRect = { u0 = 0.5, v0 = 0, u1 = 0.6, v1 = 0.2 }, spriteSourceSize = { width = 20, height = 10 } },
	{ name = 'cells.png', spriteColorRect = { x = 0, y = 0, width = 40, height = 20 }, columns = 4, rows = 2,
		place = { -5, -2, 5, 8 }, uvRect = { u0 = 0, v0 = 0.5, u1 = 0.4, v1 = 0.7 },
		spriteSourceSize = { width = 40, height = 20 } },)";

TEST_F(Atlases, PicturesStandWhereTheyStoodInTheWhole)
{
	const Resources::SpritePack pack = Load(FRAMES);
	ASSERT_TRUE(pack);
	const PropRef prop = std::make_shared<Prop>();
	ASSERT_TRUE(pack.Show(prop, "plain.png"));
	// Places count from the middle of the whole picture. It reaches to 410 + 40 = 450 and 173 + 20
	// = 193, so the middle is at 225, 96.5, and the left edge at 410 - 225 = 185.
	EXPECT_EQ(prop->deck->Find(prop->frame)->place, (Rect{185, 76.5, 225, 96.5}));
	Resources::PositionTrimmedSprite(prop, "plain.png", pack);
	const Rect place = prop->deck->Find(prop->frame)->place;
	EXPECT_EQ(prop->location + Vec(place.left, place.top), Vec(410, -173));
	ASSERT_TRUE(pack.Show(prop, "turned.png"));
	// A turned picture starts at the right end of its area, u1 = 0.6, instead of u0 = 0.5.
	EXPECT_EQ(prop->deck->Find(prop->frame)->corners[0], Vec(0.6, 0));
	EXPECT_FALSE(pack.Show(prop, "missing.png"));
	EXPECT_FALSE(pack.Show(prop, "cells.png"));
}

// Changing the sheet doesn't change the frame.
TEST_F(Atlases, SheetsAreCutIntoCells)
{
	// The returned pack is dropped at once, yet the sheet can still be found by its name without
	// ".png".
	ASSERT_TRUE(Load(FRAMES));
	const PropRef prop = std::make_shared<Prop>();
	prop->frame = 5;
	Resources::SpriteTexture(prop, "cells");
	ASSERT_TRUE(prop->deck);
	EXPECT_EQ(prop->frame, 5);
	EXPECT_EQ(prop->deck->frames.size(), 8u);
	EXPECT_EQ(prop->deck->Find(5)->place, (Rect{-5, -2, 5, 8}));
	// Frames count from 1, row by row. With four columns, frame 5 is the first cell of the second
	// row, and its far corner lies at 0.4 / 4 = 0.1 and 0.7.
	EXPECT_NEAR(prop->deck->Find(5)->corners[2].x, 0.1, 1e-9);
	EXPECT_NEAR(prop->deck->Find(5)->corners[2].y, 0.7, 1e-9);
	const DeckRef before = prop->deck;
	Resources::SpriteTexture(prop, "no such picture");
	EXPECT_EQ(prop->deck, before);
}

TEST_F(Atlases, BrokenOnesAreEmpty)
{
	// Nothing has been written yet, so here both files are absent.
	EXPECT_FALSE(Resources::LoadSpriteLibs(path));
	EXPECT_FALSE(Load("{ name = "));
	EXPECT_TRUE(Load("{ name = 'bare.png', columns = 0 }, { }, 7"));
}
