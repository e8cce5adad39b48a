/*
 * Runs a puff of smoke from its first tick to its removal. The constructor fixes how elaborate it
 * is by the effects setting: plain smoke lives shorter and has no sparkle, and rich smoke also
 * fades and drifts after a while. A collision with a symbol marks that symbol for its end, while
 * step ages the puff, sorts it for drawing and moves the sparkle.
 */
#include "junk/smoke.h"

#include "engine/engine.h"
#include "engine/events.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "junk/effects.h"
#include "junk/symbols.h"
#include "junk/things.h"
#include "platform/chance.h"

static constexpr int SMOKE_LIFE = 224, SHORT_SMOKE_LIFE = 128, FRESH = 32; // ticks

// Triangles fly through smoke; the other symbols end in it.
static void Smoke_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	Thing *thing = other.body->thing.get();
	if(symbol *sign = dynamic_cast<symbol *>(thing))
	{
		contact.enabled = false;
		if(sign->type == "triangle")
			return;
		// A circle or square stops the puff where it is, even if the symbol is already fading.
		own.body->SetVelocity({});
		// Setting `fading` in the test lets one puff claim the symbol; others that touch it later
		// send no second event.
		if(!sign->dead && !std::exchange(sign->fading, true))
			Events::Call(*sign, [sign] { sign->dead = true; });
	}
	else if(Effects::Plain() && other.body->tag == "smoke")
		contact.enabled = false;
}

smoke::smoke(Vec at) : degrade_timer(Engine::step + FRESH)
{
	type = kind = "smoke";
	prop = std::make_shared<Prop>();
	prop->tag = "smoke";
	const std::string picture = "smoke" + std::to_string(Chance::Whole(3, 5));
	Resources::SpriteTexture(prop, picture + (Effects::Rich() ? ".png" : "-nt.png"));
	if(!Effects::Plain())
	{
		prop->scale = Vec{Chance::Sign(), Chance::Sign()};
		prop->rotation = 90 * Chance::Whole(0, 3);
	}
	if(Effects::Rich())
		prop->colour = {.8, .8, .8, .8};
	body = Map::physics.Make({.place = at,
		.tag = "smoke",
		.shapes = {{.radius = 5, .filter = {high_smoke, filter_mask_smoke}, .on_touch = Smoke_Collision}},
		.mass = 1,
		.damping = 1});
	body->thing = this;
	prop->place_body = body;
	Engine::sprite_layer.Insert(prop);
	death_timer = Engine::step + (Effects::Plain() ? SHORT_SMOKE_LIFE : SMOKE_LIFE);
	Things::Count(*this, "smoke");
	// `sparkle_prop` stays null from here on, which step checks before it calls Sparkle.
	if(Effects::Plain())
		return;
	sparkle_prop =
		Resources::Picture(Engine::sprite_layer, "white-spark.png", {.parent = prop, .frame = Chance::Whole(3, 5)});
	sparkle_prop->location = Vec{Chance::Whole(-12, 12), Chance::Whole(-6, 6)};
	next_sparkle = Engine::step + Chance::Whole(4, 12);
	next_sparkle_hide = Engine::step + Chance::Whole(2, 4);
}

void smoke::step()
{
	if(dead || Engine::Passed(death_timer))
		return Remove();
	strength = std::max(0, strength - 1);
	// The exchange comes last, so the flag is set only when the fading really starts, and it
	// starts once.
	if(Effects::Rich() && Engine::Passed(degrade_timer) && !std::exchange(degraded, true))
	{
		Engine::animations->Tint(prop, {0, 0, 0, .2}, 10, Ease::linear);
		Engine::animations->Move(prop, {0, 16}, 10);
	}
	Map::CalculateIsometricPriority(*this);
	Map::ExtraIsometricPriority(*this);
	if(sparkle_prop)
		Sparkle();
}

void smoke::Sparkle()
{
	if(Engine::Passed(next_sparkle))
	{
		sparkle_prop->location = Vec{Chance::Whole(-10, 10), Chance::Whole(-5, 5)};
		sparkle_prop->colour = util::random_rgb_color_gcw();
		sparkle_prop->frame = Chance::Whole(3, 5);
		sparkle_prop->scale = Vec{Chance::Sign(), Chance::Sign()};
		sparkle_prop->visible = true;
		// Sparkles grow rarer as the smoke weakens: at full strength the next comes after 4 to 12
		// ticks, at strength 24 a hundred ticks later than that. When it comes before the hiding
		// time, the spark jumps without vanishing.
		next_sparkle = Engine::step + Chance::Whole(4, 12) + (SMOKE_LIFE - strength) / 2;
		next_sparkle_hide = Engine::step + Chance::Whole(6, 12);
	}
	else if(Engine::Passed(next_sparkle_hide))
		sparkle_prop->visible = false;
	sparkle_prop->priority = prop->priority - 1;
}

void smoke::scale_up(double from, double to, double seconds)
{
	if(Effects::Plain())
		return;
	// The size may be negative where the picture is mirrored, and multiplying keeps that: {-1, 1}
	// scaled from .5 to 2 goes from {-.5, .5} to {-2, 2}.
	const Vec size = prop->scale;
	prop->scale = size * from;
	Engine::animations->Scale(prop, size * to, seconds);
}

// The sparkle is a second picture in the layer, so it has to be taken out separately.
void smoke::wipe() { Engine::sprite_layer.Remove(sparkle_prop); }
