/*
 * Keeps the count of the symbols a townsperson holds, lets him spit or pay with them, and turns
 * him free. Sheeple_Collision() sorts what touches him: a symbol raises his count through
 * TakeIn(), smoke lowers it through a queued call, and fruit or smoke may set do_convert.
 * convert() then marks him as converted, after which touching things no longer affects him, and
 * ascend() starts his rise. Several flags are set at once during the physics step, although the
 * work itself is queued, because the same touch can be reported again before the queue runs.
 */
#include "heart/sheeple.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/events.h"
#include "engine/game.h"
#include "engine/resources.h"
#include "engine/steam.h"
#include "engine/util.h"
#include "heart/drones.h"
#include "heart/tillwick.h"
#include "junk/charger.h"
#include "junk/effects/halo.h"
#include "junk/keycard.h"
#include "junk/package.h"
#include "junk/symbols.h"
#include "junk/vendor.h"

// What townsfolk take in and give off, and how they become free.

// Called in every physics step of a touch. The world may not change then: what changes it is queued.
void Sheeple_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	static const std::set<std::string> passed{"tree", "laser", "door"};
	sheeple &person = As<sheeple>(*own.body->thing);
	const std::string &tag = other.body->tag;
	if(passed.contains(tag) || (tag == "boundary" && person.swarm))
	{
		contact.enabled = false;
		return;
	}
	Thing *thing = other.body->thing.get();
	if(!thing)
		return;
	// Comes before all other kinds of things: a converted townsperson passes through them and
	// takes nothing in.
	if(person.converted)
		contact.enabled = false;
	else if(thing->category == "symbol")
	{
		contact.enabled = false;
		person.TakeIn(As<symbol>(*thing));
	}
	else if(thing->type == "smoke")
	{
		contact.enabled = false;
		// Happens in every step of the touch. The forgetfulness grows by 4 each time, up to 24,
		// and step() takes off one a tick.
		Events::Call(person, *thing, [&person] { person.subtract_symbol(); });
		person.forgetfulness = std::min(person.forgetfulness + 4, 24);
		// The amount is the one before this puff, since the subtraction is still queued. One of a
		// swarm is freed while he has symbols; an office person, unless a teller, only once he has
		// none left.
		person.do_convert |= person.swarm ? person.top_symbol_amount > 0
										  : person.office && !person.teller && person.top_symbol_amount <= 0;
	}
	else if(const package *parcel = dynamic_cast<package *>(thing))
	{
		// An unwanted parcel lets him pass, an exploded one stays solid, and any other is picked
		// up after the physics step.
		if(parcel->unwanted)
			contact.enabled = false;
		else if(!parcel->exploded)
			Events::Call(person, *thing, [&person, thing] { person.pickup(*thing); });
	}
	else if(ItemQualities(thing->type).feeds_people)
	{
		if(person.catches(thing->type))
			person.Catch(*thing);
	}
	else if(tag == "plant" || thing->category == "plant")
		contact.enabled = false;
	else if(tag == "tillwick")
		person.bump_tillwick();
}

void sheeple::TakeIn(symbol &sign)
{
	constexpr int CONTENTS = 2, BETWEEN_BURSTS = 8;
	// A symbol just spat has a pickup_timer of 2 ticks, which keeps it from going straight back
	// into the one who threw it.
	if(sign.dead || sign.picked_up || (sign.pickup_timer && !Engine::Passed(sign.pickup_timer)))
		return;
	// Marks the symbol as used, so that it counts once although the touch is reported in every
	// step.
	sign.picked_up = true;
	// A symbol adds 2 but costs its thrower 1 in Spit(), so preaching makes more belief than it
	// uses up.
	symbols[sign.type] += CONTENTS;
	// The latest symbol decides: one without sheeple_intake clears a repeater that still waited
	// for its bit of soul.
	soul_repeater = sign.sheeple_intake ? sign.repeater : nullptr;
	// At most one symbol in 8 ticks bursts visibly; the others just die.
	if(!Engine::Passed(ding_timer))
		sign.dead = true;
	else
	{
		ding_timer = Engine::step + BETWEEN_BURSTS;
		Events::Call(sign, [&sign] { sign.explode(); });
	}
}

// The townsperson catches fruit that the player threw. It frees one of a swarm; Granny keeps hers.
void sheeple::Catch(Thing &fruit)
{
	if(swarm)
	{
		// Set at once and not in the queued call, so catches() turns down a second fruit in the
		// same step. The kind is copied because the fruit itself is about to be removed.
		do_convert = true;
		Events::Call(*this, [this, kind = fruit.type] {
			hold(kind);
			expression("wow");
		});
	}
	else
		Sheeple::granny_apple = got_apple = true;
	Events::QueueRemove(fruit);
}

