/*
 * Hangs extra pictures on things: shadows, carried items, and the ring and waterline of whatever
 * stands in water. A creature needs AddItem once, after which GiveItem and HideItem reuse the same
 * picture. For water, Lie calls Float, which notes a change between wet and dry and passes on to
 * Wade; Wade sets the look anew at every call, and ClearWater takes it back. With plain effects,
 * rings and splashes are left out, and so are shadows unless forced.
 */
#include "engine/audio.h"
#include "engine/engine.h"
#include "engine/map.h"
#include "engine/map/water.h"
#include "engine/resources.h"
#include "heart/creature.h"
#include "heart/items.h"
#include "junk/effects.h"
#include "junk/things.h"
#include "platform/chance.h"

// Shadows, what creatures carry, and how things look in water.
namespace Things {
	bool InView(Vec at, Vec reach)
	{
		// `reach` widens the view on all sides: with the left edge at 100 and a reach of 20, 81 is
		// in view and 80 is not.
		return at.x > Engine::visible_world_left_x - reach.x && at.x < Engine::visible_world_right_x + reach.x
			&& at.y > Engine::visible_world_bottom_y - reach.y && at.y < Engine::visible_world_top_y + reach.y;
	}

	void ShowTile(const PropRef &prop, Sheet sheet, int tile)
	{
		switch(sheet)
		{
			case Sheet::structure: prop->deck = Map::structureTiles; break;
			case Sheet::tall:
				prop->deck = Map::tallTiles;
				tile += Map::tall_frames;
				break;
			case Sheet::big:
				prop->deck = Map::bigTiles;
				tile += Map::big_frames;
				break;
		}
		prop->frame = tile;
	}

	void AddShadow(Thing &thing, const std::string &image, bool force)
	{
		if((Effects::Plain() && !force) || thing.shadow)
			return;
		thing.shadow = std::make_shared<Prop>();
		Resources::ShadowTexture(thing.shadow, image);
		// A shadow hung on a body has to be removed before that body is destroyed, as
		// symbol::remove_physics does.
		if(thing.body)
			thing.shadow->place_body = thing.body;
		else
			thing.shadow->place_prop = thing.prop;
		Engine::shadow_layer.Insert(thing.shadow);
	}

	void RemoveShadow(Thing &thing) { Engine::shadow_layer.Remove(std::exchange(thing.shadow, nullptr)); }

	void AddItem(creature &creature)
	{
		creature.item.clear();
		// GiveItem and HideItem use this picture without a test, so AddItem has to come before
		// them.
		creature.item_prop = std::make_shared<Prop>();
		creature.item_prop->parent = creature.prop;
		creature.item_prop->visible = false;
	}

	void GiveItem(creature &creature, const std::string &kind, std::optional<Vec> offset)
	{
		creature.item = kind;
		const PropRef &prop = creature.item_prop;
		Resources::SpriteTexture(prop, kind);
		const Vec size = Resources::StructureFrameInfo(kind).value_or(Vec(12, 16));
		prop->location = offset.value_or(Vec(size.x, -6));
		// A food seed, a bear or a cub overrules even the offset passed in, and the seed is tested
		// first.
		if(IsFoodSeed(kind))
			prop->location = {12, -2};
		else if(creature.type == "bear")
			prop->location = {24, -8};
		else if(creature.type == "cub")
			prop->location = {12, -8};
		prop->visible = true;
		Engine::sprite_layer.Insert(prop);
	}

	void HideItem(creature &creature)
	{
		creature.item.clear();
		creature.item_prop->visible = false;
		Engine::sprite_layer.Remove(creature.item_prop);
	}

	Thing *DropItem(creature &creature, std::optional<double> height, Vec offset)
	{
		if(creature.item.empty())
			return nullptr;
		Thing *dropped = New(creature.item, creature.orientation, creature.body->Location() + offset);
		if(!height && creature.height)
			height = creature.height->z;
		// New may make nothing. The creature's speed is handed on just when there is a height, so
		// an item dropped without one gets no speed here.
		if(dropped && height)
		{
			Engine::AddZ(*dropped, *height, 2);
			dropped->body->SetVelocity(creature.body->Velocity());
		}
		creature.item.clear();
		return dropped;
	}

	void Splash(Thing &thing, double strength)
	{
		if(thing.body)
			SplashXY(thing.body->Centre(), thing.body->Velocity(), thing.prop, strength);
	}

