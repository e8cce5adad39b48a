// Granny's comic book: its pages, what moves over them, and the gallery. Also the face in the dark that ends the story.

#include "comic/comic.h"
#include "../album.h"
#include "../panel.h"

#include <algorithm>

namespace {
	// A page, small: its panels in two rows.
	void PaintThumb(Pen &pen, const Page &page)
	{
		constexpr double SMALL = .232, WIDE = 160;
		pen.Rect({0, -80}, {WIDE, 0}, 2).Flat(PAPER);
		// The page hangs down from y 0. A panel is 154 * .232 = 35.7 high, so the upper row spans
		// -38.4 to -2.7 and the lower one -76.6 to -40.9.
		double x = 4, y = -38.4;
		for(const auto &[wide, scene, small] : page.panels)
		{
			// A panel that would cross the right margin begins the lower row. Two panels 300 wide
			// take 69.6 each and fit; a third goes below. There is no third row: another overflow
			// would start the lower one over again, so a page has to fit into two.
			if(x + wide * SMALL > WIDE - 2)
			{
				x = 4;
				y = -76.6;
			}
			// Scenes paint beyond their panel, as Ground does by 5, so they are clipped. Cairo's
			// clips can only shrink: without the restore, the next panel would be cut by this
			// one's frame. The new path keeps leftovers out of the clip.
			cairo_save(pen.cairo);
			cairo_new_path(pen.cairo);
			cairo_rectangle(pen.cairo, x, y, wide * SMALL, HIGH * SMALL);
			cairo_clip(pen.cairo);
			pen.At({x, y}, 0, {SMALL, SMALL}, [&] { Panel{pen, wide}.Paint(small ? small : scene); });
			cairo_restore(pen.cairo);
			x += wide * SMALL + 1.6;
		}
	}

	// The face of the teaser fills the dark.
	void DrawDarkFace(Pen &pen, int flicker)
	{
		pen.Rect({-165, -95}, {165, 95}, 0).Flat(Mix(NIGHT, INK, .6));
		// Glow and veil work together: as flicker % 3 goes from 0 to 2, the glow rises from .34 to
		// .48 and the veil over the cube thins from .42 to .26.
		pen.Glow({0, 0}, 190, 120, Fade(BLUE, .34 + flicker % 3 * .07));
		pen.At({0, -62}, 0, {3.2, 3.2}, [&] { DrawCube(pen); });
		pen.Rect({-165, -95}, {165, 95}, 0).Flat(Fade(Mix(NIGHT, INK, .7), .42 - flicker % 3 * .08));
		// The pale lines are 15 apart and shift by up to 6 with the flicker, so they seem to crawl
		// over the screen.
		for(int line = 0; line < 12; line++)
			pen.Rect({-165, -88. + line * 15 + flicker * 2 % 7}, {165, -86.4 + line * 15 + flicker * 2 % 7}, 0)
				.Flat(Fade(GLASS, .07 + (line + flicker) % 4 * .03));
		pen.Glow({0, 0}, 320, 200, Fade(INK, 0));
	}
}

