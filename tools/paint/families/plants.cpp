// Everything that is sown: seeds, trees of every age, and fruit, fresh and rotten.

#include "../album.h"
#include "../land.h"
#include "../things.h"

namespace {
	constexpr Color PIP = Mix(BARK, INK, .15), CACTUS = Mix(LEAF, WATER, .12);

	// A seed: whole, split, with a root, with a green tip.
	void DrawSeed(Pen &pen, int stage, Color color, double round, double size = 1)
	{
		pen.At({}, 0, {size, size}, [&] {
			// Each stage adds to the one before: 2 the crack, 3 the root, 4 the green tip. Root
			// and tip are drawn ahead of the seed, which hides where they begin.
			if(stage >= 3)
				pen.Figure([&] { pen.Limb({{0, -3}, {.6, -6}, {-.6, -8.6}}, {1.5, .7}).Fill(WHITE, .3); }, INK, .4);
			if(stage == 4)
				pen.Figure(
					[&] {
						pen.Limb({{0, 2}, {.3, 7}}, {1.4, 1.2}).Fill(LEAF, .4);
						for(double side : {-1., 1.})
							pen.Blob({{.3, 6.6}, {side * 2.2, 9.4}, {side * 4.4, 8.8}, {side * 2.8, 6.6}})
								.Fill(side < 0 ? LEAF_LIGHT : LEAF, .4);
					},
					INK_LEAF, .45);
			pen.Figure(
				[&] {
					pen.Blob({{0, 4.6}, {2.6 * round, 1.4}, {2.8 * round, -1.6}, {0, -3.8}, {-2.8 * round, -1.6},
								 {-2.6 * round, 1.4}})
						.Fill(color, 1.2)
						.Shine(.7, .35);
					if(stage >= 2)
						pen.Stroke({{.4, 4}, {-.5, 1.6}, {.6, -.6}}, INK, .7);
				},
				INK, .6);
		});
	}

	// A fruit rots: it gets flatter and browner, until only a stain is left.
	void DrawRotten(Pen &pen, int stage, Color fresh, double wide, double tall)
	{
		// Stages run from 1 to 8, which takes `rot` from 0 to 1 and the share of brown from .15 to
		// .95.
		const double rot = (stage - 1) / 7.;
		const Color color = Mix(fresh, Mix(BARK, DUSK, .3), .15 + rot * .8);
		if(stage == 8)
		{
			pen.Cloud({0, -tall + 1.4}, wide * 1.1, 1.8, 7).Flat(Fade(color, .6));
			return;
		}
		// Both values hang on -tall, so the underside stays put while the fruit sinks: with `tall`
		// 4.4, stage 7 reaches 1.68 up and down from a middle at -2.72, and its bottom is still at
		// -4.4.
		const double high = tall * (1 - rot * .72), y = -tall + high;
		pen.Figure(
			[&] {
				pen.Oval({-wide * .18, y}, wide * (.84 + rot * .2), high)
					.Also()
					.Oval({wide * .18, y}, wide * (.84 + rot * .2), high)
					.Fill(color, 1.2)
					.Inside([&] {
						for(int spot = 0; spot < std::min(stage, 5); spot++)
							pen.Dot(Scatter(spot, {-wide, y - high}, {wide, y + high}), 1 + rot * 2, .8 + rot,
								Inked(color, .35));
					});
				if(stage < 6)
					pen.Limb({{0, y + high * .7}, {.7, y + high + 2}}, {1}).Flat(INK);
			},
			INK, .6);
	}

