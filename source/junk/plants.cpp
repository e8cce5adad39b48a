/*
 * Holds what the plants share, and the wheat and growth plants themselves. The base ages a plant
 * through GrowStage, which spends water from the soil, from been_watered or from the pot and moves
 * it along the life stages of its species. Growth does without these stages: it asks Drink for
 * water and pushes out one bud after another. Blows reach wheat through degrade, which drops its
 * seeds at once, but growth only notes them for its next step, where Spurt throws a bud. Both set
 * `dead` when nothing is left, and step then removes the plant.
 */
#include "junk/plants.h"

#include "engine/audio.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "junk/cactus.h"
#include "junk/harvest.h"
#include "junk/nectar.h"
#include "junk/pot.h"
#include "junk/seed.h"
#include "junk/things.h"
#include "platform/chance.h"

static constexpr int POT_LIFE = 192; // of a spent plant in a pot

// Wheat is made on the soil even when a pot is passed in. Callers have to reckon with null, also
// for a kind that is not known here.
Thing *Plants::New(const std::string &kind, Vec at, pot *pot)
{
	if(kind == "wheat")
		return &Things::Make<wheat>(at);
	if(kind == "growth")
		return &Things::Make<growth>(at, pot);
	if(!Game::all_episodes)
		return nullptr;
	if(kind == "cactus")
		return &Things::Make<cactus>(at, false, pot);
	if(kind == "nectar")
		return &Things::Make<nectar>(at, pot);
	return nullptr;
}

object_plant::object_plant(const std::string &kind_name, Vec at, ::pot *pot)
	: tile(Map::PhysicsIsoToStaggerGrid(at)),
	  pot(pot),
	  potted(pot)
{
	type = kind = kind_name;
	category = "plant";
	// Species looks the plant up by `kind`, so `kind` must be set before this.
	const Harvest::PlantSpecies &species = Species();
	// With 3 fruits and a variation of 1, for example, the plant gets 2 to 4.
	fruits = species.fruits + Chance::Whole(-species.fruits_variation, species.fruits_variation);
	prop = std::make_shared<Prop>();
}

const Harvest::PlantSpecies &object_plant::Species() const { return Harvest::plants.at(kind); }

void object_plant::wipe() { Harvest::CleanPlantCell(tile, *this); }

// Needs `prop` and `tile`, which the constructor sets. From here on the picture's location is an
// offset from the body.
void object_plant::Stand(Vec at, double radius, ContactHandler on_touch)
{
	body = Map::physics.Make({.kind = BodyKind::fixed,
		.place = at,
		.tag = type,
		.shapes = {{.radius = radius, .filter = {full_plant, filter_mask_jump}, .on_touch = on_touch}}});
	body->thing = this;
	prop->place_body = body;
	Map::CalculateIsometricPriority(*this);
	Harvest::MarkPlantCell(tile, *this);
}

// A plant grows older only in ticks with water.
bool object_plant::GrowStage()
{
	if(potted)
		return GrowInPot();
	bool watered = Harvest::DepleteSoil(tile, 1);
	// Poured water is used up even in a tick in which the soil gave some too, yet the plant ages
	// just once.
	if(been_watered > 0)
	{
		--been_watered;
		watered = true;
	}
	if(watered)
		Age();
	return true;
}

void object_plant::Age()
{
	// Age starts at 1, so a stage length of 100 takes 100 ticks with water: the last makes the age
	// 101, and the next stage starts at 1 again. In the final stage the age runs on but the state
	// stays.
	if(++age <= Harvest::StageLength(Species(), state) || state >= Species().life_stages)
		return;
	prop->frame = ++state;
	age = 1;
}

