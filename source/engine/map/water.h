#pragma once

#include "engine/map/cells.h"

// What flows: rivers, and belts, which carry as rivers do.
struct Water
{
	std::string direction;          // "down-left", "down-right", "up-left", "up-right" or "still"
	std::optional<Tile> next, prev; // where it flows to and comes from
	Vec point;                      // what it carries drifts there
	std::string style;              // "blue", "light", "patch", "sky", "deep"; belts are "dark"
	bool fast = false, rapid = false;
	int current = 0;          // its ground tile at the start
	std::optional<int> slosh; // the picture handed down from upstream
	Tile stagger;
};

// Drops crates that look like its tile. All factories take turns.
struct Factory
{
	Tile at;
	int orientation = 1, tile = 0;
};

namespace Map {
	// For one level: NewGame sets all of it.
	extern std::map<CellAddr, Water> water, belts;
	extern std::map<CellAddr, int> interactives; // cells that hurt (149) or kill (150)
	extern std::set<CellAddr> wind;              // where it blows
	inline double wind_strength = 0;             // 0 to 5
	inline int wind_direction = 1;               // read by nothing, but without its draw a seed gives another game
	extern std::vector<Factory> factories;
	inline bool factory_on = true;

	void AddWaterTile(Tile at, const std::string &direction);
	int AnyWaterTile(const std::string &style); // one of its ground tiles; of deep water if there is no such style
	void AddBelt(Tile at, const std::string &direction);
	bool HasWaterTile(Cell cell);
	const Water *WaterTile(Tile at); // null: dry
	double WaterDepth(Vec at);       // 0 on land and at the shore, 1 a few steps from it
	std::optional<Vec> NearestWaterTile(Vec from);
	std::optional<Vec> WhereCansFill(Vec from); // the nearest place where Tillwick can fill a watering can
	void Rivers();                              // moves all rivers on by one step
	void StillWaterUpdate();                    // draws the water that doesn't flow

	// Carries the thing along, hurts it where the cell does, and sets its `water` and `belt`. Where it stands must be
	// known: work out its drawing priority first.
	void WaterFlow(Thing &thing);
}
