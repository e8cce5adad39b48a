/*
 * Draws the health and stamina bars and keeps a small model of the stomach: an icon and a count
 * for each filled slot, two for food and one for the mouth. Food flies in from the item bar, what
 * is in the mouth fades in after a delay, and both slide away when removed. The bars read
 * Tillwick's values whenever they are drawn, while icons and counts change only through the calls
 * here. BuildStats must come first, and the panel is placed again as slots fill or empty, because
 * its picture, height and visibility depend on them.
 */
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/hud/internal.h"
#include "engine/resources.h"
#include "heart/tillwick.h"
#include "junk/effects.h"
#include "platform/pen.h"
#include "platform/text.h"

#include <algorithm>

// Tillwick's health and stamina in the upper left corner, and at the right what he has eaten.
namespace HUD {
	constexpr int MOUTH = 3;
	// Indexed by slot: 1 and 2 are food, 3 is the mouth.
	constexpr Vec PLACES[] = {{}, {3, -6}, {3, -34}, {3, 28}}, COUNT_OFFSET{8, -10}; // in the stomach's panel
	constexpr double FLIGHT = .55, LEAVING = .7, SMALLER = .85;

	struct StomachIcon
	{
		PropRef icon;
		TextRef count;
	};
	static std::map<int, StomachIcon> stomach_stuff; // by slot
	static PropRef corner, stomach, stomach_bars;
	static ActionRef mouth_fills; // when it ends, the slot shows what came into the mouth

	static Colour Bytes(int red, int green, int blue) { return {red / 255., green / 255., blue / 255., 1}; }

	static void Fill(Pen &pen, Colour colour, Rect box)
	{
		pen.colour = colour;
		pen.Box(box);
	}

	// The panel's picture has a black well for each bar. That of the health blinks when there is little left.
	static void DrawStats(Pen &pen)
	{
		constexpr double LOW = 1000;
		constexpr int BLINK = 32; // ticks
		// Full health is 122 wide, so the bar's right edge runs from -65 to 57; at half health it
		// stands at -4.
		const double health = std::max(Tillwick.health, 0.) * 122 / tillwick::starting_health;
		const double stamina = std::max(Tillwick.stamina, 0) * 119. / tillwick::full_stamina;
		// Red shows for 16 of each 32 steps. It is painted before the health bar, so it is seen
		// only in the emptied part of the well.
		if(Tillwick.health <= LOW && Tillwick.alive && Engine::step % BLINK >= BLINK / 2)
			Fill(pen, Bytes(150, 0, 0), {-63, 1, 55, 14});
		// The least values, 1 here and 2 below, put the right edge on the left one when nothing is
		// left, so that it never passes it.
		Fill(pen, Bytes(155, 30, 221), {-64, 1, -65 + std::max(health, 1.), 14});
		Fill(pen, Bytes(121, 210, 55), {-63, -8, -65 + std::max(stamina, 2.), -2});
	}

	// How much of each food is left to digest.
	static void DrawStomach(Pen &pen)
	{
		// The mouth has no bar. A food needs its icon as well as its entry in Tillwick's stomach
		// before its bar is drawn.
		for(int slot : {1, 2})
			if(const auto eaten = Tillwick.stomach.find(slot);
				eaten != Tillwick.stomach.end() && stomach_stuff.contains(slot))
			{
				const double foot = slot == 1 ? -19 : -45;
				Fill(pen, Bytes(255, slot == 1 ? 255 : 225, 0), {16, foot, 19, foot + std::floor(eaten->second.bar)});
			}
	}

	static PropRef Drawn(Layer &layer, const PropRef &parent, Vec half, double priority, void (*draw)(Pen &))
	{
		PropRef prop = Resources::Picture(layer, "", {.parent = parent, .priority = priority});
		prop->bounds = Rect::Around(half * 2);
		prop->draw = draw;
		return prop;
	}

	void BuildStats()
	{
		// In no layer itself: it only carries the menu button and the panel, so that PlaceStats
		// can move and scale them together.
		corner = std::make_shared<Prop>();
		const Vec nearer = Game::mobile ? Vec{-1, 1} : Vec();
		Resources::Picture(
			Engine::hud_layer, "home.png", {.at = Vec{16, -17} + nearer, .parent = corner, .priority = 100})
			->tag = "menu";
		const PropRef panel = Resources::Picture(
			Engine::hud_layer, "hud-stats-grey.png", {.at = Vec{101, -18} + nearer, .parent = corner, .priority = 290});
		panel->tag = "stats";
		Drawn(Engine::hud_layer, panel, {70, 20}, 300, DrawStats)->solid = false;

		stomach_stuff.clear();
		stomach = Resources::Picture(Engine::hud_layer, "");
		stomach->tag = "stomach";
		// On the same layer as the food icons, with a priority between the mouth's 80 and the
		// food's 100.
		stomach_bars = Drawn(Engine::decal_layer, stomach, {24, 50}, 90, DrawStomach);
	}

	void WipeStats()
	{
		stomach_stuff.clear();
		corner = stomach = stomach_bars = nullptr;
	}

