#include "engine/director/scenes.h"

#include "engine/camera.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/hud/tabs.h"
#include "engine/resources.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "platform/actions.h"
#include "platform/input.h"
#include "platform/pen.h"

#include <functional>
#include <utility>
#include <vector>

// Scenes inside the running level: black bars frame the view, the camera shows something, and comes back.
namespace Director {
	constexpr double HALF_BAR = 64, FAR = 128, SHOWN = 16,
					 GONE = 64; // where a bar's middle is, beyond the screen's edge
	constexpr Colour CLEAR{0, 0, 0, 0};

	// For one level.
	static std::vector<std::function<void()>> beats; // of the running scene: the end of each starts the next
	static std::size_t beat = 0;
	static PropRef upper_bar, lower_bar, skip_button;
	static ActionRef hold; // the player may end it early
	static Link<Thing> watched;
	static bool watching = false, restoring = false;
	static bool day = false, locked = false; // a day in somebody's life; the camera is with him
	static Linkable self;

	static void NextBeat()
	{
		if(beat >= beats.size())
			return;
		const std::function<void()> next = beats[beat++]; // the last one ends the scene
		next();
	}

	static void Hold(double seconds, Repeat repeat = Repeat::once)
	{
		hold = Engine::animations->After(seconds, repeat);
		hold->OnEnd(self, NextBeat);
	}

	static void AbandonScene()
	{
		if(const ActionRef held = hold; held && !restoring)
			held->Stop();
	}

	static PropRef Bar()
	{
		const PropRef bar = std::make_shared<Prop>();
		const double half = Game::worldWidth2 * 4; // wide enough for a wider window, too
		bar->bounds = {-half, -HALF_BAR, half, HALF_BAR};
		bar->draw = [half](Pen &pen) {
			pen.colour = {0, 0, 0, 1};
			pen.Box({-half, -HALF_BAR, half, HALF_BAR});
		};
		Engine::director_layer.Insert(bar);
		return bar;
	}

	static ActionRef SlideBars(double beyond, double scale)
	{
		constexpr double SLIDE = .75;
		const Vec to{0, Game::worldHeight2 + beyond};
		Engine::animations->Move(upper_bar, to, SLIDE * scale);
		return Engine::animations->Move(lower_bar, to * -1, SLIDE * scale);
	}

	static void FadeHUD(Colour to, double scale)
	{
		constexpr double FADE = .5;
		for(const Layer *each : {&Engine::decal_layer, &Engine::hud_layer, &Engine::text_layer})
			Engine::animations->Tint(each->base, to, FADE * scale);
	}

	void LetterBox(double scale)
	{
		if(std::exchange(scene, true))
			return;
		Engine::allow_play_input = false;
		Tillwick.ClearInput();
		Camera::loose = false;
		FadeHUD(CLEAR, scale);
		upper_bar = Bar();
		lower_bar = Bar();
		upper_bar->location = {0, Game::worldHeight2 + FAR};
		lower_bar->location = upper_bar->location * -1;
		SlideBars(SHOWN, scale)->OnEnd(self, [] {
			HUD::visible = false;
			NextBeat();
		});
	}

	static void ForgetScene()
	{
		scene = restoring = watching = locked = false;
		beats.clear();
		hold = nullptr;
		Engine::director_layer.Clear();
		upper_bar = lower_bar = skip_button = nullptr;
	}

	static void CloseScene()
	{
		if(std::exchange(day, false))
			HUD::TransferWatcherTabsToHUD();
		ForgetScene();
		Engine::allow_play_input = Engine::play && !Tillwick.lifting;
		Tillwick.ClearInput();
	}

	static void RestoreGame(double scale)
	{
		if(std::exchange(restoring, true))
			return;
		HUD::visible = true;
		Camera::SetDefaultCameraParent();
		FadeHUD({}, scale);
		SlideBars(GONE, scale)->OnEnd(self, CloseScene);
	}

	static void PanTo(Vec place, double seconds)
	{
		Camera::DetachFromTarget();
		Engine::animations->Move(Camera::camera_transform, place, seconds, Ease::linear)->OnEnd(self, NextBeat);
	}

	static void PanToPlayer(double seconds)
	{
		Camera::DetachFromTarget();
		Camera::SwoopToTarget(
			Tillwick.camera_transform ? Tillwick.camera_transform : Tillwick.prop, seconds, self, NextBeat);
	}

	static void ZoomLater(double zoom, double delay)
	{
		Engine::animations->After(delay)->OnEnd(self, [zoom] { Camera::ZoomTo(zoom); });
	}

	constexpr double SKIP_FADE = .5;

	void OnResize()
	{
		if(skip_button)
			skip_button->location = {Game::worldWidth2 - 32, 24 - Game::worldHeight2};
	}

