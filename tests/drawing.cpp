/*
 * Draws small coloured pictures off screen and compares single pixels with colours worked out by
 * hand. The window and the renderer are opened once and shared by the tests, while each test gets
 * a viewport, a layer and a picture of its own. A test fills the layer through Add or with props
 * made by hand, calls Frame to render and grab the result, and then asks At for colours. A change
 * to a prop shows in those colours only after the next Frame. Expected values are often several
 * colours in one string, in the order of the points.
 */
#include "harness.h"

#include "platform/blocks.h"
#include "platform/graphics.h"
#include "platform/pen.h"
#include "platform/render.h"
#include "platform/shader.h"
#include "platform/text.h"
#include "platform/window.h"

#include <fmt/core.h>

#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <set>

// Draws layers into a hidden window of 640 by 360, where (0, 0) is in the middle.
struct Drawing : testing::Test
{
	static void SetUpTestSuite()
	{
		// The 0 keeps a driver that the environment already names. This has to come before
		// Window::Open, since SDL reads the variable when its video starts.
		setenv("SDL_VIDEODRIVER", "offscreen", 0);
		ASSERT_TRUE(Window::Open("test", {640, 360}));
		ASSERT_TRUE(Render::Start());
	}
	static void TearDownTestSuite()
	{
		// The reverse of the start: the renderer goes while its window still exists.
		Render::Stop();
		Window::Close();
	}

	// Declared before the layer, which is built with it and follows later changes of its size.
	Viewport viewport;
	Layer layer{viewport, Order::lower};
	Image picture;

	// The layer shares the prop, so a test can go on changing it through the returned reference.
	// The location is the middle of the picture: 10 wide at x = 20 covers 15 to 25.
	PropRef Add(Colour colour, Vec size, Vec at = {})
	{
		PropRef prop = std::make_shared<Prop>();
		prop->deck = PictureDeck(std::make_shared<Texture>(Image(int(size.x), int(size.y), colour)));
		prop->location = at;
		layer.Insert(prop);
		return prop;
	}

	void Frame(const std::vector<const Layer *> &layers)
	{
		// Has to be asked for before the frame ends. When End returns, the picture is filled, so
		// At reads the frame just drawn.
		Render::GrabNext([&](const Image &image) { picture = image; });
		Render::Begin(640, 360);
		for(const Layer *each : layers)
			Render::Draw(*each);
		Render::End();
	}
	void Frame() { Frame({&layer}); }

	// The colour at a point as three digits for red, green and blue, from "000" to "999".
	std::string At(Vec point) const
	{
		// Rows of the picture run downwards but y runs upwards: (0, 0) is column 320, row 179, and
		// y = -0.5 falls into row 180. Without floor, the cast would round negative points towards
		// the middle.
		const Colour c = picture.At(int(320 + std::floor(point.x)), int(179 - std::floor(point.y)));
		// Nine steps forgive small rounding errors in the colours: .75 gives 6.75 and so 7.
		std::string digits;
		for(double channel : {c.r, c.g, c.b})
			digits += char('0' + std::lround(channel * 9));
		return digits;
	}
};

TEST_F(Drawing, ColoursCoverAddAndMultiply)
{
	// In this order a lower priority stands in front, so 9 puts the big orange picture behind the
	// others.
	Add({1, .5, 0, 1}, {600, 300})->priority = 9;
	// Colours have their alpha multiplied in already: .5 plus half of (1, .5, 0) is (1, .75, .5),
	// hence 975.
	Add({.5, .5, .5, .5}, {10, 10}, {0, 0});
	// The prop's colour multiplies the picture's. With alpha 0 it covers nothing, so the blue is
	// merely added: (1, .5, .5).
	Add({1, 1, 1, 1}, {10, 10}, {20, 0})->colour = {0, 0, .5, 0};
	const PropRef shadow = Add({.5, .5, .5, 1}, {10, 10}, {40, 0});
	shadow->blend = Blend::multiply;
	// Twice .3 is .6, which rounds to 5. Blue would be -.3 and ends as 0.
	Add({.3, .3, .3, 1}, {10, 10}, {60, 0})->colour = {2, 2, -1, 1};
	Frame();
	EXPECT_EQ(At({-20, 0}), "950");
	EXPECT_EQ(At({0, 0}), "975") << "half transparent white";
	EXPECT_EQ(At({20, 0}), "955") << "added light";
	EXPECT_EQ(At({40, 0}), "520") << "shadow";
	EXPECT_EQ(At({60, 0}), "550") << "brightened, and less than nothing is nothing";
}

