#include "engine/hud.h"

#include "engine/director/story.h"
#include "engine/game.h"
#include "engine/hud/own.h"
#include "engine/hud/story_box.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "menus/menus.h"
#include "platform/pen.h"
#include "platform/text.h"

namespace HUD {
	Linkable self;
	PropRef flash, wash;

	PropRef Show(Layer &layer, const std::string &image, Vec at, const PropRef &parent, double priority)
	{
		PropRef prop = std::make_shared<Prop>();
		if(!image.empty())
			Resources::HUDTexture(prop, image);
		prop->location = at;
		prop->parent = parent;
		prop->priority = priority;
		layer.Insert(prop);
		return prop;
	}

	TextRef Count(Vec at, double scale, const PropRef &parent)
	{
		TextRef text = std::make_shared<Text>("", Resources::fonts["bitmap"], 16, Rect{-40, -10, 40, 10});
		Resources::ApplyPixelFontShader(text);
		text->location = at;
		text->scale = {scale, scale};
		text->parent = parent;
		text->priority = 100;
		Engine::text_layer.Insert(text);
		return text;
	}

	void Write(Text &count, int amount) { count.words = amount < 0 ? "i" : std::to_string(amount); }

	// The life of a level.

	void Init() {}

	void NewGame()
	{
		visible = false;
		BuildItems();
		BuildStats();
		ClearInput();
	}

	void Show()
	{
		visible = true;
		OnResize();
	}

	void Step()
	{
		StepItems();
		StepStoryBox();
	}

	static void CursorScale(double scale)
	{
		if(Game::mouseProp)
			Game::mouseProp->scale = {scale, scale};
	}

	void Pause() { ClearInput(); }
	void Resume() { ClearInput(); }

	void Wipe()
	{
		WipeItems();
		WipeStats();
		WipeStoryBox();
		flash = wash = nullptr;
	}

	void OnResize()
	{
		PlaceStats();
		PlaceItems();
		if(wash)
			wash->bounds = Rect::Around({Game::worldWidth, Game::worldHeight});
	}

	void OnLanguageChange() {}

	void GetRenderTables(std::vector<Layer *> &list)
	{
		list.insert(list.end(), {&Engine::hud_layer, &Engine::decal_layer, &Engine::text_layer});
	}

	// Input.

	void ClearInput()
	{
		dpad = spad = {};
		action_idx = eat_idx = -1;
		finger_action = finger_aim = false;
		ReleaseItem();
		CursorScale(1);
	}

	void ResetPads() {}

	// With the pointer on him he acts where he stands, else towards it. The cursor shows the way.
	static void Aim()
	{
		constexpr double ON_HIM = 20, EIGHTH = 45, RADIAN = 57.29577951308232;
		if(!Tillwick.prop)
			return;
		const Vec to_him = Tillwick.prop->WorldLocation() - Vec{Engine::game_x, Engine::game_y};
		Tillwick.mouse_aim = std::abs(to_him.x) >= ON_HIM || std::abs(to_him.y) >= ON_HIM;
		const double angle = to_him.x == 0 ? 0 : std::atan2(to_him.y, to_him.x) * RADIAN;
		Resources::MouseCursorRot(util::roundToMultiple(angle + EIGHTH, EIGHTH));
	}

	void OnPointerMoveEvent(double, double) { Aim(); }
	void OnPointerMoveEventPaused(double, double) {}

	// Did it hit something of the HUD?
	static bool Press(Vec at)
	{
		if(Engine::story_layer.Pick(at))
		{
			Director::StoryForwardPress();
			return true;
		}
		const PropRef hit = visible ? Engine::hud_layer.Pick(at) : nullptr;
		if(!hit)
			return false;
		if(hit->tag == "menu")
		{
			if(Menus::Show("main"))
				Engine::Pause();
			return true;
		}
		if(hit->tag == "stomach")
			return true;
		if(!Tillwick.alive)
			return false;
		if(hit->tag == "item-edge")
			return Tillwick.DeEquipItem(), true;
		return hit->tag == "item" && PressItem(at);
	}

	void OnMouseLeftEvent(bool pressed)
	{
		CursorScale(pressed ? 1.25 : 1);
		if(!pressed)
			ReleaseItem();
		if(pressed && Press({Engine::pointer_x, Engine::pointer_y}))
			return;
		Tillwick.mouse_action = pressed;
		Aim();
	}

	void OnMouseLeftEventPaused(bool pressed)
	{
		if(pressed)
			Press({Engine::pointer_x, Engine::pointer_y});
	}

	void OnMouseRightEvent(bool) {}
	void OnTouchEvent(Input::Touch, int, double, double, int) {}
	void OnTouchEventPaused(Input::Touch, int, double, double, int) {}

	// Over the whole screen.

	static PropRef Sheet()
	{
		PropRef sheet = std::make_shared<Prop>();
		sheet->bounds = Rect::Around({Game::worldWidth, Game::worldHeight});
		sheet->draw = [prop = sheet.get()](Pen &pen) { pen.Box(prop->bounds); };
		Engine::flash_layer.Insert(sheet);
		return sheet;
	}

	// A new flash takes the place of the one that still fades.
	void Flash(double seconds, Colour colour, Ease ease)
	{
		Engine::flash_layer.Remove(flash);
		flash = Sheet();
		flash->colour = colour;
		Engine::animations->Tint(flash, {0, 0, 0, 0}, seconds, ease)->OnEnd(self, [which = flash.get()] {
			if(flash.get() != which)
				return;
			Engine::flash_layer.Remove(flash);
			flash = nullptr;
		});
	}

	void Wash(double strength, Colour colour)
	{
		if(!wash)
			wash = Sheet();
		wash->colour = colour * Colour{strength, strength, strength, strength};
	}

	// Tabs, rings and guides are not there yet.

	void AnimateKeycardPickup(const std::string &, Thing &) {}
	void OnPosterRemove(const std::string &) {}
	void OnPosterReset() {}
	void NextWatchObjectAll() {}
	void OpenBling() {}
	void CloseBling() {}
	bool IsBlingOpenAllTheWay() { return false; }
	void BlingPush(const PropRef &, const std::string &, int) {}
	void TossBlingKind(const std::string &, int) {}
	void OnPickupBling(const std::string &, int) {}
	void InfinitelyCyclicalBlingRungUpdates() {}
	void BuildMouseHUD() {}
	void BuildButtonUI() {}

	void PostDebugText(Vec at, const std::string &words)
	{
		const TextRef text = std::make_shared<Text>(words, Resources::fonts["ubuntu"], 30, Rect{-300, -50, 300, 50});
		text->location = at;
		Engine::text_layer.Insert(text);
	}
}
