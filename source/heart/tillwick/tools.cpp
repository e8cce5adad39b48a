#include "heart/tillwick.h"

#include "engine/audio.h"
#include "engine/engine.h"
#include "engine/hud.h"
#include "engine/map/cells.h"
#include "engine/resources.h"
#include "junk/effects.h"
#include "junk/harvest.h"
#include "junk/nectar.h"
#include "junk/symbols.h"
#include "platform/chance.h"

// A tool takes effect when its picture strikes, so each function below looks at the frame that is shown.

namespace {
	const Curve drizzle{{{0, 1}, {.15, 2}, {.3, 3}, {.45, 4}, {.6, 1}}};
	constexpr int POURING_FRAMES = 8; // added to the can's frame while it pours

	Colour SplashColour(const std::string &kind) { return kind == "water" ? Effects::WATER : Effects::EARTH; }

	// Earth or water flies up where a blade bites. `side`: to the left (-1) or right (1).
	void StrikeSplash(Vec at, const std::string &kind, int side, int count = Chance::Whole(6, 12))
	{
		Effects::SplashNew({.at = at + Vec{0, -3},
			.spread = {2, 0},
			.colour = SplashColour(kind),
			.count = count,
			.priority = Map::IsoGridPriority(at),
			.speed = 2,
			.stop = 0,
			.side = side,
			.aside = Effects::Range{-.5, 2}});
	}
}

// Puts a picture into the player's hands; VisualStep moves it along.
void tillwick::ShowInHands(const std::string &kind, double turned, double size)
{
	item1_prop->frame = 1;
	Resources::ItemTexture(item1_prop, kind);
	item1_prop->location = item1_prop->pivot = {};
	item1_prop->rotation = turned;
	item1_prop->scale = {size, size};
	item1_prop->visible = true;
	Engine::sprite_layer.Insert(item1_prop);
}

void tillwick::VisualEquip(const std::string &kind)
{
	const InventoryItem *item = Item(kind);
	if(!item || Bites())
		return;
	if(kind == "can")
		HoldCan();
	else if(kind == "soul")
		Effects::GlowEyes(*this, "soul", true);
	else if(item->heavy)
		HeavyPickup(nullptr, kind, true);
	else if(kind == "flower")
		HoldFlower();
	else if(kind != "hands" && !item->stomach && item->category != "symbol")
		ShowInHands(kind, item->held_at, item->held_scale);
}

void tillwick::VisualUnequip()
{
	if(Bites())
		return;
	if(water_anim)
		water_anim->Cancel();
	water_anim = nullptr;
	if(active_item_name == "soul")
	{
		if(!apple && !orange)
		{
			acting = false;
			GlowOff();
		}
		Effects::DisableGlowEyes(*this);
		head_prop->frame = 1;
	}
	LeaveFlower();
	for(const PropRef &hand : {item1_prop, item2_prop})
	{
		hand->deck = nullptr;
		hand->frame = 0;
		hand->location = hand->pivot = {};
		hand->rotation = 0;
		hand->visible = false;
		Engine::sprite_layer.Remove(hand);
	}
}

// The hands show what is chosen, as if the player had just taken it.
void tillwick::ShowHeld()
{
	if(heavy)
		return;
	VisualUnequip();
	VisualEquip(active_item_name);
}

void tillwick::HoldFlower()
{
	if(held_flower)
		return;
	held_flower = std::make_shared<::flower>();
	held_flower->prop->place_prop = item1_prop;
	item1_prop->location = item1_prop->pivot = {};
	item1_prop->rotation = 0;
}

void tillwick::LeaveFlower()
{
	if(held_flower)
		std::exchange(held_flower, nullptr)->wipe();
}

// The hoe makes soil where it strikes, once a swing, and is drawn back through the earth.
void tillwick::Hoe(Vec to)
{
	constexpr int STRIKE = 4, LAST = 7;
	constexpr double REACH = 32, DRAWN_BACK = 2; // `DRAWN_BACK`: nearer with each frame
	const int frame = arms_state_before == "hoe" && body_anim ? body_prop->frame : 0;
	if(frame < STRIKE)
		hoe_struck = false;
	else if(frame <= LAST && !height)
	{
		const Vec blade = Reached(to, REACH - DRAWN_BACK * (frame - STRIKE));
		Harvest::ProbeSoil(blade);
		if(!reload_timer && !std::exchange(hoe_struck, true))
		{
			StrikeSplash(blade, "soil", x_dir);
			Harvest::MakeSoil(blade);
		}
	}
	if(!reload_timer)
		reload_timer = ActiveItem()->fire_time;
	Mood("down", 1);
	arms_state = "hoe";
	item1_prop->visible = false;
}

// Digs beside water, which then flows on, and throws over the player's shoulder what the shovel took.
void tillwick::Shovel(Vec to)
{
	constexpr int BITE = 3, TOSS = 1;
	constexpr double REACH = 24;
	if(!reload_timer)
		reload_timer = ActiveItem()->fire_time;
	if(arms_state_before == "shovel" && body_anim)
	{
		const int frame = body_prop->frame;
		if(frame == BITE && shovel_load.empty() && !height)
		{
			const Vec blade = Reached(to, REACH);
			shovel_load = Harvest::DigWater(blade, x_dir);
			if(shovel_load.empty())
			{
				Audio::PlaySound("injure");
				body_anim->SetTime(0);
			}
			else
				StrikeSplash(blade, shovel_load, x_dir);
		}
		else if(frame == TOSS && !shovel_load.empty())
		{
			if(!Effects::Plain())
				Effects::SplashNew({.at = Ahead({-20, 0}),
					.spread = {10, 8},
					.height = 30,
					.colour = SplashColour(shovel_load),
					.count = Chance::Whole(24, 32),
					.priority = prop->priority,
					.speed = 3,
					.stop = 0,
					.side = -x_dir,
					.aside = Effects::Range{.5, 4}});
			shovel_load.clear();
		}
	}
	arms_state = "shovel";
	item1_prop->visible = false;
}

