#include "heart/tillwick.h"

#include "engine/camera.h"
#include "engine/engine.h"
#include "engine/map/paths.h"
#include "engine/util.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "junk/harvest.h"
#include "junk/pot.h"
#include "junk/things.h"

// The direction to the nearest target in reach and in sight, if there is any. The player turns that way for a while.
std::optional<Vec> tillwick::AutoAim(bool with_townsfolk, bool without_drones)
{
	constexpr double BOSS_REACH = 50000, VOMIT_REACH = 80;
	const ItemKind &item = ItemQualities(active_item_name);
	if(item.tool || wish.aim == Wish::along)
		return {};

	double best = 1e6;
	std::optional<Vec> found;
	int facing = 0;
	for(Thing &each : Engine::thinkers)
	{
		if(!each.body)
			continue;
		double reach = 500 * std::sqrt(Camera::ZoomFactor());
		const bool boss = each.category == "boss" && !each.dont_auto_aim;
		if(each.type == "drone")
		{
			if(without_drones)
				continue;
		}
		else if(const sheeple *person = dynamic_cast<sheeple *>(&each))
		{
			const bool wants = person->swarm ? person->wants_plant(active_item_name)
											 : !item.feeds_people || person->catches(active_item_name);
			if(!with_townsfolk || !wants || person->tot || (active_item_name == "smoke" && person->brainwashed))
				continue;
			if(active_item_name == "vomit")
				reach = VOMIT_REACH;
		}
		else if(boss)
			reach = best = BOSS_REACH; // whoever was found before it no longer counts
		else
			continue;

		const Vec from{x, y}, to = each.body->Centre(), way = to - from;
		const double distance = std::max(way.Length(), 1.);
		if(distance >= reach || distance >= best)
			continue;
		if(!boss && active_item_name != "cactus" && !Map::CanSee(from, to))
			continue;
		best = distance;
		found = way * (1 / distance);
		if(!autoaim_step && way.x != 0)
			facing = util::sign(way.x);
	}

	if(!found)
	{
		x_dir_lock = auto_aim_xdir = 0;
		return {};
	}
	if(facing && Engine::Passed(auto_aim_xdir))
	{
		auto_aim_xdir = Engine::step + item.lock_xdir_time;
		x_dir = x_dir_lock = facing;
	}
	autoaim_used = true;
	return found;
}

// While the player acts, he keeps looking at the target that he found by himself.
void tillwick::LookAtTarget()
{
	if(autoaim && acting && !autoaim_used)
		AutoAim(ItemQualities(active_item_name).feeds_people, active_item_name == "vomit");
	if(!x_dir_lock)
		return;
	if(acting)
		x_dir = x_dir_lock;
	else
		auto_aim_xdir = 0;
	if(Engine::Passed(auto_aim_xdir))
		x_dir_lock = auto_aim_xdir = 0;
}

// The townsperson or drone under the pointer. Somebody who points at a face, or at a drone in the air, doesn't mean the
// ground behind it.
const Thing *tillwick::FigureAt(Vec pointer) const
{
	constexpr Rect PERSON{-16, -6, 16, 52}, DRONE{-18, -18, 18, 24};
	for(const sheeple &each : Sheeple::objects)
		if(each.body && PERSON.Holds(pointer - each.body->Centre()))
			return &each;
	for(const drone &each : Drones::objects)
		if(DRONE.Holds(pointer - each.prop->WorldLocation()))
			return &each;
	return nullptr;
}

// A place in front of the player, whichever way he faces.
Vec tillwick::Ahead(Vec off) const { return body->Centre() + Vec{off.x * x_dir, off.y}; }

// Where a tool comes down: at `to`, or as far in that direction as it reaches. Up and down that is half as far, since
// the ground is seen aslant.
Vec tillwick::Reached(Vec to, double reach) const
{
	const Vec at = body->Centre(), way = to - at;
	return at + Vec{std::clamp(way.x, -reach, reach), std::clamp(way.y, -reach / 2, reach / 2)};
}

// The middle of the pot under the pointer, or else the pointer's own place.
Vec tillwick::PotAt(Vec pointer) const
{
	constexpr double ON_POT = 24;
	const std::string species = SpeciesOf(active_item_name);
	for(const pot &each : Things::All<pot>())
		if(each.body && each.takes(species) && (each.body->Centre() - pointer).Length() < ON_POT)
			return each.body->Centre();
	return pointer;
}

// Where a seed should fall: into an empty pot that takes it, or else onto open soil.
std::optional<tillwick::Target> tillwick::AutoAimSoil() const
{
	constexpr double POT_REACH = 40, SOIL_REACH = 128;
	auto target = [&](Vec at) { return Target{at, (at - Vec{x, y}).Length()}; };
	const std::string species = SpeciesOf(active_item_name);
	std::optional<Target> nearest;
	for(pot &each : Things::All<pot>())
		if(each.body && each.takes(species))
			if(const Target found = target(each.body->Centre());
				found.distance < (nearest ? nearest->distance : POT_REACH))
				nearest = found;
	if(nearest)
		return nearest;
	const auto soil = Harvest::NearestOpenSoilTile({x, y}, SOIL_REACH);
	return soil ? std::optional(target(soil->at)) : std::nullopt;
}
