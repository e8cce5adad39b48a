#include "engine/camera.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/hud/internal.h"
#include "engine/resources.h"
#include "heart/tillwick.h"
#include "junk/effects.h"
#include "platform/text.h"

#include <algorithm>

// The row of slots at the bottom of the screen: all that the player has.
namespace HUD {
	constexpr int ROW = 20, HELD_LONG = 12; // slots in a row at most; ticks until holding a slot uses its item
	constexpr double SLOT = 32, EDGE = 22, UNAVAILABLE = .45, FLIGHT = 1;

	struct Slot
	{
		std::string name;
		PropRef back, sprite;
		TextRef text; // how many; null: not counted
	};
	static std::vector<Slot> slots; // in their order
	static PropRef bar, left_edge, right_edge;
	static int rows = 1;
	static std::string held; // the item whose slot is being pressed
	static int held_ticks = 0;
	static bool clicked = false; // on the item in hand, since the last tick

	static Slot *Find(const std::string &kind)
	{
		const auto found = std::ranges::find(slots, kind, &Slot::name);
		return found == slots.end() ? nullptr : &*found;
	}

	static PropRef Picture(const std::string &kind, double scale)
	{
		PropRef prop = std::make_shared<Prop>();
		Resources::ItemTexture(prop, kind);
		prop->scale = {scale, scale};
		Engine::decal_layer.Insert(prop);
		return prop;
	}

	void BuildItems()
	{
		slots.clear();
		bar = std::make_shared<Prop>();
		left_edge = Resources::Picture(Engine::hud_layer, "hud-item-left.png", {.parent = bar});
		right_edge = Resources::Picture(Engine::hud_layer, "hud-item-right.png", {.parent = bar});
		left_edge->tag = right_edge->tag = "item-edge";
	}

	int ItemCount() { return int(slots.size()); }

	void WipeItems()
	{
		slots.clear();
		bar = left_edge = right_edge = nullptr;
	}

	// Slots are sorted by the group of their item, and within it by the item's rank.
	static std::pair<int, int> Rank(const std::string &kind)
	{
		const ItemKind &item = Tillwick.items.at(kind);
		return {ItemGroup(item.group), item.rank};
	}

	static double SlotScale() { return !touchControls ? 1 : Game::phone ? 1.4 : 1.25; }

	// On touch devices the slots lie round the buttons in the lower right corner: above them from the right, then down
	// beside them, and then the same once more round those. Where that would cover Tillwick, a row goes on above him
	// and the rest beneath.
	constexpr int RING = 7, ABOVE = 3;
	static Vec TouchPlace(int number)
	{
		constexpr double HIM = 20;
		const double size = SLOT * SlotScale();
		const Vec corner{-170, 146}; // as far as the buttons reach
		if(const int more = number - RING; more >= 0 && Game::worldWidth2 + corner.x - 2 * size < HIM)
		{
			const int beneath = more - ABOVE - 1;
			return corner
				+ (beneath < 0 ? Vec{ABOVE - .5 - more, 1.5} : Vec{-1.5 - beneath % 2, beneath / 2 - 2.5}) * size;
		}
		int ring = 0;
		for(; number >= RING + 2 * ring; ++ring)
			number -= RING + 2 * ring;
		const int across = std::max(ABOVE + ring - number, 0), down = std::max(number - ABOVE - ring, 0);
		return corner + Vec{across - ring - .5, ring + .5 - down} * size;
	}

	// As many in a row as there is room between the suit and the stomach; what is more is shared out among several rows.
	static int RowLength(int count)
	{
		constexpr double STOMACH = 48, MARGIN = EDGE + 6;
		const double room = Game::worldWidth2 - std::max(GuideWidth(), STOMACH) - MARGIN;
		const int most = std::clamp(int(room / (SLOT / 2)) + 1, 1, ROW);
		rows = std::max(1, (count + most - 1) / most);
		return (count + rows - 1) / rows;
	}
	double BarHeight() { return slots.empty() ? 0 : SLOT * rows; }

	void PlaceItems()
	{
		std::ranges::stable_sort(slots, {}, [](const Slot &slot) { return Rank(slot.name); });
		const int count = int(slots.size()), row = RowLength(count);
		bar->location = touchControls ? Vec{Game::worldWidth2, -Game::worldHeight2}
									  : Vec{-SLOT / 2 * (row - 1), -Game::worldHeight2 - SLOT / 2};
		for(int i = 0; i < count; ++i)
		{
			slots[i].back->location = touchControls ? TouchPlace(i) : Vec{i % row, i / row + 1} * SLOT;
			Tillwick.items.at(slots[i].name).hud_index = i + 1;
		}
		left_edge->location = {-EDGE, SLOT};
		right_edge->location = {SLOT * (row - 1) + EDGE, SLOT};
		left_edge->visible = right_edge->visible = count > 0 && !touchControls;
	}

	std::optional<Vec> ItemPlace(const std::string &kind)
	{
		const Slot *slot = Find(kind);
		return slot ? std::optional(slot->back->WorldLocation() + ItemQualities(kind).offset) : std::nullopt;
	}

	PropRef ItemSlot(const std::string &kind)
	{
		const Slot *slot = Find(kind);
		return slot ? slot->back : nullptr;
	}

	static void AddSlot(const InventoryItem &item)
	{
		Slot slot{item.name, Resources::Picture(Engine::hud_layer, "hud-item.png", {.parent = bar}),
			Picture(item.name, item.size * (Game::phone ? 1.5 : 1.1)), nullptr};
		slot.back->tag = "item";
		slot.back->scale = Vec{1, 1} * SlotScale();
		slot.sprite->place_prop = slot.back;
		slot.sprite->location = item.offset;
		if(item.display_count && !(item.amount < 0 && Effects::Plain()))
		{
			slot.text = Count({7, -10}, .56, slot.back);
			Write(*slot.text, item.amount);
		}
		slots.push_back(slot);
	}

