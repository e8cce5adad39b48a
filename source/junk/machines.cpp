/*
 * Runs things that stand fixed on a tile: a shared base, a repeater that sends out signs, and a
 * vendor that trades signs for packages. Stand has to come first in a constructor, because
 * pictures, screens and map tiles need the body, tile and priority it sets. Harm by a boss just
 * raises the explode flag, and a later step acts on it. The repeater fires by timers and passes
 * stored energy to its tubes, while the vendor walks through closed, open and delivering.
 */
#include "junk/machines.h"

#include "engine/engine.h"
#include "engine/events.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "heart/sheeple.h"
#include "junk/effects.h"
#include "junk/items.h"
#include "junk/symbols.h"
#include "junk/things.h"
#include "platform/chance.h"

void appliance::Stand(const std::string &name, int facing, Vec at, ContactHandler on_touch)
{
	Stand(name, facing, at, on_touch, Map::whole_diamond);
}

void appliance::Stand(
	const std::string &name, int facing, Vec at, ContactHandler on_touch, std::vector<Vec> outline, Vec offset)
{
	type = kind = name;
	orientation = facing;
	// One plan serves three worlds: physics, sight and halt. The offset moves the bodies only; the
	// blocked tile and the priority come from the unshifted place.
	const BodyPlan plan{.kind = BodyKind::fixed,
		.place = at + offset,
		.tag = type,
		.shapes = {{.outline = std::move(outline), .filter = {full_block, filter_mask_walls}, .on_touch = on_touch}}};
	body = Map::physics.Make(plan);
	body->thing = this;
	body->sightBody = Map::sight.Make(plan);
	body->haltBody = Map::halt.Make(plan);
	const Tile tile = Map::PhysicsIsoToStaggerGrid(at);
	map_w = tile.x;
	map_h = tile.y;
	priority = Map::CalculateStructureTilePriority(tile);
	Map::SetPathTile(tile, Map::completely_blocked);
	Things::lists[type].Insert(this);
}

PropRef appliance::Picture(const std::string &image, Vec at, double before)
{
	const PropRef made = std::make_shared<Prop>();
	Resources::SpriteTexture(made, image);
	made->location = at;
	// The first picture hangs on the body, later ones on prop. This method doesn't set prop, so
	// the caller must store the first result there before asking for a second. The later ones go
	// into parts, from which wipe removes them.
	if(prop)
		parts.emplace_back(made)->parent = prop;
	else
	{
		made->place_body = body;
		made->scale = {orientation, 1};
	}
	made->priority = priority - before;
	Engine::sprite_layer.Insert(made);
	return made;
}

bool appliance::harm(double, const std::string &cause)
{
	// A flag once raised stays raised whatever harm follows. The answer is false even for the
	// deadly blow, since the end comes in a step.
	explode |= cause == "boss";
	return false;
}

void appliance::wipe()
{
	// After FlyUp there is no body left to remove.
	if(body)
		Map::RemoveStaticBody(body);
	for(const PropRef &each : parts)
		Engine::sprite_layer.Remove(each);
}

// Its tile stays blocked.
void appliance::FlyUp()
{
	constexpr int FLIGHT = 128;
	explode = false;
	exploded = true;
	Items::NewExplosion({.at = prop->WorldLocation(), .image = "explosion-big.png"});
	spin = Chance::Sign() * Chance::Real(1, 16);
	lift = Chance::Real(10, 18);
	death_timer = Engine::step + FLIGHT;
	// The picture hung on the body, so it must keep its place before the body is destroyed. The
	// exchange leaves body null, which wipe checks.
	prop->KeepPlace();
	std::exchange(body, nullptr)->Destroy();
	Things::lists[type].Remove(this);
}

void appliance::Fly()
{
	// Nothing pulls it down: a lift of 10 raises it by 100 in ten calls.
	prop->location.y += lift;
	prop->rotation += spin;
	if(Engine::Passed(death_timer))
		Remove();
}

// Where the screen of each look is, and where its symbols leave.
struct ScreenPlace
{
	Vec offset, scale{1, 1}, symbols{};
	int symbol_priority = -4;
};
static ScreenPlace Screen(const std::string &set)
{
	if(set == "black")
		return {{-4, 11}};
	if(set == "orange")
		return {{-1, 12}};
	if(set == "desk")
		return {{1.5, 27.5}, {.35, .35}, {4, 8}, -12};
	return {{0, 12}};
}

