#pragma once

#include "engine/thing.h"

#include <optional>

// The camera that shows the world. It follows Tillwick loosely, zooms, shakes, and keeps bosses in view as well.
namespace Camera {
	constexpr double zoom_min = 6;

	// How the zoom is changing: towards a goal, or for as long as a key is held.
	enum class Zooming { none, user, in, out };

	// For one level: Create sets all of it. A zoom is half the height of the view, in units of the world.
	inline double zoom = 100, zoom_max = 180;
	inline double zoom_user = 100; // the zoom to reach while `zooming` is `user`
	inline Zooming zooming{};
	inline double zoom_auto = 2;    // how much it changes in a tick at most on the way to a goal
	inline bool loose = true;       // the target may move about in the middle of the view
	inline bool out = true;         // the camera is catching up with its target
	inline double damper = 0;       // 0: the camera sticks to its target; 1: it stands still
	inline double damper_rate = .1; // change of the damper in a tick; damper_accel is added to it
	inline std::optional<double> damper_target, damper_accel;
	// The view centres camera_zoom_out_offy above its target. While the zoom falls from camera_zoom_offy_fit to 0, that
	// changes to camera_zoom_in_offy.
	inline double camera_zoom_out_offy = 20, camera_zoom_offy_fit = 20, camera_zoom_in_offy = 38;
	inline double shake = 0, shake_rotate_factor = 1;
	inline bool shake_rotate = false;
	extern PropRef camera;           // what the layers of the world are seen through; null outside a level
	extern PropRef camera_transform; // stands where the target is

	void Init();
	void Create();
	void PostCreate();
	void SecondStep();
	void Step();
	void Resume();
	void ResumePaused(); // keeps the camera moving while the level is paused
	void OnResize();
	void Wipe();

	// Follows a prop or a body. For a prop, `body` tells whether the target is moving.
	void SetCameraParent(const PropRef &target, bool loose = false, const BodyRef &body = nullptr);
	void SetCameraParent(const BodyRef &target, bool loose = false);
	void SetDefaultCameraParent();                                  // follows Tillwick
	void DetachFromTarget();                                        // the view stays where it is
	ActionRef SwoopToTarget(const PropRef &target, double seconds); // glides to the target, even if that moves
	void CancelAnimations();                                        // without calling their end listeners

	void Zoom(double delta); // at once; a positive delta shows more of the world
	void ZoomIn(double amount);
	void ZoomOut(double amount);
	void ZoomTo(double goal); // eased; the usual zoom is 100
	double ZoomGoal();        // the zoom that ZoomTo leads to, or else the current one
	void ForceZoom(double to);
	double ZoomFactor(); // units of the world in one unit of the screen
	void SetDamper(double to);

	void Shake(double amount);
	void ShakeOnScreen(Vec at, Vec size, double amount); // only if that place is in view

	// Keeps another thing in view: its prop, or a place at `offset` from `parent`, with `size` around it.
	void AddAnchor(
		Thing &object, const PropRef &parent = nullptr, std::optional<Vec> offset = {}, std::optional<Vec> size = {});
	void RemoveAnchor(Thing &object);
	void RemoveAnchors();

	std::string Debug(); // the camera's state, one value a line
}
