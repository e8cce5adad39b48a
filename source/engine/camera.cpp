#include "engine/camera.h"

#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map/cells.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "junk/things.h"
#include "platform/fitter.h"

#include <algorithm>
#include <functional>
#include <limits>
#include <memory>
#include <vector>

namespace Camera {
	constexpr double UNITS_A_ZOOM = 180; // at this zoom a unit of the world is one of the screen
	constexpr double MOST_ZOOM = 500, MOST_ZOOM_OF_MAP = 180;
	constexpr double KEY_ZOOM = 3; // change a tick while a key is held
	constexpr double MOST_SHAKE = 2.5, SHAKE_DECAY = .25;
	constexpr double LOOSE = 20; // percent of the view, in width and height, in which the target may move
	constexpr double BOSS_DAMPER = .925;

	// Something besides the target that is kept in view.
	struct Extra
	{
		Link<Thing> object;
		AnchorRef anchor;
		std::optional<Vec> offset; // the anchor has a prop of its own, this far from its parent
	};

	PropRef camera, camera_transform;

	// The camera looks at the end of a chain of props: camera_transform at the target, the offset, the shake.
	static PropRef camera_offset, shake_transform;
	static AnchorRef main_anchor;
	static std::unique_ptr<Fitter> fitter;
	static std::vector<Extra> extras;
	static BodyRef velocity_body;
	static ActionRef swoop;
	static bool lock = false;   // snaps to the target until the first tick is over
	static bool shaken = false; // a shake has moved the view aside

	// From the command line.
	static std::optional<double> asked_zoom, asked_offset;
	static double loose_percent = LOOSE;

	static PropRef Place(const PropRef &parent, Vec at = {})
	{
		PropRef made = std::make_shared<Prop>();
		made->parent = parent;
		made->location = at;
		return made;
	}

	static bool HasTarget()
	{
		return camera_transform && (camera_transform->place_prop || camera_transform->place_body);
	}

	void Init()
	{
		asked_zoom = Game::ArgNumber("zoom");
		asked_offset = Game::ArgNumber("offy");
		loose_percent = Game::ArgNumber("loose").value_or(LOOSE);
	}

	// How far out the player may zoom: as the record says, or else until the view is a third higher than the level.
	static double MostZoom()
	{
		if(asked_zoom)
			return *asked_zoom;
		const double whole = Map::boundaries.y_top + Map::background_image_y - Map::boundaries.y_bottom;
		return std::min(Record.camera_zoom_max.Or(std::min(whole / 1.5, MOST_ZOOM_OF_MAP)), MOST_ZOOM);
	}

	void Create()
	{
		camera = std::make_shared<Prop>();
		for(Layer *each :
			{&Engine::map_layer, &Engine::parallax_layer_a, &Engine::parallax_layer_b, &Engine::edge_layer,
				&Engine::front_parallax_layer, &Engine::sprite_layer, &Engine::dialog_layer, &Engine::status_layer})
			each->camera = camera;
		fitter = std::make_unique<Fitter>(Game::viewport, camera);
		fitter->nearest = zoom_min / UNITS_A_ZOOM;
		const Map::Boundaries &edge = Map::boundaries;
		fitter->bounds = Rect{edge.x_left + 4, edge.y_bottom + 8 - Map::unboundary_y_bottom, edge.x_right - 4,
			edge.y_top + Map::background_image_y};

		damper = 0;
		damper_rate = .1;
		damper_target = damper_accel = {};
		shake = 0;
		shaken = shake_rotate = false;
		shake_rotate_factor = 1;
		zoom_auto = 2;
		zooming = {};

		camera_transform = Place(nullptr);
		camera_offset = Place(camera_transform);
		shake_transform = Place(camera_offset);
		SetDefaultCameraParent();
		main_anchor = std::make_shared<Anchor>(Anchor{shake_transform});
		fitter->anchors = {main_anchor};
		fitter->Start(*Engine::animations);

		zoom_max = MostZoom();
		zoom = zoom_user = asked_zoom.value_or(Record.zoom());
		if(Game::phone)
			zoom = Record.phone_zoom.Or(zoom);
		Zoom(0);
		if(Record.zoom_to.Given() && !asked_zoom)
			ZoomTo(Record.zoom_to());
		out = true;
	}

	void PostCreate()
	{
		fitter->damper = 0;
		lock = true;
		Step();
		if(Game::desktop)
			return;
		SetDamper(0);
		Zoom(1);
		Step();
	}

	void SecondStep()
	{
		fitter->damper = 0;
		fitter->Snap();
		fitter->on_step = Director::VisualStep;
	}

	void Wipe()
	{
		RemoveAnchors();
		CancelAnimations();
		fitter = nullptr;
		main_anchor = nullptr;
		velocity_body = nullptr;
		camera = camera_transform = camera_offset = shake_transform = nullptr;
	}

