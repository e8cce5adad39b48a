/*
 * Runs a decoy that interests drones until its health is gone. The constructor enters it in
 * Drones::interests, grow swaps the small picture for the cut-out and changes the body's filter,
 * and harm wears it down. The last hit takes it off that list, plays the falling-apart picture and
 * sets the delay after which it is removed.
 */
#include "junk/decoy.h"

#include "engine/dialog.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/resources.h"
#include "heart/drones.h"
#include "heart/tillwick.h"
#include "junk/things.h"

static constexpr Game::ByDifficulty HEALTH{100'000, 50'000, 25'000};

decoy::decoy(int facing, Vec at) : max_health(HEALTH[Engine::difficulty])
{
	type = kind = "decoy";
	orientation = facing;
	health = max_health;
	pickup_timer = 64; // nobody can take it in the first ticks of a level
	Build({.place = at,
			  .tag = type,
			  .shapes = {{.radius = 8, .density = 10, .friction = 1, .filter = SMALL}},
			  .mass = 100,
			  .damping = 5},
		"decoy.png", {0, 8});
	prop->scale = {.75 * orientation, .75};
	Drones::interests.Insert(this);
}

void decoy::grow()
{
	low = false;
	Resources::SpriteTexture(prop, "cutout.png");
	prop->scale = {.3 * orientation, .3};
	anim = Engine::animations->Scale(prop, {.8 * orientation, .8}, 5, Ease::ease_out);
	body->SetFilter({full_cylinder, filter_mask_player});
}

void decoy::step()
{
	Things::Lie(*this, {-10, 12});
	if(health_status && health_status->visible)
		Dialog::UpdateStatusBar(*health_status, health, max_health);
}

// Every hit tears a flake off it; in the end it falls apart as Tillwick does.
bool decoy::harm(double amount, const std::string &)
{
	constexpr int BAR_TIME = 512;
	constexpr double FALLS_APART = 10;
	// Comes before the test for dead, so flakes still fly while it is falling apart.
	if(Thing *flake = Things::New("fluff", orientation, body->Centre()))
		flake->prop->scale = prop->scale;
	if(dead)
		return false;
	health -= amount;
	// Health of exactly 0 already counts as the end.
	if(health > 0)
	{
		if(health_status)
			Dialog::ShowStatusBar(*health_status, BAR_TIME);
		else
			health_status = Dialog::CreateStatusBar(*this, "health", BAR_TIME, {24, 32});
		Dialog::UpdateStatusBar(*health_status, health, max_health);
		return false;
	}
	dead = true;
	Drones::interests.Remove(this);
	Dialog::RemoveStatusBar(health_status.get());
	// The growth from grow may still be running, and would go on changing the scale that is
	// flipped below.
	if(anim)
		anim->Cancel();
	Resources::SpriteTexture(prop, "tillwick-disintegrate.png");
	prop->location = {-3 * orientation, 7};
	prop->scale.x = -prop->scale.x;
	anim = Engine::animations->Animate(prop, tillwick::deathcurve, Repeat::once);
	Engine::animations->After(FALLS_APART)->OnEnd(*this, [this] { Remove(); });
	return false;
}

void decoy::wipe()
{
	// The last hit has done the same; this covers a decoy that is wiped while still whole.
	Drones::interests.Remove(this);
	Dialog::RemoveStatusBar(health_status.get());
	if(anim)
		anim->Cancel();
}