TEST_F(Drawing, WhoStandsInFront)
{
	const PropRef red = Add({1, 0, 0, 1}, {20, 20}), green = Add({0, 1, 0, 1}, {20, 20}),
				  blue = Add({0, 0, 1, 1}, {20, 20});
	red->priority = 1;
	green->priority = 2.5;
	blue->priority = -1;
	struct
	{
		Order order;
		const char *seen;
		PropRef picked;
	} const cases[] = {{Order::lower, "009", blue}, {Order::higher, "090", green}, {Order::later, "009", blue}};
	// Pick has to find the same prop that the eye sees, so both are checked in each order.
	// Order::later ignores the priorities: blue wins because it was added last.
	for(const auto &each : cases)
	{
		layer.order = each.order;
		Frame();
		EXPECT_EQ(At({0, 0}), each.seen) << int(each.order);
		EXPECT_EQ(layer.Pick({0, 0}), each.picked) << int(each.order);
	}
	layer.order = Order::higher;
	red->priority = 2.5;
	EXPECT_EQ(layer.Pick({0, 0}), green) << "of two alike the later one";
	green->visible = false;
	// Frame 0 is no picture at all; the cells of a deck count from 1.
	blue->frame = 0;
	EXPECT_EQ(layer.Pick({0, 0}), red) << "neither the hidden nor the empty";
}

// Draws a cell of a sheet rotated, mirrored, clipped and through a camera.
TEST_F(Drawing, CellsAreTurnedMirroredAndCut)
{
	Image sheet(20, 10, {1, 0, 0, 1});
	// Paints only the right cell. The comparisons choose the channel, 0 for red and 1 for green:
	// in the upper five rows green gets 255 and red 0, in the lower five it is the other way
	// round.
	for(int y = 0; y < 10; ++y)
		for(int x = 10; x < 20; ++x)
			sheet.pixels[(y * 20 + x) * 4 + (y < 5)] = 255, sheet.pixels[(y * 20 + x) * 4 + (y >= 5)] = 0;
	const PropRef prop = std::make_shared<Prop>();
	prop->deck = CellDeck(std::make_shared<Texture>(sheet), {.size = {10, 10}});
	ASSERT_EQ(prop->deck->frames.size(), 2u);
	prop->frame = 2; // green above, red below
	layer.Insert(prop);
	Frame();
	EXPECT_EQ(At({0, 3}) + At({0, -3}), "090900");
	prop->rotation = 90;
	Frame();
	EXPECT_EQ(At({-3, 0}) + At({3, 0}), "090900") << "counter-clockwise";
	prop->rotation = 0;
	prop->scale = {1, -1};
	// The clip is measured in the prop's own space, before the mirroring. So the red strip from -1
	// to 0 appears above the middle, and the green from 0 to 5 below it.
	prop->clip = Rect{-5, -1, 0, 5}; // the left half, down to a little of the red part
	Frame();
	EXPECT_EQ(At({-3, -3}) + At({-3, .5}) + At({-3, 3}) + At({3, -3}), "090900000000");

	prop->scale = {1, 1};
	prop->clip.reset();
	layer.camera = std::make_shared<Prop>();
	layer.camera->location = {100, 0};
	layer.camera->scale = {.5, .5}; // shows everything twice as large
	// The layer follows half of the camera's way in x: 100 * .5 = 50 to the left, doubled by the
	// zoom to 100. In the window that is 320 - 100 = 220. Row 170 is 10 above the middle, which is
	// 5 in the layer.
	layer.parallax = {.5, 1};
	Frame();
	EXPECT_EQ(At({-100, 7}) + At({-100, -7}), "090900");
	EXPECT_NEAR(layer.ToWindow({0, 0}).x, 220, 1e-9);
	EXPECT_NEAR(layer.FromWindow({220, 170}).y, 5, 1e-9);
}

TEST_F(Drawing, WaterRunsRoundWhatStandsInIt)
{
	Add({1, 1, 1, 1}, {20, 20})->water = Waterline{0, 10};
	Frame();
	// In the middle, -2 is still dry, -4 is dimmed to a third and -9.5 has vanished.
	EXPECT_EQ(At({0, 5}) + At({0, -2}) + At({0, -4}) + At({0, -9.5}), "999999333000");
	EXPECT_EQ(At({9.5, -2}), "333") << "the surface is a bow, lowest in front";
}