// The pages: a thumbnail, the panels, and what moves on them.
static void PaintPages(Album &album)
{
	std::vector<Page> pages = ValleyPages();
	for(const auto &more : {TownPages(), MintPages(), GrannyPages()})
		pages.insert(pages.end(), more.begin(), more.end());

	for(const Page &page : pages)
	{
		album.Into("comic/thumbs");
		// The painters capture copies of the page, its scenes and widths, so they don't depend on
		// the local list of pages.
		album.Flat("thumbs/" + page.key + ".png", [page](Pen &pen, Point) { PaintThumb(pen, page); });
		album.Into("comic/" + page.key);
		for(size_t i = 0; i < page.panels.size(); i++)
			album.Layer(page.key + "/panel" + std::to_string(i + 1) + ".png",
				[wide = page.panels[i].wide, scene = page.panels[i].scene](Pen &pen) {
					Panel{pen, wide}.Paint(scene);
				},
				{page.panels[i].wide, HIGH});
		album.Into("comic/" + page.key + "-effects");
		for(const Page::Over &over : page.over)
		{
			// Over::panel counts from 1, like the file names. A 0 would wrap to a huge index. The
			// overlay gets the size of its panel, so both share one lower left corner.
			const double wide = page.panels[size_t(over.panel - 1)].wide;
			album.Layer(page.key + '/' + over.name + ".png",
				[wide, scene = over.scene](Pen &pen) {
					Panel{pen, wide}.PaintOver(scene);
				},
				{wide, HIGH});
		}
	}
	album.Into("comics");
	album.Picture("comic-back.png", {0, 0}, [](Pen &pen) {
		pen.Rect({-322, -202}, {322, 211}, 0).Flat(Inked(TIMBER, .7));
		// A board is 45 high and the next begins 46 further up, so the dark ground shows as a gap
		// of 1. The last one ends at 211, the upper edge. Four shades take turns.
		for(int board = 0; board < 9; board++)
		{
			const Color wood = Mix(Lit(TIMBER, .1), Dim(TIMBER, .1), board * 5 % 4 / 3.);
			pen.Rect({-322, -202. + board * 46}, {322, -157. + board * 46}, 1.4).Flat(wood);
		}
		pen.At({10.7, 5.3}, 0, {.567, .567}, [&] {
			// The shadow is the sheet of paper itself, moved 6 to the right and 6 down.
			pen.Rect({-306, -174}, {314, 164}, 2)
				.Flat(Fade(SHADOW, .6))
				.Rect({-312, -168}, {312, 170}, 2)
				.Flat(PAPER)
				.Inside([&] {
					for(int spot = 0; spot < 24; spot++)
						pen.Cloud(Scatter(spot, {-300, -160}, {300, 160}), 40, 16, 8).Flat(Fade(STRAW, .05));
				});
		});
	});

	// Layer 0, the sky, becomes "bg1"; the others become "px1" to "px3".
	for(int layer = 0; layer < 4; layer++)
		album.Picture("sheeple-matrix/panel5-" + std::string(layer ? "px" + std::to_string(layer) : "bg1") + ".png",
			{-ROLLS / 2, -75}, [layer](Pen &pen) { RollingView(pen, layer); });

	album.Into("comic/interesting-discovery-effects");
	album.Sheet("interesting-discovery/boy-glow.png", {-64, -77}, [](Pen &pen, int frame) {
		// The light is fully grown in frame 12; after that just the pulse, between .6 and 1, and
		// the rays keep it moving.
		const double grown = std::min(1., frame / 12.), pulse = .8 + .2 * std::sin(frame * .9);
		pen.Glow({62, 44}, 62 * grown, 70 * grown, Fade(Lit(YELLOW, .3), .75 * pulse));
		for(int ray = 0; ray < 9; ray++)
		{
			// Nine rays from x 14 to 110 lie evenly about the middle of the glow at 62. At full
			// growth they are 22 to 38 high.
			const double x = 14 + ray * 12, high = grown * (22 + (ray * 7 + frame * 3) % 17);
			pen.Limb({{x, 14}, {x + std::sin(frame * .6 + ray) * 3, 14 + high}}, {5, .8})
				.Flat(Fade(Lit(YELLOW, .5), .55));
		}
	});
}

