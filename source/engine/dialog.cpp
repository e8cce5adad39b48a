/*
 * Puts small bubbles, totals and status bars on Engine::dialog_layer and keeps them in two sets
 * that own them. New looks a name up in the tables, lets Fill choose the picture, and only then
 * builds the bubble around it. NewTotals builds its columns first and gets the numbers from
 * UpdateVisualSets. Step ages the bubbles and removes those whose time is up, while a status bar
 * only hides when UpdateStatusBar finds it expired. The pointers handed out don't own anything:
 * Step, Wipe and the Remove functions end what they point to.
 */
#include "engine/dialog.h"

#include "engine/engine.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "junk/things/tiles.h"

namespace Dialog {
	constexpr int FULL = 15; // levels of a status bar

	int Icon(const std::string &name)
	{
		// Built once, at the first call, so Posters::kinds has to be complete by then; later
		// changes to it don't show up here. Posters without an icon are left out, because 0 is
		// also the answer for an unknown name.
		static const std::map<std::string, int> icons = [] {
			std::map<std::string, int> all{{"repeater-black", 1}, {"repeater-orange", 2}, {"repeater-blue", 3},
				{"fridge-yellow", 4}, {"fridge-gray", 5}, {"fridge-blue", 6}, {"circle", 9}, {"square", 10},
				{"triangle", 11}, {"vendor", 12}, {"repeater-desk", 13}, {"tillwick", 15}, {"love", 16}, {"apple", 21},
				{"orange", 22}, {"toilet", 23}, {"suit", 24}};
			for(const Posters::Kind &each : Posters::kinds)
				if(each.icon)
					all["yuck-" + each.told] = each.icon;
			return all;
		}();
		return util::value_or(icons, name, 0);
	}

	LiveSet<DialogBubble, std::unique_ptr<DialogBubble>> objects;
	// Unlike `objects` this set isn't in the header, so bars are made and removed only through the
	// functions below.
	static LiveSet<StatusBar, std::unique_ptr<StatusBar>> bars;

	// How a bubble looks. If it `varies`, the variant follows the name of the icon after a dash.
	struct Look
	{
		bool thinks;
		const char *icon;
		double scale;
		Vec offset;
		bool varies = false;
	};
	// The key is the name of the bubble, `icon` the name that Icon knows. So "apple" and
	// "apple-think" share frame 21, one spoken and one thought, with their own scale and offset.
	static const std::map<std::string, Look> looks{
		{"tillwick", {false, "tillwick", .5, {0, 4}}},
		{"love", {false, "love", .5, {0, 4}}},
		{"repeater", {false, "repeater", .5, {0, 4}, true}},
		{"fridge", {false, "fridge", .5, {0, 3}, true}},
		{"yuck", {false, "yuck", .7, {0, 4}, true}},
		{"vendor", {false, "vendor", .5, {0, 3}}},
		{"apple", {false, "apple", 1, {0, 4}}},
		{"orange", {false, "orange", 1, {0, 4}}},
		{"circle", {true, "circle", .5, {0, 8}}},
		{"square", {true, "square", .5, {0, 8}}},
		{"triangle", {true, "triangle", .5, {0, 8}}},
		{"toilet", {true, "toilet", .66, {1, 8}}},
		{"suit", {true, "suit", .8, {1, 9}}},
		{"apple-think", {true, "apple", .8, {3, 9}}},
		{"love-think", {true, "love", .4, {2, 8}}},
	};

	// These bubbles show a picture of the game instead of an icon: their own, or the one that the caller names.
	struct Picture
	{
		const char *image;
		Vec offset;
		double scale = 1;
	};
	static const std::map<std::string, Picture> sprites{
		{"package", {"package", {-1, 2}, .65}}, {"kitchen", {"", {0, 6}}}, {"symbols", {"", {0, 4}}}};

	static TextRef Write(const char *font, const std::string &words, Rect box, Vec at, double scale, double priority)
	{
		TextRef text = std::make_shared<Text>(words, Resources::fonts[font], 16, box);
		text->location = at;
		text->scale = {scale, scale};
		text->priority = priority;
		// The text is in the layer already when it is returned; callers only have to keep it, so
		// that it can be taken out again.
		Engine::dialog_layer.Insert(text);
		return text;
	}

