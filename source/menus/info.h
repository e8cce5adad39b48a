#pragma once

#include "menus/form.h"

// The menu of the pages that tell about the game.
struct info_screen : Form
{
	void FirstRun() override;
	void OnLanguageChange() override;
	void Hide(const std::string &next) override;
	void Back(int code) override;
	bool DoAction(const std::string &button) override;

protected:
	void Enter() override;

private:
	std::vector<std::string> names; // of its entries, in the order in which keys reach them
	TextRef unlocked;               // over the entry for the songs, once there is one
};
extern info_screen Info;

// Which key does what.
struct help_screen : Form
{
	void FirstRun() override;
	void Back(int code) override;
	bool DoAction(const std::string &button) override;
};
extern help_screen Help;

// What the game is about. Hardly anything is given away.
struct about_screen : Form
{
	void FirstRun() override;
	void Back(int code) override;
	bool DoAction(const std::string &button) override;
	void OnLanguageChange() override;

private:
	TextRef page;
};
extern about_screen About;
