#include "platform/render.h"

#include "platform/graphics.h"
#include "platform/pen.h"
#include "platform/shader.h"
#include "platform/text.h"

#include <epoxy/gl.h>
#include <fmt/core.h>

#include <algorithm>
#include <bit>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <limits>

namespace {
	// Textures that one draw call can use.
	constexpr int SLOTS = 8;

	struct Vertex
	{
		float x, y, u, v;
		float r, g, b, a;
		float slot;
	};

	// What one draw call draws.
	struct Batch
	{
		int first = 0, quads = 0;
		Blend blend = Blend::normal;
		Shader *shader = nullptr;
		Viewport area;
		std::array<TextureRef, SLOTS> textures;
		int used = 0;
	};

	// A prop, or a single tile of a grid, that is going to be drawn.
	struct Item
	{
		const Prop *prop;
		const Frame *frame; // none: a text, a grid, or drawn by code
		Transform space;    // to the viewport, whose edges are at -1 and 1
		bool mirrored;
		float seen = 1; // opacity
	};

	std::vector<Vertex> vertices;
	std::vector<Batch> batches;
	std::vector<Item> items;
	std::vector<std::uint64_t> sorted; // drawing order in the upper half, index of the item in the lower
	int frame_width = 0, frame_height = 0;
	std::vector<std::function<void(const Image &)>> grabs;
	std::chrono::steady_clock::time_point begun;

	unsigned vertex_array = 0, vertex_buffer = 0, index_buffer = 0;
	std::array<unsigned, SLOTS + 1> standard{}; // shaders, by the number of their textures
	int indexed_quads = 0;