	static void ShowSkipButton()
	{
		skip_button = std::make_shared<Prop>();
		skip_button->deck = Resources::buttons["back"];
		skip_button->priority = 100;
		skip_button->colour = CLEAR;
		Engine::director_layer.Insert(skip_button);
		Engine::animations->Tint(skip_button, {}, SKIP_FADE);
		OnResize();
	}

	static void HideSkipButton()
	{
		if(skip_button)
			Engine::animations->Tint(skip_button, CLEAR, SKIP_FADE);
	}

	static void Play(Thing &thing, std::vector<std::function<void()>> scene_beats)
	{
		if(scene)
			return;
		watched = &thing;
		beats = std::move(scene_beats);
		beat = 0;
		NextBeat();
	}

	static void PanToWatched(Vec beside, double seconds)
	{
		if(watched && watched->prop)
			PanTo(watched->prop->WorldLocation() + beside, seconds);
		else
			Hold(.25);
	}

	// Where he is by then.
	static void FollowWatched()
	{
		if(!watched || !watched->prop)
			return Hold(.25);
		Camera::DetachFromTarget();
		Camera::SwoopToTarget(watched->prop, 1.5, self, NextBeat);
	}

	// Another tab, pressed meanwhile, leads over to somebody else.
	void DayInTheLifeOf(Thing &target)
	{
		if(day && locked)
		{
			locked = false;
			hold->Cancel();
			watched = &target;
			beat = 1;
			return NextBeat();
		}
		if(scene || day)
			return;
		day = true;
		HUD::TransferWatcherTabsToDirector();
		const double before = Camera::zoom;
		Play(target,
			{[] {
				 LetterBox();
				 ZoomLater(80, .25);
			 },
				[] {
					HUD::PositionWatcherTabs(24);
					FollowWatched();
				},
				[] {
					if(watched && watched->prop)
						Camera::SetCameraParent(watched->prop);
					locked = true;
					Hold(1, Repeat::loop);
					if(!skip_button)
						ShowSkipButton();
				},
				[] {
					locked = false;
					HideSkipButton();
					PanToPlayer(1.5);
				},
				[=] {
					RestoreGame(1);
					Camera::ZoomTo(before);
				}});
	}

	// Up with the last of the townsfolk.
	void Ascension(Thing &target, double scale, double, double zoom)
	{
		const double before = Camera::zoom;
		Play(target,
			{[=] {
				 LetterBox(.1 * scale);
				 ZoomLater(zoom, .1 * scale);
			 },
				[] { PanToWatched({}, .25); },
				[] {
					if(watched)
						Camera::SetCameraParent(watched->prop);
					watching = true;
					Hold(7.5, Repeat::loop);
					ShowSkipButton();
				},
				[=] {
					HideSkipButton();
					RestoreGame(.5 * scale);
					Camera::ZoomTo(before);
				}});
	}

	// It gives seeds again.
	void DramaticStump(Thing &stump)
	{
		const double before = Camera::zoom;
		Play(stump,
			{[] {
				 LetterBox(1.5);
				 ZoomLater(100, .5);
			 },
				[] {
					PanToWatched({0, -20}, 1);
				},
				[] { Hold(.5); },
				[] {
					Hold(2.5);
					Camera::ZoomTo(60);
				},
				[] {
					Hold(.75);
					Camera::ZoomTo(100);
					ShowSkipButton();
				},
				[] {
					HideSkipButton();
					PanToPlayer(2);
				},
				[=] {
					RestoreGame(1.5);
					Camera::ZoomTo(before);
				}});
	}

	// Whom the camera watches may be gone, and others are still to be freed.
	void SceneStep()
	{
		if(watching && !watched && Sheeple::objects_count)
		{
			watching = false;
			AbandonScene();
		}
	}

	void OnAlert() { AbandonScene(); }
	void StopWatching() { AbandonScene(); }

	static void PressTab(Vec at)
	{
		const PropRef hit = locked ? Engine::director_layer.Pick(at) : nullptr;
		if(hit && hit->tag == "watch")
			HUD::PickWatchTab(hit);
	}

	void OnMouseLeftEvent(bool pressed)
	{
		constexpr double NEAR = 40;
		const Vec pointer{Engine::pointer_x, Engine::pointer_y};
		if(skip_button && (pointer - skip_button->location).Length() < NEAR)
			return AbandonScene();
		if(pressed)
			PressTab(pointer);
	}

	void OnTouchEvent(Input::Touch kind, int, double x, double y, int)
	{
		constexpr double TABS = 128; // at the left edge
		if(kind == Input::Touch::down)
			PressTab({x, y});
		if(kind == Input::Touch::up && x > TABS - Game::worldWidth2)
			AbandonScene();
	}

	void StartScenes()
	{
		day = false;
		ForgetScene();
		for(const Layer *each : {&Engine::decal_layer, &Engine::hud_layer, &Engine::text_layer})
			each->base->colour = {};
	}
}