	void DrawVine(Pen &pen, int stage)
	{
		pen.Shadow({1, 0}, 9, 4);
		pen.Figure([&] { pen.Limb({{0, -1}, {0, 44}}, {2, 1.8}).Fill(Lit(TIMBER, .2), .5); }, INK_WALL, .5);
		const double tall = stage * 3.1;
		std::vector<Point> vine;
		for(double y = 0; y <= tall; y += 1.5)
			vine.push_back({std::sin(y * .42) * 3.4, y});
		pen.Figure(
			[&] {
				// At stage 0 the loop yields a single point, which is too few for a limb.
				if(vine.size() > 1)
					pen.Limb(vine, {1.5, 1}).Flat(LEAF);
				for(int leaf = 0; leaf < stage; leaf++)
				{
					// The sine is the one the stem was built with, so the leaves stay on it. The
					// top leaf sits at 3 * stage - 1, below the stem's end at about 3.1 * stage:
					// 29 against 31 at stage 10.
					const double y = 2 + leaf * 3., side = leaf % 2 ? 1 : -1, size = stage < 5 ? 1.6 : 2.7;
					pen.Blob({{std::sin(y * .42) * 3.4, y}, {side * (3 + size), y + size}, {side * (4 + size * 1.6), y},
								 {side * (3 + size * .6), y - size * .8}})
						.Fill(leaf % 3 ? LEAF : LEAF_LIGHT, .6);
				}
			},
			INK_LEAF, .5);
	}

	void DrawWheat(Pen &pen, int stage)
	{
		// The ears appear at stage 11, while `gold` is still 0; it is .4 at 13 and 1 from 16 on,
		// so stalks and grain ripen together.
		const double tall = 4 + stage * 1.6, gold = std::clamp((stage - 11) / 5., 0., 1.);
		const Color stalk = Mix(LEAF_LIGHT, STRAW, gold);
		pen.Shadow({1, 2}, 12, 2.4, .7);
		pen.Figure(
			[&] {
				for(int i = 0; i < 9; i++)
				{
					const double x = -9 + i * 2.25, lean = x / 45 + (stage == 16 ? .08 : 0);
					const Point foot{x * .8, .6 + i % 3 * 1.2}, tip = foot + Turn({0, tall - i % 2 * 2}, -lean);
					pen.Limb({foot, Between(foot, tip, .5), tip}, {1.3, .9}).Flat(i % 2 ? stalk : Lit(stalk, .25));
					if(stage >= 11)
						for(int grain = 0; grain < 4; grain++)
							pen.Oval(tip + Turn({grain % 2 ? .9 : -.9, grain * 1.5}, -lean * 1.6), 1, 1.4, -lean)
								.Fill(Mix(LEAF_LIGHT, Lit(STRAW, .15), gold), .3);
				}
			},
			INK_LEAF, .4);
	}

	void DrawCactus(Pen &pen, int stage)
	{
		// Stage 1 has a size of its own. From stage 2 the size grows by .9 a stage, from 4.2 to
		// 11.4 at stage 10, where it stops. `red` sets in after stage 6 and is full at 11.
		const double size = stage == 1 ? 1.4 : 2.4 + std::min(stage, 10) * .9,
					 red = std::clamp((stage - 6) / 5., 0., 1.);
		// The middle rises with the size, so the cactus keeps resting on -10.
		const Point middle{0, -10 + size};
		pen.Shadow({1, -10}, size * 1.2 + 1, size * .5 + .6);
		pen.Figure(
			[&] {
				pen.Oval(middle, size, size).Fill(Mix(CACTUS, RED, red * .65), size * .28).Inside([&] {
					for(double x : {-.5, 0., .5})
						pen.Curve({middle + Point{x * size, size}, middle + Point{x * size * 1.7, 0},
									  middle + Point{x * size, -size}})
							.Line(Inked(CACTUS, .3), .5);
					// .7 times the root of 2 is .99, so even the corners of this square lie within
					// the round body, and so does the middle of each seed.
					for(int seed = 0; seed < (stage == 11 ? 6 : 0); seed++)
						pen.Dot(Scatter(seed, middle - Point{size, size} * .7, middle + Point{size, size} * .7), 1, 1.2,
							STRAW);
				});
			},
			INK_LEAF, .6);
		// Eleven steps of .571 make one full turn. The spines are drawn after the figure because
		// they start inside its edge, at .92 of the size, and cross it.
		for(int spine = 0; spine < (stage >= 6 ? 11 : 0); spine++)
		{
			const Point out = Turn({size, 0}, spine * .571 + .2);
			pen.Stroke({middle + out * .92, middle + out * 1.28}, INK, .6);
		}
	}