// A potted plant falls apart when it loses its pot, or has nothing more to give.
bool object_plant::GrowInPot()
{
	if(!pot)
	{
		degrade();
		// The degrade of the base does nothing, so `dead` tells whether this kind of plant really
		// ended.
		if(dead)
			Remove();
		return false;
	}
	// In a dry pot the plant neither ages nor gets as far as die_timer, so a spent one stays until
	// there is water again.
	if(!pot->deplete_soil(1))
		return true;
	Age();
	if(state < Species().life_stages || fruits > 0)
		return true;
	// The first tick in which the plant is spent merely sets the timer; the pot is freed after it
	// has run out.
	if(!die_timer)
		die_timer = Engine::step + POT_LIFE;
	else if(Engine::Passed(die_timer))
	{
		degrade();
		if(dead)
		{
			pot->remove_plant();
			Remove();
			return false;
		}
	}
	return true;
}

// A pot grants any drink, and nothing is taken from it here.
bool object_plant::Drink(int amount) { return pot || Harvest::DepleteSoil(tile, amount); }

void object_plant::RootSoil()
{
	const bool before = std::exchange(soil, false);
	// In the air the plant counts as off the soil, so on landing it marks the cell that it comes
	// down on.
	if(height)
		return;
	tile = Map::PhysicsIsoToStaggerGrid(body->Centre() - Vec(0, 2));
	soil = Harvest::soil_tiles.contains(tile);
	if(soil && !before)
		Harvest::MarkPlantCell(tile, *this);
}

wheat::wheat(Vec at) : object_plant("wheat", at, nullptr)
{
	Resources::SpriteTexture(prop, Species().texture);
	prop->frame = state;
	prop->scale = {Chance::Sign(), 1};
	prop->location = {0, 21};
	Engine::sprite_layer.Insert(prop);
	Stand(at, 4);
}

void wheat::step()
{
	GrowStage();
	if(dead)
		Remove();
}

bool wheat::harm(double, const std::string &)
{
	degrade();
	return true;
}

// One seed falls where the wheat stood, one to each side.
void wheat::degrade()
{
	// More blows can land before step removes the stalk; they must not yield more seeds.
	if(std::exchange(dead, true))
		return;
	for(int side : {0, -1, 1})
	{
		// Side 0 gives no offset and no push. Side -1 starts 2 to the left and flies that way at
		// 32 to 64.
		const Vec beside{2 * side, side ? Chance::Sign() : 0};
		Thing *made = Things::New("wheat-seed", 1, body->Centre() + beside);
		Engine::AddZ(*made, 27, 1.5);
		if(side)
			made->body->SetVelocity(Vec{side * Chance::Whole(32, 64), Chance::Whole(-32, 32)});
	}
}

// The plant stops nobody. What a touch does is up to those who touch it.
static void Growth_Collision(Fixture &, Fixture &, Contact &contact) { contact.enabled = false; }

static constexpr int PICK_TIME = 3;   // ticks between picks
static constexpr int BUD_REST = 4;    // from the making of one bud to the next at least
static constexpr int BUD_LENGTH = 11; // how far a bud creeps out

growth::growth(Vec at, ::pot *pot) : object_plant("growth", at, pot), pick_timer(Engine::step + 5 * PICK_TIME)
{
	// The plant snaps to the middle of its cell; `at` merely decides on which side it is rooted.
	// Sown right of the middle, it stands 6 to the right and starts towards the left.
	const Vec centre = Map::StaggerGridToIsoPoint(tile);
	flip = at.x >= centre.x;
	if(pot)
	{
		prop->parent = pot->transform;
		prop->priority = pot->prop->priority - 1;
	}
	else
	{
		const Vec aside{flip ? 6 : -6, 0};
		Stand(centre + aside, 4, Growth_Collision);
		body2 = Map::physics.Make({.kind = BodyKind::fixed,
			.place = centre - aside,
			.tag = type,
			.shapes = {{.radius = 4, .filter = {full_block, filter_mask_trees}, .on_touch = Growth_Collision}}});
		body2->thing = this;
	}
	prop->location = {0, 6};
	// With `props` still empty, this makes `prop` itself the first bud, so its parent or body and
	// its location are set before.
	add_bud();

	sparkle_prop = Resources::Picture(Engine::sprite_layer, "white-spark.png", {.frame = Chance::Whole(3, 5)});
	sparkle_prop->location = Vec{Chance::Whole(-12, 12), Chance::Whole(-6, 6)};
	sparkle_prop->visible = false;
	next_sparkle = Engine::step + Chance::Whole(1, 6);
	next_sparkle_hide = next_sparkle + 8;
}

