#pragma once

#include "engine/thing.h"

#include <functional>
#include <optional>
#include <set>

// Something besides the main target that the camera keeps in view. The thing knows it as `anchor`.
struct CameraAnchor : Linkable
{
	Link<Thing> object;
	PropRef place;           // follows the thing, or stands at an offset of another picture
	std::optional<Vec> size; // none: a point
};

// The one camera of the world. It follows the player loosely, zooms, shakes, and takes in a boss as well.
namespace Camera {
	constexpr double zoom_min = 6, zoom_max_limit = 500, zoom_max_default = 180;

	enum class Zooming { none, user, interest, in, out };

	// For one level: Create sets all of it. A zoom is half the height of what is seen, in units of the world.
	inline double zoom = 100, zoom_preferred = 100, zoom_max = 180;
	inline double zoom_user = 100, zoom_interest = 100; // where "user" and "interest" go
	inline Zooming zooming{};
	inline double zoom_rate = 3;                // a tick, while zooming in or out
	inline double zoom_auto = 2;                // a tick at most, while going to a zoom
	inline bool loose = true;                   // the target may move about in the middle of the view
	inline bool out = true;                     // it is catching up with its target
	inline double damper = 0, damper_rate = .1; // 0 sticks to the target, 1 stands still
	inline std::optional<double> damper_target, damper_accel;
	inline double camera_zoom_out_offy = 20, camera_zoom_offy_fit = 20, camera_zoom_in_offy = 38;
	inline double shake = 0, shake_rotate_factor = 1;
	inline bool shake_rotate = false;
	inline int anchor_count = 1;     // the main one included
	extern PropRef camera_transform; // stands at the target; null outside a level

	void Init();
	void Create();
	void PostCreate();
	void SecondStep();
	void Step();
	void Resume();
	void ResumePaused(); // moves on although the level is paused
	void OnResize();
	void Wipe();

	// Whom it follows. The body tells whether the target moves.
	void SetCameraParent(const PropRef &target, bool loose = false, const BodyRef &body = nullptr);
	void SetCameraParent(const BodyRef &target, bool loose = false);
	void SetDefaultCameraParent(); // the player
	void DetachFromTarget();       // the view stays where it is
	void SwoopToTarget(const PropRef &target, double seconds, Linkable &owner, std::function<void()> done);
	void CancelAnimations();

	void Zoom(double delta); // at once; more is further away
	void ZoomIn(double amount);
	void ZoomOut(double amount);
	void ZoomTo(double goal); // eased; 100 is the usual one
	void ForceZoom(double to);
	double ZoomFactor();                      // units of the world in a unit of the screen
	double ZoomOutFactor();                   // the same, at least 1
	double ZoomOutFactorFlat();               // the same as ZoomFactor
	double ZoomOutFactorCapped(double least); // the same, at least that
	void SetDamper(double to);

	void Shake(double amount);
	void ShakeOnScreen(Vec at, Vec size, double amount); // only when it is to be seen

	// Keeps a thing in view as well: its own picture, or a place beside another one.
	void AddAnchor(
		Thing &object, const PropRef &parent = nullptr, std::optional<Vec> offset = {}, std::optional<Vec> size = {});
	void RemoveAnchor(Thing &object);
	void RemoveAnchors();

	// Zooms out until all of these are in view.
	void AddInterest(Thing &thing);
	void RemoveInterest(Thing &thing);
	void InterestZoom();

	std::string Debug();
}