	// A splash of something thick. It is grey, since the game gives it a colour.
	void DrawSplat(Pen &pen, int look, int phase)
	{
		// Hands back the pen with the shape on it, so that each branch below can finish it in its
		// own way. Without the written return type the lambda would return by value and not by
		// reference.
		const auto shape = [&]() -> Pen & {
			switch(look)
			{
				case 0: return pen.Blob({{0, 5}, {2.6, -1}, {0, -5}, {-2.6, -1}});
				case 1: return pen.Oval({0, -2}, 6, 2.4);
				case 2: return pen.Blob({{-5, 1}, {0, 3}, {5, 0}, {0, -3}});
				default: return pen.Cloud({0, 0}, 5.6, 5.2, 5 + look);
			}
		};
		// Phase 1 is a pale flat blot and 7 a bare outline; those between show the grey shape with
		// a highlight whose place depends on both phase and look.
		if(phase == 1)
			shape().Flat(Lit(STONE, .4));
		else if(phase == 7)
			shape().Line(DARK_TIN, .9);
		else
			shape().Show([&] { pen.Dot(Scatter(phase + look * 3, {-3.6, -2.6}, {3.6, 2.8}), 1.4, 1, WHITE); });
	}

	// The parts of a growth plant: a bright heart with leaves round it, which looks right at any angle.
	void DrawSprout(Pen &pen, Point at, double size, double turn)
	{
		pen.At(at, turn, {size, size}, [&] {
			pen.Figure(
				[&] {
					for(int leaf = 0; leaf < 5; leaf++)
						pen.At({}, leaf * 2 * PI / 5, {1, 1}, [&] {
							pen.Blob({{-2.8, 2}, {-2, 5}, {0, 7.3}, {2, 5}, {2.8, 2}, {0, 0}})
								.Fill(leaf % 2 ? LEAF : Mix(LEAF, LEAF_DARK, .3), .8);
						});
				},
				INK_LEAF, .5);
			pen.Oval({}, 3.7, 3.7).Fill(Mix(LEAF, LEAF_LIGHT, .75), .8).Line(INK_LEAF, .4);
			pen.Glow({}, 3, 3, Fade(Lit(YELLOW, .4), .9));
			for(double seam : {.3, 2.4, 4.5})
				pen.Curve({{0, 0}, Turn({1.5, .5}, seam), Turn({3.2, 0}, seam)}).Line(LEAF_DARK, .4);
		});
	}

	// A cactus that bursts.
	void DrawBursting(Pen &pen, int frame)
	{
		if(frame == 1)
			pen.Glow({}, 19, 19, Fade(YELLOW, 1)), pen.Dot({}, 9, 9, WHITE);
		for(int i = 0; i < (frame == 1 ? 0 : 12); i++)
		{
			const Point at = Turn({4. + frame * 3. + i % 3 * 2, 0}, i * .524);
			// Frames go from 1 to 4, and any other would index outside the array. The pieces
			// shrink while `at` moves out by 3 a frame: 10 to 14 from the middle in frame 2, 16 to
			// 20 in frame 4.
			const double size = std::array{0., 4.4, 2.8, 1.5}[frame - 1];
			pen.Figure(
				[&] {
					frame == 3
						? pen.Shape({at + Point{-size, -size}, at + Point{size, -size * .6}, at + Point{0, size}}, .6)
							  .Fill(CACTUS, .6)
						: pen.Oval(at, size, size).Fill(i % 3 ? CACTUS : RED, .8);
				},
				INK_LEAF, .45);
		}
	}