// One blow a swing, at three points round the blade.
void tillwick::Axe(Vec to)
{
	constexpr int STRIKE = 4, PAUSE = 4;
	constexpr double REACH = 30;
	if(!reload_timer)
		reload_timer = ActiveItem()->fire_time;
	if(arms_state_before == "axe" && body_anim && body_prop->frame == STRIKE && Engine::Passed(next_axe))
	{
		const Vec blade = Reached(to, REACH);
		for(Vec point : {blade, blade + Vec{0, -12}, blade + Vec{4. * x_dir, 8}})
			Harvest::Chop(point);
		next_axe = Engine::step + PAUSE;
	}
	arms_state = "axe";
	item1_prop->visible = false;
}

// The can.

int tillwick::WaterCanIndex()
{
	const InventoryItem *can = Item("can");
	return can ? int(std::ceil(7 * can->contains / Harvest::MAX_WATER_CAN_HOLD)) + 1 : 1;
}

void tillwick::HoldCan()
{
	ShowInHands("water-in-can.png");
	item1_prop->pivot = {-6, 3};
	item1_prop->frame = WaterCanIndex();
	item2_prop->deck = nullptr;
	Resources::SpriteTexture(item2_prop, "water-drizzle-4x12x12.png");
	item2_prop->frame = 1;
	item2_prop->location = {11, -8}; // beneath the spout
	item2_prop->visible = false;
	Engine::sprite_layer.Insert(item2_prop);
	throw_timer = 0;
}

void tillwick::Drizzle(bool on)
{
	if(on && !water_anim)
		water_anim = Engine::animations->Animate(item2_prop, drizzle);
	else if(!on && water_anim)
		std::exchange(water_anim, nullptr)->Cancel();
	item2_prop->visible = on;
}

void tillwick::Pour(Vec to)
{
	constexpr int TIPPING = 16, AMOUNT = 12;
	constexpr double ARC = 64, SPRAY = 16;
	constexpr Vec drops[]{
		{30, -3}, {23, -3}, {20, -8}, {20, 2}, {15, -9}, {15, 3}, {10, -3}, {20, -16}, {20, 10}, {10, 4}, {10, -10}};
	InventoryItem &can = *ActiveItem();
	arms_state = "can";
	arm1_prop->visible = true;
	if(!reload_timer && can.contains > 0 && throw_timer > TIPPING)
	{
		const Vec from = body->Centre() + Vec{x_dir < 0 ? -4 : 0, -8};
		std::set<Tile> cells;
		for(Vec drop : drops)
			cells.insert(Map::PhysicsIsoToStaggerGrid(from + Vec{drop.x * x_dir, drop.y}));
		Vec falls = from + Vec{20. * x_dir, -3};
		if(wish.aim == Wish::at || wish.aim == Wish::along)
		{
			// What the player points at gets its share.
			falls = Reached(to, ARC);
			cells.insert(Map::PhysicsIsoToStaggerGrid(falls));
			StrikeSplash(falls, "water", x_dir, Chance::Whole(1, 3));
		}
		Harvest::WaterCells(cells, AMOUNT);
		Harvest::WaterObjects(falls, SPRAY, AMOUNT);
		reload_timer = can.fire_time;
		can.contains = std::max(can.contains - Harvest::WATER_CAN, 0.);
		item1_prop->frame = WaterCanIndex() + POURING_FRAMES;
		HUD::UpdateCan();
		Drizzle(true);
		Audio::PlaySound("watersploosh1");
	}
	if(can.contains > 0)
		Mood("down", 1);
	else
	{
		Mood("empty", 1);
		Drizzle(false);
		Audio::PlaySound("water-empty");
	}
}

// In water, and at a pump, the can fills.
void tillwick::FillWater()
{
	InventoryItem *can = Item(InHands());
	if(!can || can->name != "can")
		return;
	can->contains += Harvest::WATER_CAN_FILL;
	if(can->contains > Harvest::MAX_WATER_CAN_HOLD)
		can->contains = Harvest::MAX_WATER_CAN_HOLD;
	else
		Audio::PlaySound("watersploosh1");
	item1_prop->frame = WaterCanIndex() + (water_anim ? POURING_FRAMES : 0);
	HUD::UpdateCan();
}

// A full can slops over as the player walks. Nothing is lost by it.
void tillwick::SpillSlosh()
{
	const InventoryItem *can = ActiveItem();
	const int full = WaterCanIndex();
	if(!walking || !can || can->contains <= 200 || !Chance::OneIn(12 - full) || Effects::Plain())
		return;
	Effects::SplashNew({.at = Ahead({-3, 0}),
		.spread = {0, .2},
		.height = 7,
		.colour = Effects::WATER,
		.count = Chance::Whole(1, full / 2),
		.priority = prop->priority,
		.speed = 1,
		.stop = 0});
}

// With the soul in mind, sparks rise over the player's head.
void tillwick::ThirdEye()
{
	if(!acting && glowing && !apple && !orange)
		GlowOff();
	if(!acting || action_count)
		Symbols::NewKarma({x + Chance::Whole(-2, 2), y}, head_offset.y + 14);
}