bool sheeple::wants_plant(const std::string &fruit) const { return fruit == (set == "guy" ? "apple" : "orange"); }

// Granny takes one apple, and only with empty hands. One of a swarm takes his favourite fruit,
// unless a symbol holds him or he is already to be freed.
bool sheeple::catches(const std::string &fruit) const
{
	return granny ? fruit == "apple" && holding.empty() && !got_apple
				  : swarm && wants_plant(fruit) && !brainwashed && !do_convert;
}

void sheeple::pickup(Thing &parcel)
{
	if(parcel.type != "package")
		return;
	hold("package");
	parcel.Remove();
}

// Smoke clears the mind.
void sheeple::subtract_symbol()
{
	constexpr int PUFF = 5;
	// If no symbol leads, the last one in the map that he has any of is reduced. The count stops
	// at 0: 7 becomes 2, then 0.
	std::string lost = top_symbol;
	if(lost.empty())
		for(const auto &[each, number] : symbols)
			if(number > 0)
				lost = each;
	if(!lost.empty())
		symbols[lost] = std::max(symbols[lost] - PUFF, 0);
}

void sheeple::ClearSymbols()
{
	for(auto &[each, number] : symbols)
		number = 0;
	top_symbol.clear();
	top_symbol_amount = 0;
	// The face is reset only if a symbol really held him, so other expressions survive.
	if(std::exchange(brainwashed, false))
		expression();
}

// Throws one of the townsperson's symbols at somebody, who then believes a little more.
std::optional<Vec> sheeple::Spit(Vec at)
{
	constexpr double AHEAD = 5, FORCE = 150;
	// Returns nothing if no symbol was thrown, so callers can tell whether to turn and restart
	// their timers. A target exactly where he stands gives no direction and is refused too.
	if(top_symbol.empty() || vomit > 0)
		return {};
	const Vec from = body->Centre(), way = util::unit(at - from);
	if(Record.no_sheeple_spew_attack() || !Engine::Passed(spew_delay) || Things::Full(top_symbol) || way == Vec{})
		return {};
	symbol &thrown = Symbols::New(top_symbol, from + facing_normal * AHEAD);
	thrown.body->Push(way * FORCE);
	thrown.prop->location = Vec(0, 20);
	thrown.pickup_timer = Engine::step + 2;
	--symbols[top_symbol];
	spew_delay = Engine::step + 4;
	Audio::PlaySound("mind_control_2", prop, .5);
	return way;
}

// One symbol flies into the vendor.
void sheeple::Pay()
{
	// Only the picture of paying: pay_machine() has already taken the symbol off his count.
	symbol &coin = Symbols::New(top_symbol, head_prop->WorldLocation() + Vec(5 * x_dir(), -10), false);
	coin.prop->priority = prop->priority - 16;
	coin.vendor = As<vendor>(shop.thing.get());
	coin.animate_to_vendor(shop.centre + Vec(-8 * shop.orientation, 32), .75);
	Audio::PlaySound("mind_control_2", prop, .5);
}

// A bit of the townsperson's soul flies to the repeater that gave him a symbol.
void sheeple::SoulSuck()
{
	Audio::PlaySound("mind_control_1", prop, .25);
	// Taking the repeater out of soul_repeater limits this to one bit of soul per intake. If
	// soul_timer is still running, step() leaves the repeater waiting.
	Symbols::NewSoul({.at = {5 * x_dir(), set == "girl" ? 18 : 16},
		.follow = body,
		.intake = std::exchange(soul_repeater, nullptr)});
	soul_timer = Engine::step + 8;
}

void sheeple::hold(const std::string &item)
{
	// An open box is drawn in two parts from the package picture and shows his hand; anything else
	// is a single picture of its own.
	const bool box = item == "openbox";
	holding = item;
	item1_prop->frame = box ? 4 : 1;
	Resources::SpriteTexture(item1_prop, box ? "package" : item);
	item1_prop->visible = true;
	item2_prop->visible = hand_prop->visible = box;
	if(box)
	{
		item2_prop->frame = 3;
		Resources::SpriteTexture(item2_prop, "package");
	}
	// Anything put into Granny's hands interrupts what she was doing and lets her decide anew at
	// once.
	if(granny)
	{
		granny_sees_timer = granny_bored_timer = {};
		Drop();
		next_evaluation = 0;
	}
}

