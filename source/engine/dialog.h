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

// A bubble over somebody's head. Remember it by a Link: it ends with its time.
struct DialogBubble : Linkable
{
	std::string name;
	int timer = 0;              // ticks that it has lived
	std::optional<int> expires; // and may live; none: until somebody removes it

	PropRef prop, speech_prop; // the bubble, and the picture in it
	TextRef count_text;        // the number beside a symbol; whoever made the bubble sets its words

	// Of totals: a small fraction for each kind.
	struct VisualSet
	{
		std::string kind;
		PropRef kind_prop, line_prop;
		TextRef text_prop_front, text_prop_back;
	};
	std::vector<VisualSet> visual_sets;
};

// A health or water bar. Remember it by a Link.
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
	int Icon(const std::string &name); // its frame in "dialog-icons.png"; 0: there is none

	// For one level.
	extern LiveSet<DialogBubble, std::unique_ptr<DialogBubble>> objects;

	void NewGame();
	void Step();
	void Wipe();

	// A bubble over a picture or a body; `ticks`: how long. `variant` chooses among the pictures of a name ("repeater":
	// "black"), or names one. Null when there is no such picture.
	DialogBubble *New(const std::string &name, const PropRef &over, std::optional<int> ticks = {}, Vec offset = {},
		const std::string &variant = "");
	DialogBubble *New(const std::string &name, const BodyRef &over, std::optional<int> ticks = {}, Vec offset = {},
		const std::string &variant = "");
	void Remove(DialogBubble *bubble); // null: nothing

	// What a fridge holds and wants. It stays where it is made.
	DialogBubble *NewTotals(const std::vector<InfoSet> &sets, Vec at);
	void UpdateVisualSets(DialogBubble &bubble, const std::vector<InfoSet> &sets);
	void HideTotals(DialogBubble &bubble);
	void ShowTotals(DialogBubble &bubble);

	// `kind`: "health" shows the owner's, "water" the value given.
	StatusBar *CreateStatusBar(Thing &owner, const std::string &kind, int ticks = 128, Vec offset = {16, 32});
	void ShowStatusBar(StatusBar &bar, int ticks = 128); // a hidden one again
	void UpdateStatusBar(StatusBar &bar, double value, double most);
	void RemoveStatusBar(StatusBar *bar); // null: nothing
}