	void DrawPetals(Pen &pen, int frame)
	{
		const auto petal = [&](int i, Color color) {
			const double turn = i * 2 * PI / 5;
			pen.Figure(
				[&] {
					pen.Limb({Turn({0, 3}, turn), Turn({0, 8}, turn), Turn({0, 13}, turn)}, {3, 7.6, 2.6})
						.Fill(color, 1.2);
				},
				Inked(color, .5), .5);
		};
		// Frames 4 to 8 show one white petal each, turned as it is in the full flower of frame 10.
		// The heart comes after the petals there and covers their inner ends.
		if(frame >= 4 && frame <= 8)
			petal(frame - 4, WHITE);
		if(frame == 10)
			for(int i = 0; i < 5; i++)
				petal(i, Lit(YELLOW, .25));
		if(frame == 1 || frame == 10)
			pen.Figure([&] { pen.Oval({}, 4, 4).Fill(ORANGE, .9); }, INK, .5);
	}
}

// Plants, and what they throw.
static void PaintPlants(Album &album)
{
	// Has to come before the sheets, as it holds for what follows until PaintFruit names another
	// place.
	album.Into("third");
	// The place of a tree is above its foot. Its crown is as large as the area in which the game puts the fruit.
	album.Sheet("apple-tree.png", {0, -15}, [](Pen &pen, int frame) {
		DrawFruitTree(
			pen, {.wide = 1.24, .high = 1.22}, std::min(frame, 16) / 16., std::clamp((frame - 16) / 5., 0., 1.));
	});
	album.Sheet("orange-tree.png", {0, -15}, [](Pen &pen, int frame) {
		DrawFruitTree(pen, {{Mix(LEAF, LEAF_DARK, .45), Mix(LEAF, LEAF_LIGHT, .5), LEAF_DARK}, 1.4, 1},
			std::min(frame, 20) / 20., std::clamp((frame - 20) / 6., 0., 1.));
	});
	album.Sheet("vines.png", {0, -24}, DrawVine);
	album.Sheet("wheat.png", {0, -20}, DrawWheat);
	album.Sheet("growth-bud.png", {0, 0}, [](Pen &pen, int frame) { DrawSprout(pen, {}, .97, frame * .33); });
	album.Picture("growth-plant-icon.png", {0, 0}, [](Pen &pen) {
		// x serves as the turn in radians too, so the sprouts don't all face the same way. The
		// middle one is last and lies over the others.
		for(Point at : {Point{-8, -7}, {8, -7}, {-7, 7}, {8, 6}, {0, 0}})
			DrawSprout(pen, at, 1.2, at.x);
	});
	album.Sheet("cactus.png", {0, 0}, DrawCactus);
	album.Sheet("cactus-explode.png", {0, 0}, DrawBursting);
	album.Sheet("cactus-chunks.png", {0, 0}, [](Pen &pen, int frame) {
		pen.At({}, frame * 1.3, {1, 1}, [&] {
			pen.Figure(
				[&] {
					pen.Blob({{-3.4, -2}, {-2, 2.6}, {2. + frame % 2, 3}, {3.6, -1. + frame % 3}, {0, -3}})
						.Fill(CACTUS, 1);
				},
				INK_LEAF, .5);
			for(Point spine : {Point{-2, 2}, Point{2, 2}, Point{3, -1}})
				pen.Stroke({spine, spine * 1.45}, INK, .5);
		});
	});
	// `open` spreads the petals from folded upright to 1.5 radians on either side at frame 8. The
	// painters below capture this lambda by value, so each holds its own copy.
	const auto flower = [](Pen &pen, int frame, Color petal, Color heart) {
		const double open = frame / 8.;
		pen.Figure(
			[&] {
				pen.Limb({{0, -9}, {0, -2}}, {1.8}).Fill(LEAF, .4);
				for(double turn : {-1.5, 1.5, -.75, .75, 0.})
					pen.Limb({{0, -3}, Point{0, -1} + Turn({0, 5}, turn * open),
								 Point{0, -1} + Turn({0, 7.8}, turn * open)},
						   {2, 4.4, 1.2})
						.Fill(petal, .8);
				pen.Oval({0, -1.6}, 2.6, 2).Fill(heart, .5);
			},
			Inked(petal, .6), .5);
	};
	album.Sheet(
		"nectar-flower.png", {0, 0}, [=](Pen &pen, int frame) { flower(pen, frame, Lit(YELLOW, .25), ORANGE); });
	album.Sheet("nectar-flower-white.png", {0, 0}, [=](Pen &pen, int frame) { flower(pen, frame, WHITE, STONE); });
	album.Sheet("nectar-stalk.png", {0, -16}, [](Pen &pen, int frame) {
		const double tall = 3. + frame * 2.7;
		pen.Figure(
			[&] {
				pen.Limb({{0, 1.4}, {-.6, tall * .5 + 1}, {0, tall}}, {2, 1.4}).Fill(LEAF, .5);
				// Whole division adds a leaf every second frame. Frame 9 has four, the topmost at
				// 19.5 on a stalk 27.3 tall, and is the one with a bud.
				for(int leaf = 0; leaf < frame / 2; leaf++)
				{
					const double side = leaf % 2 ? 1 : -1, y = 3 + leaf * 5.5;
					pen.Blob({{0, y}, {side * 3, y + 3.6}, {side * 6.6, y + 3}, {side * 3.4, y}})
						.Fill(leaf % 2 ? LEAF : LEAF_LIGHT, .5);
				}
				if(frame == 9)
					pen.Blob({{-2.4, tall - 1}, {0, tall + 4.6}, {2.4, tall - 1}}).Fill(YELLOW, .6);
			},
			INK_LEAF, .5);
	});
	album.Sheet("nectar-petals.png", {0, 0}, DrawPetals);
	// Each look takes seven frames in a row: frame 9 becomes look 1, phase 2.
	album.Sheet(
		"nectar-spit.png", {0, 0}, [](Pen &pen, int frame) { DrawSplat(pen, (frame - 1) / 7, (frame - 1) % 7 + 1); });
	album.Sheet("seed-nectar.png", {0, 0}, [](Pen &pen, int frame) { DrawSeed(pen, frame, YELLOW, 1, .54); });
	album.Sheet("seed-cactus.png", {0, 0}, [](Pen &pen, int frame) {
		DrawSeed(pen, frame, CACTUS, 1.1, .54);
		// 1.05 is close to a sixth of a full turn, which spaces the six spines evenly.
		for(int i = 0; i < 6; i++)
			pen.Stroke({Turn({1.8, 0}, i * 1.05), Turn({3.2, 0}, i * 1.05)}, INK, .4);
	});
}

