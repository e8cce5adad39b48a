/*
 * Keeps what the player owns and wears as a disguise. `bling` holds the owned pieces of each kind,
 * `worn` the number of the one piece he has on, where 0 is none. Changes to `worn` here go through
 * Wear, which also updates the picture and, for clothes, calls LimitItems. The table of kinds sets
 * how much each piece disguises him and the order in which pieces come off.
 */
#include "heart/tillwick.h"

#include "engine/engine.h"
#include "engine/util.h"

namespace {
	struct Kind
	{
		const char *name;
		int variance;            // how much it disguises the player
		PropRef tillwick::*part; // that shows it; clothes are drawn by his poses
		const char *show;        // the sheet of pieces that lie about
	};
	// In the order in which a drone knocks them off.
	const Kind kinds[]{
		{"tie", 1, &tillwick::tie_prop, "tillwick-ties.png"},
		{"jewelry", 1, &tillwick::jewelry_prop, "tillwick-jewelry-glyphs.png"},
		{"face", 2, &tillwick::face_prop, "tillwick-face.png"},
		{"bling", 2, &tillwick::bling_prop, "tillwick-bling.png"},
		{"hats", 2, &tillwick::hat_prop, "tillwick-hat.png"},
		{"clothes", 5, &tillwick::body_prop, "tillwick-clothes.png"},
	};

	const Kind *Find(const std::string &name)
	{
		const auto found = std::ranges::find(kinds, name, &Kind::name);
		return found == std::end(kinds) ? nullptr : found;
	}
}

void tillwick::AddBling(const std::string &kind, int first, int last)
{
	// An unknown kind is ignored. With `last` below `first` just one piece is added, so 5 and 0
	// give piece 5.
	if(Find(kind))
		for(int piece = first; piece <= std::max(first, last); ++piece)
			bling[kind].insert(piece);
}

bool tillwick::HasBling(const std::string &kind, int piece) const
{
	const auto owned = bling.find(kind);
	return owned != bling.end() && owned->second.contains(piece);
}

// A kind without an entry counts as 0, so it reads as not worn.
bool tillwick::Wearing(const std::string &kind, int piece) const { return util::value_or(worn, kind, 0) == piece; }

bool tillwick::WearingAnything(const std::string &kind) const { return !Wearing(kind, 0); }

// Asking for the piece he has on takes it off: with 3 worn, 3 gives 0 and 5 gives 5. Clothes can't
// change while `heavy` is set.
void tillwick::Wear(const std::string &kind, int piece)
{
	const Kind *which = Find(kind);
	const bool clothes = kind == "clothes";
	if(!which || (clothes && heavy))
		return;
	int &now = worn[kind];
	now = now == piece ? 0 : piece;
	if(!clothes)
	{
		const PropRef &part = this->*which->part;
		part->frame = now;
		part->visible = now > 0;
		return;
	}

	arms_reset = true;
	shown_legs.reset();
	Animate();
	if(!Engine::Stands())
		return;
	if(now)
	{
		DeEquipCheck();
		LimitItems("suit");
	}
	else
		LimitItems(brainwashed ? "symbols" : "");
}

void tillwick::ClearAllBling()
{
	for(const Kind &kind : kinds)
		if(WearingAnything(kind.name))
			Wear(kind.name, 0);
}

// These hats have a veil that keeps bees off, so the player keeps them on while he carries a hive.
bool tillwick::BeeHat() const { return Wearing("hats", 21) || Wearing("hats", 22) || Wearing("hats", 23); }

void tillwick::ClearNonBeeBling()
{
	for(const Kind &kind : kinds)
		if(WearingAnything(kind.name) && !(kind.name == std::string("hats") && BeeHat()))
			Wear(kind.name, 0);
}

void tillwick::QuickDisguise()
{
	if(DisguiseVariance())
	{
		ClearAllBling();
		ReEquipCheck();
	}
	else
	{
		RandomAllBling();
		DeEquipCheck();
	}
}

// Wear toggles, so a piece already on could come off here; QuickDisguise calls this only when
// nothing is worn.
void tillwick::RandomAllBling()
{
	last_item_name = active_item_name;
	for(const char *kind : {"bling", "hats", "clothes", "tie", "face"})
		if(const auto owned = bling.find(kind); owned != bling.end() && !owned->second.empty())
			Wear(kind, kind == std::string("clothes") ? *owned->second.begin() : util::random_set(owned->second));
}

int tillwick::DisguiseVariance() const
{
	int sum = 0;
	// A tie and a hat make 1 + 2 = 3, all six kinds 13.
	for(const Kind &kind : kinds)
		if(WearingAnything(kind.name))
			sum += kind.variance;
	return sum;
}

std::string tillwick::GetBlingShowDeck(const std::string &kind)
{
	const Kind *found = Find(kind);
	return found ? found->show : "";
}

// A drone that the player touches knocks off one piece after the other.
void tillwick::LoseClothes()
{
	constexpr int PAUSE = 16;
	if(!Engine::Passed(lose_clothes_timer))
		return;
	lose_clothes_timer = Engine::step + PAUSE;
	// Clothes come last and stay on while `heavy` is set, though the pause has begun by then.
	for(const Kind &kind : kinds)
		if(WearingAnything(kind.name))
			return Wear(kind.name, 0);
}

void tillwick::GiveAllBling()
{
	AddBling("clothes", 1);
	AddBling("hats", 1, 28);
	AddBling("face", 1, 11);
	AddBling("bling", 1, 12);
	AddBling("jewelry", 1);
	AddBling("tie", 1, 8);
}