// On soil the buds climb in a zigzag, in a pot straight up.
void growth::add_bud()
{
	Bud bud{props.empty() ? prop : std::make_shared<Prop>(), flip ? Way::up_left : Way::up_right};
	Resources::SpriteTexture(bud.prop, Species().texture);
	if(!props.empty())
	{
		const Bud &last = props.back();
		// On soil, starting with up_right, the buds after the first go right, up, left, up, right.
		// At 11 a bud they end at {11, 0}, {11, 11}, {0, 11}, {0, 22} and {11, 22} from the first.
		switch(last.way)
		{
			case Way::left: bud.way = Way::up_right; break;
			case Way::right: bud.way = Way::up_left; break;
			case Way::up_right: bud.way = potted ? Way::up_right : Way::right; break;
			case Way::up_left: bud.way = potted ? Way::up_left : Way::left; break;
		}
		bud.prop->frame = Chance::Whole(1, 4);
		bud.prop->scale = Vec{Chance::Sign(), Chance::Sign()};
		bud.prop->rotation = 90 * Chance::Whole(0, 3);
		bud.prop->place_prop = prop;
		// Later buds are placed relative to the first, so the second starts at zero and the others
		// start on top of the bud before them.
		if(props.size() > 1)
			bud.prop->location = last.prop->location;
		bud.prop->priority = last.prop->priority + Map::PART;
		budding = true;
		crept = 0;
	}
	Engine::sprite_layer.Insert(bud.prop);
	Audio::PlaySound("blash", bud.prop);
	// `last` points into the vector and must not be used after this, as the vector may move its
	// contents.
	props.push_back(bud);
	bud_timer = Engine::step + BUD_REST;
}

// There must be a bud left. Below the top one all are full-grown, hence nothing is budding
// afterwards.
void growth::remove_top_bud()
{
	Engine::sprite_layer.Remove(props.back().prop);
	props.pop_back();
	budding = false;
}

void growth::step()
{
	if(dead)
		return Remove();
	// Once the death blow has struck, every step flings a bud until the chain is empty.
	spurting |= spurt_death;
	// At full length `watered` keeps its last value, which was true when the last bud was made, so
	// that bud still creeps out all the way.
	if(buds() < MaxBuds())
		watered = Drink(Chance::Whole(10, 30));
	if(watered)
		Creep();
	if(const bool seen = Things::InView(body ? body->Centre() : prop->WorldLocation()); seen != visible)
		seen ? activate() : inactivate();
	// The flag is cleared first, so one blow costs one bud, however many land in the same tick.
	if(std::exchange(spurting, false)) // seen or not
		Spurt();
	if(visible)
		Sparkle();
}

// The last bud inches out of the one before; then the next one starts.
void growth::Creep()
{
	if(budding)
	{
		Bud &bud = props.back();
		bud.prop->location += bud.way == Way::left ? Vec(-1, 0) : bud.way == Way::right ? Vec(1, 0) : Vec(0, 1);
		budding = ++crept < BUD_LENGTH;
	}
	else if(buds() < MaxBuds() && Engine::Passed(bud_timer))
		add_bud();
}