void sheeple::clear_hold()
{
	holding.clear();
	item1_prop->visible = item2_prop->visible = hand_prop->visible = false;
}

void sheeple::Crumbs(int pieces, const std::string &food_name)
{
	constexpr CrumbColours CHIPS{{1, .81, .52}, {1, .91, .74}};
	const std::optional<CrumbColours> colours = food_name == "chips" ? CHIPS : ItemQualities(food_name).crumbs;
	if(!colours)
		return;
	// A converted townsperson's picture rises while his body stays below. At a rise of 100 the
	// height is 108, and the start is lowered by the same 108, so the crumbs begin at his mouth
	// and fall to the ground.
	const double height_now = 8 + (converted ? prop->location.y : 0);
	Effects::EatNew({.at = head_prop->WorldLocation() + Vec(5 * x_dir(), -6 - height_now),
		.spread = {4, 2},
		.height = height_now,
		.colour = colours->darkest,
		.count = pieces,
		.priority = head_prop->priority,
		.lightest = colours->lightest});
}

// Enough vomit frees a teller, as smoke frees others in an office.
void sheeple::vomit_effect(double amount)
{
	constexpr double ENOUGH = 64;
	if(!teller || cactus)
		return;
	// step() takes off up to 5 a tick, so the amount has to come in faster than that to reach 64.
	vomit += amount;
	if(vomit < ENOUGH)
		return;
	// Also keeps this from running twice, and makes rise() shed crumbs.
	cactus = true;
	convert();
}

void sheeple::DropKeycard()
{
	keycard_prop->visible = keycard_glow_prop->visible = false;
	::keycard &card =
		Things::Make<::keycard>(keycard, x_dir(), body->Centre() + Vec(keycard_prop->location.x * x_dir(), 0));
	// The card starts at the height his picture has reached and comes down from there. The name is
	// cleared last because the card is made from it.
	Engine::AddZ(card, prop->location.y, 2);
	keycard.clear();
}

// The townsperson is free. From now on he only rises.
void sheeple::convert()
{
	// Several causes can free him; only the first one counts.
	if(std::exchange(converted, true))
		return;
	// Asked after converted is set, so he is included. Old stories are stopped before his own is
	// added, or that one would be lost as well.
	if(Sheeple::AllRise())
		Director::StopStories(); // whatever was to be said about the level has come too late
	if(Record.sheeple_story() == "brainwashed")
		Director::AddRandomStory("sheeple-ascend-" + set, *this, Director::Pause::none);
	ClearSymbols();
	WipeBubble();
	// The final scene needs him to be the last one, outside a swarm, with the player calm and in
	// his right mind. Drones prevent it only where win_no_drones is set.
	if(!Tillwick.brainwashed && !Tillwick.Scared() && (!Drones::objects.Size() || !Director::win_no_drones) && !swarm
		&& Sheeple::objects.Size() == 1)
	{
		Director::Ascension(*this);
		last_scene = true;
	}
	const Effects::Halo halo = Effects::HaloNew(prop, body->Centre(), keycard);
	effect = halo.light;
	sparkle = halo.bubbles;
}

void sheeple::ascend()
{
	constexpr double SKY = 512, SECONDS = 5;
	// rise() calls this in every tick, but the statistics, the animation and the achievement must
	// come once.
	if(std::exchange(ascended, true))
		return;
	// The first match wins: house before office, then the plain set.
	Director::AddStatistic("sheeple", house ? "house-" + set : office ? "office-" + set : set);
	Engine::animations->MoveBy(prop, {0, SKY}, SECONDS, Ease::ease_out);
	if(shadow) // the shadow stays behind
		Engine::animations->Scale(shadow, {}, SECONDS / 2);
	if(!tot)
		Steam::UnlockAchievement(granny ? "GRANNY" : office ? "OFFICE" : set == "guy" ? "GUY" : "GIRL");
	if(Engine::difficulty < Game::HARD && !Record.swarm())
		Drones::DrainAllEnergy();
	if(Engine::difficulty < Game::HARD && Record.ascent_stops_chargers())
		for(charger &each : Things::All<charger>())
			each.disabled = true;
}

bool sheeple::on_fall_death()
{
	// The clue and the loss are noted before Lose() is called.
	Engine::retry_clues.insert("falls");
	Director::irreversible_loss = true;
	Director::Lose();
	Steam::UnlockAchievement("SHEEPLE_FALL");
	return true;
}
