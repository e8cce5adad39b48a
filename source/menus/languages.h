#pragma once

#include "menus/form.h"

#include <set>

// The choice of a language, out of all that have a file. Those with stories or comic texts come first and bear a mark.
struct language_screen : Form
{
	void FirstRun() override;
	void Step() override;
	void Back(int code) override;
	bool DoAction(const std::string &button) override;
	void OnLanguageChange() override;
	void PickLanguage(const std::string &name); // from now on the whole game speaks it

private:
	void LoadLanguageList();

	std::vector<std::string> languages; // as they are shown
	std::set<std::string> primes;
	TextRef title;
	std::string next_pick; // the language picked: loading it takes a moment, so the player is told first
	int next_pick_count = 0;
};
extern language_screen Languages;
