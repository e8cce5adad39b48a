#include "engine/campaign.h"
#include "engine/engine.h"
#include "engine/map.h"
#include "engine/map/internal.h"
#include "engine/map/pictures.h"
#include "engine/map/water.h"
#include "engine/resources.h"
#include "engine/util.h"

#include <algorithm>
#include <map>

// What the level looks like: eight grids of tiles, one over the other.
namespace Map {
	DeckRef groundTiles, structureTiles, tallTiles, bigTiles;
	PropRef light;

	namespace {
		struct Sheet
		{
			DeckRef &deck;
			double rise; // of the pictures' middle above that of their tile
		};
	}
	static const Sheet ground_sheet{groundTiles, 0}, structure_sheet{structureTiles, 16}, tall_sheet{tallTiles, 48},
		big_sheet{bigTiles, 48};

	constexpr int ROWS_ABOVE = int(background_image_y) / tilePixelHeightHalf; // above the map, where the sky usually is

	// A grid with its prop. Stored rows count from below.
	struct Drawing
	{
		const Sheet &sheet;
		bool among_sprites; // its rows are sorted in among the sprites
		double priority;
		Vec aside{};
		PropRef prop{};

		void Make()
		{
			prop = std::make_shared<Prop>();
			prop->deck = sheet.deck;
			prop->priority = priority;
			prop->colour_prop = light;
			prop->location = {tilePixelWidthQuarter + aside.x,
				-tilePixelHeightHalf * tiles_height - tilePixelHeightHalf / 2 + sheet.rise + aside.y};
			prop->grid = std::make_shared<Grid>(2 * tiles_width, tiles_height + (among_sprites ? 0 : ROWS_ABOVE),
				Vec(tilePixelWidthHalf, tilePixelHeightHalf));
			prop->grid->opens = &sheet == &structure_sheet; // walls, which join each other
			if(among_sprites)
				for(int row = 1; row <= tiles_height; ++row)
					prop->grid->row_priorities.push_back(CalculateStructureTilePriority({0, tiles_height - row + 1}));
		}
		void Set(Tile at, int tile, int orientation)
		{
			if(prop)
				prop->grid->Set(at.x, tiles_height - at.y + 1, {tile, orientation == -1, Get(at).seen});
		}
		void Fade(Tile at, float seen)
		{
			Grid::Tile tile = Get(at);
			tile.seen = seen;
			if(prop)
				prop->grid->Set(at.x, tiles_height - at.y + 1, tile);
		}
		Grid::Tile Get(Tile at) const { return prop ? prop->grid->Get(at.x, tiles_height - at.y + 1) : Grid::Tile{}; }
	};
	static Drawing ground{ground_sheet, false, -10}, rims{ground_sheet, false, -9.5}, overlay{ground_sheet, false, -5},
		structure{structure_sheet, true, 0}, structure2{structure_sheet, true, -1},
		decoration{structure_sheet, true, -1}, tall{tall_sheet, true, 0}, big{big_sheet, true, 0};
	// Flowers stand where the wind has sown them, not in rows: each is seen in one of these, a little aside.
	static Drawing sown[]{{structure_sheet, true, 0, {-11, 3}}, {structure_sheet, true, 0, {9, 5}},
		{structure_sheet, true, 0, {4, -5}}, {structure_sheet, true, 0, {-6, -3}},
		{structure_sheet, true, 0, {13, -1}}};
	static Drawing *const drawings[] = {&ground, &rims, &overlay, &structure, &structure2, &decoration, &tall, &big,
		&sown[0], &sown[1], &sown[2], &sown[3], &sown[4]};

	// What the rules read; the pictures may differ for their looks.
	static Codes<Tile> ground_tiles, overlay_tiles;

	// Cells one unit wider and taller on every side than their tiles.
	static DeckRef TileDeck(const Resources::SpritePack &pack, Vec size)
	{
		constexpr int COLUMNS = 31, ROWS = 15;
		const DeckRef deck = CellDeck(
			pack.texture, {.size = size, .columns = COLUMNS, .rows = ROWS, .pitch = size + Vec(2, 2), .start = {1, 1}});
		if(deck)
			deck->mirrors = pack.mirrors;
		return deck;
	}

