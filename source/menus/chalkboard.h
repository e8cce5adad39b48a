#pragma once

#include "engine/director.h"
#include "menus/sliding_screen.h"
#include "platform/text.h"

#include <optional>

// After a won level Tillwick adds up the score on a blackboard, line by line.
struct chalkboard : SlidingScreen
{
	// One row of the score, as far as it is written.
	struct Line
	{
		Director::ScoreRow row;
		PropRef glyph;
		TextRef text, sum;
		int count = 0, total = 0;
	};
	std::vector<Line> lines;
	std::size_t current = 0; // the line that Tillwick writes; past the last one: done
	int Total() const;       // of all that is written

	void FirstRun() override;
	void Step() override;
	void Hide(const std::string &next) override;
	void Back(int code) override;
	bool DoAction(const std::string &button) override;
	void OnKeyboardEvent(int code, bool pressed) override;

protected:
	void Enter() override;

private:
	enum class Stage { begin, count, end };

	void BuildLines();
	void Write();
	bool CountOn(Line &line);
	void Scribble(Vec at);
	void MoveTillwick();
	void ShowSteamInfo();

	Stage stage{};
	int step = 0;                  // since it was shown
	int next_write = 0;            // Tillwick writes on after this step
	int next_chalk = 0;            // the chalk makes no sound until then
	int draw_timer = 0;            // of Tillwick's frames, and of his steps when he leaves
	int scribble = 0;              // how far along the line he is
	std::optional<int> steam_note; // steps that the store's note has been seen; below 0 it is still to come
};
extern chalkboard Chalkboard;
