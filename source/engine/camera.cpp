#include "engine/camera.h"

namespace Camera {
	PropRef camera_transform;

	void Init() {}
	void Create() {}
	void PostCreate() {}
	void SecondStep() {}
	void Step() {}
	void Resume() {}
	void ResumePaused() {}
	void OnResize() {}
	void Wipe() {}
	void SetCameraParent(const PropRef &, bool, const BodyRef &) {}
	void SetCameraParent(const BodyRef &, bool) {}
	void SetDefaultCameraParent() {}
	void DetachFromTarget() {}
	void SwoopToTarget(const PropRef &, double, Linkable &, std::function<void()>) {}
	void CancelAnimations() {}
	void Zoom(double) {}
	void ZoomIn(double) {}
	void ZoomOut(double) {}
	void ZoomTo(double) {}
	void ForceZoom(double) {}
	double ZoomFactor() { return zoom / 180; }
	double ZoomOutFactor() { return 1; }
	double ZoomOutFactorFlat() { return ZoomFactor(); }
	double ZoomOutFactorCapped(double least) { return least; }
	void SetDamper(double) {}
	void Shake(double) {}
	void ShakeOnScreen(Vec, Vec, double) {}
	void AddAnchor(Thing &, const PropRef &, std::optional<Vec>, std::optional<Vec>) {}
	void RemoveAnchor(Thing &) {}
	void RemoveAnchors() {}
	void AddInterest(Thing &) {}
	void RemoveInterest(Thing &) {}
	void InterestZoom() {}
	std::string Debug() { return ""; }
}
