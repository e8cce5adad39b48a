/*
 * Carries out what a townsperson does at a fridge, as steps that return goes_on until they are
 * finished. check_fridge comes first: it fixes his share in `want` and picks the steps that
 * follow. eat_fridge fills and empties his hands through TakeFood and Swallow and lowers `want`
 * until he is full and convert is called, while LeaveFridge gives the fridge up. Staring and the
 * package steps measure their length with the shared `count`, which eat_fridge uses as its
 * animation frame.
 */
#include "junk/fridge.h"
#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/map/cells.h"
#include "engine/resources.h"
#include "heart/sheeple.h"
#include "junk/fruit.h"
#include "junk/package.h"
#include "junk/seed.h"
#include "platform/chance.h"

// Townsfolk at the fridge. A good meal frees a mind, but food that posters have told them to refuse is thrown out
// first.

// The fridge before which the townsperson stands, and which he keeps open. Null: there is none.
fridge *sheeple::FridgeHere()
{
	body->SetVelocity({});
	// The fridge is looked up by the tile he stands on, but the direction to face comes from
	// `kitchen`, so he must have walked up to it first.
	fridge *found = As<fridge>(Map::Matrix(map_tile).fridge.get());
	if(found)
	{
		found->OpenUp(false);
		Face(kitchen.orientation);
	}
	return found;
}

sheeple::Outcome sheeple::check_fridge()
{
	fridge *cold = FridgeHere();
	if(!cold)
		return Outcome::failed;
	expression();
	// A share once worked out stays, so a second visit goes on with what was left of it. With 12
	// wanted items and a divisor of 3 he gets 4; if only 2 remain when he returns, the next line
	// lowers that to 2.
	if(!want)
		want = cold->TotalWantItems() / cold->get_sheeple_divisor();
	want = std::min(*want, cold->TotalWantItems());
	if(*want <= 0)
	{
		convert();
		cold->remove_sheeple_count();
	}
	const bool parcel = is_holding_package();
	if(!cold->TotalItems())
	{
		parcel ? Plan({&sheeple::open_package, &sheeple::eat_package}) : Plan({&sheeple::stare_fridge});
		return Outcome::done;
	}
	bool refuses = brainwashed;
	// A poster counts only while one of its kind hangs and that food is in the fridge. One such
	// kind is enough to have everything thrown out.
	for(const auto &[food_name, number] : posters_know)
		if(const auto there = cold->info_sets.find(food_name); there != cold->info_sets.end())
			refuses |= number > 0 && there->second.have > 0;
	if(refuses)
	{
		// With the last kind forgotten, toss_fridge names the first refused piece again.
		toss_kind.clear();
		arm_timer = Engine::step + 3;
		parcel ? Plan({&sheeple::toss_fridge, &sheeple::open_package, &sheeple::eat_package})
			   : Plan({&sheeple::toss_fridge});
		return Outcome::done;
	}
	parcel ? Plan({&sheeple::toss_package, &sheeple::eat_fridge}) : Plan({&sheeple::eat_fridge});
	expression("yum");
	return Outcome::done;
}

