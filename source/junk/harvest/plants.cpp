/*
 * Grows the trees and vines that stand on tilled soil, and holds the table of all plant kinds.
 * Each tick Step calls every tree's step, which takes water from its soil and then lets Grow
 * advance the stage; a grown fruit tree goes on to Bear, where fruit swells, falls and is born.
 * Touching a tree only sets `rustled`, and Bear works that off later. A tree belongs to
 * `plant_tiles` under its own tile, so it has to leave by Remove, which takes it out of that map.
 */
#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/dialog.h"
#include "engine/engine.h"
#include "engine/level/see_through.h"
#include "engine/log.h"
#include "engine/map.h"
#include "engine/map/paths.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/harvest/soil.h"
#include "junk/things.h"
#include "platform/chance.h"

#include <numbers>

namespace Harvest {
	constexpr int FULL_HEALTH = 1000, HEALTH_STEP = 25, BLOW = 75;
	constexpr int RIPE = 16, SWELL_TIME = 4;  // a hanging fruit's size, and ticks from one to the next
	constexpr int BIRTH_TIME = 4;             // ticks between births, and one chance in as many then
	constexpr double FRUIT_HEIGHT = 40;       // of the crown above the ground
	constexpr double FRUIT_GAP_SQUARED = 150; // between hanging fruits
	constexpr int BAR_TIME = 512;

	static const std::vector<int> TREE_AGES{8, 8, 8, 8, 16, 16, 16, 16, 32, 32, 32, 32, 64, 64, 64};
	// Fills the table up to `young` stages, adds one long stage for the grown tree, then `dead`
	// stages of withering. For apples, 15 + 1 + 5 gives 21 entries, which must equal
	// `dead_stages`, as entry n - 1 belongs to stage n.
	static std::vector<int> Ages(int young, int dead)
	{
		constexpr int LATE = 64, GROWN = 1536; // a grown tree doesn't begin to wither sooner
		std::vector<int> all = TREE_AGES;
		all.resize(young, LATE);
		all.push_back(GROWN);
		all.resize(young + 1 + dead, LATE);
		return all;
	}

	const std::map<std::string, PlantSpecies> plants{
		{"apple",
			{.texture = "apple-tree.png",
				.life_stages = 16,
				.dead_stages = 21,
				.ages = Ages(15, 5),
				.age_multiplier = .2,
				.y_offset = 16,
				.blocks_wander_path = true,
				.fruit = "apple",
				.fruits = 16,
				.fruits_variation = 6,
				.fruit_random_offset = {28, 22},
				.tile = true}},
		{"orange",
			{.texture = "orange-tree.png",
				.life_stages = 20,
				.dead_stages = 26,
				.ages = Ages(19, 6),
				.age_multiplier = .2,
				.y_offset = 16,
				.blocks_wander_path = true,
				.fruit = "orange",
				.fruits = 16,
				.fruits_variation = 8,
				.fruit_random_offset = {32, 16},
				.tile = true}},
		{"vine",
			{.texture = "vines.png",
				.life_stages = 14,
				.dead_stages = 0,
				.ages = TREE_AGES,
				.age_multiplier = .25,
				.y_offset = 24,
				.tile = true}},
		{"wheat",
			{.texture = "wheat.png",
				.life_stages = 16,
				.dead_stages = 0,
				.ages = TREE_AGES,
				.age_multiplier = .25,
				.cost = 1}},
		{"cactus",
			{.texture = "cactus.png",
				.life_stages = 11,
				.dead_stages = 0,
				.ages = {24, 24, 24, 24, 128, 16, 16, 16, 16, 16, 16, 16},
				.age_multiplier = 1,
				.fruits = 11,
				.fruits_variation = 2,
				.cost = 5}},
		{"nectar",
			{.texture = "nectar-stalk.png",
				.life_stages = 9,
				.dead_stages = 0,
				.ages = TREE_AGES,
				.age_multiplier = .5,
				.cost = 2}},
		{"growth", {.texture = "growth-bud.png", .life_stages = 6, .dead_stages = 0, .ages = {}, .age_multiplier = 3}},
	};

	void Init()
	{
		for(const auto &[name, item] : ItemKinds())
			if(item.category == "seed" && !plants.contains(SpeciesOf(name)))
				log(name + " has no plant in source/junk/harvest/plants.cpp");
	}