	void Resume()
	{
		if(fitter)
			fitter->Start(*Engine::animations);
	}

	void ResumePaused()
	{
		if(fitter)
			fitter->Start(*Shell::menus);
	}

	// Snaps even while the camera stands still: a wider window could show what lies beyond the world.
	void OnResize()
	{
		if(fitter)
			fitter->Snap();
	}

	// Following.

	static void Follow(const PropRef &prop, const BodyRef &body, bool loosely)
	{
		CancelAnimations();
		loose = loosely;
		out = true;
		shake = 0;
		camera_transform->location = {};
		camera_transform->place_prop = prop;
		camera_transform->place_body = body;
		SetDamper(0);
	}

	void SetCameraParent(const PropRef &target, bool loosely, const BodyRef &body)
	{
		Follow(target, nullptr, loosely);
		velocity_body = body;
	}

	void SetCameraParent(const BodyRef &target, bool loosely)
	{
		Follow(nullptr, target, loosely);
		velocity_body = target;
	}

	void SetDefaultCameraParent()
	{
		camera_zoom_out_offy = asked_offset.value_or(20);
		camera_zoom_offy_fit = 20;
		camera_zoom_in_offy = 38;
		SetCameraParent(Tillwick.camera_transform ? Tillwick.camera_transform : Tillwick.prop, true, Tillwick.body);
	}

	void DetachFromTarget()
	{
		const Vec seen = camera->location - camera_offset->location;
		SetCameraParent(PropRef());
		camera_transform->location = seen;
	}

	ActionRef SwoopToTarget(const PropRef &target, double seconds)
	{
		DetachFromTarget();
		return swoop = Engine::animations->MoveAfter(camera_transform, target, seconds);
	}

	void CancelAnimations()
	{
		if(const ActionRef running = std::exchange(swoop, nullptr))
			running->Cancel();
	}

	void SetDamper(double to) { damper = fitter->damper = to; }

	// Moves the damper towards `target` by `rate` a tick; `accel` is added to the rate each time.
	static void EaseDamper(double target, double rate, std::optional<double> accel)
	{
		damper_target = target;
		damper_rate = rate;
		damper_accel = accel;
	}

	// The target moves freely in the middle of the view. When it leaves that part, the camera almost stops, and then
	// follows ever tighter.
	static void FollowLoosely()
	{
		const Rect view = Engine::sprite_layer.View();
		const Vec away = camera_offset->WorldLocation() - view.Centre();
		if(std::abs(away.x) > view.Width() * loose_percent / 200
			|| std::abs(away.y) > view.Height() * loose_percent / 200)
		{
			if(out)
				return;
			SetDamper(.99);
			EaseDamper(0, 0, .001);
			out = true;
			return;
		}
		const bool moves = velocity_body && velocity_body->Velocity() != Vec();
		if(out && !moves && fitter->Distance() < 5)
			out = false;
		if(!out)
			EaseDamper(1, .05, {});
	}

	static void StepDamper()
	{
		if(damper_target)
		{
			const double change = std::clamp(*damper_target - damper, -damper_rate, damper_rate);
			damper = std::abs(change) < damper ? damper + change : *damper_target;
			if(damper_accel)
				damper_rate += *damper_accel;
			if(damper == *damper_target)
				damper_target.reset();
		}
		fitter->damper = damper;
	}

	// Shaking.

	void Shake(double amount)
	{
		if(Game::no_shake)
			return;
		shake = std::min(shake + amount, MOST_SHAKE);
		if(!loose)
			return;
		EaseDamper(0, 0, .001);
		out = true;
	}

	void ShakeOnScreen(Vec at, Vec size, double amount)
	{
		if(Things::InView(at, size * .5))
			Shake(amount);
	}

	// If there is a single boss in view, its anchor shakes as well.
	static void Displace(Vec by, double rotation)
	{
		shake_transform->location = by;
		camera->rotation = rotation;
		for(Extra &each : extras)
			if(each.offset)
				each.anchor->place->location = *each.offset + (extras.size() == 1 ? by : Vec());
	}

	static void DoShake()
	{
		if(shake > 0)
		{
			auto draw = [](double most) { return Chance::Whole(-int(most), int(most)); };
			const Vec by{2 * draw(shake), 2 * draw(shake)};
			Displace(by, shake_rotate ? draw(shake * shake_rotate_factor / 10) : 0);
			shake = std::max(0., shake - SHAKE_DECAY);
			shaken = true;
		}
		else if(std::exchange(shaken, false))
			Displace({}, 0);
	}

	// Zooming.