// Throws piece after piece over his shoulder.
sheeple::Outcome sheeple::toss_fridge()
{
	constexpr int BETWEEN = 4, NAMED = 128, FLIES = 64, ROTS = 128, ARM_FIRST = 5, ARM_LAST = 2;
	fridge *cold = FridgeHere();
	if(!cold)
		return Outcome::failed;
	Director::clues.insert("yuck");
	if(Record.sheeple_story() == "brainwashed")
		Director::AddRandomStory("sheeple-yuck-" + set, *this, Director::Pause::after_him);
	if(face != "yuck")
		expression("yuck");
	if(!arm2_prop)
		arm2_prop = Resources::Picture("sheeple-arm-toss-food.png", {.parent = prop, .frame = ARM_FIRST});
	Engine::sprite_layer.Insert(arm2_prop);
	if(Engine::Passed(arm_timer))
	{
		// The arm shows frames 5, 4, 3, 2 and then 5 again, on a timer apart from that of the
		// throws.
		arm2_prop->frame = arm2_prop->frame <= ARM_LAST ? ARM_FIRST : arm2_prop->frame - 1;
		arm_timer = Engine::step + 2;
		if(Chance::OneIn(2))
		{
			const std::string disgust = "house-" + set + "-yuck"; // shown even by those whom a symbol holds
			Face(disgust);
			if(head_prop->frame == Sheeple::heads.at(disgust).back())
				Audio::PlaySound("bleh", prop, .75);
		}
	}
	if(!Engine::Passed(toss_timer))
		return Outcome::goes_on;
	toss_timer = Engine::step + BETWEEN;
	const fridge::Item *top = cold->TopInventoryItem();
	if(!top)
		return Outcome::done;
	// Copied, because kind, prop and height are still needed after the entry has left the fridge.
	const fridge::Item item = *top;
	if(item.kind != toss_kind && posters_know[item.kind] > 0)
	{
		Bubble("yuck", NAMED, item.kind);
		toss_kind = item.kind;
	}
	const Vec from = item.prop->WorldLocation() - Vec(0, item.y_z);
	cold->RemoveTopInventory();
	if(Thing *thrown = Things::New(item.kind, 1, from); thrown && thrown->body)
	{
		Engine::AddZ(*thrown, item.y_z);
		const Vec speed{Chance::Real(-25, 25), -Chance::Real(75, 125)};
		thrown->body->SetVelocity(speed * (item.kind == "growth-seed" ? .3 : 1));
		if(::food *waste = dynamic_cast<::food *>(thrown))
			waste->no_collide = Engine::step + FLIES;
		if(fruit *soft = dynamic_cast<fruit *>(thrown))
			soft->decay_time = Engine::step + ROTS;
	}
	return Outcome::goes_on;
}

enum { LEFT, RIGHT }; // hands

Vec sheeple::EatingHand(int hand, int frame) const
{
	// Without an anchor for this frame the hand falls back to a fixed offset. The sum is mirrored
	// with his facing: a left-hand point of (4, 5) becomes (7, 16) when x_dir() is 1 and (-7, 16)
	// when it is -1.
	const auto *points = Resources::Anchor(Image("fridge") + ".png", frame);
	const Vec point = points ? (hand == LEFT ? points->hand2 : points->hand).value_or(Vec()) : Vec();
	return prop->WorldLocation() + (point + Vec(3, hand == RIGHT && set == "girl" ? 12 : 11)) * Vec(x_dir(), 1);
}

// The next piece glides into a hand, and gets there with the frame `arrives`.
void sheeple::TakeFood(fridge &cold, int hand, int arrives)
{
	const fridge::Item *top = cold.TopInventoryItem();
	if(!top || *want <= 0)
		return;
	food_kind[hand] = top->kind;
	food[hand] = top->prop;
	Bubble(top->kind, 32);
	cold.RemoveTopInventory(true);
	food[hand]->KeepPlace();
	food[hand]->visible = true;
	Engine::sprite_layer.Insert(food[hand]);
	glides[hand] = Engine::animations->Move(food[hand], EatingHand(hand, arrives), .2, Ease::linear);
}

void sheeple::Swallow(int hand)
{
	if(!food[hand])
		return;
	Crumbs(4, food_kind[hand]);
	Audio::PlaySound("sheeple-eat-plant", prop);
	Engine::sprite_layer.Remove(std::exchange(food[hand], nullptr));
	// Counts swallowed pieces; eat_fridge turns the number into speed.
	++fridge_rounds;
	--*want;
}