	// Puts the icon into the bubble; false: there is no such picture.
	static bool Fill(DialogBubble &bubble, const std::string &variant)
	{
		Prop &icon = *bubble.speech_prop;
		// Handled before the tables, since neither has this name. The variant is ignored.
		if(bubble.name == "circle-drone")
		{
			constexpr int HOVERING = 8;
			Resources::SpriteTexture(bubble.speech_prop, "drone-circle-red.png");
			icon.frame = HOVERING;
			icon.scale = {.5, .5};
			icon.location = {0, 2};
			return true;
		}
		if(const auto found = looks.find(bubble.name); found != looks.end())
		{
			const Look &look = found->second;
			// "repeater" with the variant "black" asks for "repeater-black" and gets frame 1. An
			// unknown variant gives 0, and Fill fails before it has touched the picture.
			const int frame = Icon(look.icon + (look.varies ? "-" + variant : ""));
			if(!frame)
				return false;
			Resources::SpriteTexture(bubble.speech_prop, "dialog-icons.png");
			icon.frame = frame;
			icon.scale = {look.scale, look.scale};
			icon.location = look.offset;
			return true;
		}
		const auto found = sprites.find(bubble.name);
		if(found == sprites.end())
			return false;
		// The caller's variant goes before the picture in the table. If neither names one, there
		// is nothing to show and Fill fails.
		const std::string image = variant.empty() ? found->second.image : variant;
		if(image.empty())
			return false;
		Resources::SpriteTexture(bubble.speech_prop, image);
		icon.scale = {found->second.scale, found->second.scale};
		// The offset from the table is moved one unit to the right: "package" with {-1, 2} ends up
		// at {0, 2}.
		icon.location = found->second.offset + Vec{1, 0};
		return true;
	}

	// Both public versions end here, each passing null for the kind of anchor that it doesn't
	// have.
	static DialogBubble *New(const std::string &name, const PropRef &prop, const BodyRef &body,
		std::optional<int> ticks, Vec offset, const std::string &variant)
	{
		auto made = std::make_unique<DialogBubble>();
		DialogBubble &bubble = *made;
		bubble.name = name;
		bubble.expires = ticks;
		bubble.speech_prop = std::make_shared<Prop>();
		// Must come before anything enters the layer: on failure the unfinished bubble is simply
		// destroyed, and no prop is left behind.
		if(!Fill(bubble, variant))
			return nullptr;

		const auto look = looks.find(name);
		// Names that aren't in `looks`, such as "package" or "circle-drone", get the speech
		// bubble.
		const bool thinks = look != looks.end() && look->second.thinks;
		bubble.prop = Resources::Picture(
			Engine::dialog_layer, thinks ? "thought-bubble-1.png" : "speech-bubble-4.png", {.at = offset + Vec{2, -5}});
		bubble.prop->place_prop = prop;
		bubble.prop->place_body = body;
		// The bubble pops up: it starts at half its size and the animation brings it to full size.
		bubble.prop->scale = {.5, .5};
		Engine::animations->Scale(bubble.prop, {1, 1}, .5, Ease::ease_in);
		bubble.speech_prop->place_prop = bubble.prop;
		Engine::dialog_layer.Insert(bubble.speech_prop);
		// For other names count_text stays null, so whoever writes a number has to know the kind
		// of bubble or check first.
		if(name == "circle" || name == "square" || name == "triangle")
		{
			bubble.count_text = Write("bitmap", "", {-100, -20, 100, 20}, {8, 8}, .375, 100);
			bubble.count_text->parent = bubble.prop;
		}
		// Moving the unique_ptr doesn't move the bubble itself, so the reference taken above is
		// still good for the return.
		objects.Insert(std::move(made));
		return &bubble;
	}

	DialogBubble *New(
		const std::string &name, const PropRef &over, std::optional<int> ticks, Vec offset, const std::string &variant)
	{
		return New(name, over, nullptr, ticks, offset, variant);
	}

	DialogBubble *New(
		const std::string &name, const BodyRef &over, std::optional<int> ticks, Vec offset, const std::string &variant)
	{
		return New(name, nullptr, over, ticks, offset, variant);
	}

	void NewGame() { Wipe(); }

	void Step()
	{
		// Bubbles are removed while the loop runs over their set, here and in Wipe, so the set has
		// to allow that.
		for(DialogBubble &each : objects)
		{
			// Counted before the comparison: a bubble made with 3 ticks goes in the third Step.
			// This is an age, whereas StatusBar::expires is an absolute tick.
			++each.timer;
			if(each.expires && each.timer >= *each.expires)
				Remove(&each);
		}
	}

	void Wipe()
	{
		for(DialogBubble &each : objects)
			Remove(&each);
		for(StatusBar &each : bars)
			RemoveStatusBar(&each);
	}

	static std::vector<PropRef> Props(const DialogBubble &bubble)
	{
		// Some entries can be null: a bubble with totals has no speech_prop or count_text. They
		// are passed to the layer like the others.
		std::vector<PropRef> all{bubble.prop, bubble.speech_prop, bubble.count_text};
		for(const DialogBubble::VisualSet &set : bubble.visual_sets)
			all.insert(all.end(), {set.kind_prop, set.line_prop, set.text_prop_front, set.text_prop_back});
		return all;
	}

	void Remove(DialogBubble *bubble)
	{
		if(!bubble)
			return;
		// The props have to leave the layer while the bubble still knows them; afterwards nothing
		// here could find them.
		HideTotals(*bubble);
		objects.Remove(bubble);
	}

	// Totals.

