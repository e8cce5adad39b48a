#include "engine/director/scenes.h"

#include "engine/camera.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/hud/pads.h"
#include "engine/hud/tabs.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "menus/menus.h"
#include "platform/actions.h"
#include "platform/pen.h"

#include <functional>
#include <utility>
#include <vector>

// Scenes inside the running level: black bars frame the view, the camera shows something, and comes back. However a scene
// ends, it is left through Leave, which gives back all that it took.
namespace Director {
	constexpr double HALF_BAR = 64, FAR = 128, SHOWN = 16,
					 GONE = 64; // where a bar's middle is, beyond the screen's edge
	constexpr double FADE = .5; // seconds
	constexpr Colour CLEAR{0, 0, 0, 0};
	constexpr int NO_FINGER = -1;

	struct Scene
	{
		std::vector<std::function<void()>> beats; // the end of each starts the next; after the last one it is over
		double way_back = 0;                      // seconds of the camera's way back to Tillwick; 0: it jumps there
		double closing = 1;                       // how slowly the bars go
		bool of_tabs = false;                     // another tab leads over to somebody else
	};

	// How far the scene is. `bars`: there is nothing but the bars, until the level is left, and the player may walk on.
	enum class Part { none, bars, plays, leads_back, closes };

	// For one level.
	static Part part{};
	static Scene running;
	static std::size_t beat = 0;
	static ActionRef waited_for, later_zoom; // the beat ends with the first
	static double zoom_before = 0;
	static Link<Thing> watched;
	static PropRef focus;      // the prop at `watched` that the camera follows
	static bool holds = false; // the beat only lasts, for a while or until the player has seen enough
	static PropRef upper_bar, lower_bar, skip_button;
	static int tapping = NO_FINGER; // the finger that ends the scene when it is lifted
	static Linkable self;

	static void Leave(bool at_once = false); // `at_once`: the level needs the player

	static void NextBeat()
	{
		holds = false;
		if(beat >= running.beats.size())
			return Leave();
		const std::function<void()> next = running.beats[beat++];
		next();
	}

	static void WaitFor(const ActionRef &action)
	{
		waited_for = action;
		waited_for->OnEnd(self, NextBeat);
	}

	static void Forget(ActionRef &action)
	{
		if(const ActionRef forgotten = std::exchange(action, nullptr))
			forgotten->Cancel();
	}

	// The frame.

	static PropRef Bar(int side)
	{
		const PropRef bar = std::make_shared<Prop>();
		const double half = Game::worldWidth2 * 4; // wide enough for a wider window, too
		bar->bounds = {-half, -HALF_BAR, half, HALF_BAR};
		bar->draw = [half](Pen &pen) {
			pen.colour = {0, 0, 0, 1};
			pen.Box({-half, -HALF_BAR, half, HALF_BAR});
		};
		bar->solid = false;
		bar->location = {0, side * (Game::worldHeight2 + FAR)};
		if(!Game::apple)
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
		for(const Layer *each : {&Engine::decal_layer, &Engine::hud_layer, &Engine::text_layer})
			Engine::animations->Tint(each->base, to, FADE * scale);
	}

	// The HUD is hidden as soon as the bars are there.
	static void Frame(double scale)
	{
		scene = true;
		Engine::ClearInput();
		Camera::loose = false;
		FadeHUD(CLEAR, scale);
		upper_bar = Bar(1);
		lower_bar = Bar(-1);
		waited_for = SlideBars(SHOWN, scale);
		waited_for->OnEnd(self, [] {
			hides_hud = true;
			NextBeat();
		});
	}

	void LetterBox()
	{
		if(scene)
			return;
		part = Part::bars;
		Frame(1);
	}

	static void ForgetScene()
	{
		scene = hides_hud = holds = false;
		part = Part::none;
		running = {};
		watched = nullptr;
		focus = nullptr;
		waited_for = later_zoom = nullptr;
		tapping = NO_FINGER;
		Engine::director_layer.Clear();
		upper_bar = lower_bar = skip_button = nullptr;
	}

	static void CloseScene()
	{
		HUD::TransferWatcherTabsToHUD();
		ForgetScene();
		Engine::ClearInput();
	}

	static void GiveBack(double closing)
	{
		part = Part::closes;
		hides_hud = HUD::put_away = false;
		Camera::SetDefaultCameraParent();
		Camera::ZoomTo(zoom_before);
		FadeHUD({}, closing);
		SlideBars(GONE, closing)->OnEnd(self, CloseScene);
	}

	static void Leave(bool at_once)
	{
		constexpr double HASTY = .5;
		if(part != Part::plays && !(part == Part::leads_back && at_once))
			return;
		Forget(waited_for);
		Forget(later_zoom);
		holds = false;
		if(skip_button)
			Engine::animations->Tint(skip_button, CLEAR, FADE);
		if(at_once || !running.way_back)
			return GiveBack(at_once ? HASTY : running.closing);
		part = Part::leads_back;
		waited_for = Camera::SwoopToTarget(Tillwick.camera_transform, running.way_back);
		waited_for->OnEnd(self, [] { GiveBack(running.closing); });
	}

	void SkipScene()
	{
		if(!holds)
			return;
		Forget(waited_for);
		NextBeat();
	}

	bool HoldsHim() { return (scene && part != Part::bars) || StoryLocked(); }

