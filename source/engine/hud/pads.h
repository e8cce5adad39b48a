#pragma once

#include "platform/prop.h"

#include <set>

// What fingers hold: a pad to walk, one to aim, buttons, and the world itself between two of them.
namespace HUD {
	void BuildPads();
	void WipePads();
	void StepPads();    // after he has seen what is held; two fingers zoom
	void ReleasePads(); // whatever is held

	// `index`: which finger; the mouse is 1.
	bool PressPad(Vec at, int index); // was one of them hit?
	bool ReleasePad(int index);       // was one of them held?
	void PressButton(const Prop &hit, int index);
	void LetGo(int index); // of the buttons
	void MovePad(Vec at, int index);

	// Scenes and menus make the HUD forget what is held. A thumb that still lies on the pad afterwards steers again, unless it
	// is busy with something else.
	void TakeUpThumb(std::set<int> busy);

	bool TouchingTillwick(Vec at);                // is that place in the world on his figure?
	void Finger(bool pressed, Vec at, int index); // on the world: he acts towards it
	bool Pinch(bool pressed, Vec at, int index);  // is it one of two?
	bool MovePinch(Vec at, int index);            // are there two?
}