	void SplashXY(Vec at, Vec speed, const PropRef &prop, double strength)
	{
		if(Effects::Plain())
			return;
		// The fraction is cut off, so a weak splash may have no drops: 1 * .5 gives 0. The sound
		// comes all the same.
		const int drops = int(Chance::Whole(1, 4) * strength);
		Effects::SplashNew({.at = at - Vec(0, 4),
			.spread = {6, 0},
			.colour = {.2, .5, 1},
			.count = drops,
			.priority = prop->priority,
			.speed = std::min(2., (std::abs(speed.x) + std::abs(speed.y)) / 25 * strength)});
		Audio::PlaySound("watersplash" + std::to_string(Chance::Whole(1, 5)), prop, .2);
	}

	// A ring lies on the water round the thing, as its shadow does on land. It swells and shrinks.
	static void Ring(Thing &thing, const PropRef &part, const Waterline &line, double depth)
	{
		constexpr double PAINTED = 16, BREATH = .05, TICKS = 9;
		if(Effects::Plain())
			return;
		if(!thing.ripple)
		{
			thing.ripple = std::make_shared<Prop>();
			thing.ripple->place_body = thing.body;
			thing.ripple->visible_prop = part;
			thing.ripple->priority = 1;
			Resources::GroundTexture(thing.ripple, "ripple");
			Engine::shadow_layer.Insert(thing.ripple);
		}
		// TICKS is a double, so the step is not cut to whole ninths. A half_width of 16 swings
		// between .95 and 1.05, about 57 steps a round.
		const double size = line.half_width / PAINTED * (1 + BREATH * std::sin(Engine::step / TICKS));
		thing.ripple->location = part->ToWorld({0, line.height}) - thing.body->Location();
		thing.ripple->scale = {size, size};
		thing.ripple->colour = Map::light->colour * Colour{depth, depth, depth, depth};
	}

	void Wade(Thing &thing, Waterline line, PropRef part)
	{
		constexpr double SINKS = 6, LEGS = 8; // at the shore only the soles are wet
		if(!part)
			part = thing.prop;
		if(!thing.water)
		{
			// ClearWater resets this, so a thing on dry land is cleared once and then left alone.
			if(part->water)
				ClearWater(thing, part);
			return;
		}
		const double depth = Map::WaterDepth(thing.body->Centre());
		thing.prop->pivot.y = SINKS * depth;
		// At depth 0 the line drops by 8, at .25 by 6, and at 1 not at all. It is given relative
		// to the thing's own picture, so the height of another part is taken off.
		line.height -= LEGS * (1 - depth) + (part == thing.prop ? 0 : part->location.y);
		part->water = line;
		part->rotation = 0;
		if(thing.shadow)
			thing.shadow->visible = false;
		Ring(thing, part, line, depth);
	}

	void ClearWater(Thing &thing, PropRef part)
	{
		thing.water = false;
		(part ? part : thing.prop)->water.reset();
		thing.prop->pivot.y = 0;
		if(thing.shadow)
			thing.shadow->visible = true;
		Engine::shadow_layer.Remove(std::exchange(thing.ripple, nullptr));
	}

	void Float(Thing &thing, Waterline line)
	{
		// Kept from before WaterFlow, which may change `water`: going in splashes with 4, coming
		// out with 1. Wade runs last because it acts on the new value.
		const bool before = thing.water;
		Map::WaterFlow(thing);
		if(thing.water != before)
			Splash(thing, thing.water ? 4 : 1);
		Wade(thing, line);
	}

	void Lie(Thing &thing, Waterline line)
	{
		if(thing.height)
			Engine::ZDimension(thing);
		Map::CalculateIsometricPriority(thing);
		Float(thing, line);
	}

	void WaterSplashBig(creature &creature, double strength, int interval)
	{
		// After a splash at step 100 with an interval of 10, the next can come at 111. Standing
		// still does not restart the wait, so a creature that moves off later splashes at once.
		if(!creature.body || Engine::step <= creature.next_splash || !Map::WaterTile(creature.map_tile))
			return;
		const Vec at = creature.body->Centre(), speed = creature.body->Velocity();
		if(std::abs(speed.x) <= 1 && std::abs(speed.y) <= 1)
			return;
		for(Vec beside : {Vec(-10, -2), Vec(), Vec(10, -2)})
			SplashXY(at + beside, speed, creature.prop, strength);
		creature.next_splash = Engine::step + interval;
	}
}