	DialogBubble *NewTotals(const std::vector<InfoSet> &sets, Vec at)
	{
		auto made = std::make_unique<DialogBubble>();
		DialogBubble &bubble = *made;
		const char *const frames[] = {
			"dialog-bubble-totals-1.png", "dialog-bubble-totals-3.png", "dialog-bubble-totals-4.png"};
		// Keeps the index within the three frames: no sets use the first frame, five sets the
		// last.
		const int size = std::clamp(int(sets.size()), 1, 3);
		bubble.prop = Resources::Picture(
			Engine::dialog_layer, frames[size - 1], {.at = at + Vec{size == 3 ? 32 : 16, -8}, .priority = 50});

		constexpr double WIDTH = 32; // of a set
		// Columns are 32 apart. Three sets at x = 100 have their bases at 98, 130 and 162; a
		// single set is centred differently and has its base at 112.
		Vec base = at + Vec{sets.size() == 1 ? 12 : -2, -5};
		for(const InfoSet &set : sets)
		{
			const Rect box{-50, -20, 50, 20};
			DialogBubble::VisualSet visual;
			visual.kind = set.kind;
			visual.kind_prop =
				Resources::Picture(Engine::dialog_layer, set.kind, {.at = base + Vec{-2, 0}, .priority = 1200});
			visual.line_prop = Resources::Picture(
				Engine::dialog_layer, "black-line-16x1.png", {.at = base + Vec{14, 0}, .priority = 100});
			// The front text, over the line, is what is there; the back text, under it, is what is
			// wanted. Both stay empty until UpdateVisualSets fills them.
			visual.text_prop_front = Write("bitmap-black", "", box, base + Vec{14, 6}, .5, 100);
			visual.text_prop_back = Write("bitmap-black", "", box, base + Vec{14, -5}, .5, 110);
			Resources::ApplyPixelFontShader(visual.text_prop_front);
			Resources::ApplyPixelFontShader(visual.text_prop_back);
			bubble.visual_sets.push_back(visual);
			base.x += WIDTH;
		}
		UpdateVisualSets(bubble, sets);
		objects.Insert(std::move(made));
		return &bubble;
	}

	// A kind that is missing from `sets` keeps its numbers.
	void UpdateVisualSets(DialogBubble &bubble, const std::vector<InfoSet> &sets)
	{
		// Matched by kind and not by position, so the order of `sets` doesn't matter. If a kind
		// occurs twice, the later entry wins; one that the bubble doesn't show is ignored.
		for(DialogBubble::VisualSet &visual : bubble.visual_sets)
			for(const InfoSet &set : sets)
				if(set.kind == visual.kind)
				{
					visual.text_prop_front->words = std::to_string(set.have);
					visual.text_prop_back->words = std::to_string(set.want);
				}
	}

	void HideTotals(DialogBubble &bubble)
	{
		// The bubble keeps its props, so ShowTotals can put the same ones back with their numbers.
		for(const PropRef &each : Props(bubble))
			Engine::dialog_layer.Remove(each);
	}

	void ShowTotals(DialogBubble &bubble)
	{
		for(const PropRef &each : Props(bubble))
			Engine::dialog_layer.Insert(each);
	}

	// Status bars.

	StatusBar *CreateStatusBar(Thing &owner, const std::string &kind, int ticks, Vec offset)
	{
		auto made = std::make_unique<StatusBar>();
		StatusBar &bar = *made;
		// An absolute tick: made at step 1000 with 128 ticks, the bar hides after step 1128.
		bar.expires = Engine::step + ticks;
		bar.parent = &owner;
		bar.kind = kind;
		// The owner needs a prop by now. Its priority is copied once and doesn't follow later
		// changes.
		bar.prop = Resources::Picture(Engine::dialog_layer, "status-bars.png",
			{.at = offset, .priority = owner.prop->priority, .scale = {.5, .5}});
		bar.prop->place_prop = owner.prop;
		bars.Insert(std::move(made));
		return &bar;
	}

	void ShowStatusBar(StatusBar &bar, int ticks)
	{
		// A bar that is still visible keeps its old end; calling this again doesn't prolong it.
		if(bar.visible)
			return;
		bar.visible = bar.prop->visible = true;
		bar.expires = Engine::step + ticks;
	}

	void UpdateStatusBar(StatusBar &bar, double value, double most)
	{
		// Hides the bar but keeps it, so that ShowStatusBar can bring it back.
		if(Engine::Passed(bar.expires))
		{
			bar.visible = bar.prop->visible = false;
			return;
		}
		const bool health = bar.kind == "health";
		// Health is rounded down, so only full health fills the bar; water is rounded up, so even
		// a little shows. At 50 of 100 health gives level 7 and water level 8. A health bar
		// ignores `value`, and counts 0 once its owner is gone. `most` must not be 0.
		const double level =
			health ? std::floor(FULL * (bar.parent ? bar.parent->health : 0) / most) : std::ceil(FULL * value / most);
		// Level 8 of water is frame 3 + 80 = 83, level 7 of health 8 + 70 = 78. The clamp keeps
		// values above `most` from running past the last level.
		bar.prop->frame = (health ? orange_status : blue_status) + 10 * int(std::clamp(level, 0., double(FULL)));
	}

	void RemoveStatusBar(StatusBar *bar)
	{
		if(!bar)
			return;
		Engine::dialog_layer.Remove(bar->prop);
		bars.Remove(bar);
	}
}
