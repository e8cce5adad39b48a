/*
 * Builds a crate from a map tile and steps it until it is dead. Harm or the death timer sets dead,
 * and step then removes the crate.
 */
#include "junk/crate.h"

#include "engine/engine.h"
#include "engine/map/cells.h"
#include "junk/blasts.h"

static void Crate_Collision(Fixture &, Fixture &other, Contact &contact)
{
	if(other.body->Is(PIPE))
		contact.enabled = false;
}

crate::crate(int facing, Vec at, int tile)
{
	type = kind = "crate";
	orientation = facing;
	health = 500;
	const bool small = Map::gids::cube_low[tile];
	Build({.place = at,
			  .tag = type,
			  .shapes = {{.radius = 15,
				  .density = 10,
				  .friction = 1,
				  .filter = small ? SMALL : Filter{full_cylinder, filter_mask_player},
				  .on_touch = Crate_Collision}},
			  .mass = 100,
			  .damping = 5},
		"", {0, 8});
	Things::ShowTile(prop, Things::Sheet::structure, tile);
	// Starts at half size and grows to full; the sign of orientation mirrors it.
	prop->scale = {.5 * orientation, .5};
	Engine::animations->Scale(prop, {orientation, 1}, 1, Ease::linear);
}

void crate::step()
{
	// explode sets dead, so a crate whose time is up bursts and goes in the same step.
	if(Engine::Passed(death_timer))
		explode();
	if(dead)
		return Remove();
	Things::Lie(*this, {-18, 18});
}

void crate::explode()
{
	// Only the first call makes a blast. After a pipe has crushed the crate, dead is already set
	// and there is none.
	if(!std::exchange(dead, true))
		Blasts::NewExplosion({.at = body->Centre(), .image = "explosion-big.png"});
}

bool crate::harm(double amount, const std::string &cause)
{
	health -= amount;
	if(health <= 0 && cause == "pipe")
		dead = true;
	else if(health <= 0)
		explode();
	return false;
}
