/*
 * Adds up hits on walls and doors by map cell, and takes the body and its pictures away once a
 * cell has had enough. DamageWall and DamageDoor, called directly or through Batter, leave the
 * counting to Break, which returns the cell only when it gives way. A shared list of static bodies
 * with their tiles lets DamageStructureTiles find what stands on a tile. The last two functions
 * only sort structure numbers by tile group.
 */
#include "engine/map/damage.h"

#include "engine/audio.h"
#include "engine/camera.h"
#include "engine/events.h"
#include "engine/map.h"
#include "engine/map/internal.h"
#include "engine/map/paths.h"
#include "junk/blasts.h"
#include "junk/doors.h"
#include "junk/page.h"

#include <algorithm>

namespace Map {
	constexpr double STRENGTH = 50; // of everything that can be broken

	struct Tracked
	{
		BodyRef body;
		Tile at;
	};
	static std::vector<Tracked> staticBodies;

	static void Forget(const BodyRef &body)
	{
		std::erase_if(staticBodies, [&](const Tracked &each) { return each.body == body; });
	}

	void ForgetStaticBodies() { staticBodies.clear(); }

	// A body has one entry at most: tracking it again moves it to the new tile.
	void TrackStaticBody(const BodyRef &body, Tile at)
	{
		Forget(body);
		staticBodies.push_back({body, at});
	}

	void RemoveStaticBody(const BodyRef &body)
	{
		for(BodyRef *twin : {&body->sightBody, &body->haltBody})
			if(*twin)
				std::exchange(*twin, nullptr)->Destroy();
		Forget(body);
	}

	std::vector<BodyRef> StaticBodyList(Tile at)
	{
		std::vector<BodyRef> bodies;
		for(const Tracked &each : staticBodies)
			if(each.at == at)
				bodies.push_back(each.body);
		return bodies;
	}

	// Adds the hit to the cell under the body, and returns the cell if it gives way.
	static MapCell *Break(const BodyRef &body, double amount, bool quiet)
	{
		constexpr double SHAKE = 100;
		const Vec at = body->Centre();
		MapCell *cell = OffsetMatrix(PhysicsIsoToGrid(at), {});
		// The hit is added inside the test, so a weak one is kept for later: two blows of 25 make
		// 50, which is not below STRENGTH, and the second one breaks the cell. Without a cell
		// nothing is counted.
		if(!cell || (cell->damage += amount) < STRENGTH)
			return nullptr;
		if(!quiet)
			Blasts::NewExplosion({.at = at, .image = "explosion-big.png"});
		Audio::PlaySoundLoc("debris-blow", at);
		Camera::ShakeOnScreen(at, {32, 32}, SHAKE);
		return cell;
	}

	// Some walls hide the pages of a comic.
	static void SpecialDamage(int structure, Vec at)
	{
		constexpr int PAGES = 14;
		if(gids::special_damage[structure])
			for(int i = 0; i < PAGES; ++i)
				Things::Make<page>(at);
	}

	// Nothing is left of the cell but its ground.
	static void ClearCell(MapCell &cell)
	{
		const Tile tile = GridToIsoStaggerTile(cell.at);
		cell.tall = cell.big = 0;
		cell.structure = 0;
		SetPathTile(tile, empty_space);
		SetStructureTile(tile, 0);
		SetStructure2Tile(tile, 0);
		SetDecorationTile(tile, 0);
		SetTallTile(tile, 0);
		SetBigTile(tile, 0);
	}

	void DamageWall(const BodyRef &body, double amount, bool quiet)
	{
		if(!body || !body->Alive())
			return;
		const Vec at = body->Centre();
		MapCell *cell = Break(body, amount, quiet);
		if(!cell)
			return;

		// A big picture goes before a tall one, and a tall one before the structure. All three
		// must be read before ClearCell sets them to 0.
		int debris = cell->structure.value_or(0);
		Things::Sheet sheet = Things::Sheet::structure;
		if(cell->tall)
		{
			debris = cell->tall;
			sheet = Things::Sheet::tall;
		}
		if(cell->big)
		{
			debris = cell->big;
			sheet = Things::Sheet::big;
		}
		Blasts::NewDebris(at, debris, cell->orientation, sheet);

		ClearCell(*cell);
		RemoveStaticBody(body);
		body->Destroy();
		// special_damage holds structure numbers, so the number of a tall or big picture must not
		// be looked up there.
		if(sheet == Things::Sheet::structure)
			SpecialDamage(debris, at);
	}

	void DamageStructureTiles(int structure)
	{
		// One blow is twice STRENGTH, so a wall falls at once. StaticBodyList returns a copy,
		// which stays whole while DamageWall takes bodies off the shared list.
		constexpr double BLOW = 100;
		for(const MapCell &cell : matrix)
			if(cell.structure == structure)
				for(const BodyRef &body : StaticBodyList(GridToIsoStaggerTile(cell.at)))
					DamageWall(body, BLOW);
	}

	void DamageDoor(const BodyRef &body, double amount, bool quiet)
	{
		if(!body || !body->Alive())
			return;
		// Anything but a door ends here before Break, so it adds no damage to the cell.
		door *leaf = dynamic_cast<door *>(body->thing.get());
		if(!leaf || !Break(body, amount, quiet))
			return;
		if(const auto kind = Doors::kinds.find(leaf->kind); kind != Doors::kinds.end())
			Blasts::NewDebris(body->Centre(), kind->second.top, 1);
		Doors::Dismantle(*leaf);
		leaf->Remove();
	}
	void Batter(Body &solid, double amount, bool quiet)
	{
		Events::Call(solid, [&solid, amount, quiet] {
			(solid.tag == "door" ? DamageDoor : DamageWall)(solid.shared_from_this(), amount, quiet);
		});
	}

	static bool InAny(int tile, std::initializer_list<const TileGroup *> groups)
	{
		return std::any_of(groups.begin(), groups.end(), [&](const TileGroup *group) { return (*group)[tile]; });
	}

	bool DoCementDestroy(std::optional<int> structure)
	{
		using namespace gids;
		return InAny(structure.value_or(0),
			{&gids::log, &flower, &bush, &diggable_structure, &destroyable_structure, &jump_rock, &low_rock,
				&big_rock});
	}

	bool CementableStructure(std::optional<int> structure)
	{
		using namespace gids;
		// *structure is reached only with a number other than 0, so it is never read while empty.
		return !structure.value_or(0) || DoCementDestroy(structure)
			|| InAny(*structure,
				{&trash_open, &trash_unclose, &trash_closed, &stump, &left_wall, &right_wall, &joint_wall,
					&right_wall_low});
	}
}
