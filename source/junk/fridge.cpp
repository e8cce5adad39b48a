/*
 * Keeps a fridge open while somebody goes on calling OpenUp(), stores the food it still wants and
 * gives the last piece out first. Rolling fruit comes in through take_in() and thrown food through
 * ThrowInventory(); both ask WantOpenInventory() and end in Store(). The counts in info_sets and
 * the pictures in inventory describe the same food, so Store() and RemoveTopInventory() change
 * both together. step() shuts the door when close_timer runs out.
 */
#include "junk/fridge.h"

#include "engine/director.h"
#include "engine/engine.h"
#include "engine/events.h"
#include "engine/map/damage.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "junk/fruit.h"
#include "platform/chance.h"

// A fridge as it is drawn, and how food is stacked in it. Pairs hold for orientation -1 and 1.
struct fridge::Layout
{
	int closed_tile, open_tiles[2];
	std::string door, top;     // pictures
	Vec door_place, top_place; // for orientation -1
	Vec shelf[2];
	int columns, rows;
	std::map<std::string, fridge::Wish> wishes;

	// How many fruits it holds: every other row is one shorter.
	int Most() const { return rows * columns - rows / 2; }
};

static constexpr double SPACING = 4;

const fridge::Layout &fridge::Look() const
{
	// The wishes fit the room that Most() counts: yellow has 9 * 4 - 4 = 32 places for 12 apples
	// and 20 oranges, gray 5 * 3 - 2 = 13 for 12 fruits, and blue 6 * 6 - 3 = 33 for 33 oranges.
	static const std::map<std::string, Layout> looks{
		{"yellow",
			{126, {108, 109}, "yellow-fridge-door.png", "yellow-fridge-top.png", {-32, 15}, {3, 17},
				{{-12, 2}, {-8, -8}}, 4, 9, {{"apple", {0, 12}}, {"orange", {0, 20}}}}},
		{"gray",
			{127, {105, 106}, "", "gray-fridge-top.png", {}, {7, 26}, {{-6, 18}, {-15, 10}}, 3, 5,
				{{"apple", {0, 4}}, {"orange", {0, 8}}}}},
		{"blue",
			{139, {143, 112}, "blue-fridge-door.png", "blue-fridge-top.png", {-37, 14}, {2, 12}, {{-24, 6}, {2, -5}}, 6,
				6, {{"orange", {0, 33}}}}},
	};
	return looks.at(fridge_kind);
}

// Fruit that rolls against the open door goes in.
static void Fridge_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	fridge &self = As<fridge>(*own.body->thing);
	fruit *food = dynamic_cast<fruit *>(other.body->thing.get());
	if(!food)
		return;
	// Untouchable fruit passes through, and wanted fruit is taken in. Anything else keeps its
	// contact and bumps against the fridge.
	if(food->Untouchable())
		contact.enabled = false;
	else if(self.WantOpenInventory(food->kind))
	{
		contact.enabled = false;
		Events::Call(self, *food, [&self, food] { self.take_in(*food); });
	}
}

fridge::fridge(int facing, Vec at)
{
	never_inactive = true;
	Stand("fridge", facing, at, Fridge_Collision);
	const int tile = Map::MatrixStructure(map_tile).value_or(0);
	// Any other tile, or none, makes it yellow. This has to be set before Look(), which throws for
	// a kind that isn't in its table.
	fridge_kind = tile == 127 ? "gray" : tile == 139 ? "blue" : "yellow";
	const Layout &look = Look();
	info_sets = look.wishes;
	// Places are given for orientation -1. Facing 1, the x is mirrored with the picture, so the
	// yellow door's (-32, 15) becomes (32, 15). An empty name, like the gray door's, adds nothing.
	auto add = [&](const std::string &image, Vec place, double before) {
		const Vec mirrored{-orientation, 1};
		if(!image.empty())
			doors.push_back(Resources::Picture(
				image, {.at = at + place * mirrored, .priority = priority - before, .scale = mirrored}));
	};
	add(look.door, look.door_place, 1);
	add(look.top, look.top_place, 3);
	// Somebody at its near corner counts as standing in front of it, too.
	for(const Tile before : {Tile{orientation, 1}, Tile{0, 2}})
		if(MapCell *cell = Map::OffsetMatrix(Map::PhysicsIsoToGrid(at), before))
			cell->fridge = this;
}

// The map may ask for other food than usual. A fridge in an office wants nothing, and never opens.
void fridge::info(const InfoObject &note)
{
	// The usual wishes go even if the note names no food. Texts that aren't numbers above 0 are
	// skipped, so the fridge may end up wanting nothing.
	info_sets.clear();
	if(note.properties.contains("office"))
		return;
	for(const auto &[name, text] : note.properties)
		if(const int want = int(util::number_of(text).value_or(0)); want > 0)
			info_sets[name] = {0, want};
}

void fridge::wipe()
{
	Map::RemoveStaticBody(body);
	ShowInside(false);
	Dialog::Remove(dialog.get());
}

void fridge::Draw(int tile) { Map::SetStructureTile(map_tile, tile, -orientation); }

void fridge::ShowInside(bool seen)
{
	auto show = [&](const PropRef &each) {
		seen ? Engine::sprite_layer.Insert(each) : Engine::sprite_layer.Remove(each);
	};
	for(const PropRef &each : doors)
		show(each);
	for(const Item &each : inventory)
		show(each.prop);
}

