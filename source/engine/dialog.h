#pragma once

#include "engine/thing.h"
#include "platform/text.h"

#include <map>
#include <string>
#include <vector>

// How many of a kind something has and wants.
struct InfoSet
{
	std::string kind;
	int have = 0, want = 0;
};

// A bubble over somebody's head. Keep it as a Link: it is removed when its time is over.
struct DialogBubble : Linkable
{
	std::string name;
	int timer = 0;              // ticks since it appeared
	std::optional<int> expires; // ticks until it is removed; none: it stays

	PropRef prop, speech_prop; // the bubble, and the picture in it
	TextRef count_text;        // the number beside a symbol, written by whoever made the bubble

	// In a bubble with totals, the small fraction for one kind.
	struct VisualSet
	{
		std::string kind;
		PropRef kind_prop, line_prop;
		TextRef text_prop_front, text_prop_back;
	};
	std::vector<VisualSet> visual_sets;
};

// A health or water bar. Keep it as a Link.
struct StatusBar : Linkable
{
	int expires = 0; // the tick after which it hides
	Link<Thing> parent;
	std::string kind;
	bool visible = true;
	PropRef prop;
};

// The small pictures that hang over things: what somebody wants or fears, what a fridge holds, how healthy a plant is.
namespace Dialog {
	// Colours of "status-bars.png". The frame at fill level 0 to 15 is colour + 10 × level.
	enum {
		red_status = 1,
		green_status,
		blue_status,
		yellow_status,
		cyan_status,
		purple_status,
		pink_status,
		orange_status,
		brown_status,
		white_status
	};
	int Icon(const std::string &name); // the icon's frame in "dialog-icons.png"; 0: there is none

	// For one level.
	extern LiveSet<DialogBubble, std::unique_ptr<DialogBubble>> objects;

	void NewGame();
	void Step();
	void Wipe();

	// Makes a bubble over a prop or a body. Without `ticks` it stays until it is removed. `variant` chooses among the
	// icons of a name ("black" for a "repeater"), or names a picture. Null if there is no such picture.
	DialogBubble *New(const std::string &name, const PropRef &over, std::optional<int> ticks = {}, Vec offset = {},
		const std::string &variant = "");
	DialogBubble *New(const std::string &name, const BodyRef &over, std::optional<int> ticks = {}, Vec offset = {},
		const std::string &variant = "");
	void Remove(DialogBubble *bubble); // null: nothing

	// Makes a bubble with what a fridge holds and wants. It stays at its place.
	DialogBubble *NewTotals(const std::vector<InfoSet> &sets, Vec at);
	void UpdateVisualSets(DialogBubble &bubble, const std::vector<InfoSet> &sets);
	void HideTotals(DialogBubble &bubble);
	void ShowTotals(DialogBubble &bubble);

	// A "health" bar shows the owner's health, a "water" bar the value that it is given.
	StatusBar *CreateStatusBar(Thing &owner, const std::string &kind, int ticks = 128, Vec offset = {16, 32});
	void ShowStatusBar(StatusBar &bar, int ticks = 128); // shows a hidden bar again
	void UpdateStatusBar(StatusBar &bar, double value, double most);
	void RemoveStatusBar(StatusBar *bar); // null: nothing
}
