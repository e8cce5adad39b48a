/*
 * Keeps track of the posters on the walls: where they hang, how torn they are and how many of a
 * kind are still to be taken down. The state of a poster lies in its map cell, while `cells` lists
 * the registered ones, and `counted` and `counts` must change together. Tear drives a poster
 * through its stages until it comes off, Step mends it back, and ResetForLevel hangs the posters
 * of a house anew. Whatever changes a hanging poster calls Draw afterwards to bring the wall into
 * line.
 */
#include "junk/posters.h"

#include "engine/audio.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/map/cells.h"
#include "engine/map/paths.h"
#include "engine/resources.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/things.h"
#include "junk/trash.h"
#include "platform/chance.h"
#include "platform/files.h"

namespace Posters {
	std::map<std::string, int> counts;
	static std::set<Cell> cells;   // before which a poster hangs
	static std::set<Cell> counted; // those of them that `counts` still holds

	// How torn a poster is: whole, then four pictures of it, then gone.
	constexpr int WHOLE = 1, LAST_STAGE = 5;
	constexpr int TORN_TILES[]{91, 92, 122, 123};
	// Indexed by the stage before the tear: from whole it waits 6 ticks, then 2, 3 and 4, so a
	// poster holds out for at least 15 ticks.
	constexpr int WAITS[]{0, 6, 2, 3, 4};         // ticks that a stage lasts at least, after it was torn so far
	constexpr int HEAL_TIME = 16, HEAL_PAUSE = 6; // ticks until a torn one mends by a stage; more from the second on

	// A poster that warns of the player: his picture, under a sign.
	struct picture : Thing
	{
		PropRef picture_prop, sign_prop;

		picture(int facing, Vec at)
		{
			type = kind = "poster";
			orientation = facing;
			never_inactive = true;
			const Vec nail = at + Vec(-15 * orientation, 33);
			const double priority = Map::IsoGridPriority(at + Vec(0, 15));
			auto part = [&](const std::string &image, Vec offset = {}) {
				return Resources::Picture(
					image, {.at = nail + offset, .priority = priority, .scale = {orientation, 1}});
			};
			prop = part("poster.png");
			const std::string photo = Game::documentDirectory + "snap" + std::to_string(Chance::Whole(1, 2)) + ".png";
			// One of two photos is chosen by lot; if that file does not exist, the usual picture
			// of the player is shown.
			const bool taken = Files::Exists(photo);
			picture_prop = part(taken ? "" : "tillwick-stand-32x48.png", {0, taken ? 1 : -2});
			if(taken)
				Resources::TextureToProp(photo, nullptr, priority, 1, 1, picture_prop);
			picture_prop->scale = Vec(orientation, 1) * (1 / 3.);
			sign_prop = part("poster-dont.png");
			Show(true);
		}
		void Show(bool seen)
		{
			for(const PropRef &each : {prop, picture_prop, sign_prop})
				seen ? Engine::sprite_layer.Insert(each) : Engine::sprite_layer.Remove(each);
		}
		void wipe() override { Show(false); }
	};

	void NewGame() { Wipe(); }
	void Wipe()
	{
		counts.clear();
		cells.clear();
		counted.clear();
	}

	// The cell is the floor in front, and its wall lies one step off: {-1, -1} for orientation 1
	// and {1, -1} for orientation -1.
	static Cell WallOf(const MapCell &cell) { return Map::OffsetGridReturn(cell.at, {-cell.poster_orientation, -1}); }

	static void Draw(MapCell &cell)
	{
		const int torn = cell.poster - WHOLE;
		// A poster with a thing of its own shows it just while it is whole; once torn, the wall
		// tile takes over.
		if(picture *own = As<picture>(cell.poster_obj.get()))
			own->Show(cell.poster && torn <= 0);
		// Stage 3 is torn by 2 and so takes the second torn tile. Tile 0 clears the wall.
		const int tile = !cell.poster_view ? 0 : torn > 0 ? TORN_TILES[torn - 1] : cell.poster_tile;
		Map::SetDecorationTile(Map::GridToIsoStaggerTile(WallOf(cell)), tile, cell.poster_orientation);
	}

	void AddMatrix(MapCell &cell)
	{
		// A cell that is registered twice must not be counted twice.
		if(!cells.insert(cell.at).second)
			return;
		counted.insert(cell.at);
		++counts[cell.poster_kind];
	}

	Thing *New(int orientation, Vec at)
	{
		picture &made = Things::Make<picture>(orientation, at);
		MapCell &cell = Map::Matrix(Map::PhysicsIsoToGrid(at));
		cell.poster = WHOLE;
		cell.poster_obj = &made;
		cell.poster_orientation = orientation;
		cell.poster_view = true;
		cell.poster_kind = "tillwick";
		// ResetForLevel hangs just the "tile" type again, so this one stays gone once it is torn
		// off.
		cell.poster_type = "obj";
		return &made;
	}

