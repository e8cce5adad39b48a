/*
 * Grows the nectar plant from stalk to bloom and handles the loose bloom and the petals it sheds.
 * The plant's step ages it through GrowStage; at the last life stage an opening picture runs frame
 * by frame until a flower thing takes its place on the stalk. Harm, picking and the end of life in
 * a pot meet in Burst, which sets `dead` and leaves seeds, and a later look at `dead` removes the
 * plant. A flower that was given a body by build_physics lives by its own timer instead and ends
 * in seeds.
 */
#include "junk/nectar.h"

#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map.h"
#include "engine/map/water.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "junk/harvest.h"
#include "junk/pot.h"
#include "junk/things.h"
#include "platform/chance.h"

static const std::string PETALS = "nectar-petals.png";
static constexpr int OPEN = 8, FIRST_PETAL = 4; // frames

// The picture fades from its colour to white and back, again and again.
static ActionRef Nectar_ColorAnimation(const PropRef &prop, std::optional<Colour> colour = {})
{
	constexpr Colour YELLOW{246. / 255, 213. / 255, 84. / 255, 1};
	prop->colour = colour.value_or(YELLOW);
	// Every call draws its own length, so the five petals of one flower drift out of step.
	return Engine::animations->Tint(prop, {1, 1, 1, 1}, Chance::Real(1, 2), Ease::ease_out, Repeat::ping_pong);
}

static void DropSeed(Vec at, Vec speed, double height)
{
	Thing &seed = *Things::New("nectar-seed", 1, at);
	seed.body->SetVelocity(speed);
	if(height > 0)
		Engine::AddZ(seed, height, 1.5);
}

// Both timers count from construction. If step first runs more than 64 ticks later, the flower
// ends at once unless degrade_timer has been renewed.
flower::flower(Vec at, std::optional<Colour> colour) : degrade_timer(Engine::step + 64), rotate_timer(Engine::step + 32)
{
	type = kind = "flower";
	prop = Resources::Picture(Engine::sprite_layer, PETALS, {.at = at});
	for(int i = 0; i < 5; ++i)
	{
		// As children of the middle the petals turn and move with it. They use frames 4 to 8.
		petals[i] = Resources::Picture(Engine::sprite_layer, PETALS, {.parent = prop, .frame = FIRST_PETAL + i});
		pulses[i] = Nectar_ColorAnimation(petals[i], colour);
	}
}

void flower::build_physics(Vec at)
{
	body = Map::physics.Make({.place = at,
		.tag = "flower",
		.shapes = {{.radius = 4, .density = 1, .filter = {low_cylinder, filter_mask_low}}},
		.damping = 2});
	body->thing = this;
	prop->place_body = body;
	// The body now gives the place, so an old location would be added to it as an offset.
	prop->location = {};
	Things::AddShadow(*this, "shadow-medium.png");
}

void flower::step()
{
	// A flower whose time is up in mid-air still falls to the end, and drops its seeds once it is
	// down.
	if(!Engine::Passed(degrade_timer) || falling)
	{
		if(height)
			Engine::ZDimension(*this);
		Map::CalculateIsometricPriority(*this);
		Map::WaterFlow(*this);
		return;
	}
	const Vec at = body->Centre();
	if(wilts)
		wilt(at + Vec(0, height ? height->z : 0));
	for(int i = 0; i < 3; ++i)
		DropSeed(at + Vec{Chance::Whole(-2, 2), Chance::Whole(-1, 1)}, {}, 0);
	Remove();
}

void flower::rotate(int interval)
{
	if(!Engine::Passed(rotate_timer))
		return;
	// Adding 360 first keeps the angle from going negative: 0 turned by -90 becomes 270, and 270
	// turned by 90 comes to 720, which wraps to 0.
	prop->rotation = std::fmod(prop->rotation - 90 * rotate_dir + 360, 360);
	rotate_timer = Engine::step + interval;
}

void flower::wilt(Vec at)
{
	// Frames and rotation match those of the flower, so the falling petals look like the ones that
	// were on it.
	for(int i = 0; i < 5; ++i)
		Things::Make<petal>(at, FIRST_PETAL + i, prop->rotation);
}

void flower::show(bool seen)
{
	prop->visible = seen;
	for(const PropRef &each : petals)
		each->visible = seen;
}

void flower::set_priority(double priority)
{
	prop->priority = priority;
	for(const PropRef &each : petals)
		each->priority = priority;
}

void flower::wipe()
{
	for(int i = 0; i < 5; ++i)
	{
		Engine::sprite_layer.Remove(petals[i]);
		// The pulses repeat without end, so they have to be stopped along with their pictures.
		pulses[i]->Cancel();
	}
	Engine::sprite_layer.Remove(prop);
}

petal::petal(Vec at, bool shifted, bool shadowed) : petal(at, Chance::Whole(4, 5), 0)
{
	// The picture moves one way and the shadow's offset the other. With frame 4 the picture goes 6
	// to the right and the shadow hangs 6 to the left of it, which is still below `at`.
	if(shifted)
		shadow_aside = prop->frame == 4 ? -6 : 4;
	prop->location.x -= shadow_aside;
	if(!shadowed)
		return;
	Things::AddShadow(*this, "shadow-small.png");
	if(shadow)
		shadow->location = {shadow_aside, -depth};
}

