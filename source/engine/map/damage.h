#pragma once

#include "engine/map/cells.h"
#include "platform/physics.h"

// Static bodies, and what breaks them.
namespace Map {
	// The diamond of a tile, and the strips along its lower edges that thin walls are: from the tile's point.
	constexpr Vec left_iso{-32, 0}, bottom_iso{0, -16}, right_iso{32, 0}, top_iso{0, 16};
	extern const std::vector<Vec> left_thick_wall, right_thick_wall, whole_diamond;
	std::vector<Vec> IsoRect(double width, double height, Vec offset = {}); // a side of 32 is one tile's

	// Those that damage, tools and the beam find by their tile.
	void TrackStaticBody(const BodyRef &body, Tile at);
	void RemoveStaticBody(const BodyRef &body); // forgets it and destroys its twins for sight and throws, not itself
	std::vector<BodyRef> StaticBodyList(Tile at);

	// At 50, all hits on its cell together, a wall bursts. Quiet: without an explosion.
	void DamageWall(const BodyRef &body, double amount = 25, bool quiet = false);
	void DamageDoor(const BodyRef &body, double amount = 25, bool quiet = false);
	void Batter(Body &solid, double amount = 25, bool quiet = false); // either, from within a contact handler
	void DamageStructureTiles(int structure);                         // all of a kind

	bool CementableStructure(std::optional<int> structure); // may cement cover it?
	bool DoCementDestroy(std::optional<int> structure);     // does the cement beam destroy it?
}