// The gallery: a time line with a place for each page.
static void PaintGallery(Album &album)
{
	album.Into("third");
	album.Picture("question-mark.png", {0, 0}, [](Pen &pen) {
		pen.Figure([&] { pen.Rect({-48, -28}, {48, 28}, 2).Fill(PAPER, 2); }, INK_WALL, .8);
		Letter(pen, '?', {-12, -20}, 40, 7).Flat(Mix(TIMBER, PAPER, .3));
	});
	// Caps and middle pieces share this rail, so its strips meet at the same heights when the
	// pictures are set side by side.
	const auto rail = [](Pen &pen, double from, double to) {
		pen.Rect({from, -3}, {to, 3}, .01)
			.Flat(INK)
			.Rect({from, -2}, {to, 2}, .01)
			.Flat(Lit(TIMBER, .2))
			.Rect({from, .6}, {to, 1.4}, .01)
			.Flat(Lit(TIMBER, .6));
	};
	for(const bool right : {false, true})
		album.Picture(right ? "right-cap.png" : "left-cap.png", {0, 0}, [=](Pen &pen) {
			// The rail points inwards: to the left from the right cap, to the right from the left
			// one.
			rail(pen, right ? -7 : -1, right ? 1 : 7);
			pen.Figure([&] { pen.Oval({right ? 0. : -.4, 0}, 4.4, 6.6).Fill(STRAW, 1.4).Shine(.9, .5); }, INK, .8);
		});
	// Kind 1 is the bare rail, 2 carries an orange, 3 a pair of leaves mirrored by side.
	for(int kind = 1; kind <= 3; kind++)
		album.Picture("middle-" + std::to_string(kind) + ".png", {0, 0}, [=](Pen &pen) {
			rail(pen, -16, 16);
			if(kind == 2)
				pen.Figure([&] { pen.Oval({0, 0}, 4, 4).Fill(ORANGE, 1); }, INK, .7);
			if(kind == 3)
				for(double side : {-1., 1.})
					pen.Figure(
						[&] {
							pen.Blob({{0, 2}, {side * 4, 7}, {side * 8, 6}, {side * 4, 2}})
								.Fill(side < 0 ? LEAF_LIGHT : LEAF, .7);
						},
						INK_LEAF, .6);
		});
	album.Picture("divider-big.png", {0, 0}, [](Pen &pen) {
		pen.Figure([&] { pen.Limb({{0, -15}, {0, 15}}, {3.4}).Fill(TILE_RED, .9); }, INK, .7);
	});
}

// The teaser.
static void PaintTeaser(Album &album)
{
	album.Into("cutframes-all");
	// The sixth picture repeats the third.
	for(int flicker = 1; flicker <= 6; flicker++)
		album.Picture("square-boss-cutframe-" + std::to_string(flicker) + ".png", {0, 0},
			[=](Pen &pen) { DrawDarkFace(pen, flicker == 6 ? 3 : flicker); });
	for(int step = 1; step <= 6; step++)
		album.Flat("square-boss-haha-" + std::to_string(step) + ".png", [](Pen &pen, Point size) {
			// The bar fits itself to whatever size it is given; the step goes into the name alone.
			const Point middle{size.x / 2, -size.y / 2}, half{size.x / 2 - .8, size.y / 2 - .6};
			pen.Rect(middle - half, middle + half, std::min(4., half.y)).Flat(Mix(GLASS, WHITE, .35));
			// The inner field is 6 lower than the picture, so at a height of 8 just 2 would be
			// left. Such low bars stay plain.
			if(size.y > 8)
			{
				pen.Rect(middle - half + Point{3, 2.4}, middle + half - Point{3, 2.4}, 2)
					.Flat(Mix(BLUE, INK, .6))
					.Inside([&] {
						// The rows of teeth are shifted by 4 against each other. Their tips end at
						// 46 and 56 percent of the height, which leaves a dark gap between them.
						for(double x = 0; x < size.x; x += 9)
							pen.Shape({{x, -1}, {x + 9, -1}, {x + 4.5, -size.y * .46}}, .4)
								.Flat(WHITE)
								.Shape({{x + 4, -size.y + 1}, {x + 13, -size.y + 1}, {x + 8.5, -size.y * .56}}, .4)
								.Flat(WHITE);
					});
			}
		});
	for(const bool right : {false, true})
		album.Flat(right ? "eye-right.png" : "eye-left.png", [right](Pen &pen, Point) {
			// The right eye is the left one mirrored within a width of 52: x becomes 52 - x,
			// highlight included.
			pen.At({right ? 52. : 0, 0}, 0, {right ? -1. : 1, 1}, [&] {
				pen.Glow({26, -15}, 26, 14, Fade(GLASS, .6));
				pen.Shape({{3, -3}, {49, -12}, {47, -26}, {8, -25}}, 4).Flat(Mix(GLASS, WHITE, .35)).Inside([&] {
					pen.Rect({22, -24}, {37, -9}, 3)
						.Flat(Mix(BLUE, INK, .4))
						.Rect({26.4, -20.6}, {33.4, -13}, 1.4)
						.Flat(INK)
						.Rect({24, -13.6}, {28, -10.4}, .8)
						.Flat(WHITE);
				});
			});
		});
}

void PaintFamily(Album &album)
{
	PaintPages(album);
	PaintGallery(album);
	PaintTeaser(album);
}