	// Something in the mouth alone doesn't count, so it neither shows the panel nor takes up
	// width.
	static bool Eaten() { return stomach_stuff.contains(1) || stomach_stuff.contains(2); }
	double StomachWidth() { return Eaten() ? 48 : 0; }

	// The stomach hangs at the lower right, or on touch devices at the upper right, beside the tabs there.
	static void PlaceStomach()
	{
		const bool two = stomach_stuff.contains(2);
		stomach->visible = stomach_bars->visible = Eaten() && !Effects::Plain();
		Resources::SpriteTexture(
			stomach, std::string("hud-stomach") + (two ? "" : "-one") + (touchControls ? "-mobile.png" : ".png"));
		const double half = Game::worldHeight2;
		// The panel is 48 wide, so its middle is 24 from the edge. At the bottom its height
		// follows the number of foods: 24 up for one, 50 for two.
		stomach->location = {Game::worldWidth2 - 24 - (touchControls ? RightTabsWidth() : 0),
			touchControls ? half - 51 : (two ? 50 : 24) - half};
	}

	void PlaceStats()
	{
		corner->location = {-Game::worldWidth2, Game::worldHeight2};
		corner->scale = Game::small ? Vec{1.5, 1.5} : Vec{1, 1};
		PlaceStomach();
	}

	// With `there_already` the icon is only for show: it flies in and is removed, while the
	// existing count changes at once. Otherwise the slot gets a new icon and count.
	static void Arrive(const std::string &kind, int amount, int slot, bool there_already)
	{
		// The delay set by SetMouthItem may end after WipeStats.
		if(!stomach)
			return;
		const bool mouth = slot == MOUTH;
		const PropRef icon = Resources::Picture(
			Engine::decal_layer, "", {.at = PLACES[1], .parent = stomach, .priority = mouth ? 80. : 100.});
		Resources::ItemTexture(icon, kind);
		const double scale = ItemQualities(kind).size;
		icon->scale = {scale, scale};
		if(mouth)
		{
			icon->colour = {0, 0, 0, 0};
			Engine::animations->Tint(icon, {}, FLIGHT);
		}
		else
		{
			// The icon is the stomach's child, so its starting place is converted to the stomach's
			// coordinates. Without a slot in the item bar it starts at the stomach itself.
			icon->location = stomach->FromWorld(ItemPlace(kind).value_or(stomach->WorldLocation()));
			Engine::animations->Scale(icon, Vec{scale, scale} * SMALLER, FLIGHT);
		}
		const ActionRef flight = Engine::animations->Move(icon, PLACES[slot], FLIGHT);
		if(there_already)
		{
			flight->OnEnd(self, [icon] { Engine::decal_layer.Remove(icon); });
			UpdateStomach(slot, amount);
			return;
		}
		const TextRef count = Count(PLACES[slot] + COUNT_OFFSET, .3, stomach);
		Write(*count, amount);
		// The number waits until the icon has landed beside it.
		count->visible = false;
		flight->OnEnd(self, [count] { count->visible = true; });
		stomach_stuff[slot] = {icon, count};
		PlaceStomach();
	}

	void AddToStomach(const StomachSlot &slot, int number, bool there_already)
	{
		Arrive(slot.name, slot.amount, number, there_already);
	}

	void UpdateStomach(int slot, int count)
	{
		if(const auto found = stomach_stuff.find(slot); found != stomach_stuff.end())
			Write(*found->second.count, count);
	}

	// The food slides off the screen.
	void RemoveFromStomach(int slot)
	{
		const auto found = stomach_stuff.find(slot);
		if(found == stomach_stuff.end())
			return;
		// Copies, because the entry is erased below while the icon is still sliding.
		const auto [icon, count] = found->second;
		Engine::text_layer.Remove(count);
		Engine::animations
			->MoveBy(icon, slot == 2 && !touchControls ? Vec{0, -128} : Vec{128, 0}, LEAVING, Ease::ease_out)
			->OnEnd(self, [icon = icon] { Engine::decal_layer.Remove(icon); });
		stomach_stuff.erase(found);
		PlaceStomach();
	}

	// Makes room in slot 1 for the next food. Slot 2 must be free by then, as its entry is simply
	// replaced. The panel isn't placed anew here; that happens when a food next arrives or leaves.
	void PushStomachDown()
	{
		const auto found = stomach_stuff.find(1);
		if(found == stomach_stuff.end())
			return;
		stomach_stuff[2] = found->second;
		stomach_stuff.erase(1);
		stomach_stuff[2].icon->location = PLACES[2];
		stomach_stuff[2].count->location = PLACES[2] + COUNT_OFFSET;
	}

	// What Tillwick has in his mouth shows up as soon as the food that made it has gone down.
	void SetMouthItem(const MouthItem &item)
	{
		// As long as a food's flight, so the two don't overlap.
		mouth_fills = Engine::animations->After(FLIGHT);
		mouth_fills->OnEnd(self, [item] { Arrive(item.name, item.amount, MOUTH, false); });
	}

	void RemoveMouthItem()
	{
		// The item may still be waiting to appear or may already be there; the two steps cover
		// both cases.
		if(mouth_fills)
			mouth_fills->Cancel();
		RemoveFromStomach(MOUTH);
	}
}
