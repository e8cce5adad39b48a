/*
 * Reads atlases into packs. ReadPack goes through an atlas's table: a plain picture becomes a
 * numbered frame of the pack's own deck, a sheet becomes a deck in the shared quadTiles, and both
 * are noted in the pack's frames. The three main atlases come in step by step through LoadSheets,
 * the boss and scenery ones whole on first need. SpritePack::Show then hangs a plain picture on a
 * prop.
 */
#include "engine/resources/sheets.h"

#include "engine/log.h"
#include "platform/deck.h"
#include "platform/prop.h"
#include "platform/table.h"

#include <set>

// Atlases: pictures packed into one image, with a table of what lies where.
namespace Resources {
	ByName<DeckRef> quadTiles;
	SpritePack ground, structure, third, boss, scenery;

	static constexpr int TILES = 465; // in one image

	static AtlasFrame ReadFrame(const Table &table)
	{
		const Table &place = table["spriteColorRect"], &uv = table["uvRect"], &size = table["spriteSourceSize"];
		AtlasFrame frame;
		frame.name = table["name"].Text();
		frame.spriteColorRect = {
			place["x"].Whole(), place["y"].Whole(), place["width"].Whole(), place["height"].Whole()};
		const Table &painted = table["bounds"];
		frame.bounds = {
			painted["x"].Whole(), painted["y"].Whole(), painted["width"].Whole(), painted["height"].Whole()};
		frame.uvRect = {uv["u0"].Number(), uv["v0"].Number(), uv["u1"].Number(), uv["v1"].Number()};
		frame.spriteSourceSize = {size["width"].Whole(), size["height"].Whole()};
		frame.spriteTrimmed = table["spriteTrimmed"].True();
		frame.textureRotated = table["textureRotated"].True();
		// At least 1, since plain pictures have no columns or rows and sizes are divided by both.
		frame.columns = std::max(1, table["columns"].Whole());
		frame.rows = std::max(1, table["rows"].Whole());
		return frame;
	}

	// Where a picture is drawn round its prop: in its own size, and moved aside by half its place in the untrimmed picture.
	static Rect Place(const AtlasFrame &frame)
	{
		const auto &[x, y, width, height] = frame.spriteColorRect;
		// For x 10, y 30, width 20, height 40 this spans -5 to 15 across and -5 to 35 upwards.
		// TrimmedSpriteCenter counts on this shift.
		return {(x - width) / 2., (y - height) / 2., (x + width) / 2., (y + height) / 2.};
	}

	static Frame Picture(const AtlasFrame &frame)
	{
		const auto &[u0, v0, u1, v1] = frame.uvRect;
		// v1 comes before v0 because v grows downwards in the image while the place grows upwards.
		Frame picture({u0, v1, u1, v0}, Place(frame));
		// A picture stored on its side gets its corners moved on by one, which turns it upright.
		if(frame.textureRotated)
			picture.corners = {Vec{u1, v0}, Vec{u1, v1}, Vec{u0, v1}, Vec{u0, v0}};
		return picture;
	}

	// The laser's shadow touches its neighbours in the image: it is drawn without its outermost pixels.
	static Frame Bled(Frame picture, const TextureRef &texture)
	{
		const Vec pixel{1. / texture->width, 1. / texture->height};
		// One pixel towards the middle for each corner, in the order upper left, upper right,
		// lower right, lower left.
		const Vec inward[] = {pixel, {-pixel.x, pixel.y}, pixel * -1, {pixel.x, -pixel.y}};
		for(int i = 0; i < 4; ++i)
			picture.corners[std::size_t(i)] += inward[i];
		const Rect &place = picture.place;
		// The place shrinks by as much as the cut-out, so the rest keeps its scale: 32 wide
		// becomes 30, not 30 stretched to 32.
		picture.place = {place.left + 1, place.bottom + 1, place.right - 1, place.top - 1};
		return picture;
	}

	// The frames of a sheet.
	static DeckRef SheetDeck(const TextureRef &texture, const AtlasFrame &frame, const Table &place)
	{
		const auto &[u0, v0, u1, v1] = frame.uvRect;
		const Vec cell{(u1 - u0) / frame.columns, (v1 - v0) / frame.rows};
		const Rect shown{place[1].Number(), place[2].Number(), place[3].Number(), place[4].Number()};
		DeckRef deck = std::make_shared<Deck>();
		deck->texture = texture;
		// Row by row from the top, and frames count from 1: with 4 columns, frame 6 is the second
		// picture of the second row.
		for(int row = 0; row < frame.rows; ++row)
			for(int column = 0; column < frame.columns; ++column)
			{
				const Vec from{u0 + column * cell.x, v0 + row * cell.y};
				deck->frames.emplace_back(Rect{from.x, from.y + cell.y, from.x + cell.x, from.y}, shown);
			}
		return deck;
	}