	void AddItems()
	{
		if(const InventoryItem *hands = Tillwick.Item("hands"))
			AddSlot(*hands);
		for(const auto &[kind, item] : Tillwick.items)
			if(!Find(kind))
				AddSlot(item);
		PlaceItems();
		LimitItems();
		UpdateCan();
		BuildButtonUI();
	}

	// A copy of the picture flies from the world into the slot.
	static void FlyIn(const Slot &slot, bool is_new, const PropRef &from)
	{
		const Vec start = Engine::decal_layer.FromWindow(Engine::sprite_layer.ToWindow(from->WorldLocation()));
		const double scale = slot.sprite->scale.x;
		const PropRef copy = Picture(slot.name, scale), sprite = slot.sprite;
		copy->location = start;
		copy->scale = from->WorldScale() * (1 / Camera::ZoomFactor());
		copy->rotation = from->rotation;
		if(is_new)
			sprite->visible = false;
		Engine::animations->Scale(copy, {copy->scale.x < 0 ? -scale : scale, scale}, FLIGHT);
		Engine::animations->TurnShort(copy, 0, FLIGHT);
		Engine::animations->Move(copy, *ItemPlace(slot.name), FLIGHT)->OnEnd(self, [copy, sprite] {
			Engine::decal_layer.Remove(copy);
			sprite->visible = true;
		});
	}

	void AddItem(InventoryItem &item, bool is_new, const PropRef &from)
	{
		if(!bar)
			return; // Tillwick is given items before there is a HUD
		if(!Find(item.name))
		{
			AddSlot(item);
			PlaceItems();
			LimitItems();
		}
		if(from && item.from_animation)
			FlyIn(*Find(item.name), is_new, from);
		UpdateCan();
	}

	void RemoveItem(const std::string &kind)
	{
		const Slot *slot = Find(kind);
		if(!slot)
			return;
		Engine::hud_layer.Remove(slot->back);
		Engine::decal_layer.Remove(slot->sprite);
		Engine::text_layer.Remove(slot->text);
		std::erase_if(slots, [&](const Slot &each) { return each.name == kind; });
		if(Tillwick.active_item_name == kind)
			Tillwick.DeEquipItem();
		std::erase_if(slots, [](const Slot &each) { return !Tillwick.items.contains(each.name); });
		PlaceItems();
	}

	// Marks what Tillwick holds and what he would eat, and greys what he cannot use now.
	void ChooseItem(const InventoryItem *item)
	{
		static const char *const looks[][3] = {{"hud-item.png", "hud-item-eat.png", "hud-item-select.png"},
			{"touch-32x32e2.png", "touch-32x32e2-eat.png", "inventory2-select.png"},
			{"touch-32x32e-nt.png", "touch-32x32e-nt.png", "inventory-select-nt.png"}};
		const auto &look = looks[!touchControls ? 0 : Effects::Plain() ? 2 : 1];
		bool all = true;
		for(const Slot &slot : slots)
		{
			const bool chosen = item && item->name == slot.name, eaten = Tillwick.eat_item_name == slot.name;
			Resources::SpriteTexture(slot.back, look[chosen ? 2 : eaten]);
			const InventoryItem *own = Tillwick.Item(slot.name);
			const bool available = !own || own->available;
			const double light = available ? 1 : UNAVAILABLE;
			all = all && available;
			for(const PropRef &each : {slot.back, slot.sprite, PropRef(slot.text)})
				if(each)
					each->colour = {light, light, light, 1};
		}
		if(right_edge)
			right_edge->colour = all ? Colour() : Colour{UNAVAILABLE, UNAVAILABLE, UNAVAILABLE, 1};
	}

	void LimitItems() { ChooseItem(Tillwick.Item(Tillwick.active_item_name)); }

	void UpdateCan()
	{
		if(const Slot *slot = Find("can"))
			slot->sprite->frame = Tillwick.WaterCanIndex();
	}

	void StepItems()
	{
		for(const Slot &slot : slots)
			if(const InventoryItem *item = slot.text ? Tillwick.Item(slot.name) : nullptr)
				Write(*slot.text, item->amount);
		item_action = !held.empty() && ++held_ticks >= HELD_LONG;
		clicked = false;
	}

	// A press on the item in Tillwick's hands uses it. Any other item goes into them, and he takes off his disguise.
	bool PressItem(const Prop &slot)
	{
		const auto hit = std::ranges::find_if(slots, [&](const Slot &each) { return each.back.get() == &slot; });
		if(hit == slots.end())
			return false;
		const std::string kind = hit->name;
		if(kind == Tillwick.active_item_name)
		{
			held = kind;
			held_ticks = HELD_LONG;
			clicked = true;
			return true;
		}
		item_ate = false;
		Tillwick.EatPace();
		Tillwick.ClearAllBling();
		const InventoryItem *item = Tillwick.Item(kind);
		if(!item || !item->available)
			return false;
		held = kind;
		held_ticks = 0;
		Tillwick.EquipItem(kind);
		return true;
	}

	// If Tillwick took a bite of a food while its slot was held, he takes what that food makes into his hands.
	void ReleaseItem()
	{
		if(!held.empty() && item_ate)
			Tillwick.EquipItemGenerates(held);
		held.clear();
		held_ticks = 0;
		item_action = std::exchange(clicked, false); // it counts until the next tick, however short it was
	}
}
