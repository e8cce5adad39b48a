#include "engine/audio.h"
#include "engine/dialog.h"
#include "engine/engine.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/items.h"
#include "junk/things.h"
#include "menus/comic.h"
#include "platform/chance.h"
#include "platform/table.h"

// What lies about until somebody takes it.

static constexpr Filter SMALL{low_cylinder, filter_mask_low};

void loose::Build(const BodyPlan &plan, const std::string &image, Vec offset)
{
	body = Map::physics.Make(plan);
	body->thing = this;
	prop = std::make_shared<Prop>();
	if(!image.empty())
		Resources::SpriteTexture(prop, image);
	prop->scale = {orientation, 1};
	prop->place_body = body;
	prop->location = offset;
	Engine::sprite_layer.Insert(prop);
	Map::CalculateIsometricPriority(*this);
}

void loose::Lie(Vec half_size, double cut)
{
	if(height)
		Engine::ZDimension(*this);
	Map::CalculateIsometricPriority(*this);
	Map::WaterFlow(*this);
	Things::WaterScissor(*this, half_size, cut);
}

// Tools lie with their handle toward the viewer.
equipment::equipment(const std::string &kind_name, int facing, Vec at)
{
	type = kind = kind_name;
	orientation = facing;
	const bool can = kind == "can";
	Build({.place = can ? at : at + Vec(-6 * orientation, 12),
			  .tag = kind,
			  .shapes = {{.radius = 8,
				  .centre = {0, can ? -2 : -8},
				  .density = 1,
				  .filter = can ? SMALL : Filter{full_cylinder, filter_mask_player}}},
			  .damping = 10},
		can                 ? "water-in-can.png"
			: kind == "hoe" ? "hoe-16x32.png"
							: kind + ".png");
}

// Pulses over a card or page.
static PropRef Glow(const PropRef &parent, const std::string &image, Vec offset)
{
	PropRef glow = std::make_shared<Prop>();
	Resources::SpriteTexture(glow, image);
	glow->parent = parent;
	glow->location = offset;
	Engine::sprite_layer.Insert(glow);
	return glow;
}

keycard::keycard(const std::string &colour, int facing, Vec at)
{
	type = "keycard";
	kind = colour;
	orientation = facing;
	Build({.place = at,
			  .tag = type,
			  .shapes = {{.radius = 8, .centre = {0, -8}, .density = 1, .filter = SMALL}},
			  .mass = 50,
			  .damping = 10},
		"keycards-held.png", {0, 4});
	prop->frame = Things::keycards_indexes.at(colour);
	glow_prop = Glow(prop, "keycards-held.png", {});
	glow_prop->frame = 8;
	Engine::animations->Tint(glow_prop, {0, 0, 0, 0}, .5, Ease::bounce, Repeat::ping_pong);
	Things::AddShadow(*this);
}

void keycard::step()
{
	Lie({16, 16}, 12);
	glow_prop->priority = prop->priority + 1;
}

void keycard::wipe() { Engine::sprite_layer.Remove(glow_prop); }

// The marker beside it tells its number, or else the level.
comic::comic(int facing, Vec at)
{
	type = kind = "comic";
	orientation = facing;
	const Cell cell = Map::PhysicsIsoToGrid(at);
	page = Level_Data["level_comic_page"].Whole(1);
	if(const int marker = Map::markerGrid[cell])
		page = marker - Map::number_markers_start + 1;
	if(page < 1 || page > Pages.highest)
		page = 1;
	Build({.place = at + Vec(0, Level_Data["comic_off_y"].Number()),
			  .tag = type,
			  .shapes = {{.radius = 8, .density = 10, .friction = 5, .filter = SMALL}},
			  .mass = 2500,
			  .damping = .5},
		"comic.png");
	prop->rotation = -90;
	glow_prop = Glow(prop, "comic-glow.png", {1, -1});
	Engine::animations->Scale(glow_prop, {1.4, 1.4}, 1.5, Ease::soft_smooth, Repeat::ping_pong);
}

void comic::step()
{
	Lie({16, 16}, 12);
	glow_prop->priority = prop->priority + 1;
}

void comic::wipe() { Engine::sprite_layer.Remove(glow_prop); }

