#include "engine/hud.h"

#include "engine/director.h"
#include "engine/game.h"
#include "engine/hud/internal.h"
#include "engine/hud/pads.h"
#include "engine/hud/story_box.h"
#include "engine/hud/tabs.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "platform/pen.h"
#include "platform/text.h"

namespace HUD {
	Linkable self;
	PropRef flash, wash;

	constexpr int NONE = -1;
	static int item_finger = NONE, follower_finger = NONE; // which holds a slot, or an animal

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
		put_away = false;
		OnResize();
	}

	bool Shown() { return visible && !put_away && !Director::hides_hud; }

	// At the edge of the map the view stops, so Tillwick may walk beneath the HUD, which then fades.
	static void LetHimShow()
	{
		constexpr double LEFT = .35, CHANGE = .05;
		if(Director::scene)
			return; // it fades the HUD itself
		auto covered = [](double height) {
			const Vec pixel = Engine::sprite_layer.ToWindow(Tillwick.body->Centre() + Vec(0, height));
			return Engine::hud_layer.Pick(Engine::hud_layer.FromWindow(pixel)) != nullptr;
		};
		double seen = Engine::hud_layer.base->colour.a;
		seen = covered(4) || covered(28) ? std::max(LEFT, seen - CHANGE) : std::min(1., seen + CHANGE);
		for(Layer *each : {&Engine::hud_layer, &Engine::decal_layer, &Engine::text_layer})
			each->base->colour = {seen, seen, seen, seen};
	}

	void Step()
	{
		LetHimShow();
		StepItems();
		StepTabs();
		StepGuide();
		StepPads();
		TakeUpThumb({item_finger, follower_finger});
		StepFollower();
		StepStoryBox();
	}

	void CursorScale(double scale)
	{
		if(Game::mouseProp)
			Game::mouseProp->scale = {scale, scale};
	}

	void Pause() { ClearInput(); }

	void Resume()
	{
		ClearInput();
		TurnCursor();
	}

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

	void ClearInput()
	{
		ReleasePads();
		ResetPads();
		ReleaseItem();
		item_action = false;
		ForgetFollower();
		item_finger = follower_finger = NONE;
		CursorScale(1);
	}

	// With the pointer on him, Tillwick acts where he stands, otherwise towards it.
	void Aim() { Tillwick.mouse_aim = !TouchingTillwick(Engine::pointer_in_world); }

	// The cursor shows the way in which Tillwick would aim.
	void TurnCursor()
	{
		constexpr double EIGHTH = 45, RADIAN = 57.29577951308232;
		const Vec away = Tillwick.prop->WorldLocation() - Engine::pointer_in_world;
		const double angle = away.x == 0 ? 0 : std::atan2(away.y, away.x) * RADIAN;
		Resources::MouseCursorRot(util::roundToMultiple(angle + EIGHTH, EIGHTH));
	}

	// True: the press is used up. While the player may not play it does nothing more, but the menu always opens.
	static bool PressPiece(const PropRef &hit, int finger)
	{
		if(hit->tag == "menu" || (hit->tag == "stats" && touchControls))
			return Shell::OpenMenu(), true; // it may still be sliding out
		if(hit->tag == "stomach")
			return !touchControls;
		if(!util::in_table(hit->tag, {"suit", "watch", "item-edge", "item", "button"}))
			return false;
		if(!Engine::PlayInputAllowed())
			return true;
		if(hit->tag == "suit")
			Tillwick.QuickDisguise();
		else if(hit->tag == "watch")
			PickWatchTab(hit);
		else if(hit->tag == "item-edge")
			Tillwick.DeEquipItem();
		else if(hit->tag == "button")
			PressButton(*hit, finger);
		else if(PressItem(*hit))
			item_finger = finger;
		return true;
	}

	bool Press(Vec at, int finger)
	{
		if(!Shown())
			return false;
		const PropRef hit = Engine::hud_layer.Pick(at);
		return (hit && PressPiece(hit, finger)) || PressPad(at, finger);
	}

	// True: the press is used up. One in the upper right corner does nothing.
	bool PressWorld(Vec at, int finger)
	{
		constexpr double CORNER = 32;
		if(util::testCircleHit(at, {Game::worldWidth2, Game::worldHeight2}, CORNER))
			return true;
		if(PickFollower())
		{
			follower_finger = finger;
			return true;
		}
		Finger(true, at, finger);
		return Pinch(true, at, finger);
	}

	bool Release(Vec at, int finger)
	{
		const bool pad = ReleasePad(finger);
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

	void Move(Vec at, int finger)
	{
		if(MovePinch(at, finger))
			return;
		MovePad(at, finger);
		if(finger == follower_finger)
			LeadFollower();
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
}