	// `stage` must be at least 1. Stages past the end of the table count as 64, so "growth", whose
	// table is empty, takes 64 * 3 = 192 ticks for each. Fractions round up: the first apple stage
	// is 8 * .2 = 1.6, so 2 ticks, and the grown one 307.2, so 308.
	int StageLength(const PlantSpecies &species, int stage)
	{
		const int age = stage <= int(species.ages.size()) ? species.ages[stage - 1] : 64;
		return int(std::ceil(age * species.age_multiplier));
	}

	bool AddPlantTile(Tile at, const std::string &kind)
	{
		const auto species = plants.find(kind);
		if(species == plants.end() || !species->second.tile || plant_tiles.contains(at) || !soil_tiles.contains(at))
			return false;
		// The tree must be in the map before it is marked, since the soil keeps only a link and
		// the map owns it.
		MarkPlantCell(at, *(plant_tiles[at] = std::make_unique<PlantTile>(at, kind)));
		return true;
	}

	void RemovePlant(Tile at)
	{
		if(const auto plant = plant_tiles.find(at); plant != plant_tiles.end())
			plant->second->Remove();
	}

	// A tree starts with 1 health and gains 25 with each tick of growth, up to 1001. From there it
	// survives 13 blows of 75, with 26 left, and falls at the 14th. A sapling that has grown for
	// two ticks has 51 and falls at once.
	void HarmTile(Tile at)
	{
		const auto found = plant_tiles.find(at);
		if(found == plant_tiles.end())
			return;
		PlantTile &plant = *found->second;
		plant.health -= BLOW;
		if(plant.health > 0)
			return plant.AddStatus();
		// Fruit has to drop first, because Remove ends the tree and wipe clears away whatever
		// still hangs.
		plant.DropAllFruits();
		plant.Remove();
	}

	void HarmPlant(Thing &plant) { HarmTile(As<PlantTile>(plant).tile); }

	void Step()
	{
		// A tree's step must not remove the tree: Remove takes its entry out of the map that this
		// loop is walking.
		for(const auto &[at, plant] : plant_tiles)
			plant->step();
	}
}

// Whoever likes its fruit shakes the tree by walking against it. Drones pass while fruit hangs there.
static void TreeSensor_Collision1(Fixture &own, Fixture &other, Contact &contact)
{
	// This is the small solid shape at the trunk. It only leaves a request in `rustled`; the fruit
	// itself is made in Bear, at the tree's own step.
	PlantTile &plant = As<PlantTile>(*own.body->thing);
	Thing *toucher = other.body->thing.get();
	if(!toucher || plant.growlist.empty())
		return;
	if(other.body->tag == "sheeple" && As<sheeple>(toucher)->wants_plant(plant.kind))
	{
		plant.rustled = 1;
		plant.rustle_target = other.body->Centre();
	}
	else if(toucher == &Tillwick && Tillwick.PlantPick())
		plant.rustled = std::max(1, int(plant.growlist.size()) - 1);
	else if(other.body->tag == "drone")
		contact.enabled = false;
}

// Walking in under the crown of a grown tree brings down one fruit.
static void TreeSensor_Collision2(Fixture &own, Fixture &other, Contact &)
{
	// This is the wide sensor around the trunk, so nothing bumps into it. It answers on entry, and
	// standing still under the crown brings down no more.
	PlantTile &plant = As<PlantTile>(*own.body->thing);
	Thing *toucher = other.body->thing.get();
	if(!toucher || !plant.expired)
		return;
	if(other.body->tag == "sheeple" && As<sheeple>(toucher)->wants_plant(plant.kind))
	{
		plant.rustled = 1;
		plant.rustle_target = other.body->Centre();
	}
	else if(toucher == &Tillwick && !Record.swarm() && Tillwick.PlantPick())
		plant.rustled = 1;
}

PlantTile::PlantTile(Tile tile, const std::string &kind_name) : tile(tile)
{
	// Species() looks up `kind`, so it must be set before anything below asks for the species.
	type = kind = kind_name;
	health = 1;
	const Harvest::PlantSpecies &species = Species();
	// An apple tree gets 16 ± 6, so 10 to 22 fruits in its whole life; a vine gets 0. The number
	// is fixed at planting, long before the first is born.
	fruits = species.fruits + Chance::Whole(-species.fruits_variation, species.fruits_variation);

	const Vec sway{Chance::Whole(-4, 4), Chance::Whole(-2, 2)};
	const Filter filter{full_plant, filter_mask_jump};
	// The solid shape of radius 3 stops walkers and is what they shake; the sensor of radius 26
	// only notices who comes under the crown.
	body = Map::physics.Make({.kind = BodyKind::fixed,
		.place = Map::StaggerGridToIsoPoint(tile) + sway,
		.tag = "plant",
		.shapes = {{.radius = 3, .filter = filter, .on_touch = TreeSensor_Collision1},
			{.radius = 26, .filter = filter, .sensor = true, .on_begin = TreeSensor_Collision2}}});
	body->thing = this;
	prop = Resources::Picture(Engine::sprite_layer, species.texture, {.at = {0, species.y_offset}, .body = body});
	Map::CalculateIsometricPriority(*this);
	// wipe frees the path tile again under the same condition, so the two must change together.
	if(species.blocks_wander_path)
		Map::SetPathTile(tile, Map::completely_blocked);
}