	void Zoom(double delta)
	{
		const double most = asked_zoom ? std::numeric_limits<double>::max() : zoom_max;
		if(delta > 0 && zoom >= most)
			return;
		zoom += delta;
		if(zoom > most || zoom < zoom_min)
			zooming = {};
		zoom = std::clamp(zoom, zoom_min, most);
		if(delta >= 1)
			zoom = std::floor(zoom);

		// Close up, the view centres on Tillwick's head rather than on his feet.
		const double closer = std::max(0., camera_zoom_offy_fit - zoom) / camera_zoom_offy_fit;
		camera_offset->location = {0, camera_zoom_out_offy + (camera_zoom_in_offy - camera_zoom_out_offy) * closer};
		main_anchor->rect = Rect::Around({2 * zoom, 2 * zoom});
		EaseDamper(std::min(zoom * 4 / zoom_max, .95), .05, damper_accel);
		damper = .5;
	}

	void ZoomIn(double amount)
	{
		Zoom(-amount);
		zoom_user = zoom;
	}

	void ZoomOut(double amount)
	{
		Zoom(amount);
		zoom_user = zoom;
	}

	void ZoomTo(double goal)
	{
		zooming = zoom == goal ? Zooming::none : Zooming::user;
		zoom_user = goal;
	}

	double ZoomGoal() { return zooming == Zooming::user ? zoom_user : zoom; }

	void ForceZoom(double to)
	{
		zoom = to;
		Zoom(0);
	}

	static void StepZoom()
	{
		if(zooming == Zooming::in)
			ZoomIn(KEY_ZOOM);
		else if(zooming == Zooming::out)
			ZoomOut(KEY_ZOOM);
		else if(zooming != Zooming::none)
		{
			Zoom(std::clamp(zoom_user - zoom, -zoom_auto, zoom_auto));
			if(std::abs(zoom_user - zoom) < .1)
				zooming = {};
		}
	}

	double ZoomFactor() { return fitter ? fitter->Scale() : zoom / UNITS_A_ZOOM; }

	// With bosses in view the fitter moves the camera, and only the shake is left to do.
	void Step()
	{
		if(!fitter)
			return;
		if(!extras.empty())
		{
			DoShake();
			return;
		}
		if(lock && HasTarget())
		{
			fitter->Snap();
			lock = Engine::step <= 1;
		}
		if(loose && HasTarget() && shake == 0)
			FollowLoosely();
		if(!Engine::Paused())
			StepZoom();
		StepDamper();
		if(!Engine::Paused())
			DoShake();
	}

	// Bosses and the like.

	void AddAnchor(Thing &object, const PropRef &parent, std::optional<Vec> offset, std::optional<Vec> size)
	{
		const auto its = [&](const Extra &each) { return each.object == &object; };
		if(!fitter || std::ranges::any_of(extras, its))
			return;
		PropRef place = parent ? parent : object.prop;
		if(offset)
			place = Place(place, *offset);
		const AnchorRef anchor = std::make_shared<Anchor>(Anchor{place, Rect::Around(size.value_or(Vec()))});
		extras.push_back({&object, anchor, offset});
		fitter->anchors.push_back(anchor);
		fitter->damper = BOSS_DAMPER;
		main_anchor->rect = {-192, -96, 192, 96};
	}

	static void RemoveExtras(const std::function<bool(const Extra &)> &which)
	{
		for(const Extra &each : extras)
			if(which(each))
				std::erase(fitter->anchors, each.anchor);
		std::erase_if(extras, which);
	}

	// Links to a thing that is being removed are cut already.
	void RemoveAnchor(Thing &object)
	{
		RemoveExtras([&](const Extra &each) { return !each.object || each.object == &object; });
	}

	void RemoveAnchors()
	{
		RemoveExtras([](const Extra &) { return true; });
	}

	std::string Debug()
	{
		if(!fitter)
			return "";
		const Vec middle = Vec(Game::screenWidth, Game::screenHeight) * .5, loose_half = middle * (loose_percent / 100);
		const std::pair<const char *, double> lines[] = {{"x", camera->location.x}, {"y", camera->location.y},
			{"fit distance", fitter->Distance()}, {"fit scale", fitter->Scale()}, {"target x", fitter->Target().x},
			{"target y", fitter->Target().y}, {"target scale", fitter->TargetScale()}, {"zoom", zoom},
			{"visible left", Engine::visible_world_left_x}, {"visible right", Engine::visible_world_right_x},
			{"visible top", Engine::visible_world_top_y}, {"visible bottom", Engine::visible_world_bottom_y},
			{"loose left", middle.x - loose_half.x}, {"loose right", middle.x + loose_half.x},
			{"loose top", middle.y - loose_half.y}, {"loose bottom", middle.y + loose_half.y}};
		std::string text = "---------CAMERA-------------";
		for(const auto &[name, value] : lines)
			text += std::string("\n") + name + " = " + util::number_text(value);
		return text;
	}
}
