#include "engine/hud.h"

#include "engine/director/story.h"
#include "engine/game.h"
#include "engine/hud/own.h"
#include "engine/hud/pads.h"
#include "engine/hud/story_box.h"
#include "engine/hud/tabs.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "menus/menus.h"
#include "platform/input.h"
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

	void Init() { touchControls = (Game::pretendTouch || Game::mobile) && !Game::no_touch; }

	void NewGame()
	{
		visible = false;
		BuildItems();
		BuildStats();
		BuildSuit();
		BuildPads();
		BuildWatcherTabs();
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
		StepTabs();
		StepGuide();
		StepPads();
		StepFollower();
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
		WipeTabs();
		WipeGuide();
		WipePads();
		ForgetFollower();
		WipeStoryBox();
		flash = wash = nullptr;
	}

	void OnResize()
	{
		PlaceStats();
		PlaceItems();
		PlaceTabs();
		PlaceGuide();
		ResetPads();
		if(wash)
			wash->bounds = Rect::Around({Game::worldWidth, Game::worldHeight});
	}

	void GetRenderTables(std::vector<Layer *> &list)
	{
		list.insert(list.end(), {&Engine::hud_layer, &Engine::decal_layer, &Engine::text_layer});
	}

	// Input.

	constexpr int MOUSE = 1, NONE = -1;                    // it counts as a finger
	static int item_finger = NONE, follower_finger = NONE; // which holds a slot, or an animal

	void ClearInput()
	{
		ReleasePads();
		ResetPads();
		ReleaseItem();
		ForgetFollower();
		item_finger = follower_finger = NONE;
		CursorScale(1);
	}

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

	static bool OpenMenu()
	{
		if(Menus::Show("main"))
			Engine::Pause();
		return true;
	}

	// Did it hit something of the HUD?
	static bool Press(Vec at, int finger)
	{
		if(Engine::story_layer.Pick(at))
		{
			Director::StoryForwardPress();
			return true;
		}
		const PropRef hit = visible ? Engine::hud_layer.Pick(at) : nullptr;
		if(!hit)
			return false;
		if(hit->tag == "menu" || (hit->tag == "stats" && touchControls && !Tillwick.wakeup))
			return OpenMenu();
		if(hit->tag == "stomach")
			return !touchControls;
		if(hit->tag == "suit")
			return Tillwick.QuickDisguise(), true;
		if(hit->tag == "watch" && !Tillwick.wakeup)
			return PickWatchTab(hit), true;
		if(TouchButton(*hit, finger))
			return true;
		if(!Tillwick.alive)
			return false;
		if(hit->tag == "item-edge")
			return Tillwick.DeEquipItem(), true;
		if(hit->tag != "item" || !PressItem(at))
			return false;
		item_finger = finger;
		return true;
	}

	static bool PressFollower(int finger)
	{
		if(!PickFollower())
			return false;
		follower_finger = finger;
		return true;
	}

	static bool Release(Vec at, int finger)
	{
		const bool pad = TouchPad(false, at, finger);
		LetGo(finger);
		if(finger == item_finger)
		{
			ReleaseItem();
			item_finger = NONE;
		}
		Finger(false, at, finger);
		const bool pinched = Pinch(false, at, finger);
		if(finger != follower_finger)
			return pad || pinched;
		ReleaseFollower();
		follower_finger = NONE;
		return true;
	}

	// A finger or the pointer. False: it is meant for the world.
	static bool Touched(bool pressed, Vec at, int finger)
	{
		constexpr double CORNER = 32; // the upper right one is dead
		if(!pressed)
			return Release(at, finger);
		if(TouchPad(true, at, finger) || Press(at, finger)
			|| util::testCircleHit(at, {Game::worldWidth2, Game::worldHeight2}, CORNER) || PressFollower(finger))
			return true;
		Finger(true, at, finger);
		return !Game::mouseInput && Pinch(true, at, finger);
	}

	static void Moved(Vec at, int finger)
	{
		if(MovePinch(at, finger))
			return;
		MovePad(at, finger);
		if(finger == follower_finger)
			LeadFollower();
	}

	void OnPointerMoveEvent(double, double)
	{
		Moved({Engine::pointer_x, Engine::pointer_y}, MOUSE);
		Aim();
	}
	void OnPointerMoveEventPaused(double, double) {}

	void OnMouseLeftEvent(bool pressed)
	{
		CursorScale(pressed ? 1.25 : 1);
		const bool taken = Touched(pressed, {Engine::pointer_x, Engine::pointer_y}, MOUSE);
		if(taken && pressed)
			return;
		Tillwick.mouse_action = pressed;
		Tillwick.mouse_clicked |= pressed;
		Aim();
	}

	// With fingers a touch of the world goes on with a level that stands still.
	static void TouchedPaused(bool pressed, Vec at, int finger)
	{
		if(pressed)
			Press(at, finger);
		else if(touchControls)
			Engine::Resume();
	}

	void OnMouseLeftEventPaused(bool pressed) { TouchedPaused(pressed, {Engine::pointer_x, Engine::pointer_y}, MOUSE); }
	void OnMouseRightEvent(bool) {}

	void OnTouchEvent(Input::Touch kind, int index, double x, double y, int)
	{
		if(kind == Input::Touch::move)
			Moved({x, y}, index);
		else
			Touched(kind == Input::Touch::down, {x, y}, index);
	}

	void OnTouchEventPaused(Input::Touch kind, int index, double x, double y, int)
	{
		if(kind != Input::Touch::move)
			TouchedPaused(kind == Input::Touch::down, {x, y}, index);
	}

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

	// The rings of clothes never open.

	void OpenBling() {}
	void CloseBling() {}
	bool IsBlingOpenAllTheWay() { return false; }
	void BlingPush(const PropRef &, const std::string &, int) {}
	void InfinitelyCyclicalBlingRungUpdates() {}
	void BuildMouseHUD() {}

	void PostDebugText(Vec at, const std::string &words)
	{
		const TextRef text = std::make_shared<Text>(words, Resources::fonts["ubuntu"], 30, Rect{-300, -50, 300, 50});
		text->location = at;
		Engine::text_layer.Insert(text);
	}
}