TEST_F(Drawing, TilesLieInTheirCellsAndAmongTheSprites)
{
	Image tiles(2, 1, {1, 0, 0, 1});
	tiles.pixels[4] = 0, tiles.pixels[5] = 255;
	const PropRef ground = std::make_shared<Prop>();
	// The place is measured from the middle of a cell. The tile of cell (1, 1), whose middle is
	// (5, 5), covers y from 0 to 20 and so reaches over the cell above.
	ground->deck = CellDeck(std::make_shared<Texture>(tiles), {.size = {1, 1}, .place = Rect{-5, -5, 5, 15}});
	// A cell is a single pixel here; smoothing would mix red and green when it is enlarged.
	ground->deck->texture->smooth = false;
	ground->grid = std::make_shared<Grid>(3, 2, Vec(10, 10));
	ground->grid->Set(1, 1, 1);
	// Column 3, row 2: its middle is (25, 15). The next call names a column that a grid of three
	// doesn't have.
	ground->grid->Set(3, 2, 2);
	ground->grid->Set(4, 1, 1);
	layer.Insert(ground);
	Frame();
	EXPECT_EQ(At({5, 5}) + At({5, 15}) + At({15, 5}) + At({25, 5}) + At({25, 15}) + At({25, 25}), "900900000000090090");

	// A sprite between the two rows.
	ground->grid->row_priorities = {1, 3};
	// Row 1 with priority 1 stands before this sprite, row 2 with 3 behind it.
	Add({0, 0, 1, 1}, {100, 100})->priority = 2;
	Frame();
	EXPECT_EQ(At({5, 5}) + At({25, 15}), "900009");
	// The grid's own priority moves its rows as well, so row 2 now comes before the sprite.
	ground->priority = -2;
	Frame();
	EXPECT_EQ(At({25, 15}), "090");

	// The cells end at -185 and the window at -180, but the upper tile reaches up to -175. Judging
	// by the cells alone would leave it out.
	ground->location = {0, -205}; // below the window, but the upper tile reaches into it
	ground->grid->row_priorities.clear();
	Frame();
	EXPECT_EQ(At({25, -178}), "090");
	ground->location = {};

	// Three columns of 10 repeat every 30, so -295 and 305 both show what is at 5.
	ground->grid->endless = true;
	Frame();
	EXPECT_EQ(At({-295, 5}) + At({305, 5}), "900900");
}

TEST_F(Drawing, CodeDrawsInItsOwnSpaceOnlyWhenSeen)
{
	const PropRef prop = std::make_shared<Prop>();
	int calls = 0;
	prop->bounds = {-10, -10, 10, 10};
	prop->scale = {2, 2};
	prop->colour = {1, 1, 0, 1};
	// The pen works in the prop's units, which the scale doubles, and its colour is multiplied by
	// the prop's: cyan times yellow is green. The point (10, 12) is (5, 6) for the pen, above the
	// notch at (5, 2).
	prop->draw = [&](Pen &pen) {
		++calls;
		pen.Box({-10, 0, 0, 10});
		pen.colour = {0, 1, 1, 1};
		pen.Fan({{0, 0}, {10, 0}, {10, 10}, {5, 2}, {0, 10}}); // with a notch in its upper edge
	};
	layer.Insert(prop);
	Frame();
	EXPECT_EQ(At({-15, 5}) + At({17, 10}) + At({10, 12}) + At({-5, -5}), "990090000000");
	prop->location = {400, 0};
	Frame();
	// The bounds now reach from 380 to 420, beyond the window's edge at 320, so the second frame
	// must not run the code.
	EXPECT_EQ(calls, 1);

	// The edge of a slanting line has pixels of several shades.
	prop->location = {};
	prop->draw = [](Pen &pen) { pen.Line({-8, -8}, {8, -3}); };
	Frame();
	std::set<std::string> shades;
	for(int x = -14; x < 14; ++x)
		shades.insert(At({double(x), -11}));
	// A hard edge would give only two shades.
	EXPECT_GT(shades.size(), 3u);
}

TEST_F(Drawing, BufferIsDrawnAndShownUpright)
{
	Render::Buffer buffer(40, 20);
	Layer inside(buffer.viewport, Order::higher);
	// Covers y from 6 to 10, the top four rows of the buffer. Add puts it into the window's layer
	// too, so below it is the point at -8 that would betray a buffer shown upside down.
	const PropRef red = Add({1, 0, 0, 1}, {10, 4}, {0, 8});
	inside.Insert(red);
	buffer.Draw({&inside});
	EXPECT_EQ(buffer.Read().At(20, 1).r, 1);
	EXPECT_EQ(buffer.Read().At(20, 18).a, 0) << "clear elsewhere";

	const PropRef shown = std::make_shared<Prop>();
	shown->deck = buffer.Picture();
	layer.Insert(shown);
	Frame();
	EXPECT_EQ(At({0, 8}) + At({0, -8}), "900000");
}

