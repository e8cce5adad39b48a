#pragma once

#include "menus/form.h"

// All songs of the game, for a player who has come to its end.
struct tune_screen : Form
{
	void FirstRun() override;
	void Back(int code) override;
	bool DoAction(const std::string &button) override;
	void OnLanguageChange() override;

protected:
	void Enter() override;

private:
	struct Tune
	{
		std::string song;
		TextRef name, where;
	};
	void Highlight();

	Layer night{Game::viewport};
	std::vector<Tune> tunes;
	TextRef title;
};
extern tune_screen Tunes;
