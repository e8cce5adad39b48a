#pragma once

#include "platform/prop.h"

#include <set>

// Touch controls: a pad to walk, a pad to aim, buttons, the world itself, and two fingers that zoom.
namespace HUD {
	void BuildPads();
	void WipePads();
	void StepPads();    // after Tillwick's step has read what is held; two fingers zoom
	void ReleasePads(); // whatever is held

	// `index`: which finger; the mouse is 1.
	bool PressPad(Vec at, int index); // was one of them hit?
	bool ReleasePad(int index);       // was one of them held?
	void PressButton(const Prop &hit, int index);
	void LetGo(int index); // releases its button
	void MovePad(Vec at, int index);

	// Scenes and menus make the HUD forget what is held. A thumb that still lies on the pad afterwards steers again, unless it
	// is busy with something else.
	void TakeUpThumb(std::set<int> busy);

	bool TouchingTillwick(Vec at);                // is that place in the world on Tillwick's figure?
	void Finger(bool pressed, Vec at, int index); // a finger on the world: Tillwick acts towards it
	bool Pinch(bool pressed, Vec at, int index);  // a press returns whether two fingers zoom now
	bool MovePinch(Vec at, int index);            // returns whether it is one of two fingers that zoom
}