// Eats with both hands, faster and faster, until the townsperson has had his share.
sheeple::Outcome sheeple::eat_fridge()
{
	constexpr int LAST_FRAME = 9, FIRST_OF_ROUND = 4, CONTENT = 48;
	fridge *cold = FridgeHere();
	if(!cold || !want)
		return Outcome::failed;
	// One eater at a time: whoever comes later waits here until the fridge is given up.
	if(cold->sheeple_eating && cold->sheeple_eating.get() != this)
		return Outcome::goes_on;
	if(Record.sheeple_story() == "brainwashed")
		Director::AddRandomStory("sheeple-eat-" + set, *this, Director::Pause::after_him);
	if(!cold->sheeple_eating)
	{
		cold->sheeple_eating = this;
		clear_hold();
		count = fridge_rounds = fridge_timer = 0;
	}
	wish = "fridge";

	if(Engine::Passed(fridge_timer))
	{
		// The pause between frames shrinks by one tick for every six pieces: 3 ticks up to the
		// fifth, 2 from the sixth, 1 from the twelfth, none from the eighteenth.
		fridge_timer = Engine::step + std::max(0, 3 - fridge_rounds / 6);
		count = count >= LAST_FRAME ? FIRST_OF_ROUND : count + 1; // the frame of eating that is shown
		// With a share of 4, frame 3 leaves 3, and the swallows at 6, 9 and the next 6 bring it to
		// 0. By then he has taken four pieces, the last still in his right hand.
		if(count == 1 || count == 7)
			TakeFood(*cold, LEFT, count + 2);
		else if(count == 3)
			--*want; // the first bite counts twice: his other hand is full when he has had enough
		else if(count == 4)
			TakeFood(*cold, RIGHT, 6);
		else if(count == 6)
			Swallow(LEFT);
		else if(count == 9)
			Swallow(RIGHT);
	}
	body_prop->frame = arm1_prop->frame = std::max(count, 1);
	// The frames between arrival and swallowing. The left hand takes at 1 or 7, holds from 3 or 9
	// and swallows at 6; the right takes at 4, holds from 6 and swallows at 9.
	static const std::set<int> holds[]{{3, 4, 5, 9}, {6, 7, 8}};
	for(const int hand : {LEFT, RIGHT})
		if(food[hand] && holds[hand].contains(count))
		{
			glides[hand]->Cancel();
			food[hand]->location = EatingHand(hand, count);
		}

	const bool full = *want <= 0;
	// An empty fridge doesn't end the meal while a hand still holds food.
	if(!full && (cold->TopInventoryItem() || food[LEFT] || food[RIGHT]))
		return Outcome::goes_on;
	if(full)
		convert();
	next_evaluation = Engine::step + CONTENT;
	return full ? Outcome::done : Outcome::failed;
}

// The townsperson leaves the fridge. What he still has in his hands counts as eaten.
void sheeple::LeaveFridge()
{
	last_task = nullptr;
	// Only his own claim is lifted, so leaving can't push aside another who is eating.
	if(fridge *cold = As<fridge>(kitchen.thing.get()); cold && cold->sheeple_eating.get() == this)
		cold->sheeple_eating = nullptr;
	for(PropRef &each : food)
		if(each)
		{
			Engine::sprite_layer.Remove(std::exchange(each, nullptr));
			--*want;
		}
	if(want && *want <= 0)
		convert();
}

sheeple::Outcome sheeple::stare_fridge()
{
	FridgeHere();
	expression();
	return ++count >= 48 ? Outcome::done : Outcome::goes_on;
}

sheeple::Outcome sheeple::toss_package()
{
	enum { THROWS = 14, DONE = 32 };
	FridgeHere();
	expression("yum");
	wish = "toss";
	if(++count == THROWS)
	{
		package &thrown = Things::Make<package>(x_dir(), item1_prop->WorldLocation());
		// Against his facing, so the package flies over his shoulder. The equality test above
		// makes it a single throw, and the prop's place is read before clear_hold().
		thrown.body->SetVelocity({-50 * x_dir(), -19});
		thrown.explode_timer = Engine::step + 11;
		thrown.unwanted = true;
		thrown.extra_priority = -8;
		Engine::AddZ(thrown, 4);
		clear_hold();
	}
	return count > DONE ? Outcome::done : Outcome::goes_on;
}

sheeple::Outcome sheeple::open_package()
{
	FridgeHere();
	expression();
	if(++count <= 32)
		return Outcome::goes_on;
	hold("openbox");
	return Outcome::done;
}

sheeple::Outcome sheeple::eat_package()
{
	enum { CHEWS = 4, EMPTY = 192 };
	if(FridgeHere())
		Face(-kitchen.orientation);
	expression();
	++count;
	// The flag is cleared even during the first four counts, so crumbs due that early are dropped
	// and not saved up.
	if(std::exchange(chip_crumbs, false) && count > CHEWS)
	{
		Audio::PlaySound("sheeple-eat-package", prop);
		Crumbs(4, "chips");
	}
	if(count < EMPTY)
		return Outcome::goes_on;
	clear_hold();
	return Outcome::done;
}
