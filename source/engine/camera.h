#pragma once

#include "engine/thing.h"

#include <optional>

// The one camera of the world. It follows the player loosely, zooms, shakes, and takes in a boss as well.
namespace Camera {
	constexpr double zoom_min = 6;

	// How the zoom is changing: towards a goal, or for as long as a key is held.
	enum class Zooming { none, user, in, out };

	// For one level: Create sets all of it. A zoom is half the height of what is seen, in units of the world.
	inline double zoom = 100, zoom_max = 180;
	inline double zoom_user = 100; // the goal
	inline Zooming zooming{};
	inline double zoom_auto = 2;    // how much it changes in a tick at most on the way to a goal
	inline bool loose = true;       // the target may move about in the middle of the view
	inline bool out = true;         // it is catching up with its target
	inline double damper = 0;       // 0 sticks to the target, 1 stands still
	inline double damper_rate = .1; // how much it changes in a tick, and how much faster each time
	inline std::optional<double> damper_target, damper_accel;
	inline double camera_zoom_out_offy = 20, camera_zoom_offy_fit = 20, camera_zoom_in_offy = 38;
	inline double shake = 0, shake_rotate_factor = 1;
	inline bool shake_rotate = false;
	extern PropRef camera;           // what the layers of the world are seen through; null outside a level
	extern PropRef camera_transform; // stands at the target

	void Init();
	void Create();
	void PostCreate();
	void SecondStep();
	void Step();
	void Resume();
	void ResumePaused(); // moves on although the level is paused
	void OnResize();
	void Wipe();

	// Whom it follows: a picture, a place or a body. The other body tells whether the target moves.
	void SetCameraParent(const PropRef &target, bool loose = false, const BodyRef &body = nullptr);
	void SetCameraParent(const BodyRef &target, bool loose = false);
	void SetDefaultCameraParent();                                  // the player
	void DetachFromTarget();                                        // the view stays where it is
	ActionRef SwoopToTarget(const PropRef &target, double seconds); // glides to wherever that is by then
	void CancelAnimations();                                        // and whoever waits for them is not told

	void Zoom(double delta); // at once; more shows more
	void ZoomIn(double amount);
	void ZoomOut(double amount);
	void ZoomTo(double goal); // eased; 100 is the usual one
	double ZoomGoal();        // where that leads, or the zoom as it is
	void ForceZoom(double to);
	double ZoomFactor(); // units of the world to one of the screen
	void SetDamper(double to);

	void Shake(double amount);
	void ShakeOnScreen(Vec at, Vec size, double amount); // only when it is to be seen

	// Keeps a thing in view as well: its picture, or a place beside another one. `size`: how much of its surroundings.
	void AddAnchor(
		Thing &object, const PropRef &parent = nullptr, std::optional<Vec> offset = {}, std::optional<Vec> size = {});
	void RemoveAnchor(Thing &object);
	void RemoveAnchors();

	std::string Debug(); // where it is, line by line
}