repeater::repeater(int facing, Vec at)
{
	Stand("repeater", facing, at);
	// A marker on the cell chooses the sign; without a known one the signs are random.
	const auto marked = Things::symbols.find(Map::markerGrid[Map::PhysicsIsoToGrid(at)]);
	symbols = marked == Things::symbols.end() ? "random" : marked->second;
	const int tile = Map::MatrixStructure(Place()).value_or(0);
	for(const auto &[name, tiles] : Repeaters::sets)
		if(tiles.contains(tile))
			set = name;

	const int frame = symbols == "circle" ? 4 : symbols == "square" ? 6 : symbols == "triangle" ? 8 : 2;
	// Each pulse starts at a random time, so that repeaters side by side don't blink together.
	if(Effects::level < 3)
		Engine::animations->Tint(AddScreen(frame), {0, 0, 0, 0}, 1, Ease::smooth, Repeat::ping_pong)
			->SetTime(Chance::Real());
	if(set == "black")
	{
		const PropRef glow = AddScreen(2);
		glow->colour = {0, 0, .5, .1};
		Engine::animations->Tint(glow, {0, .5, .5, .1}, 5, Ease::smooth, Repeat::ping_pong)
			->SetTime(Chance::Real(0, 5));
	}
	tubes.Build(Map::PhysicsIsoToGrid(at));
	// With tubes attached it has to go on working out of view.
	never_inactive = !tubes.pieces.empty();
}

PropRef repeater::AddScreen(int frame)
{
	const ScreenPlace place = Screen(set);
	// Facing 1 on a "desk" gives 1.5 + 8 = 9.5 to the side; facing -1 on "orange" gives -1 - 6 =
	// -7. The place is worked out once, which is enough for a body that is fixed.
	const double aside = orientation == 1 ? 8 : set == "orange" ? -6 : 0;
	const PropRef &screen = screens.emplace_back(std::make_shared<Prop>());
	Resources::SpriteTexture(screen, "repeater-programming.png");
	screen->frame = frame;
	screen->location = body->Location() + place.offset + Vec(aside, 0);
	screen->scale = place.scale * Vec(-orientation, 1);
	screen->priority = priority;
	Engine::sprite_layer.Insert(screen);
	return screen;
}

void repeater::wipe()
{
	Map::RemoveStaticBody(body);
	for(const PropRef &each : screens)
		Engine::sprite_layer.Remove(each);
}

void repeater::second_step()
{
	// Once a teller has been seen this stays true, and step counts them afresh.
	for(sheeple &each : Sheeple::objects)
		teller |= each.teller;
}

void repeater::step()
{
	constexpr double PACKET = 200;
	if(explode)
	{
		Map::DamageWall(body, 100);
		return Remove();
	}
	if(teller)
	{
		int tellers = 0, held = 0;
		for(sheeple &each : Sheeple::objects)
			if(each.teller)
			{
				++tellers;
				held += each.top_symbol_amount;
			}
		// Three tellers with 6 signs let it go on, with 7 they hold it up: the timer is put off by
		// 16 ticks again and again until enough signs are used.
		if(2 * tellers < held)
			symbol_timer = Engine::step + 16;
	}
	if(Engine::Passed(symbol_timer) && !acid_damage)
		Emit();
	// If the tubes refuse, the energy is kept and offered again in the next step.
	if(energy_buildup >= PACKET && tubes.Inject(energy_buildup))
		energy_buildup = 0;
	tubes.Animate(*this);
	// Acid silences it for this step only, so it must be dealt anew to keep it silent.
	acid_damage = 0;
}

// One more sign flies out in front.
void repeater::Emit()
{
	static const char *const any[]{"square", "triangle", "circle"};
	symbol_timer = Engine::step + Chance::Whole(8, 16);
	const ScreenPlace place = Screen(set);
	// Facing 1, a sign starts (4.8, -2.4) from the centre and is pushed by (38.4, -19.2), give or
	// take 5 each way.
	const Vec way{19.2 * orientation, -9.6};
	const std::string shape = symbols == "random" ? any[Chance::Whole(0, 2)] : symbols;
	symbol &made = *Symbols::New(shape, body->Centre() + way * .25 + place.symbols);
	made.body->Push(way * 2 + Vec{Chance::Real(-5, 5), Chance::Real(-5, 5)});
	made.prop->location = {0, 16};
	made.prop->rotation = 90 * Chance::Whole(0, 3);
	made.death_timer = Engine::step + 52;
	made.extra_priority = place.symbol_priority;
	made.sheeple_intake = made.tillwick_intake = !tubes.pieces.empty();
	made.repeater = this;
}