void PlantTile::Remove()
{
	// A second call must stop here: the entry would be gone from the map, and `mapped` needs a
	// node that holds something.
	if(nilled)
		return;
	Thing::Remove();
	// The map's pointer owns this very object. Erasing the entry would destroy the tree while its
	// own method still runs, so the pointer is moved on to Things::Retire.
	auto own = Harvest::plant_tiles.extract(tile);
	Things::Retire(std::move(own.mapped()));
}

void PlantTile::wipe()
{
	if(Species().blocks_wander_path)
		Map::SetPathTile(tile, Map::empty_space);
	Dialog::RemoveStatusBar(health_status.get());
	Dialog::RemoveStatusBar(water_status.get());
	// The fruit pictures aren't tied to the body, so they have to be taken off the layer one by
	// one.
	for(HangingFruit &each : growlist)
		Engine::sprite_layer.Remove(each.prop);
	growlist.clear();
}

// A tree drinks until it is grown up; without water it doesn't grow.
void PlantTile::step()
{
	// Withering stages lie above `life_stages`, hence the cap at 1. At stage 8 of 16 it is .5, and
	// the area that counts as hidden behind the crown is .4 of the picture's size.
	const double grown = std::min(1., double(state) / Species().life_stages);
	const Rect seen = prop->Bounds();
	Engine::FadeBeforeHim(*prop, body->Centre(), Vec(seen.Width(), seen.Height()) * (.8 * grown));
	const double ripe = (1 + prop->colour.a) / 2; // apples must not look like oranges behind a faded crown
	for(const HangingFruit &each : growlist)
		each.prop->colour = {ripe, ripe, ripe, ripe};
	// For a grown tree the test ends at `expired`, so it takes nothing from the soil. A younger
	// one asks for 6 to 14 units and stands still for this tick if the soil refuses.
	if(expired || Harvest::DepleteSoil(tile, Chance::Whole(6, 14)))
		Grow();
	if(health_status && health_status->visible)
		Dialog::UpdateStatusBar(*health_status, health, Harvest::FULL_HEALTH);
	if(water_status && water_status->visible)
		Dialog::UpdateStatusBar(*water_status, Harvest::soil_tiles[tile].water, Harvest::WATER_MAX);
}

void PlantTile::Grow()
{
	const Harvest::PlantSpecies &species = Species();
	// Only growing trees heal. What a grown tree loses to blows stays lost.
	if(!expired && health < Harvest::FULL_HEALTH)
		health += Harvest::HEALTH_STEP;
	++age;
	const int length = Harvest::StageLength(species, state);
	// `age` starts at 1 and is raised before the test, so a stage of length 2 ends after exactly
	// two ticks of growth.
	if(age > length && state < species.life_stages)
	{
		Audio::PlaySound("tree-grow-" + std::to_string(state), prop, .5);
		prop->frame = ++state;
		age = 1;
		expired = state == species.life_stages;
	}
	// Vines end here even when grown, as they have no fruit, and so they never wither.
	if(state < species.life_stages || species.fruit.empty())
		return;
	// `age` goes on counting in the grown stage. An apple tree that loses its last fruit after its
	// 308 ticks starts to wither in that same tick; one picked bare sooner waits for the rest.
	// Each later stage then takes 13 ticks, until the picture stops at 21.
	Bear();
	// Spent: nothing hangs on it, and nothing more will.
	if(fruits <= 0 && growlist.empty() && age > length && state < species.dead_stages)
	{
		prop->frame = ++state;
		age = 1;
	}
}

// Fruit swells, falls when the tree is shaken, and new fruit is born.
void PlantTile::Bear()
{
	EnlargeFruit();
	if(rustled)
	{
		// A try counts even if nothing is ripe, so shaking a tree with small fruit is used up
		// without effect.
		DropFruit(rustle_target);
		--rustled;
	}
	// BirthFruit comes last in the condition because it changes the tree. `fruits` goes down only
	// when a spot was found, so a crowded crown loses none.
	if(fruits > 0 && Engine::Passed(fruit_timer) && Chance::OneIn(Harvest::BIRTH_TIME) && BirthFruit())
	{
		--fruits;
		fruit_timer = Engine::step + Harvest::BIRTH_TIME;
	}
}