	constexpr const char *VERSION = "#version 330 core\n";
	constexpr const char *STANDARD_VERTEX = R"(
		in vec2 position;
		in vec2 uv;
		in vec4 color;
		in float slot;
		out vec2 at;
		out vec4 tint;
		flat out int texel;
		void main()
		{
			gl_Position = vec4(position, 0.0, 1.0);
			at = uv;
			tint = color;
			texel = int(slot);
		})";
	// Has no more textures than necessary: software renderers look at each one for every pixel. The -0.5 makes pictures
	// a little sharper than usual, which looks calm from afar and crisp from near.
	std::string StandardFragment(int textures)
	{
		std::string text = "in vec2 at; in vec4 tint; flat in int texel; out vec4 result;\n";
		for(int i = 0; i < textures; ++i)
			text += fmt::format("uniform sampler2D sampler{};\n", i);
		text += "void main() { vec4 picture = vec4(1.0);\n";
		for(int i = 0; i < textures; ++i)
			text += fmt::format("if(texel == {0}) picture = texture(sampler{0}, at, -0.5);\n", i);
		return text + "result = picture * tint; }";
	}

	// Returns 0 if the graphics card refuses the shader.
	unsigned Program(const std::string &vertex, const std::string &fragment)
	{
		const unsigned program = glCreateProgram();
		char why[500] = "";
		for(const auto &[kind, text] : {std::pair{GL_VERTEX_SHADER, &vertex}, std::pair{GL_FRAGMENT_SHADER, &fragment}})
		{
			const unsigned stage = glCreateShader(kind);
			const char *parts[] = {VERSION, text->c_str()};
			glShaderSource(stage, 2, parts, nullptr);
			glCompileShader(stage);
			if(!*why)
				glGetShaderInfoLog(stage, sizeof why, nullptr, why);
			glAttachShader(program, stage);
			glDeleteShader(stage);
		}
		int number = 0;
		for(const char *name : {"position", "uv", "color", "slot"})
			glBindAttribLocation(program, ++number, name);
		glLinkProgram(program);
		int good = 0;
		glGetProgramiv(program, GL_LINK_STATUS, &good);
		if(good)
			return program;
		if(!*why)
			glGetProgramInfoLog(program, sizeof why, nullptr, why);
		std::printf("A shader can't be used: %s\n", why);
		glDeleteProgram(program);
		return 0;
	}

	// Cuts a quad down to a rectangle in its own space. False: nothing is left.
	bool Cut(Rect &place, std::array<Vec, 4> &corners, const Rect &clip)
	{
		const Rect whole = place;
		place = {std::max(whole.left, clip.left), std::max(whole.bottom, clip.bottom),
			std::min(whole.right, clip.right), std::min(whole.top, clip.top)};
		if(place.Empty())
			return false;
		const std::array<Vec, 4> old = corners;
		const auto at = [&](double x, double y) {
			const double across = (x - whole.left) / whole.Width(), down = (whole.top - y) / whole.Height();
			return old[0] + (old[1] - old[0]) * across + (old[3] - old[0]) * down;
		};
		corners = {at(place.left, place.top), at(place.right, place.top), at(place.right, place.bottom),
			at(place.left, place.bottom)};
		return true;
	}

	// Cuts a quad down to a part of its texture. False: nothing is left.
	bool Trim(Rect &place, std::array<Vec, 4> &corners, const Rect &part)
	{
		const Vec start = corners[0], size = corners[2] - start;
		const double wide = place.Width() / size.x, high = place.Height() / size.y;
		return Cut(place, corners,
			{place.left + (part.left - start.x) * wide, place.top - (part.bottom - start.y) * high,
				place.left + (part.right - start.x) * wide, place.top - (part.top - start.y) * high});
	}

	// How far the pictures of a deck stick out from the middle of their cell.
	Rect Reach(const Deck &deck)
	{
		Rect all;
		for(const Frame &frame : deck.frames)
			all = {std::min(all.left, frame.place.left), std::min(all.bottom, frame.place.bottom),
				std::max(all.right, frame.place.right), std::max(all.top, frame.place.top)};
		return all;
	}

	// Calls each(tile, middle of its cell, row) for the tiles in view, from back to front.
	template<class Each> void ForTiles(const Grid &grid, const Deck &deck, const Transform &space, Each each)
	{
		const Rect view = space.Inverse().Around({-1, -1, 1, 1}), reach = Reach(deck);
		const Vec cell = grid.cell;
		const auto number = [](double place, double size) {
			return int(std::floor(std::max(-1e4, std::min(1e4, place / size)))) + 1; // works for NaN, too
		};
		int left = number(view.left - reach.right - cell.x / 2, cell.x),
			right = number(view.right - reach.left, cell.x) + 1;
		const int bottom = std::max(1, number(view.bottom - reach.top - cell.y / 2, cell.y));
		const int top = std::min(grid.Rows(), number(view.top - reach.bottom, cell.y) + 1);
		if(!grid.endless)
		{
			left = std::max(left, 1);
			right = std::min(right, grid.Columns());
		}
		for(int row = top; row >= bottom; --row)
			for(int column = left; column <= right; ++column)
			{
				const int wrapped =
					grid.endless ? ((column - 1) % grid.Columns() + grid.Columns()) % grid.Columns() + 1 : column;
				if(const Grid::Tile tile = grid.Get(wrapped, row); tile.number)
					each(tile, Vec((column - .5) * cell.x, (row - .5) * cell.y), row);
			}
	}

	// The picture of a tile, and whether it has to be mirrored: some tiles have a separate picture for that.
	std::pair<const Frame *, bool> FrameOf(const Deck &deck, const Grid::Tile &tile)
	{
		if(!tile.flipped)
			return {deck.Find(tile.number), false};
		const auto turned = deck.mirrors.find(tile.number);
		return turned == deck.mirrors.end() ? std::pair{deck.Find(tile.number), true}
											: std::pair{deck.Find(turned->second), false};
	}

	// Turns the props of a layer into vertices.
	class Painter : public Pen
	{
	public:
		explicit Painter(const Layer &layer)
			: layer(layer),
			  area(*layer.viewport),
			  pixels(area.width / 2, area.height / 2)
		{
			view = Transform{{2 / area.units.x, 0}, {0, 2 / area.units.y}, {}} * layer.ToViewport();
		}

		void Draw()
		{
			Gather();
			if(layer.order != Order::later)
				std::sort(sorted.begin(), sorted.end());
			for(const std::uint64_t each : sorted)
				Show(items[std::uint32_t(each)]);
		}

		void Fan(const std::vector<Vec> &points) override
		{
			if(points.size() < 3)
				return;
			Use(nullptr);
			const Colour all = tint * colour;
			std::vector<Vec> seen;
			for(const Vec point : points)
				seen.push_back(space * point);
			const std::size_t last = seen.size() - 1;
			for(std::size_t i = 1; i < last; i += 2)
			{
				for(const std::size_t corner : {std::size_t(0), i, i + 1, std::min(i + 2, last)})
					Put(seen[corner], {}, all);
				++batches.back().quads;
			}
			Soften(seen, all);
		}

	private:
		// Slanting edges fade out within a pixel, so that no steps are seen.
		void Soften(const std::vector<Vec> &outline, const Colour &inside)
		{
			double area = 0;
			for(std::size_t i = 0; i < outline.size(); ++i)
			{
				const Vec a = outline[i], b = outline[(i + 1) % outline.size()];
				area += a.x * b.y - a.y * b.x;
			}
			for(std::size_t i = 0; i < outline.size(); ++i)
			{
				const Vec a = outline[i], b = outline[(i + 1) % outline.size()], way = (b - a) * pixels;
				if(std::abs(way.x) < .01 || std::abs(way.y) < .01)
					continue;
				const Vec out = Vec(way.y, -way.x) * ((area > 0 ? 1 : -1) / way.Length());
				const Vec rim{out.x / pixels.x, out.y / pixels.y};
				Put(a, {}, inside);
				Put(b, {}, inside);
				Put(b + rim, {}, {0, 0, 0, 0});
				Put(a + rim, {}, {0, 0, 0, 0});
				++batches.back().quads;
			}
		}

		void Gather()
		{
			items.clear();
			sorted.clear();
			const double sign = layer.order == Order::lower ? -1 : 1;
			layer.ForAll([&](const Prop &each) {
				if(!each.visible || !each.WorldVisible() || (each.grid && !each.deck))
					return;
				const Frame *frame = each.deck && !each.grid && !each.draw ? each.deck->Find(each.frame) : nullptr;
				// Tiles can stick out of their grid, so each is checked by itself.
				const Rect bounds = frame ? frame->place : each.grid ? Rect{-1e9, -1e9, 1e9, 1e9} : each.Bounds();
				if(bounds.Empty())
					return;
				const Transform there = view * each.Space();
				if(!each.grid || each.grid->row_priorities.empty())
					Add(sign * each.priority, {&each, frame, there, false}, bounds);
				else
					ForTiles(*each.grid, *each.deck, there, [&](const Grid::Tile &tile, Vec middle, int row) {
						const auto [picture, mirrored] = FrameOf(*each.deck, tile);
						const std::vector<double> &rows = each.grid->row_priorities;
						const double priority = each.priority + (row <= int(rows.size()) ? rows[row - 1] : 0);
						if(picture)
							Add(sign * priority, {&each, picture, Moved(there, middle), mirrored, tile.seen},
								picture->place);
					});
			});
		}

		// Ignores what is out of view.
		void Add(double key, const Item &item, const Rect &bounds)
		{
			const Rect seen = item.space.Around(bounds);
			if(seen.left >= 1 || seen.right <= -1 || seen.bottom >= 1 || seen.top <= -1)
				return;
			// Turns the bits of a number into an integer that sorts in the same order.
			const auto bits = std::bit_cast<std::uint32_t>(float(key));
			const std::uint32_t rank = bits >> 31 ? ~bits : bits | 1u << 31;
			sorted.push_back(std::uint64_t(rank) << 32 | items.size());
			items.push_back(item);
		}

		static Transform Moved(Transform space, Vec to)
		{
			space.origin = space * to;
			return space;
		}

		void Show(const Item &item)
		{
			prop = item.prop;
			space = item.space;
			tint = base * prop->WorldColour();
			faded = item.seen;
			if(tint == Colour{0, 0, 0, 0} && prop->blend == Blend::normal)
				return;
			++Render::costs.sprites;
			if(item.frame)
			{
				foot = item.frame->place.bottom;
				Picture(*item.frame, item.mirrored);
			}
			else if(prop->draw)
			{
				colour = {};
				width = 1;
				prop->draw(*this);
			}
			else if(prop->grid)
				ForTiles(*prop->grid, *prop->deck, item.space, [&](const Grid::Tile &tile, Vec middle, int) {
					space = Moved(item.space, middle);
					const auto [picture, mirrored] = FrameOf(*prop->deck, tile);
					if(picture)
						Picture(*picture, mirrored);
				});
			else if(const auto text = dynamic_cast<const Text *>(prop))
				Write(*text);
		}

		void Picture(const Frame &frame, bool mirrored)
		{
			if(mirrored)
				space.across = space.across * -1;
			Quad(prop->deck->texture, frame.place, frame.corners);
		}

		// Letters are drawn at the size at which they are seen. As long as a text keeps its size, they are aligned to
		// whole pixels.
		void Write(const Text &text)
		{
			const Transform whole = space;
			const double height = text.Height(), size = (whole.up * pixels).Length() * height;
			const bool upright = whole.across.y == 0 && whole.up.x == 0 && whole.across.x > 0 && whole.up.y > 0;
			const bool still = upright && (text.drawn_at == size || text.drawn_at == 0);
			text.drawn_at = size;
			// While it grows, it gets new letters only at some sizes.
			const double made = still ? size : std::exp2(std::ceil(std::log2(std::max(size, 1.)) * 4) / 4);
			const Rect seen = whole.Inverse().Around({-1, -1, 1, 1});
			for(const Text::Line &line : text.Written())
			{
				if(line.foot > seen.top + height || line.foot < seen.bottom - height)
					continue;
				const Vec start = whole * Vec(line.left, line.foot);
				for(const Text::Letter &letter : line.letters)
				{
					if(text.shown && letter.character >= *text.shown)
						continue;
					const Glyph &glyph = letter.font->Draw(letter.glyph, made);
					if(!glyph.page)
						continue;
					const Vec way = whole.Turned(letter.at);
					space.origin = still ? Whole(start + Vec(1, 1)) + Whole(way) - Vec(1, 1) : start + way;
					const Rect place{glyph.place.left * height, glyph.place.bottom * height, glyph.place.right * height,
						glyph.place.top * height};
					Quad(glyph.page, place, Frame(glyph.part, {}).corners);
				}
			}
		}

		// Rounds a distance to whole pixels.
		Vec Whole(Vec way) const
		{
			return {std::round(way.x * pixels.x) / pixels.x, std::round(way.y * pixels.y) / pixels.y};
		}

		void Quad(const TextureRef &texture, Rect place, std::array<Vec, 4> corners)
		{
			if(!texture)
				return;
			const double high = (corners[3] - corners[0]).Length() * texture->height; // for upright frames, as most are
			const double seen = high > 0 ? (space.up * pixels).Length() * place.Height() / high : 1;
			const Texture::Unpacked *elsewhere = texture->Seen(corners, seen, !prop->grid);
			if(elsewhere && corners[1].x > corners[0].x && !Trim(place, corners, elsewhere->painted))
				return;
			if(prop->clip && !Cut(place, corners, *prop->clip))
				return;
			Use(elsewhere ? &elsewhere->texture : &texture);
			if(faded < 1)
				return Fade(place, corners);
			if(prop->water && prop->water->height > place.bottom)
				return Submerge(place, corners, *prop->water);
			const Vec slide(prop->slide, 0);
			Put(space * Vec(place.left, place.top), corners[0] + slide, tint);
			Put(space * Vec(place.right, place.top), corners[1] + slide, tint);
			Put(space * Vec(place.right, place.bottom), corners[2] + slide, tint);
			Put(space * Vec(place.left, place.bottom), corners[3] + slide, tint);
			++batches.back().quads;
		}

		// A faded tile keeps the lower edges of its diamond, so that one sees where it stands. If the grid `opens`, the
		// tile fades only near the places in the layer's `shown`.
		void Fade(const Rect &place, const std::array<Vec, 4> &corners)
		{
			constexpr double STEP = 8, WHOLE = 5, GONE = 14; // size of a piece; whole up to here, gone from there
			const double step_x = place.Width() / std::ceil(place.Width() / STEP),
						 step_y = place.Height() / std::ceil(place.Height() / STEP);
			const auto put = [&](double x, double y) {
				const double above = std::clamp((y - foot - std::abs(x) / 2 - WHOLE) / (GONE - WHOLE), 0., 1.);
				const double seen = 1 - (1 - faded) * above * Opened(space * Vec(x, y));
				PutPart(place, corners, x, y, seen);
			};
			for(double y = place.bottom; y < place.top - step_y / 2; y += step_y)
				for(double x = place.left; x < place.right - step_x / 2; x += step_x)
				{
					put(x, y + step_y);
					put(x + step_x, y + step_y);
					put(x + step_x, y);
					put(x, y);
					++batches.back().quads;
				}
		}

		// How far a tile is opened at a point: 1 right in front of somebody who must be seen, 0 far from everybody.
		double Opened(Vec at) const
		{
			constexpr double WIDE = 34, HIGH = 40, CORE = .5; // size of the opening; this part of it is fully open
			if(!prop->grid || !prop->grid->opens)
				return 1;
			const Vec there = view.Inverse() * at;
			double most = 0;
			for(const Vec person : layer.shown)
			{
				const Vec away = there - person;
				const double far = std::hypot(away.x / WIDE, away.y / HIGH);
				const double way = std::clamp((1 - far) / (1 - CORE), 0., 1.);
				most = std::max(most, way * way * (3 - 2 * way));
			}
			return most;
		}

		// Draws a picture that stands in water. The surface runs round it in a curve, and below it the picture fades
		// out.
		void Submerge(const Rect &place, const std::array<Vec, 4> &corners, const Waterline &line)
		{
			constexpr double BOW = .3, DIM = .34;
			struct Shade
			{
				double above, seen; // opacity from this height above the surface downward
			};
			constexpr Shade shades[]{{1e3, 1}, {.3, 1}, {-.3, DIM}, {-7, 0}};
			const double half = line.half_width;
			const auto put = [&](double x, const Shade &shade) {
				const double surface = line.height - BOW * std::sqrt(std::max(0., half * half - x * x));
				PutPart(place, corners, x, std::clamp(surface + shade.above, place.bottom, place.top), shade.seen);
			};
			double left = place.left;
			for(double edge : {-half, -.9 * half, -.6 * half, 0., .6 * half, .9 * half, half, place.right})
			{
				const double right = std::min(edge, place.right);
				if(right <= left)
					continue;
				for(int i = 0; i < 3; ++i)
				{
					put(left, shades[i]);
					put(right, shades[i]);
					put(right, shades[i + 1]);
					put(left, shades[i + 1]);
					++batches.back().quads;
				}
				left = right;
			}
		}

		// Adds a corner that is inside a picture.
		void PutPart(const Rect &place, const std::array<Vec, 4> &corners, double x, double y, double seen)
		{
			const Vec uv = corners[0] + (corners[1] - corners[0]) * ((x - place.left) / place.Width())
				+ (corners[3] - corners[0]) * ((place.top - y) / place.Height());
			Put(space * Vec(x, y), uv, tint * Colour{seen, seen, seen, seen});
		}

		void Put(Vec at, Vec uv, const Colour &c)
		{
			vertices.push_back({float(at.x), float(at.y), float(uv.x), float(uv.y), float(c.r), float(c.g), float(c.b),
				float(c.a), float(slot)});
		}

		// Continues the last draw call if that can also use this texture (null: plain colour), or begins another one.
		void Use(const TextureRef *texture)
		{
			Shader *shader = nullptr;
			if(texture)
				shader = prop->shader ? prop->shader.get() : prop->deck ? prop->deck->shader.get() : nullptr;
			if(batches.empty() || batches.back().blend != prop->blend || batches.back().shader != shader
				|| !(batches.back().area == area) || (first && !Graphics::reads_blocks))
				Begin(shader);
			first = false;
			slot = -1;
			if(!texture)
				return;
			Batch *batch = &batches.back();
			for(slot = 0; slot < batch->used; ++slot)
				if(batch->textures[slot] == *texture)
					return;
			if(slot == (shader ? 1 : SLOTS))
			{
				Begin(shader);
				batch = &batches.back();
				slot = 0;
			}
			batch->textures[batch->used++] = *texture;
		}

		void Begin(Shader *shader)
		{
			Batch batch;
			batch.first = int(vertices.size()) / 4;
			batch.blend = prop->blend;
			batch.shader = shader;
			batch.area = area;
			batches.push_back(std::move(batch));
		}

		const Layer &layer;
		const Viewport area;
		const Vec pixels; // in one unit of the space from -1 to 1
		const Colour base = layer.base->WorldColour();
		Transform view;

		bool first = true; // slow cards get a separate call for each layer, which needs fewer textures

		// The prop that is being drawn.
		const Prop *prop = nullptr;
		Transform space;
		Colour tint;
		double faded = 1, foot = 0; // of a tile: its opacity, and the lower edge of its picture
		int slot = -1;
	};

	unsigned Standard(int needed)
	{
		// Rounded up, since a slow card takes long to prepare each shader.
		const int textures = int(std::bit_ceil(unsigned(std::max(needed, 1))));
		unsigned &program = standard[textures];
		if(!program)
		{
			program = Program(STANDARD_VERTEX, StandardFragment(textures));
			glUseProgram(program);
			for(int i = 0; i < textures; ++i)
				glUniform1i(glGetUniformLocation(program, fmt::format("sampler{}", i).c_str()), i);
		}
		return program;
	}

	void SetUniforms(const Shader &shader)
	{
		for(const auto &[name, value] : shader.numbers)
			glUniform1f(glGetUniformLocation(shader.program, name.c_str()), value);
		for(const auto &[name, value] : shader.colours)
			glUniform4f(glGetUniformLocation(shader.program, name.c_str()), float(value.r), float(value.g),
				float(value.b), float(value.a));
	}

	// Makes two triangles of each quad: corners 0, 1, 2 and 2, 3, 0.
	void IndexQuads(int count)
	{
		if(count <= indexed_quads)
			return;
		indexed_quads = count * 2;
		std::vector<unsigned> indexes;
		for(int i = 0; i < indexed_quads; ++i)
			for(const int corner : {0, 1, 2, 2, 3, 0})
				indexes.push_back(unsigned(i * 4 + corner));
		glBufferData(
			GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indexes.size() * sizeof indexes[0]), indexes.data(), GL_STATIC_DRAW);
	}

	// Draws everything that has been gathered.
	void Flush(int target_height)
	{
		if(batches.empty())
			return;
		glBindVertexArray(vertex_array);
		glBindBuffer(GL_ARRAY_BUFFER, vertex_buffer);
		glBufferData(
			GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof vertices[0]), vertices.data(), GL_STREAM_DRAW);
		IndexQuads(int(vertices.size()) / 4);
		glEnable(GL_BLEND);
		for(const Batch &batch : batches)
		{
			std::array<unsigned, SLOTS> names{};
			for(int i = 0; i < batch.used; ++i)
				names[i] = batch.textures[i]->Name();
			for(int i = 0; i < batch.used; ++i)
			{
				glActiveTexture(GL_TEXTURE0 + i);
				glBindTexture(GL_TEXTURE_2D, names[i]);
			}
			glActiveTexture(GL_TEXTURE0);

			Shader *own = batch.shader;
			if(own && own->window != Graphics::window)
			{
				own->window = Graphics::window;
				own->program = Program(own->vertex, own->fragment);
			}
			glUseProgram(own && own->program ? own->program : Standard(batch.used));
			if(own && own->program)
				SetUniforms(*own);
			glBlendFunc(batch.blend == Blend::multiply ? GL_DST_COLOR : GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
			const Viewport &area = batch.area;
			glViewport(int(area.left), target_height - int(area.top + area.height), int(area.width), int(area.height));
			glDrawElements(GL_TRIANGLES, batch.quads * 6, GL_UNSIGNED_INT,
				reinterpret_cast<const void *>(std::size_t(batch.first) * 6 * sizeof(unsigned)));
			++Render::costs.calls;
		}
		vertices.clear();
		batches.clear();
	}

	Image ReadPixels(int width, int height)
	{
		Image image(width, height);
		std::vector<std::uint8_t> rows(image.pixels.size());
		glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
		const std::size_t row = std::size_t(width) * 4;
		for(int y = 0; y < height; ++y)
			std::copy_n(&rows[y * row], row, &image.pixels[(height - 1 - y) * row]);
		return image;
	}
}

