/*
 * Takes in symbols of one shape, pays out a package, and shows its state on the tall tile. A touch
 * goes through Vendor_Collision to intake_symbol, which sends the symbol on its way; step reads
 * the count in `symbols` and walks through closed, open and delivering. deliver_package makes the
 * package and puts everything back to closed.
 */
#include "junk/vendor.h"

#include "engine/engine.h"
#include "engine/events.h"
#include "engine/map/damage.h"
#include "junk/blasts.h"
#include "junk/package.h"
#include "junk/symbols.h"
#include "junk/things.h"
#include "platform/chance.h"

// Symbols of its shape go in, and packages come out.
static void Vendor_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	// Besides symbols, a fresh package passes until its vendor_timer runs out, or it would be
	// caught in the vendor it comes from.
	vendor &self = As<vendor>(*own.body->thing);
	Thing *thing = other.body->thing.get();
	if(thing && thing->category == "symbol" && thing->type == self.shape)
	{
		contact.enabled = false;
		Events::Call(self, *thing, [&self, thing] { self.intake_symbol(*thing); });
	}
	else if(const package *parcel = dynamic_cast<package *>(thing); parcel && Engine::step <= parcel->vendor_timer)
		contact.enabled = false;
}

static constexpr int PRICE = 16; // symbols for a package

vendor::vendor(int facing, Vec at)
{
	never_inactive = true;
	Stand("vendor", facing, at, Vendor_Collision);
	Draw(closed);
}

// Each shape has three tiles in the order of the states: an open square is 12 + 1 + tall_frames.
void vendor::Draw(int frame) { Map::SetTallTile(map_tile, tile_start + frame + Map::tall_frames, orientation); }

void vendor::set_shape(int tall_tile)
{
	static const std::map<int, std::string> shapes{{Vendors::circle, "circle"}, {12, "square"}, {23, "triangle"}};
	// Tile 13 finds 23 above it and steps back to 12, so it is a square. Tile 16 lies past 12 + 2
	// and changes nothing.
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
	Map::SetTallTile(map_tile, 0);
}

// While there are bosses nothing breaks a vendor, since whoever is full of symbols must be able to pay.
bool vendor::harm(double amount, const std::string &cause)
{
	return !Things::bosses.Size() && appliance::harm(amount, cause);
}

void vendor::step()
{
	if(explode)
	{
		Blasts::NewExplosion({.at = body->Centre(), .image = "explosion-big.png"});
		return Remove();
	}
	const int before = state;
	// While somebody pays, it is held open and delivers nothing. When the time is up it closes,
	// and the next step opens it again if it has symbols.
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
	// Step draws on a change of state, and `state` is set to open here without a drawing, so this
	// picture stays until the next change.
	Draw(delivering);
	state = open;
}

void vendor::deliver_package()
{
	if(package *made = As<package>(Things::New("package", orientation, body->Centre() + Vec(10 * orientation, -4))))
	{
		made->body->SetVelocity({50 * orientation, -30});
		made->vendor_timer = Engine::step + 8;
		made->extra_priority = -8;
		made->explode_timer = Engine::step + Chance::Whole(64, 192);
		Engine::AddZ(*made, 10);
	}
	wait = false;
	// The whole count goes, even what exceeds the price: 20 symbols leave none.
	symbols = 0;
	deliver_timer.reset();
	state = closed;
	Draw(closed);
}

void vendor::intake_symbol(Thing &thing)
{
	symbol &coin = As<symbol>(thing);
	if(!coin.body)
		return;
	coin.remove_physics();
	coin.vendor = this;
	coin.world_to_vendor(body->Centre() + Vec(8 * orientation, 32), .25);
}