// Fruit and seeds.
static void PaintFruit(Album &album)
{
	album.Into("structure");
	album.Picture("apple-12x16.png", {0, -1.2}, [](Pen &pen) { DrawApple(pen, {}, 1.22); });
	album.Picture("orange-12x12.png", {0, -.8}, [](Pen &pen) { DrawOrange(pen, {}, 1.18); });
	album.Sheet("apple-decay.png", {0, -2}, [](Pen &pen, int frame) { DrawRotten(pen, frame, APPLE, 5, 4.4); });
	album.Sheet("orange-decay.png", {0, -2}, [](Pen &pen, int frame) { DrawRotten(pen, frame, ORANGE, 5, 4.4); });
	album.Sheet("seed-apple-tiles.png", {0, 0}, [](Pen &pen, int frame) { DrawSeed(pen, frame, PIP, 1, .92); });
	album.Sheet(
		"seed-orange.png", {0, 0}, [](Pen &pen, int frame) { DrawSeed(pen, frame, Mix(STRAW, WHITE, .35), 1.2, .92); });
	album.Picture("green-plant-24x24.png", {0, -1}, [](Pen &pen) {
		pen.Figure(
			[&] {
				for(double side : {-1., 1.})
					pen.Blob({{0, -7}, {side * 5, -2}, {side * 10, -3}, {side * 6, -8}})
						.Fill(side < 0 ? LEAF_LIGHT : LEAF, .8);
			},
			INK_LEAF, .5);
		DrawBud(pen, {0, 1}, 6.4, .5);
	});
}

// The order of the two calls is free, since each begins with its own Into().
void PaintFamily(Album &album)
{
	PaintPlants(album);
	PaintFruit(album);
}
