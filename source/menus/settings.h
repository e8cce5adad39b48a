#pragma once

#include "menus/form.h"

// The settings. They are saved when the player leaves the screen.
struct settings_screen : Form
{
	bool did_change_language = false; // the player comes back from the choice of languages
	bool no_menu_transitions = false; // screens are there at once: some telephones can't slide them

	void FirstRun() override;
	void Hide(const std::string &next) override;
	void Back(int code) override;
	bool DoAction(const std::string &button) override;
	void OnLanguageChange() override;

	void Change();                                       // shows everything as it is now
	static bool NewDifficulty();                         // the level was started on another difficulty
	static std::string DifficultyString(int difficulty); // in the player's language

protected:
	void Enter() override;
	void OnChoose() override;
	void OnSlide(const std::string &slider, double value) override;

private:
	void ChangeDifficulty();
	void ChangeEffects();

	TextRef language; // the word over the button
	TextRef info;     // explains the difficulty or the effects
	PropRef difficulty_restart, effects_restart;
};
extern settings_screen Settings;