bling::bling(const std::string &kind_name, int piece, Vec at) : bling_kind(kind_name), bling_index(std::max(1, piece))
{
	type = kind = "bling";
	Build({.place = at + Vec(0, 12),
			  .shapes = {{.radius = 8, .centre = {0, -8}, .density = 1, .filter = SMALL}},
			  .mass = 50,
			  .damping = 10},
		tillwick::GetBlingShowDeck(bling_kind));
	prop->frame = bling_index;
}

static constexpr int HUSK_LIFE = 256;

// Its own chips fly off through it.
static void Package_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	const package &self = static_cast<package &>(*own.body->thing);
	const Thing *chip = other.body->thing.get();
	if(Engine::step <= self.vendor_timer
		|| (chip && other.body->tag == "chunk" && chip->height && chip->height->velocity > 0))
		contact.enabled = false;
}

package::package(int facing, Vec at) : expire_time(Engine::step + 1024)
{
	type = kind = "package";
	orientation = facing;
	Build({.place = at,
			  .tag = type,
			  .shapes = {{.radius = 7, .density = 1, .filter = SMALL, .on_touch = Package_Collision}},
			  .mass = 5,
			  .damping = 1},
		"package.png");
}

void package::step()
{
	Lie({16, 16}, 12);
	extra_priority = std::min(0, extra_priority + 2);
	if(explode || Engine::Passed(explode_timer))
		chips_explode();
	if(Engine::Passed(expire_time))
		Remove();
}

void package::chips_explode()
{
	explode_timer.reset();
	if(std::exchange(exploded, true))
		return;
	prop->frame = 2;
	for(int i = 0; i < 7; ++i)
	{
		Thing &chip = Items::NewChunk(body->Centre(), "package.png", 4);
		const int aside = 2 * Chance::Sign() * Chance::Whole(16, 32);
		chip.body->SetVelocity({aside, 2 * Chance::Sign() * Chance::Whole(4, 8)});
		Engine::AddZ(chip, Chance::Real(1, 2), 2);
		chip.height->velocity = Chance::Real(2, 4);
		chip.extra_priority = -4;
	}
	expire_time = Engine::step + HUSK_LIFE;
}

decoy::decoy(int facing, Vec at) : max_health(100000 >> (Engine::difficulty - 1))
{
	type = kind = "decoy";
	orientation = facing;
	health = max_health;
	pickup_timer = 64;
	Build({.place = at,
			  .tag = type,
			  .shapes = {{.radius = 8, .density = 10, .friction = 1, .filter = SMALL}},
			  .mass = 100,
			  .damping = 5},
		"decoy.png", {0, 8});
	prop->scale = {.75 * orientation, .75};
	Drones::interests.Insert(this);
	Sheeple::interests.Insert(this);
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
	Lie({24, 48}, 38);
	if(health_status && health_status->visible)
		Dialog::UpdateStatusBar(*health_status, health, max_health);
}

// Feathers fly; in the end it falls apart as he does.
bool decoy::harm(double amount, const std::string &)
{
	constexpr int BAR_TIME = 512;
	constexpr double FALLS_APART = 10;
	if(Thing *flake = Things::New("fluff", orientation, body->Centre()))
		flake->prop->scale = prop->scale;
	if(dead)
		return false;
	health -= amount;
	if(health > 0)
	{
		if(health_status)
			Dialog::ShowStatusBar(*health_status, BAR_TIME);
		else
			health_status = Dialog::CreateStatusBar(*this, "health", BAR_TIME, {24, 32});
		return false;
	}
	dead = true;
	Drones::interests.Remove(this);
	Sheeple::interests.Remove(this);
	Dialog::RemoveStatusBar(health_status.get());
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
	Drones::interests.Remove(this);
	Sheeple::interests.Remove(this);
	Dialog::RemoveStatusBar(health_status.get());
	if(anim)
		anim->Cancel();
}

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
	Items::ShowTile(prop, Items::Sheet::structure, tile);
	prop->scale = {.5 * orientation, .5};
	Engine::animations->Scale(prop, {orientation, 1}, 1, Ease::linear);
}

void crate::step()
{
	if(Engine::Passed(death_timer))
		explode();
	if(dead)
		return Remove();
	Lie({16, 16}, 12);
}

void crate::explode()
{
	if(!std::exchange(dead, true))
		Items::NewExplosion({.at = body->Centre(), .image = "explosion-big.png"});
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

crate *Items::NewCrate(Vec at, int orientation, int tile) { return &Things::Make<crate>(orientation, at, tile); }
