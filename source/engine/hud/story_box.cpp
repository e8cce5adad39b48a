/*
 * Shows the box in which a story is told: panels between two caps, a portrait, the text with its
 * shadow, and the key that turns the page. The parts are children of one prop, so moving or
 * scaling it carries them all. ShowStoryBox builds them when needed and has to come before
 * resizing, decorating or writing. ResizeStoryBox sets the width that the portrait's place and the
 * letters' size are worked out from, so it belongs before ShowSpeaker and WriteStory. StepStoryBox
 * then follows changes in the HUD until the box is hidden.
 */
#include "engine/hud/story_box.h"

#include "engine/director.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/hud/internal.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "junk/effects.h"
#include "platform/text.h"

#include <algorithm>
#include <map>
#include <vector>

namespace HUD {
	constexpr int MOST_PANELS = 4, FORWARD_KEY = 'r';
	constexpr double PANEL = 128, CAP = 8, SLIDE = 200;
	constexpr Vec PORTRAIT{-24, 6};

	// Made for the first story of a level.
	static PropRef box, left_cap, right_cap, face, ribbon, skip, button;
	static std::vector<PropRef> panels;
	static TextRef words, shadow, button_label;
	// Set by HideStoryBox and kept until the box is next shown or wiped; while it is set, nothing
	// else moves the box.
	static ActionRef sliding;
	// `low` is the wish for the lower edge, which Place may overrule. `shown` stays true while the
	// box slides out.
	static bool low = false, shown = false;
	static double left_end = 0; // of the panels

	static TextRef Words(double size, Vec at, Colour colour, double priority)
	{
		// The letters are made large and scaled down: 120 * .22 = 26.4. LetterScale, not this wide
		// frame, fits them to the box.
		TextRef text = std::make_shared<Text>("", Resources::fonts["amiga"], size, Rect{-2000, -500, 2000, 500});
		text->parent = box;
		text->location = at;
		text->colour = colour;
		text->priority = priority;
		return text;
	}

	// Made without a layer, so it appears only once Insert puts it into the story layer.
	static PropRef Part(const std::string &image, double priority, Colour colour = {})
	{
		const PropRef prop = Resources::Picture(image, {.parent = box, .priority = priority});
		prop->colour = colour;
		return prop;
	}

	static void Build()
	{
		box = std::make_shared<Prop>();
		panels.clear();
		const double opaque = Game::mobile || Effects::Plain() ? 1 : .95;
		const Colour sheet{opaque, opaque, opaque, opaque};
		for(int i = 0; i < MOST_PANELS; ++i)
			panels.push_back(Part("story-middle2.png", 0, sheet));
		left_cap = Part("story-left2.png", 0, sheet);
		right_cap = Part("story-right2.png", 0, sheet);
		ribbon = Part("story-ribbon.png", 1, sheet);
		ribbon->scale = {2, 2};
		face = Part("story-portraits.png", 4);
		face->scale = {2, 2};
		face->clip = Rect::Around({39, 37}); // its neighbours on the sheet keep out
		const double faint = Effects::Plain() ? 1 : .25;
		skip = Part("story-skip.png", 2, Colour{.25, .25, .25, 1} * Colour{faint, faint, faint, faint});

		shadow = Words(120, {1, -1}, {.45, .45, .45, 1}, 2);
		words = Words(120, {}, {0, 0, 0, 1}, 3);
		shadow->spacing = words->spacing = Game::mobile ? 10 : 20;
		button = Part("gamepad-buttons.png", 2);
		button->visible = !Game::mobile; // there is no key to press
		button_label = Words(60, {}, {0, 0, 0, 1}, 3);
		button_label->scale = {.15, .15};
		// The label moves with the button and is hidden along with it.
		button_label->parent = button_label->visible_prop = button;
		// Gives the parts their places and puts the first two panels into the layer.
		ResizeStoryBox(2);
	}

	static void Insert(std::initializer_list<PropRef> parts, bool insert = true)
	{
		for(const PropRef &each : parts)
			insert ? Engine::story_layer.Insert(each) : Engine::story_layer.Remove(each);
	}

	// Without the HUD there is room at the lower edge. With it the box stands between whatever else is there, above the item
	// bar or, where thumbs lie, below the health.
	static Vec Place()
	{
		constexpr double TABS = 34, FACE_OUT = 45, CAP_OUT = 18, WIDE = 1.5;
		const double half = Game::worldHeight2;
		const bool above_bar = low && !touchControls;
		double left = 0, right = 0;
		if(Shown())
		{
			left = above_bar ? GuideWidth() : TABS;
			right = above_bar ? StomachWidth() : RightTabsWidth() + (touchControls ? StomachWidth() : 0);
		}
		// How far the box reaches to either side at full size. Two panels make left_end -128, so
		// that is 173 to the left, portrait included, and 146 to the right.
		const double to_left = FACE_OUT - left_end, to_right = CAP_OUT - left_end;
		const double room = Game::worldWidth - left - right;
		// With two panels and 280 of room this gives 280 / 319, about .88, on a wide screen; a
		// narrow one has at most .75.
		const double scale = std::min(Game::screenRatio < WIDE ? .75 : 1, room / (to_left + to_right));
		box->scale = {scale, scale};
		// The box stays in the middle unless something at a side pushes it. The max keeps the
		// upper bound from falling below the lower one, which std::clamp doesn't allow, when the
		// box fills the room exactly and rounding interferes.
		const double x = std::clamp(0., left - Game::worldWidth2 + to_left * scale,
			std::max(Game::worldWidth2 - right - to_right * scale, left - Game::worldWidth2 + to_left * scale));
		return {x, !Shown() ? 50 - half : above_bar ? 62 + BarHeight() - half : half - 80};
	}