// Looks for a free spot in the crown; a crowded tree waits for the next tick.
bool PlantTile::BirthFruit()
{
	const Harvest::PlantSpecies &species = Species();
	for(int attempt = 0; attempt < 65; ++attempt)
	{
		// Distances rolled above 1 are cut to 1, so over a third of the fruit sits on the rim of
		// the crown.
		const double angle = Chance::Whole(0, 360) * std::numbers::pi / 180, far = std::min(Chance::Real(.1, 1.5), 1.);
		const Vec offset = Vec(std::cos(angle), std::sin(angle)) * species.fruit_random_offset * far;
		const bool taken = std::any_of(growlist.begin(), growlist.end(), [&](const HangingFruit &each) {
			const Vec gap = each.offset - offset;
			// Squared lengths are compared to spare the root: 150 means that fruits keep about 12
			// units apart.
			return gap.x * gap.x + gap.y * gap.y < Harvest::FRUIT_GAP_SQUARED;
		});
		if(taken)
			continue;
		// Measured from the middle of the tile, without the sway that the body got.
		const Vec ground = Map::StaggerGridToIsoPoint(tile);
		HangingFruit fruit{
			.at = ground + Vec(offset.x, 0), .height = Harvest::FRUIT_HEIGHT + offset.y, .offset = offset};
		// The picture starts at size zero and shows only when EnlargeFruit first reaches it, in
		// the next tick.
		fruit.prop = Resources::Picture(Engine::sprite_layer, kind,
			{.at = fruit.at + Vec(0, fruit.height), .priority = prop->priority - 1, .scale = {0, 0}});
		growlist.push_back(std::move(fruit));
		return true;
	}
	return false;
}

void PlantTile::EnlargeFruit()
{
	for(HangingFruit &each : growlist)
		if(Engine::Passed(each.next_growth))
		{
			each.next_growth = Engine::step + Harvest::SWELL_TIME;
			if(each.size < Harvest::RIPE)
				++each.size;
			each.prop->scale = Vec(1, 1) * (double(each.size) / Harvest::RIPE);
		}
}

// The fruit flies toward whoever shook the tree last, or outward.
bool PlantTile::DropFruit(std::optional<Vec> target)
{
	// Takes the first ripe one in the list, which is the one that was born earliest.
	const auto ripe = std::find_if(
		growlist.begin(), growlist.end(), [](const HangingFruit &each) { return each.size == Harvest::RIPE; });
	if(ripe == growlist.end())
		return false;
	Thing *fallen = Things::New(Species().fruit, 1, ripe->at);
	// If no thing came of it, the fruit keeps hanging and can be tried again.
	if(!fallen)
		return true;
	// Half the speed goes up or down the screen, because the ground is seen at a slant.
	const Vec way = util::unit(target ? *target - ripe->at : ripe->offset);
	fallen->body->SetVelocity(way * Vec(200, 100));
	Engine::AddZ(*fallen, ripe->height, 1.5);
	Engine::sprite_layer.Remove(ripe->prop);
	// Erasing ends the life of `ripe`, so its height and picture have to be used before this.
	growlist.erase(ripe);
	return true;
}

void PlantTile::DropAllFruits()
{
	// DropFruit passes over anything unripe, so all are called ripe first.
	for(HangingFruit &each : growlist)
		each.size = Harvest::RIPE;
	// The number is taken beforehand: a fruit that couldn't be made stays in the list, and a loop
	// until the list is empty might never end.
	for(std::size_t count = growlist.size(); count; --count)
		DropFruit();
}

// Shows for a while how healthy the tree is, and how wet its soil.
void PlantTile::AddStatus()
{
	// A bar that still exists gets its time renewed, so repeated blows don't stack up new ones.
	auto show = [&](Link<StatusBar> &bar, const std::string &what, double height, double value, double most) {
		if(bar)
			Dialog::ShowStatusBar(*bar, Harvest::BAR_TIME);
		else
			bar = Dialog::CreateStatusBar(*this, what, Harvest::BAR_TIME, {24, height});
		Dialog::UpdateStatusBar(*bar, value, most);
	};
	show(health_status, "health", 32, health, Harvest::FULL_HEALTH);
	show(water_status, "water", 28, Harvest::soil_tiles[tile].water, Harvest::WATER_MAX);
}