namespace Render {
	Costs costs;

	bool Start()
	{
		static int windows = 0;
		const std::string card = reinterpret_cast<const char *>(glGetString(GL_RENDERER));
		// Software renderers can read blocks, but twenty times more slowly than plain pixels.
		Graphics::reads_blocks = epoxy_has_gl_extension("GL_ARB_texture_compression_bptc")
			&& card.find("llvmpipe") == card.npos && card.find("softpipe") == card.npos;
		glGetIntegerv(GL_MAX_TEXTURE_SIZE, &Graphics::largest);
		standard.fill(0);
		if(!Standard(1))
			return false;

		glGenVertexArrays(1, &vertex_array);
		glGenBuffers(1, &vertex_buffer);
		glGenBuffers(1, &index_buffer);
		glBindVertexArray(vertex_array);
		glBindBuffer(GL_ARRAY_BUFFER, vertex_buffer);
		glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, index_buffer);
		unsigned number = 0;
		std::size_t place = 0;
		for(const int numbers : {2, 2, 4, 1})
		{
			glEnableVertexAttribArray(++number);
			glVertexAttribPointer(
				number, numbers, GL_FLOAT, GL_FALSE, sizeof(Vertex), reinterpret_cast<const void *>(place));
			place += numbers * sizeof(float);
		}
		indexed_quads = 0;
		Graphics::window = ++windows;
		return true;
	}

	void Stop() { Graphics::window = 0; }
	bool Ready() { return Graphics::window; }

	void Begin(int width, int height, Colour clear)
	{
		static constexpr int AT_ONCE = 1 << 20;
		costs = {};
		Graphics::spare = grabs.empty() ? AT_ONCE : std::numeric_limits<int>::max();
		begun = std::chrono::steady_clock::now();
		frame_width = width;
		frame_height = height;
		if(!Ready())
			return;
		glClearColor(float(clear.r), float(clear.g), float(clear.b), float(clear.a));
		glClear(GL_COLOR_BUFFER_BIT);
	}

	void Draw(const Layer &layer)
	{
		const Viewport *area = layer.viewport;
		if(area && area->width >= 1 && area->height >= 1 && layer.base->WorldVisible() && !layer.Empty())
			Painter(layer).Draw();
	}

	void End()
	{
		costs.seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - begun).count();
		if(!Ready())
		{
			vertices.clear();
			batches.clear();
			return;
		}
		Flush(frame_height);
		if(grabs.empty())
			return;
		const Image image = ReadPixels(frame_width, frame_height);
		for(const auto &tell : std::exchange(grabs, {}))
			tell(image);
	}

	double TimeToFill(int times)
	{
		if(!Ready() || frame_width < 1)
			return 0;
		static const TextureRef white = std::make_shared<Texture>(Image(64, 64, {1, 1, 1, 1}));
		const auto fill = [&] {
			Batch all;
			all.area = {0, 0, double(frame_width), double(frame_height), {2, 2}};
			all.textures[all.used++] = white;
			for(; all.quads < times; ++all.quads)
				for(const Vec corner : {Vec(-1, 1), Vec(1, 1), Vec(1, -1), Vec(-1, -1)})
					vertices.push_back({float(corner.x), float(corner.y), float(corner.x + 1) / 2,
						float(corner.y + 1) / 2, .5f, .5f, .5f, .5f, 0});
			batches.push_back(all);
			Flush(frame_height);
			glFinish();
		};
		fill(); // some cards need a first run to get ready
		const auto begun = std::chrono::steady_clock::now();
		fill();
		return std::chrono::duration<double>(std::chrono::steady_clock::now() - begun).count();
	}

	void GrabNext(std::function<void(const Image &)> tell) { grabs.push_back(std::move(tell)); }

	struct Buffer::Target
	{
		int window = 0;
		unsigned name = 0;
	};

	Buffer::Buffer(int width, int height)
		: viewport{0, 0, double(width), double(height), {width, height}},
		  target(std::make_unique<Target>())
	{
		picture = PictureDeck(std::make_shared<Texture>(Image(width, height)));
		// OpenGL stores the rows of what it has drawn from the bottom up.
		for(Vec &corner : picture->frames[0].corners)
			corner.y = 1 - corner.y;
	}

	Buffer::~Buffer()
	{
		if(target->name && target->window == Graphics::window)
			glDeleteFramebuffers(1, &target->name);
	}

	void Buffer::Draw(const std::vector<const Layer *> &layers)
	{
		if(!Ready())
			return;
		// What was gathered for the window is put aside meanwhile.
		std::vector<Vertex> kept_vertices = std::exchange(vertices, {});
		std::vector<Batch> kept_batches = std::exchange(batches, {});
		const unsigned texture = picture->texture->Name();
		if(target->window != Graphics::window)
		{
			target->window = Graphics::window;
			glGenFramebuffers(1, &target->name);
			glBindFramebuffer(GL_FRAMEBUFFER, target->name);
			glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
		}
		glBindFramebuffer(GL_FRAMEBUFFER, target->name);
		glClearColor(0, 0, 0, 0);
		glClear(GL_COLOR_BUFFER_BIT);
		for(const Layer *layer : layers)
			Render::Draw(*layer);
		Flush(picture->texture->height);
		glBindFramebuffer(GL_FRAMEBUFFER, 0);
		vertices = std::move(kept_vertices);
		batches = std::move(kept_batches);
	}

	Image Buffer::Read() const
	{
		if(!Ready() || target->window != Graphics::window)
			return {};
		glBindFramebuffer(GL_FRAMEBUFFER, target->name);
		Image image = ReadPixels(picture->texture->width, picture->texture->height);
		glBindFramebuffer(GL_FRAMEBUFFER, 0);
		return image;
	}
}