	void ZoomAfterScene(double zoom)
	{
		if(part == Part::plays || part == Part::leads_back)
			zoom_before = zoom;
		else
			Camera::ZoomTo(zoom);
	}

	// What beats are made of.

	static void Open(double scale, double zoom, double delay)
	{
		Frame(scale);
		later_zoom = Engine::animations->After(delay);
		later_zoom->OnEnd(self, [zoom] { Camera::ZoomTo(zoom); });
	}

	static void Hold(double seconds)
	{
		WaitFor(Engine::animations->After(seconds));
		holds = true;
	}

	// Ends the scene if the watched one is gone.
	static bool Watched()
	{
		if(watched && watched->prop)
			return true;
		Leave(true);
		return false;
	}

	static void PanToWatched(Vec beside, double seconds)
	{
		if(!Watched())
			return;
		focus = watched->prop;
		Camera::DetachFromTarget();
		WaitFor(
			Engine::animations->Move(Camera::camera_transform, focus->WorldLocation() + beside, seconds, Ease::linear));
	}

	static void PlaceSkipButton()
	{
		if(skip_button)
			skip_button->location = {Game::worldWidth2 - 32, 24 - Game::worldHeight2};
	}
	void OnResize() { PlaceSkipButton(); }

	static void ShowSkipButton()
	{
		if(skip_button)
			return;
		skip_button = std::make_shared<Prop>();
		skip_button->deck = Resources::buttons["back"];
		skip_button->priority = 100;
		skip_button->colour = CLEAR;
		Engine::director_layer.Insert(skip_button);
		Engine::animations->Tint(skip_button, {}, FADE);
		PlaceSkipButton();
	}

	// To where the watched one is by then. The view doesn't hover with a drone.
	static void Follow(double seconds)
	{
		if(!Watched())
			return;
		focus = std::make_shared<Prop>();
		focus->place_body = watched->body;
		WaitFor(Camera::SwoopToTarget(focus, seconds));
	}

	// Until the player has seen enough.
	static void Stay()
	{
		if(!Watched())
			return;
		Camera::SetCameraParent(focus);
		holds = true;
		ShowSkipButton();
	}

	// The scenes.

	static void Begin(Thing &thing, Scene next)
	{
		if(scene || !Engine::play)
			return;
		part = Part::plays;
		running = std::move(next);
		beat = 0;
		watched = &thing;
		zoom_before = Camera::ZoomGoal();
		NextBeat();
	}

	void DayInTheLifeOf(Thing &target)
	{
		constexpr std::size_t FOLLOW = 1;
		if(holds && running.of_tabs)
		{
			watched = &target;
			beat = FOLLOW;
			return NextBeat();
		}
		const auto open = [] {
			HUD::TransferWatcherTabsToDirector();
			Open(1, 80, .25);
		};
		const auto follow = [] {
			HUD::PositionWatcherTabs(24);
			Follow(1.5);
		};
		Begin(target, {.beats = {open, follow, Stay}, .way_back = 1.5, .of_tabs = true});
	}

	// The last of the townsfolk ascends.
	void Ascension(Thing &target)
	{
		Begin(target, {.beats = {[] { Open(.1, 80, .1); }, [] { PanToWatched({}, .25); }, Stay}, .closing = .5});
	}

	// A stump gives seeds again.
	void DramaticStump(Thing &stump)
	{
		const auto look_closer = [] {
			Hold(2.5);
			Camera::ZoomTo(60);
		};
		const auto step_back = [] {
			Hold(.75);
			Camera::ZoomTo(100);
			ShowSkipButton();
		};
		Begin(stump,
			{.beats = {[] { Open(1.5, 100, .5); },
				 [] {
					 PanToWatched({0, -20}, 1);
				 },
				 [] { Hold(.5); }, look_closer, step_back},
				.way_back = 2,
				.closing = 1.5});
	}

	void SceneStep()
	{
		constexpr double CLOSE = .7;
		if(!Engine::play)
			return Leave(true); // he is dead, or the level is over
		// A zoom leaves the camera slack, and somebody who rises would get out of its view.
		if(holds)
			Camera::SetDamper(std::min(Camera::damper, CLOSE));
	}

	void StartScenes()
	{
		ForgetScene();
		for(const Layer *each : {&Engine::decal_layer, &Engine::hud_layer, &Engine::text_layer})
			each->base->colour = {};
	}

	// Input.

	bool Press(Vec at)
	{
		constexpr double NEAR = 40;
		if(skip_button && util::testCircleHit(at, skip_button->location, NEAR))
		{
			SkipScene();
			return true;
		}
		const PropRef hit = Engine::director_layer.Pick(at);
		if(hit && hit->tag == "watch")
		{
			if(holds)
				HUD::PickWatchTab(hit);
			return true;
		}
		return Menus::TestBackPress(true, at.x, at.y, true);
	}

	// A tap is as good as the button, but not at the left, where the tabs are. Two fingers zoom.
	void PressView(Vec at, int finger)
	{
		constexpr double TABS = 128;
		const bool zooms = HUD::Pinch(true, at, finger);
		tapping = zooms || at.x < TABS - Game::worldWidth2 ? NO_FINGER : finger;
	}

	void Release(int finger)
	{
		if(finger != tapping)
			return;
		tapping = NO_FINGER;
		SkipScene();
	}
}