	// Doesn't insert the panels: after RemoveStoryBox has emptied the layer, ResizeStoryBox brings
	// them back.
	void ShowStoryBox(bool with_skip, bool want_low)
	{
		if(!box)
			Build();
		// Otherwise the end of the old slide would remove the box that is being shown now.
		if(sliding)
			std::exchange(sliding, nullptr)->Cancel();
		low = want_low || !Shown(); // where it stays if the HUD comes back
		box->location = Place();
		for(const TextRef &each : {words, shadow})
		{
			each->words.clear();
			each->font = Resources::fonts["amiga"]; // a language may bring its own
		}
		shown = true;
		Insert({left_cap, right_cap, face, ribbon, shadow, words});
		Insert({skip, button, button_label}, with_skip);
	}

	void MoveStoryBox(bool want_low)
	{
		if(!shown || sliding || low == want_low)
			return;
		low = want_low;
		box->location = Place();
	}

	// Empties the whole layer but keeps the props, so the next story needs no new ones.
	void RemoveStoryBox()
	{
		Engine::story_layer.Clear();
		shown = false;
	}

	bool OnStoryBox(Vec at) { return Director::TellingStory() && Engine::story_layer.Pick(at); }

	void HideStoryBox()
	{
		if(!shown)
			return;
		words->words.clear();
		shadow->words.clear();
		if(Effects::Plain())
			return RemoveStoryBox();
		Insert({button, button_label, skip, ribbon}, false);
		// Leaves by the nearer edge: upwards from the upper half, downwards from the lower.
		sliding = Engine::animations->MoveBy(box, {0, box->location.y > 0 ? SLIDE : -SLIDE}, 1, Ease::ease_in);
		sliding->OnEnd(self, RemoveStoryBox);
	}

	void ResizeStoryBox(int count)
	{
		count = std::clamp(count, 1, MOST_PANELS);
		// Three panels give -192, with their middles at -128, 0 and 128 and the caps at -200 and
		// 200.
		left_end = -PANEL / 2 * count;
		for(int i = 0; i < MOST_PANELS; ++i)
		{
			panels[i]->location = {left_end + PANEL * (i + .5), 0};
			Insert({panels[i]}, i < count);
		}
		left_cap->location = {left_end - CAP, 0};
		right_cap->location = {-left_end + CAP, 0};
		ribbon->location = {left_end - 6, -32};
		button->location = {-left_end - 12, -8};
		skip->location = {-left_end - 12, Game::mobile ? 0. : 10};
	}

	void DecorateStoryBox(bool straight)
	{
		const std::string kind = straight ? ".png" : "2.png";
		for(const PropRef &each : panels)
			Resources::SpriteTexture(each, "story-middle" + kind);
		Resources::SpriteTexture(left_cap, "story-left" + kind);
		Resources::SpriteTexture(right_cap, "story-right" + kind);
	}

	// Machines and turtles don't stand behind a ribbon.
	void ShowSpeaker(const std::string &name)
	{
		static const std::map<std::string, Vec> offsets{{"drone-army", {0, -4}}, {"square-boss", {0, -4}},
			{"turtle", {-4, -5}}, {"granny", {0, -2}}, {"granny-page", {0, -2}}};
		// With two panels most speakers' portraits are at x = -128 + 20 - 24 = -132 and y = 6; the
		// turtle's is at -136 and 1.
		face->location = Vec{left_end + 20, 0} + PORTRAIT + util::value_or(offsets, name, {});
		ribbon->visible = name != "turtle" && name != "drone-army" && name != "square-boss";
	}

	void ShowPortrait(int frame)
	{
		// There may be no box yet.
		if(face)
			face->frame = frame;
	}

	// Letters are as large as the device wants them, and no larger than the box allows.
	static double LetterScale()
	{
		constexpr double HIGH = 46, FACE = 38; // the most height for the text, and what the portrait takes of each half
		const double wanted = Game::phone ? .308 : Game::mobile ? .264 : .22;
		// Starts at 1 so that an empty page doesn't divide by zero.
		double width = 1;
		for(const Text::Line &each : words->Written())
			width = std::max(width, each.width);
		const double high = words->Lines() * (words->Height() + words->spacing);
		// Two panels leave 2 * (128 - 38) = 180 for a line. One that is 1000 wide gets .18 instead
		// of the .22 wanted on a desktop.
		return std::min({wanted, 2 * (-left_end - FACE) / width, HIGH / high});
	}

	void WriteStory(const std::string &page, int count)
	{
		for(const TextRef &each : {words, shadow})
		{
			each->words = page;
			each->shown = count;
		}
		// The page is set first because LetterScale measures it. The shadow takes the same scale
		// to stay aligned.
		words->scale = shadow->scale = Vec{1, 1} * LetterScale();
	}

	// The key that turns the page, as it lies under the player's finger.
	void StepStoryBox()
	{
		if(!shown)
			return;
		if(!sliding && Shown())
			box->location += (Place() - box->location) * .25; // the HUD may have come or changed meanwhile
		constexpr int PRESSED = 5;
		const bool pressed = util::value_or(Engine::keys, FORWARD_KEY, false);
		// The pressed pictures come five frames after the others, and the label moves down along
		// with the key.
		button->frame = WriteKey(*button_label, "disguise", 4) + (pressed ? PRESSED : 0);
		button_label->location = {0, !pressed ? 2. : ShowsPad() ? 0. : -1.};
	}

	// With `box` null, the next ShowStoryBox builds everything again.
	void WipeStoryBox()
	{
		box = left_cap = right_cap = face = ribbon = skip = button = nullptr;
		words = shadow = button_label = nullptr;
		panels.clear();
		sliding = nullptr;
		low = shown = false;
	}
}
