#pragma once

#include "engine/map/cells.h"
#include "platform/physics.h"

// Static bodies, and what breaks them.
namespace Map {
	// Static bodies that damage, tools and the beam can find by their tile.
	void TrackStaticBody(const BodyRef &body, Tile at);
	void RemoveStaticBody(const BodyRef &body); // forgets it and destroys its twins for sight and throws, not itself
	std::vector<BodyRef> StaticBodyList(Tile at);

	// A wall bursts when all hits on its cell add up to 50. Quiet: without an explosion.
	void DamageWall(const BodyRef &body, double amount = 25, bool quiet = false);
	void DamageDoor(const BodyRef &body, double amount = 25, bool quiet = false);
	void Batter(Body &solid, double amount = 25, bool quiet = false); // a wall or a door, for contact handlers
	void DamageStructureTiles(int structure);                         // all walls of a kind

	bool CementableStructure(std::optional<int> structure); // may cement cover it?
	bool DoCementDestroy(std::optional<int> structure);     // does the cement beam destroy it?
}
