#include "engine/dialog.h"

namespace Dialog {
	const std::map<std::string, int> icons = {
		{"repeater-black", 1},
		{"repeater-orange", 2},
		{"repeater-blue", 3},
		{"repeater-desk", 13},
		{"fridge-yellow", 4},
		{"fridge-gray", 5},
		{"fridge-blue", 6},
		{"circle", 9},
		{"square", 10},
		{"triangle", 11},
		{"vendor", 12},
		{"tillwick", 15},
		{"love", 16},
		{"yuck-apple", 19},
		{"yuck-orange", 20},
		{"yuck-growth", 31},
		{"yuck-growth-seed", 31},
		{"apple", 21},
		{"orange", 22},
		{"toilet", 23},
		{"suit", 24},
	};
	LiveSet<DialogBubble, std::unique_ptr<DialogBubble>> objects;

	void Init() {}
	void NewGame() {}
	void Step() {}
	void Wipe() {}
	DialogBubble *New(const std::string &, const Anchor &, std::optional<int>, Vec, const std::string &)
	{
		return nullptr;
	}
	void SetCount(DialogBubble &, const std::string &) {}
	void Remove(DialogBubble *) {}
	DialogBubble *NewTotals(const std::vector<InfoSet> &, Vec, std::optional<int>, Vec) { return nullptr; }
	void UpdateVisualSets(DialogBubble &, const std::vector<InfoSet> &) {}
	void HideTotals(DialogBubble &) {}
	void ShowTotals(DialogBubble &) {}
	StatusBar *CreateStatusBar(Thing &, const std::string &, int, Vec) { return nullptr; }
	void ShowStatusBar(StatusBar &, int) {}
	void UpdateStatusBar(StatusBar &, double, double) {}
	void RemoveStatusBar(StatusBar *) {}
}