TEST_F(Drawing, OwnShaderOrTheStandardOne)
{
	const PropRef prop = Add({1, 0, 0, 1}, {20, 20});
	prop->shader = std::make_shared<Shader>();
	prop->shader->vertex =
		"in vec2 position; in vec2 uv; out vec2 at; void main() { gl_Position = vec4(position, 0, 1); at = uv; }";
	prop->shader->fragment =
		"in vec2 at; uniform sampler2D sampler; uniform float part; uniform vec4 more; out vec4 result;"
		"void main() { result = texture(sampler, at) * part + more; }";
	// Half of red plus the second uniform gives (.5, 0, 1), and alpha .5 + .5 = 1.
	prop->shader->numbers["part"] = .5f;
	prop->shader->colours["more"] = {0, 0, 1, .5};
	Frame();
	EXPECT_EQ(At({0, 0}), "509");
	prop->shader = std::make_shared<Shader>();
	// This doesn't compile, so the prop is drawn with the standard shader.
	prop->shader->fragment = "nonsense";
	Frame();
	EXPECT_EQ(At({0, 0}), "900");
}

// Compressed pictures look the same whether the graphics card reads the blocks or gets them unpacked part by part.
TEST_F(Drawing, PackedPicturesLookTheSameEverywhere)
{
	// The process number keeps tests that run at the same time from sharing a file.
	const std::string file = (std::filesystem::temp_directory_path() / fmt::format("packed-{}", getpid())).string();
	Image painted(256, 128); // 64 by 32 units, in cells of 16 with a colour each; SaveBlocks expects blue first
	for(int y = 0; y < painted.height; ++y)
		for(int x = 0; x < painted.width; ++x)
		{
			std::uint8_t *pixel = &painted.pixels[(y * 256 + x) * 4];
			pixel[0] = std::uint8_t(x / 64 * 85);
			pixel[1] = std::uint8_t(y / 64 * 170);
			pixel[3] = 255;
		}
	SaveBlocks(file + ".bc7", painted.pixels.data(), 256 * 4, {.width = 256, .height = 128, .levels = 4});
	for(const bool reads_blocks : {false, true})
		for(const double zoom : {4., 1., .5})
		{
			Graphics::reads_blocks = reads_blocks;
			layer.Clear();
			// Only the .bc7 file exists; asking for the .png has to find it. Its 256 by 128 pixels
			// count as 64 by 32 units.
			const TextureRef texture = LoadTexture(file + ".png");
			ASSERT_EQ(Vec(texture->width, texture->height), Vec(64, 32));
			const PropRef prop = std::make_shared<Prop>();
			prop->deck = CellDeck(texture, {.size = {16, 16}});
			prop->scale = {zoom, zoom};
			// Third cell of the second row: blue 2 * 85 = 170 and green 170, hence 066. Each
			// neighbour differs in one of the two.
			prop->frame = 7;
			layer.Insert(prop);
			Frame();
			EXPECT_EQ(At({0, 0}) + At({-8 * zoom + 1, 8 * zoom - 1}), "066066") << reads_blocks << " at " << zoom;
			// The outermost pixels on each side, where smoothing would first let a neighbour's
			// colour in.
			for(const double rim : {-8 * zoom, 8 * zoom - 1})
				EXPECT_EQ(At({rim, 0}) + At({0, rim}), "066066") << "nothing of the neighbours at " << zoom;
		}
	// Shared by the whole program, so the other tests need it back.
	Graphics::reads_blocks = false;
	std::filesystem::remove(file + ".bc7");
}

// Neither a window without size nor a place that is NaN stops the game.
TEST_F(Drawing, ImpossiblePlacesDrawNothing)
{
	const PropRef band = Add({1, 0, 0, 1}, {20, 20});
	band->grid = std::make_shared<Grid>(2, 1, Vec(10, 10));
	band->grid->Fill(1);
	band->grid->endless = true;
	const PropRef lost = Add({0, 1, 0, 1}, {20, 20}, {std::nan(""), 0});
	layer.camera = std::make_shared<Prop>();
	// A large camera scale shrinks everything, so 1e30 would ask for countless tiles of the
	// endless band. The 1 comes last to show that the earlier frames left no damage.
	for(const double scale : {0., std::nan(""), 1e-30, 1e30, 1.})
	{
		layer.camera->scale = {scale, scale};
		Frame();
	}
	EXPECT_EQ(At({-300, 5}), "900") << "in the end all is as it was";
	viewport.width = viewport.height = 0;
	Frame();
	EXPECT_EQ(At({0, 5}), "000");
}