	static void MakeDecks()
	{
		groundTiles = TileDeck(Resources::ground, {64, 32});
		structureTiles = TileDeck(Resources::structure, {64, 64});
		tallTiles = CellDeck(Resources::structure.texture, {.size = {64, 128}});
		bigTiles = CellDeck(Resources::structure.texture, {.size = {128, 128}});
	}

	void MakeGrids()
	{
		if(!groundTiles)
			MakeDecks();
		const NumberList percent = Record.light();
		light = std::make_shared<Prop>();
		if(percent.size() == 3)
			light->colour = {percent[0] / 100., percent[1] / 100., percent[2] / 100., 1};
		for(Drawing *each : drawings)
			each->Make();
		for(Codes<Tile> *codes : {&ground_tiles, &overlay_tiles})
			codes->Resize(2 * tiles_width, tiles_height);
	}

	void InsertProps()
	{
		const double shade = Record.ground_shading();
		for(Drawing *each : {&ground, &rims})
			each->prop->colour = {shade, shade, shade, 1};
		for(Drawing *each : drawings)
			(each->among_sprites ? Engine::sprite_layer : Engine::map_layer).Insert(each->prop);
	}

	void RemoveProps()
	{
		for(Drawing *each : drawings)
			if(each->prop)
				(each->among_sprites ? Engine::sprite_layer : Engine::map_layer)
					.Remove(std::exchange(each->prop, nullptr));
	}

	// Chooses one of `count` at random, but always the same for the same place.
	static std::size_t Lot(Tile at, std::size_t count)
	{
		std::uint32_t mix = at.x * 0x9E3779B1u ^ at.y * 0x85EBCA77u;
		mix = (mix ^ mix >> 15) * 0xC2B2AE3Du;
		return (mix >> 16) % count;
	}

	// Open ground looks livelier when its tiles take turns.
	static int Variant(Tile at, int tile)
	{
		const auto found = Resources::ground.variants.find(tile);
		return found == Resources::ground.variants.end() ? tile : found->second[Lot(at, found->second.size())];
	}

	int GroundTile(Tile at) { return ground_tiles[at]; }
	int OverlayTile(Tile at) { return overlay_tiles[at]; }
	int StructureTile(Tile at) { return structure.Get(at).number; }

	void SetGroundTile(Tile at, int tile, int orientation)
	{
		if(ground_tiles[at] == path_ground_tile)
			for(Tile corner : {Tile{0, 1}, {0, -1}, {1, 0}, {-1, 0}})
				rims.Set(at + corner, 0, 1);
		// A bed lets the ground that was there show round its rim.
		const bool bed = gids::beds[tile];
		if(bed || gids::beds[ground_tiles[at]])
			rims.Set(at, bed ? tile : 0, orientation);
		if(!bed)
			ground.Set(at, Variant(at, tile), orientation);
		ground_tiles.Set(at, tile);
	}

	void ShowStage(Tile at, double way)
	{
		if(const auto *stages = util::find_in(Resources::ground.variants, GroundTile(at)))
			rims.Set(at, (*stages)[std::size_t(way * double(stages->size()))], 1);
	}

	// The beds of a yard were dug before it was paved: they get the ground that most of the cells around them have.
	void LayBeds()
	{
		constexpr Tile around[] = {{1, -1}, {1, 1}, {-1, 1}, {-1, -1}, {0, -2}, {2, 0}, {0, 2}, {-2, 0}};
		for(const MapCell &cell : matrix)
		{
			const Tile at = GridToIsoStaggerTile(cell.at);
			if(!gids::beds[GroundTile(at)])
				continue;
			std::map<int, int> found;
			for(Tile step : around)
				if(const int tile = GroundTile(at + step); tile && !gids::beds[tile] && !WaterTile(at + step))
					++found[tile];
			const auto most = std::max_element(
				found.begin(), found.end(), [](const auto &a, const auto &b) { return a.second < b.second; });
			if(most != found.end())
				ground.Set(at, Variant(at, most->first), 1);
		}
	}