	// The poster comes off, and a ball of paper flies.
	static void TearAway(MapCell &cell)
	{
		Audio::PlaySound("poster-tear-1");
		// Lowers the count only if this poster was still part of it, so none is subtracted twice.
		if(counted.erase(cell.at))
			--counts[cell.poster_kind];
		cell.poster = 0;
		cell.poster_view = false;
		cell.poster_timer.reset();
		// Draw still reaches for poster_obj to hide its pictures, hence it runs before the thing
		// is removed.
		Draw(cell);
		HUD::OnPosterRemove(cell.poster_kind);
		Director::AddStatistic("poster", cell.poster_kind);
		if(cell.poster_obj)
			cell.poster_obj->Remove();

		const int side = cell.poster_orientation;
		trash &ball =
			Things::Make<trash>(1, Map::GridToIsoStaggerPoint(cell.at) + Vec(-15 * side, 7), "poster-crumple.png", 1);
		Engine::AddZ(ball, 20, 2);
		ball.height->velocity = 5;
		ball.body->SetVelocity({30 * side, -15});
		ball.death_timer = Engine::step + 128;
	}

	bool Tear(MapCell &cell, std::optional<int> facing)
	{
		// One must face against the poster: orientation 1 needs a facing of -1. Without a facing
		// it tears from any side.
		if(!cell.poster || (facing && *facing != -cell.poster_orientation))
			return false;
		if(cell.poster == WHOLE + 1)
			Audio::PlaySound("poster-tear-1"); // from the first tear on
		// During the wait the result is true though nothing changes, as the poster was hit. A
		// whole one tears at once, whatever its timer still holds from mending.
		if(cell.poster > WHOLE && !Engine::Passed(cell.poster_timer))
			return true;
		if(cell.poster == LAST_STAGE)
		{
			TearAway(cell);
			return true;
		}
		cell.poster_timer = Engine::step + WAITS[cell.poster];
		++cell.poster;
		Draw(cell);
		return true;
	}

	// A torn poster that is left alone mends by itself.
	void Step()
	{
		constexpr double NEAR = 140;
		const Vec player = Tillwick.body->Centre();
		for(Cell each : cells)
		{
			MapCell &cell = Map::Matrix(each);
			const Vec at = Map::GridToIsoStaggerPoint(each);
			if(cell.poster && (at - player).Length() < NEAR && Map::CanSee(player, at)) // seen from all over the room
				Engine::SeeThrough(at + Vec(-12 * cell.poster_orientation, 4), 1, true);
			// Torn from stage 2 to 3 at tick 100, the timer is 102 and the poster mends at about
			// 118. That sets it to 124, so the next stage back comes at about 140.
			if(cell.poster <= WHOLE || !cell.poster_timer || !Engine::Passed(*cell.poster_timer + HEAL_TIME))
				continue;
			--cell.poster;
			cell.poster_timer = Engine::step + HEAL_PAUSE;
			Draw(cell);
		}
	}

	void ClearMatrix(MapCell &cell)
	{
		if(!cell.poster)
			return;
		// Goes from the count like a torn one, but without sound, paper ball, statistics or word
		// to the HUD.
		if(counted.erase(cell.at))
			--counts[cell.poster_kind];
		cell.poster = 0;
		cell.poster_view = false;
		Draw(cell);
	}

	void MarkSheepleHouse(MapCell &cell, int house) { cell.poster_house = house; }

	void ThinOut(std::vector<Cell> &household)
	{
		constexpr Game::ByDifficulty LEFT_OUT{2, 1, 0};
		for(int fewer = LEFT_OUT[Engine::difficulty]; fewer && !household.empty(); --fewer)
		{
			const auto chosen = household.begin() + Chance::Whole(0, int(household.size()) - 1);
			ClearMatrix(Map::Matrix(*chosen));
			// Taken from this list so that the caller does not hang it again. It stays in `cells`,
			// so the next level draws lots anew.
			household.erase(chosen);
		}
	}

	// In every house that is not yet free all posters hang again, but for the few that easier games leave out.
	bool ResetForLevel()
	{
		std::map<int, std::vector<Cell>> houses;
		for(Cell each : cells)
			if(const int house = Map::Matrix(each).poster_house; house && !Sheeple::PosterHouseClear(house))
				houses[house].push_back(each);
		counts.clear();
		counted.clear();
		int more = 0; // than hung there before
		for(auto &[house, posters] : houses)
		{
			// Counted before ThinOut takes some down. With 5 posters of which 2 still hang and 1
			// is left out, this gives -2 + 4 = 2, so there are more than before.
			more -= int(std::ranges::count_if(posters, [](Cell each) { return Map::Matrix(each).poster != 0; }));
			ThinOut(posters);
			for(Cell each : posters)
			{
				MapCell &cell = Map::Matrix(each);
				if(cell.poster_type != "tile")
					continue;
				counted.insert(each);
				++counts[cell.poster_kind];
				++more;
				cell.poster = WHOLE;
				cell.poster_view = true;
				cell.poster_timer.reset();
				Draw(cell);
			}
		}
		HUD::OnPosterReset();
		return more > 0;
	}

	Vec PlaceOf(const MapCell &cell)
	{
		return Map::GridToIsoStaggerPoint(cell.at) - Vec(16 * cell.poster_orientation, 0);
	}

	std::optional<Vec> Nearest(
		Vec to, const std::string &kind, const std::vector<std::pair<std::string, Cell>> &household)
	{
		// Stays empty if no poster of that kind still hangs. Of two at the same distance the one
		// listed first wins.
		std::optional<Vec> nearest;
		for(const auto &[tells, cell] : household)
			if(const Vec at = PlaceOf(Map::Matrix(cell)); tells == kind && Map::Matrix(cell).poster
				&& (!nearest || (at - to).Length() < (*nearest - to).Length()))
				nearest = at;
		return nearest;
	}
}