// Signs of its shape go in, and its own package comes out.
static void Vendor_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	// The cast holds because this handler is handed over by the vendor's constructor alone.
	vendor &self = static_cast<vendor &>(*own.body->thing);
	Thing *thing = other.body->thing.get();
	if(thing && thing->category == "symbol" && thing->type == self.shape)
	{
		// A matching sign passes through instead of bouncing off. It isn't taken in during the
		// contact but queued as an event.
		contact.enabled = false;
		Events::Queue({.name = "ding", .origin = &self, .subject = thing});
	}
	else if(const package *parcel = dynamic_cast<package *>(thing); parcel && Engine::step <= parcel->vendor_timer)
		contact.enabled = false;
}

static constexpr int PRICE = 16; // signs for a package

vendor::vendor(int facing, Vec at)
{
	never_inactive = true;
	Stand("vendor", facing, at, Vendor_Collision);
	Draw(closed);
}

void vendor::Draw(int frame) { Map::SetTallTile(Place(), tile_start + frame + Map::tall_sheet_first - 1, orientation); }

void vendor::set_shape(int tall_tile)
{
	static const std::map<int, std::string> shapes{{8, "circle"}, {12, "square"}, {23, "triangle"}};
	// Finds the last start that isn't beyond the tile, and accepts it if the tile is one of its
	// three. 13 falls to 12 and means "square"; 15 is past 14 and 7 is before the first start, so
	// both leave the shape as it was.
	if(const auto found = shapes.upper_bound(tall_tile); found != shapes.begin())
	{
		const auto &[first, name] = *std::prev(found);
		if(tall_tile <= first + 2)
		{
			tile_start = first;
			shape = name;
		}
	}
	Draw(closed);
}

void vendor::wipe()
{
	Map::RemoveStaticBody(body);
	// Its picture is a tile of the map, not a prop, so it has to be cleared there.
	Map::SetTallTile(Place(), 0);
}

void vendor::step()
{
	if(explode)
	{
		Items::NewExplosion({.at = body->Centre(), .image = "explosion-big.png"});
		return Remove();
	}
	// One change of state at most in a step. While it waits, the signs are ignored and it stays
	// open until the wait expires. Otherwise a first sign opens it, 15 leave it open, and 16 start
	// a delivery that ends 8 ticks later.
	const int before = state;
	if(wait)
	{
		if(state == closed)
			state = open;
		if(Engine::Passed(wait_expire))
		{
			wait = false;
			state = closed;
		}
	}
	else if(state == closed && symbols > 0)
		state = open;
	else if(state == open && symbols <= 0)
		state = closed;
	else if(state == open && symbols >= PRICE && Engine::Passed(package_timer))
	{
		state = delivering;
		package_timer = Engine::step + 32;
		deliver_timer = Engine::step + 8;
	}
	else if(state == delivering && Engine::Passed(deliver_timer))
		return deliver_package();
	if(state != before)
		Draw(state);
}

void vendor::ding() { ding_time = Engine::step + 24; }

void vendor::open_panel()
{
	// Shows the delivering picture while the state is open. As step draws only when the state
	// changes, the picture lasts until then.
	Draw(delivering);
	state = open;
}

void vendor::deliver_package()
{
	if(package *made =
			static_cast<package *>(Things::New("package", orientation, body->Centre() + Vec(10 * orientation, -4))))
	{
		made->body->SetVelocity({50 * orientation, -30});
		// For 8 ticks the package passes through its vendor, as Vendor_Collision checks, so it can
		// get out.
		made->vendor_timer = Engine::step + 8;
		made->extra_priority = -8;
		made->explode_timer = Engine::step + Chance::Whole(64, 192);
		Engine::AddZ(*made, 10);
	}
	wait = false;
	// All signs are spent, also those over the price and even if no package could be made.
	symbols = 0;
	deliver_timer.reset();
	state = closed;
	Draw(closed);
}

void vendor::intake_symbol(Thing &thing)
{
	symbol &coin = static_cast<symbol &>(thing);
	// A sign without a body has been taken in before, so a second event for it does nothing. The
	// caller must pass a symbol, because the cast doesn't check.
	if(!coin.body)
		return;
	coin.remove_physics();
	coin.vendor = this;
	coin.world_to_vendor(body->Centre() + Vec(8 * orientation, 32), .25);
}