	// Closes the hole that a path would have where four of its tiles meet.
	void JoinFootpaths()
	{
		constexpr Tile around[] = {{}, {1, 1}, {-1, 1}, {0, 2}};
		for(const MapCell &cell : matrix)
		{
			const Tile at = GridToIsoStaggerTile(cell.at);
			if(std::ranges::all_of(around, [&](Tile step) { return GroundTile(at + step) == path_ground_tile; }))
				rims.Set(at + Tile{0, 1}, path_ground_tile, 1);
		}
	}

	void DrawLandAbove()
	{
		const NumberList tiles = Record.default_ground_tile();
		if(!Record.no_backgrounds() || tiles.empty())
			return;
		for(int h = 1 - ROWS_ABOVE; h <= 0; ++h)
			for(int w = 1; w <= tiles_width; ++w)
			{
				const Tile at = GridToIsoStaggerTile({w, h});
				ground.Set(at, Variant(at, tiles.front()), 1);
			}
	}

	void SetOverlayTile(Tile at, int tile, int orientation)
	{
		overlay_tiles.Set(at, tile);
		overlay.Set(at, tile, orientation);
	}

	void SetStructureTile(Tile at, int tile, int orientation)
	{
		const bool flower = gids::flower[tile] || gids::wild_grass[tile], was = !structure.Get(at).seen;
		structure.Set(at, tile, orientation);
		if(!flower && !was)
			return;
		structure.Fade(at, !flower);
		sown[Lot(at, std::size(sown))].Set(at, flower ? tile : 0, orientation);
	}
	void SetStructure2Tile(Tile at, int tile, int orientation) { structure2.Set(at, tile, orientation); }
	void SetDecorationTile(Tile at, int tile, int orientation) { decoration.Set(at, tile, orientation); }
	void SetTallTile(Tile at, int frame, int orientation) { tall.Set(at, frame, orientation); }
	void SetBigTile(Tile at, int frame, int orientation) { big.Set(at, frame, orientation); }

	static Drawing &DrawingOf(Picture which)
	{
		static Drawing *const all[]{&structure, &structure2, &decoration, &tall, &big};
		return *all[int(which)];
	}
	Grid::Tile PictureAt(Picture which, Tile at) { return DrawingOf(which).Get(at); }
	void FadePicture(Picture which, Tile at, double seen) { DrawingOf(which).Fade(at, float(seen)); }

	void RemoveStructureTiles(const TileGroup &group)
	{
		for(const MapCell &cell : matrix)
			if(group[cell.structure.value_or(0)])
				SetStructureTile(GridToIsoStaggerTile(cell.at), 0);
	}

	// The water goes on beyond the map.
	static bool IsLand(Tile at) { return CellAddress(at) != CellAddr::none && !WaterTile(at); }

	void DrawBanks(Tile at)
	{
		constexpr Tile edges[] = {{1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
		const std::vector<int> &banks = Resources::ground.banks;
		auto draw = [&](Tile water) {
			if(!WaterTile(water) || banks.size() < 28)
				return;
			int land = 0;
			for(int i = 0; i < 4; ++i)
				land |= IsLand(water + edges[i]) << i;
			int bank = land;
			const bool above = IsLand(water + Tile{0, -2}), upper_right = land & 1, upper_left = land & 8;
			if(above && !upper_right && !upper_left) // the banks of both neighbours meet at the top corner
				bank = 16 + land / 2;
			else if(!above && upper_right != upper_left) // a tip of land ends there
				bank = 20 + 4 * upper_left + land / 2 % 4;
			rims.Set(water, bank ? banks[bank] : 0, 1);
		};
		draw(at);
		draw(at + Tile{0, 2});
		for(Tile edge : edges)
			draw(at + edge);
	}
}
