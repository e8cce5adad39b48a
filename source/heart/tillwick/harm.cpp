#include "heart/tillwick.h"

#include "engine/audio.h"
#include "engine/camera.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/map/cells.h"
#include "engine/resources.h"
#include "engine/steam.h"
#include "heart/drones.h"
#include "junk/things.h"
#include "platform/chance.h"

static const Curve exploding{{{0, 3}, {.2, 4}, {.4, 5}, {.6, 6}, {.8, 0}}};
static const Curve toppling{{{0, 1}, {.2, 2}, {.4, 3}, {.6, 4}, {.8, 5}, {1, 6}, {1.2, 7}, {1.4, 8}, {1.6, 9}}};

static const char *const LYING = "tillwick-rip.png";
static constexpr int LIES = 14; // from this frame on the player lies

static void LieDown(tillwick &player)
{
	player.prop->location = {-5 * player.x_dir, 18};
	player.prop->scale = {-player.x_dir, 1};
}

// A jump costs a third of the player's stamina. A held key jumps again as long as that lasts.
void tillwick::Jump(double speed)
{
	constexpr int COST = 20, PAUSE = 8;
	if(rapid || (height && height->z > .01) || (heavy && heavy_state == "pickup"))
		return;
	if(stamina < COST || !Engine::Passed(next_jump))
	{
		jump_action = false;
		return;
	}
	stamina -= COST;
	Footprint();
	Engine::AddZ(*this, .01, 100);
	height->velocity = speed;
	next_jump = Engine::step + PAUSE;
	Things::ClearWater(*this, legs_prop);
	if(heavy)
		legs_prop->location = {};
	Audio::PlaySound("jump", nullptr, .5, true, true);
}

void tillwick::spike()
{
	constexpr double SPIKE = 100;
	if(health < 2 * SPIKE)
		return;
	harm(SPIKE, "spike", {.shake = false, .fluff = 3});
	health = std::max(health, SPIKE);
}

bool tillwick::harm(double amount, const std::string &cause)
{
	harm(amount, cause, {});
	return false;
}

void tillwick::harm(double amount, const std::string &cause, Blow look)
{
	if(lifting)
		return;
	if(!Game::invincible)
		Hurt(amount, cause);
	if(look.shake)
		Camera::Shake(alive ? 1 : .5);
	for(int bits = look.fluff < 0 ? Chance::Whole(1, 5) : look.fluff; bits > 0; --bits)
		Things::New("fluff", 1, {x, y});
	if(cause == "laser" || cause == "boss")
		Director::interesting_facts.insert(cause + "_hit");
	if(!look.silent)
		Audio::PlaySound("tillwick-hit", nullptr, .9, true);
}

void tillwick::HarmInPhysics(double amount, const std::string &cause)
{
	if(!Game::invincible && Hurt(amount, cause))
		Engine::retry_clues.insert(cause);
	if(alive)
		Camera::Shake(1);
}

// True: this blow killed the player, and has a cause.
bool tillwick::Hurt(double amount, const std::string &cause)
{
	constexpr int SOBS = 12;
	Mood("cry", SOBS);
	health -= amount;
	if(health >= 0)
		return false;
	health = 0;
	if(!cause.empty())
		harm_cause = cause;
	return !cause.empty();
}

void tillwick::Die(const std::string &by)
{
	if(!alive)
		return;
	Director::AchievementsDeath();
	Director::StopStories();
	LetGo();
	HeavyDone(true);
	StopAllAnims();
	body_prop->frame = 1;
	body_prop->visible = true;
	head_prop->visible = arm1_prop->visible = legs_prop->visible = shadow->visible = false;
	ScatterClothes();

	std::string cause = by.empty() ? harm_cause : by;
	if(cause == "laser" && Chance::OneIn(2))
		cause = "rip";
	if(cause == "bear")
		HideProps(); // the bear's own picture shows both
	else if(cause == "boss")
	{
		Perish("tillwick-explode.png", exploding);
		LimbExplosion();
		body->SetFilter({low_cylinder, filter_mask_none});
	}
	else if(cause == "laser")
	{
		Perish("tillwick-soldier.png", toppling);
		prop->location = {17 * x_dir, 15};
		prop->scale = {x_dir, 1};
		body->SetFilter({low_cylinder, filter_mask_low});
	}
	else
	{
		Perish(LYING, deathcurve);
		LieDown(*this);
	}
	if(cause == "beam")
		Steam::UnlockAchievement("BEAM_ME_UP");
	Audio::PlaySound("tillwick-die");
}