	static SpritePack ReadPack(const std::string &path, const TextureRef &texture)
	{
		if(!texture)
			return {};
		const TableRead read = LoadTable(path + ".tbl");
		if(!read)
		{
			log(read.error);
			return {};
		}
		SpritePack pack;
		pack.texture = texture;
		pack.deck = std::make_shared<Deck>();
		pack.deck->texture = texture;
		for(const Table &each : read.table["frames"].List())
		{
			const AtlasFrame frame = ReadFrame(each);
			// Having columns is what marks a sheet. Sheets of all atlases share one table, so a
			// later one of the same name replaces the earlier.
			if(each["columns"].Exists())
				quadTiles[frame.name] = SheetDeck(texture, frame, each["place"]);
			else
			{
				const Frame picture = Picture(frame);
				pack.deck->frames.push_back(frame.name == "shadow-laser.png" ? Bled(picture, texture) : picture);
				// Taken after the push, so the first picture is 1, as frames are counted.
				pack.indexes[frame.name] = int(pack.deck->frames.size());
			}
			pack.frames[frame.name] = frame;
		}
		// Tiles are asked for one by one because most tables have gaps; a tile without an entry
		// gets none in the pack.
		for(int tile = 1; tile <= TILES; ++tile)
		{
			if(const Table &mirrored = read.table["mirrors"][tile]; mirrored.Exists())
				pack.mirrors[tile] = mirrored.Whole();
			for(const Table &other : read.table["variants"][tile].List())
				pack.variants[tile].push_back(other.Whole());
		}
		for(const Table &bank : read.table["banks"].List())
			pack.banks.push_back(bank.Whole());
		return pack;
	}

	SpritePack LoadSpriteLibs(const std::string &path) { return ReadPack(path, LoadTexture(path + ".png")); }

	bool SpritePack::Show(const PropRef &prop, std::string_view name) const
	{
		const auto found = indexes.find(name);
		if(found == indexes.end())
			return false;
		prop->deck = deck;
		prop->frame = found->second;
		return true;
	}

	static void LoadOnce(SpritePack &pack, const char *path)
	{
		static std::set<std::string> tried;
		// The path is noted even if loading fails, so a missing atlas isn't tried again on each
		// call.
		if(tried.insert(path).second)
			pack = LoadSpriteLibs(path);
	}
	void LoadBossSheet() { LoadOnce(boss, "art/sheets/boss-tiles"); }
	void LoadScenerySheet() { LoadOnce(scenery, "art/sheets/scenery-tiles"); }

	// Loads each atlas in two parts, its image and the table of what lies in it; the large tiles are the last part.
	bool LoadSheets(int part)
	{
		static constexpr const char *PATHS[] = {
			"art/sheets/ground-sky-tiles", "art/sheets/structure-hud-tiles", "art/sheets/structure-third-tiles"};
		SpritePack *const packs[] = {&ground, &structure, &third};
		if(part < SHEET_PARTS)
		{
			// Parts count from 1: 1 and 2 are the ground atlas, 3 and 4 the structure one, 5 and 6
			// the third. SHEET_PARTS can't be above 7, or this would run past the lists.
			const int atlas = (part - 1) / 2;
			const std::string path = PATHS[atlas];
			SpritePack &pack = *packs[atlas];
			if(part % 2 == 0)
			{
				// Needs the texture from the part before; without it the pack stays empty.
				pack = ReadPack(path, pack.texture);
				return true;
			}
			if(pack.texture)
				return pack.texture->Prepare();
			pack.texture = LoadTexture(path + ".png");
			// False asks for the same part again, so that the next call can prepare the image. A
			// missing image gives true, and loading goes on.
			return !pack.texture;
		}
		// Cut from the structure image, so its parts must be done. The tall row starts at 1024 and
		// is 128 high, which puts the big one at 1152.
		quadTiles["tall-tiles"] = CellDeck(structure.texture, {.size = {64, 128}, .rows = 1, .start = {0, 1024}});
		quadTiles["big-tiles"] = CellDeck(structure.texture, {.size = {128, 128}, .rows = 1, .start = {0, 1152}});
		return true;
	}
}
