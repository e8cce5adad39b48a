#pragma once

#include "menus/form.h"

// A screen with a long text that rolls up by itself. Keys, the wheel and the pointer move it, too.
struct rolling_text : Form
{
	rolling_text(const char *words, bool logo) : words(words), logo(logo) {}

	void FirstRun() override;
	void Step() override;
	void Back(int code) override;
	bool DoAction(const std::string &button) override;
	void OnKeyboardEvent(int code, bool pressed) override;
	void OnPointerMoveEvent(double x, double y) override;
	void OnMouseLeftEvent(bool pressed) override;
	void OnMouseWheel(int direction) override;
	void OnLanguageChange() override;

protected:
	void Enter() override;

	void Roll(double by);
	void AddRolling(const std::string &name, const std::string &key, Vec at); // an entry that moves with the text

	const char *words;
	bool logo;
	double pace = .25; // units a step
	PropRef paper;     // all hangs on it
	TextRef text, shadow;
	// How far up the text should be, and is; how far it can go; where its last entry stands.
	double wanted = 0, risen = 0, height = 0, back_at = 0;
	std::optional<double> hand; // where the pointer holds the text
};
extern rolling_text Credits, Backers;

// The errors that were logged. The player can send and delete them.
struct error_screen : rolling_text
{
	error_screen() : rolling_text("", false) { pace = 0; }

	void FirstRun() override;
	bool DoAction(const std::string &button) override;

protected:
	void Enter() override;

private:
	void PopulateInfo(const std::string &answer = "");
	std::string PostErrorLogs();

	bool sent_logs = false; // since it was opened
};
extern error_screen Error;