// Plays a death.
void tillwick::Perish(const std::string &sheet, const Curve &curve)
{
	Resources::SpriteTexture(body_prop, sheet);
	body_prop->location = {};
	death_anim = Engine::animations->Animate(body_prop, curve, Repeat::once);
}

// The player dies or falls. He lets go of every key, button and item, and nothing that he ate works any more. A load in
// his arms has to wait until the world may change.
void tillwick::LetGo()
{
	alive = Engine::play = false;
	Director::AddStatistic("tillwick", "death");
	LookUp();
	last_item_name.clear();
	ClearSymbols();
	HUD::ClearInput();
	if(HUD::touchControls)
		HUD::ResetPads();
	ClearInput();
	DeEquipItem();
	Drones::RemovePredictionPaths();
	apple = orange = apple_boost = karate_timer = 0;
	GlowOff();
	raining.reset();
	pick_plant_timer.reset();
}

// What the player wears and holds flies off over the edges of the screen.
void tillwick::ScatterClothes()
{
	const Vec beyond{Game::worldWidth2 + 64, Game::worldHeight2 + 64};
	scattered.clear();
	for(const PropRef &piece : {item1_prop, bling_prop, jewelry_prop, hat_prop, face_prop, tie_prop})
	{
		scattered.push_back({piece, piece->location});
		Vec way{Chance::Whole(-1, 1), Chance::Whole(-1, 1)};
		if(way == Vec())
			way.y = 1;
		Engine::animations->Move(piece, way * beyond, 1.5);
	}
}

// Brings the player back into the same level: the camera comes close, he lies at the last place of return that he had
// passed, and gets up.
void tillwick::Respawn(double delay)
{
	if(!scripted.empty())
		StaticAnimation_End(); // the player died in the scene
	dead_zoom = Camera::ZoomGoal();
	Camera::ZoomTo(70);
	respawn = true;
	Engine::RemoveZ(*this);
	if(std::exchange(falling, false))
	{
		Camera::SetDefaultCameraParent();
		own_fall_death = false;
		Things::AddShadow(*this, "shadow-big.png", true); // the shadow stayed behind at the cliff
	}
	// However the player died, he lies there now.
	ClearAllBling();
	StopAllAnims();
	HideProps();
	Resources::SpriteTexture(body_prop, LYING);
	body_prop->frame = LIES;
	body_prop->location = {};
	prop->rotation = 0;
	LieDown(*this);
	body_prop->visible = shadow->visible = true;
	std::optional<Vec> place;
	if(Record.procedural())
		place = Map::starting_coords;
	const double died_at = body->Centre().x;
	if(!Map::ressurrection_areas.empty())
		place = Map::ressurrection_areas.front();
	for(Vec area : Map::ressurrection_areas)
		if(area.x < died_at)
			place = area;
	if(place)
	{
		Warp(*place);
		Camera::SetDamper(.95);
	}
	Things::Notify("", "respawn");
	Engine::animations->After(delay)->OnEnd(*this, [this] {
		death_anim = Engine::animations->Animate(body_prop, deathcurve, Repeat::backwards);
		death_anim->OnEnd(*this, [this] { Reborn(); });
	});
}

// The player has got up: he can be steered again.
void tillwick::Reborn()
{
	HUD::ClearInput();
	ClearInput();
	if(Camera::zoom < dead_zoom)
		Camera::ZoomTo(dead_zoom);
	Engine::play = alive = true;
	Engine::lost = respawn = false;
	health = Engine::difficulty == Game::EASY ? 4000 : 2500;
	StopAllAnims();
	prop->location = {0, DRY};
	prop->scale = {x_dir, 1};
	shown_arms.reset();
	shown_legs.reset();
	arms_state = legs_state = "idle";
	head_prop->frame = 1;
	head_prop->visible = legs_prop->visible = shadow->visible = true;
	for(const auto &[piece, place] : scattered)
		piece->location = place;
	HUD::ChooseItem(nullptr);
	Animate();
	VisualStep();
}