std::vector<InfoSet> fridge::Totals() const
{
	std::vector<InfoSet> all;
	for(const auto &[name, wish] : info_sets)
		all.push_back({name, wish.have, wish.want});
	return all;
}

// Whoever stands in front of it calls this every tick; soon after the last call it shuts.
void fridge::OpenUp(bool show_totals)
{
	if(info_sets.empty())
		return;
	// The exchange tells whether it was shut before, so the tile and the pictures are put in place
	// by the first call and not again in each tick.
	if(!std::exchange(open, true))
	{
		Draw(Look().open_tiles[0]);
		ShowInside(true);
	}
	if(show_totals)
	{
		if(dialog)
			Dialog::ShowTotals(*dialog);
		else
			dialog = Dialog::NewTotals(Totals(), body->Location() + (orientation == 1 ? Vec(40, 60) : Vec(30, 50)));
		if(dialog)
			dialog->timer = 0;
	}
	close_timer = Engine::step + 4;
}

void fridge::Close()
{
	// Without the reset the timer would stay in the past, and step() would shut the fridge again
	// in later ticks.
	close_timer.reset();
	open = false;
	Draw(Look().closed_tile);
	ShowInside(false);
	if(dialog)
		Dialog::HideTotals(*dialog);
	sheeple_eating = nullptr;
}

void fridge::step()
{
	// In about one tick out of four it draws one of the two open tiles at random, possibly the one
	// already shown.
	if(open && Chance::OneIn(4))
		Draw(Look().open_tiles[Chance::Whole(0, 1)]);
	if(Engine::Passed(close_timer))
		Close();
	if(dialog)
		Dialog::UpdateVisualSets(*dialog, Totals());
}

int fridge::TotalItems() const
{
	int sum = 0;
	for(const auto &[name, wish] : info_sets)
		sum += wish.have;
	return sum;
}

int fridge::TotalWantItems() const
{
	int sum = 0;
	for(const auto &[name, wish] : info_sets)
		sum += wish.want;
	return sum;
}

int fridge::TotalWantLeftItems() const { return TotalWantItems() - TotalItems(); }

std::string fridge::FirstWantKind() const
{
	// The map is sorted by name, so apples are asked for before oranges.
	for(const auto &[kind, wish] : info_sets)
		if(wish.want > wish.have)
			return kind;
	return "";
}

bool fridge::WantInventory(const std::string &name) const
{
	const auto found = info_sets.find(name);
	// The map's wishes may exceed what the shelves hold, so the total is checked against Most() as
	// well as the count of this kind.
	return found != info_sets.end() && found->second.want > found->second.have && TotalItems() < Look().Most();
}

bool fridge::WantOpenInventory(const std::string &name) const { return open && WantInventory(name); }

// Stacks fruit row by row, every other row one shorter.
void fridge::Store(const std::string &name, const PropRef &prop)
{
	++info_sets[name].have;
	// Counts from 0, as the new piece is already in the sum. With 4 columns a pair of rows holds
	// 7. Number 12 is 5 within its pair, so it lies in the short row, row 4, column 2; facing -1
	// that gives x 2 * 4 + 1 = 9 and up 16 - 4 = 12.
	const int number = TotalItems() - 1, columns = Look().columns, both = 2 * columns - 1;
	const int in_pair = number % both;
	const bool short_row = in_pair >= columns;
	const int row = number / both * 2 + 1 + short_row;
	int column = (short_row ? in_pair - columns : in_pair) + 1;
	if(orientation == 1)
		column = int(SPACING) - column + 1;
	const double up = row * SPACING - column * (orientation == 1 ? -2 : 2);
	const Vec slot = Look().shelf[orientation == 1] + Vec(column * SPACING + short_row, up);

	prop->KeepPlace();
	// This lies between the door's picture at priority - 1 and the top's at priority - 3.
	prop->priority = priority - 2;
	Engine::sprite_layer.Insert(prop);
	Engine::animations->Move(prop, body->Location() + slot, .4, Ease::ease_in);
	inventory.push_back({name, prop, up});
	if(!TotalWantLeftItems())
		Director::AddStory("fridge-full"); // nothing else tells the player for a while
}

void fridge::take_in(Thing &food)
{
	// Asks again for itself, so food that touched while there was room stays outside if the room
	// is gone when this runs.
	if(!WantOpenInventory(food.kind))
		return;
	// The new picture starts where the food's own picture is, so it must be made before the food
	// is removed.
	Store(food.kind, Resources::Picture(food.kind, {.at = food.prop->WorldLocation()}));
	food.Remove();
}

bool fridge::ThrowInventory(const std::string &name, const PropRef &hand)
{
	if(!WantOpenInventory(name))
		return false;
	Store(name, Resources::Picture(name, {.at = hand->WorldLocation()}));
	return true;
}

// The pointer leads into the vector and holds only until food is next stored or removed.
fridge::Item *fridge::TopInventoryItem() { return inventory.empty() ? nullptr : &inventory.back(); }

// What townsfolk have eaten is not wanted again.
void fridge::RemoveTopInventory(bool eaten)
{
	if(inventory.empty())
		return;
	// A copy, because pop_back() destroys the entry while its kind and picture are still needed
	// below.
	const Item item = inventory.back();
	inventory.pop_back();
	Wish &wish = info_sets[item.kind];
	--wish.have;
	// eaten counts as 0 or 1. From have 5 and want 12, an eaten piece leaves 4 and 11, still 7
	// missing; one merely taken out leaves 4 and 12, so 8 are missing.
	wish.want -= eaten;
	Engine::sprite_layer.Remove(item.prop);
}