petal::petal(Vec at, int frame, double rotation) : start(at), depth(Chance::Whole(32, 36))
{
	type = kind = "petal";
	prop = Resources::Picture(Engine::sprite_layer, PETALS, {.at = at, .frame = frame});
	prop->tag = "petal";
	prop->rotation = rotation;
	Map::CalculateIsometricPriorityXY(*this, at, -32);
	pulse = Nectar_ColorAnimation(prop);
	death_timer = Engine::step + Chance::Whole(128, 160);
}

void petal::step()
{
	constexpr int GROUND = 32, SWAYS_FROM = 8;
	if(Engine::Passed(death_timer))
		return Remove();
	// A petal sinks by 2 every third tick at the earliest, and chance delays a third of the tries.
	// The 16 moves to the ground thus take at least 45 ticks, well within the 128 or more that it
	// lives.
	if(fallen >= GROUND || !Engine::Passed(petal_timer) || Chance::OneIn(3))
		return;
	petal_timer = Engine::step + 3;
	fallen += 2;
	if(fallen > SWAYS_FROM)
	{
		const int aside = Chance::Whole(-4, 4);
		prop->location.x += aside;
		shadow_aside -= aside; // the shadow stays where it is
	}
	prop->location.y = start.y - fallen;
	// The shadow's offset shrinks as the petal sinks: with a depth of 34 it goes from -34 to -2.
	if(shadow)
		shadow->location = {shadow_aside, fallen - depth};
}

void petal::wipe() { pulse->Cancel(); }

nectar::nectar(Vec at, ::pot *pot) : object_plant("nectar", at, pot)
{
	const bool rainbow = Game::HasArg("rainbow");
	Resources::SpriteTexture(prop, Species().texture);
	prop->frame = state;
	prop->location = {0, 18};
	Engine::sprite_layer.Insert(prop);
	flower_prop = Resources::Picture(
		Engine::sprite_layer, rainbow ? "nectar-flower-white.png" : "nectar-flower.png", {.at = {0, 12}});
	// The white picture takes the tint unmixed. The colour is kept so that the open flower gets
	// the same one.
	if(rainbow)
		flower_prop->colour = *(colour = util::random_rgb_color_clamp(.6, 1, 6));
	flower_prop->place_prop = prop;
	flower_prop->visible = false;
	if(pot)
		prop->parent = pot->transform;
	else
		Stand(at, 4);
	// Comes after Stand, which works out the priority of the stalk.
	flower_prop->priority = prop->priority - 1;
}

void nectar::step()
{
	if(dead)
		return Remove();
	// After false the plant may already be removed, so nothing more is done with it in this tick.
	if(!GrowStage() || state < Species().life_stages)
		return;
	if(flower_state < OPEN && Engine::Passed(flower_timer))
	{
		flower_timer = Engine::step + 4;
		flower_prop->frame = ++flower_state;
		flower_prop->visible = true;
	}
	if(flower)
		flower->rotate(Chance::Whole(12, 24));
	else if(flower_state == OPEN)
	{
		// Runs in the same tick in which the eighth opening frame is reached, so the bloom follows
		// the opening picture without a gap.
		flower = std::make_unique<::flower>(flower_prop->location - Vec(1, 1), colour);
		flower->prop->parent = prop;
		flower->set_priority(prop->priority - 1);
		flower->rotate_dir = Chance::Sign();
		Engine::sprite_layer.Remove(flower_prop);
	}
}

void nectar::set_priority(double priority)
{
	prop->priority = flower_prop->priority = priority;
	if(flower)
		flower->set_priority(priority - 1);
}

void nectar::wipe()
{
	object_plant::wipe();
	Engine::sprite_layer.Remove(flower_prop);
	// The plant owns its flower by itself and did not make it through Things, so it has to clear
	// the flower's pictures here.
	if(flower)
		flower->wipe();
}

bool nectar::harm(double, const std::string &)
{
	// Before it blooms, the stalk shrugs off a blow; the result is true all the same.
	if(flower)
		degrade();
	return true;
}

// One seed falls where the plant stood. Unless it was picked, two more fly to the sides, and its petals fall.
void nectar::Burst(bool picked)
{
	// `dead` is set even without a flower, so a plant that ends before it blooms leaves nothing. A
	// second call does nothing.
	if(std::exchange(dead, true) || !flower)
		return;
	const double up = potted ? 18 : 14, aside = potted ? 8 : 2, factor = potted ? 1.5 : 1;
	const Vec at = body ? body->Centre() : (pot ? pot->get_location() : prop->WorldLocation()) - Vec(0, 4);
	// While the pot is there, it is handed the middle seed and none is dropped.
	if(pot)
		pot->add_seed_kind("nectar");
	else
		DropSeed(at, {}, up);
	if(picked)
		return;
	for(int side : {-1, 1})
	{
		const Vec beside{aside * side, Chance::Sign()};
		// On soil the seeds start 2 to the side at a speed of 32 to 64; from a pot they start 8
		// aside at 48 to 96, and higher up.
		DropSeed(at + beside, Vec{side * Chance::Whole(32, 64), Chance::Whole(-32, 32)} * factor, up);
	}
	flower->wilt(at + Vec(0, potted ? -6 : 14));
}
