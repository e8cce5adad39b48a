/*
 * Lays glowing eyes, a mouth and a symbol over a thing's head. GlowEyesInit must come first, as
 * GlowEyes does nothing for a thing without an entry. GlowEyes compares the wanted state with the
 * stored one: Enable makes missing parts and starts their pulses, while DisableGlowEyes takes the
 * parts out of the layer and cancels the pulses. The parts are kept for the next glow until
 * WipeGlowEyes drops them.
 */
#include "engine/engine.h"
#include "engine/resources.h"
#include "junk/effects/particles.h"

#include <map>

// The glowing eyes of those whose minds are controlled, and a small symbol over their heads.
namespace Effects {
	struct Eyes
	{
		GlowEyeData data{};
		std::string kind{};
		bool on = false, attack = false;
		PropRef colour{}, white{}, mouth{}, white_mouth{}, symbol{};
		std::vector<ActionRef> pulses{};
	};
	// Keyed by the thing's address. An entry stays until ForgetGlowEyes; WipeGlowEyes only resets
	// it.
	static std::map<const Thing *, Eyes> eyes;

	static constexpr int SOUL = 4;
	static int Number(const std::string &kind)
	{
		static const std::map<std::string, int> numbers{
			{"circle", 0}, {"square", 1}, {"triangle", 2}, {"pipe", 3}, {"soul", SOUL}};
		// A kind that is not in the table makes at() throw.
		return numbers.at(kind);
	}

	static const PropRef &Head(Thing &thing, const Eyes &eyes) { return eyes.data.head ? eyes.data.head : thing.prop; }

	void GlowEyesInit(Thing &thing, const GlowEyeData &data)
	{
		WipeGlowEyes(thing);
		eyes[&thing].data = data;
	}

	static void Pulse(Eyes &eyes)
	{
		auto tint = [&](const PropRef &prop, double from, double to, double seconds) {
			prop->colour = {from, from, from, from};
			eyes.pulses.push_back(
				Engine::animations->Tint(prop, {to, to, to, to}, seconds, Ease::linear, Repeat::ping_pong));
		};
		auto scale = [&](const PropRef &prop, double to, double seconds) {
			prop->scale = {.5, .5};
			eyes.pulses.push_back(Engine::animations->Scale(prop, {to, to}, seconds, Ease::linear, Repeat::ping_pong));
		};
		tint(eyes.colour, 1, .7, 1);
		if(eyes.kind == "triangle")
			tint(eyes.white, 1, .9, 1.5);
		else
			tint(eyes.white, .9, .4, 1.5);
		scale(eyes.colour, .55, 2);
		scale(eyes.white, .525, 1.5);
		scale(eyes.mouth, .8, .02);
		scale(eyes.white_mouth, .7, .01);
	}

	// The symbol grows out of the head when the glow comes back.
	static void ShowSymbol(Eyes &eyes, bool changed)
	{
		Resources::SpriteTexture(eyes.symbol, eyes.kind);
		Engine::sprite_layer.Insert(eyes.symbol);
		if(const Curve *glow = Resources::Animation("symbol-glow"))
			eyes.pulses.push_back(Engine::animations->Animate(eyes.symbol, *glow));
		eyes.symbol->scale = {1, 1};
		// A new kind shows its symbol at full size at once, and so does the first glow, because
		// the stored kind is empty before it. Only the same kind coming back lets the symbol grow
		// from 0.
		if(changed)
			return;
		eyes.symbol->scale = {0, 0};
		eyes.pulses.push_back(Engine::animations->Scale(eyes.symbol, {1, 1}, 1));
	}

	static void Enable(Thing &thing, Eyes &eyes, bool changed)
	{
		eyes.on = true;
		const GlowEyeData &data = eyes.data;
		const int number = Number(eyes.kind);
		auto part = [&](PropRef &prop, Vec offset, int frame) {
			if(!prop)
				prop = Resources::Picture("glow-eyes.png", {.at = offset, .parent = Head(thing, eyes)});
			// Set on a part that already exists too, since another kind has other frames.
			prop->frame = frame;
		};
		part(eyes.colour, data.offset, data.frames[number]);
		part(eyes.white, data.offset, data.white);
		part(eyes.mouth, data.offset_mouth, data.attack[number]);
		part(eyes.white_mouth, data.offset_mouth, data.white_attack);
		if(!eyes.symbol && !Plain() && data.offset_symbol)
			eyes.symbol = Resources::Picture("", {.at = *data.offset_symbol, .parent = Head(thing, eyes)});
		// The mouths are left out here; GlowEyes inserts them when an attack begins.
		Engine::sprite_layer.Insert(eyes.colour);
		Engine::sprite_layer.Insert(eyes.white);
		Pulse(eyes);
		// For a soul the symbol may be made, but it is not shown.
		if(eyes.symbol && number != SOUL)
			ShowSymbol(eyes, changed);
	}

	void DisableGlowEyes(Thing &thing)
	{
		const auto found = eyes.find(&thing);
		if(found == eyes.end())
			return;
		Eyes &own = found->second;
		// With attack cleared too, the next attacking glow sees a change and puts the mouths back.
		own.on = own.attack = false;
		for(const PropRef &each : {own.colour, own.white, own.mouth, own.white_mouth, own.symbol})
			Engine::sprite_layer.Remove(each);
		for(ActionRef &each : own.pulses)
			each->Cancel();
		own.pulses.clear();
	}

	void GlowEyes(Thing &thing, const std::string &kind, bool on, bool attack)
	{
		const auto found = eyes.find(&thing);
		if(found == eyes.end())
			return;
		Eyes &own = found->second;
		if(!on)
		{
			if(own.on)
				DisableGlowEyes(thing);
			return;
		}
		const bool changed = kind != own.kind;
		if(changed)
		{
			// This clears on, so Enable below runs again and picks the new kind's frames.
			DisableGlowEyes(thing);
			own.kind = kind;
		}
		if(!own.on)
			Enable(thing, own, changed);
		// Done at each call with the glow on, not just when it starts, so the eyes keep up with
		// the head.
		const double priority = Head(thing, own)->priority;
		own.colour->priority = priority - 1;
		own.white->priority = priority - 2;
		if(own.symbol)
			own.symbol->priority = priority;
		if(attack == own.attack)
			return;
		own.attack = attack;
		for(const PropRef &each : {own.mouth, own.white_mouth})
			attack ? Engine::sprite_layer.Insert(each) : Engine::sprite_layer.Remove(each);
	}

	void GlowEyesPriority(Thing &thing)
	{
		const auto found = eyes.find(&thing);
		// Before the first glow the parts are still null, so on must be checked as well.
		if(found == eyes.end() || !found->second.on)
			return;
		const Eyes &own = found->second;
		// With the head at 10, the coloured eyes and mouth get 9 and both white parts 8.
		const double priority = Head(thing, own)->priority - 1;
		own.colour->priority = own.mouth->priority = priority;
		own.white->priority = own.white_mouth->priority = priority - 1;
		if(own.symbol)
			own.symbol->priority = priority - 1;
	}

	void ForgetGlowEyes() { eyes.clear(); }

	// The next glow is made anew.
	void WipeGlowEyes(Thing &thing)
	{
		DisableGlowEyes(thing);
		// The data is kept, so the thing can glow again without another GlowEyesInit.
		if(const auto found = eyes.find(&thing); found != eyes.end())
			found->second = Eyes{.data = found->second.data};
	}
}
