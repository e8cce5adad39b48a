#pragma once

#include "menus/form.h"

// The announcement of the next episode: a face that laughs in the dark.
struct cutframe : Form
{
	std::string scene_name;      // "sq-intro"; empty: nothing moves
	std::optional<int> shown_at; // the level's step when it was shown, to tell whether the level has gone on since

	void SetScene(const std::string &scene);

	void FirstRun() override;
	void Hide(const std::string &next) override;
	void Step() override;
	void Back(int code) override;
	void OnLanguageChange() override;

protected:
	void Enter() override;

private:
	struct Part
	{
		PropRef prop;
		Vec rest;
		int due = 0; // it changes after this step
	};
	Layer night{Game::viewport};
	Part face, eyes[2], mouths[2];
	TextRef message, shadow;
	int step = 0, picture = 1;
};
extern cutframe Cutframe;