void growth::Sparkle()
{
	if(Engine::Passed(next_sparkle) && !props.empty())
	{
		const Vec near = props[Chance::Whole(0, buds() - 1)].prop->WorldLocation();
		sparkle_prop->location = near + Vec{Chance::Whole(-5, 5), Chance::Whole(-5, 5)};
		sparkle_prop->frame = Chance::Whole(3, 5);
		sparkle_prop->colour = util::random_rgb_color_gcw();
		sparkle_prop->scale = Vec{Chance::Sign(), Chance::Sign()};
		sparkle_prop->visible = true;
		next_sparkle = Engine::step + Chance::Whole(4, 48);
		next_sparkle_hide = Engine::step + Chance::Whole(6, 24);
	}
	else if(Engine::Passed(next_sparkle_hide))
		sparkle_prop->visible = false;
	sparkle_prop->priority = prop->priority - 128;
}

void growth::activate()
{
	visible = true;
	for(Bud &each : props)
		Engine::sprite_layer.Insert(each.prop);
	Engine::sprite_layer.Insert(sparkle_prop);
}

void growth::inactivate()
{
	visible = false;
	for(Bud &each : props)
		Engine::sprite_layer.Remove(each.prop);
	Engine::sprite_layer.Remove(sparkle_prop);
}

void growth::wipe()
{
	object_plant::wipe();
	// Has to come before the list is cleared, as it finds the pictures to take down through it.
	inactivate();
	if(body2)
		std::exchange(body2, nullptr)->Destroy();
	props.clear();
}

void growth::set_priority(double priority)
{
	// Rises by the same step as in add_bud, so that later buds keep covering earlier ones.
	for(Bud &each : props)
		each.prop->priority = priority += Map::PART;
}

// A pick can cost two buds, the one still creeping out and the one taken, so at least three are
// asked for and one stays.
bool growth::can_pick() const { return Engine::Passed(pick_timer) && buds() > 2; }

PropRef growth::pick_prop() const
{
	// Skips a bud that is still creeping out: of five with the last on its way, the one at index 3
	// is taken.
	const int last = buds() - (budding ? 2 : 1);
	return last < 0 ? nullptr : props[last].prop;
}

bool growth::pick()
{
	if(!can_pick())
		return false;
	if(budding)
		remove_top_bud();
	remove_top_bud();
	pick_timer = Engine::step + PICK_TIME;
	// Regrowth waits 6 ticks but the next pick just 3, so steady picking outruns it.
	bud_timer = Engine::step + 2 * PICK_TIME;
	return true;
}

bool growth::harm(double amount, const std::string &cause)
{
	constexpr double DEADLY = 10000;
	spurting = true;
	spurt_death |= cause == "axe" || amount >= DEADLY;
	return false;
}

// Flings the top bud off as a seed.
void growth::Spurt()
{
	const PropRef top = pick_prop();
	if(!top)
	{
		dead = true;
		return;
	}
	const Vec from = top->WorldLocation();
	const Vec origin = body ? body->Centre() : pot ? pot->get_location() : prop->WorldLocation();
	// The seed starts on the ground line of the plant and gets the bud's height as z. A bud 33
	// above the foot yields a z of 33, so the seed appears just where the bud hung.
	seed &flung = As<seed>(*Things::New("growth-seed", 1, {from.x, origin.y}));
	flung.prop->frame = top->frame;
	flung.prop->rotation = top->rotation;
	flung.prop->scale = top->scale;
	flung.sprout_force = Engine::step + 16;
	flung.twirl_timer = Engine::step + 5;
	// Read before the buds are removed below, since it looks into the list.
	const Way way = props[buds() - (budding ? 2 : 1)].way;
	const int side = potted ? Chance::Sign() : way == Way::left || way == Way::up_right ? 1 : -1;
	flung.body->SetVelocity(Vec{side * Chance::Real(120, 240), Chance::Sign() * Chance::Real(30, 90)});
	Engine::AddZ(flung, from.y - origin.y, 100);
	if(budding)
		remove_top_bud();
	remove_top_bud();
	dead = props.empty();
}
