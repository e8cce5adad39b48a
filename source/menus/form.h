#pragma once

#include "engine/game.h"
#include "menus/sliding_screen.h"
#include "platform/text.h"

// The base of screens with words, entries to press, check boxes and sliders. All words change with the language.
struct Form : SlidingScreen
{
	Form() { layers = {&layer}; }
	void Hide(const std::string &next) override;
	void OnLanguageChange() override;
	void OnKeyboardEvent(int code, bool pressed) override;
	void OnPointerMoveEvent(double x, double y) override;
	void OnMouseLeftEvent(bool pressed) override;

protected:
	static constexpr Vec ENTRY{150, 28};

	Layer layer{Game::panel_viewport};

	PropRef Place(const DeckRef &deck, Vec at, double priority, Vec scale = {1, 1});
	void AddPanel(Vec centre, Vec size);
	TextRef Write(const std::string &key, Vec at, double size = 20); // its translation, white and centred
	TextRef WriteLines(const std::string &words, Vec at, double size, Vec box, Align across = Align::left,
		const char *font = "ubuntu");

	MenuButton &AddEntry(const std::string &name, const std::string &key, Vec at, Vec size = ENTRY);
	void AddCheck(const std::string &name, const std::string &key, Vec at);
	void AddSlider(const std::string &name, Vec at);
	TextRef SetLabel(const std::string &entry, const std::string &key);
	void SetLabelParent(const std::string &entry, const PropRef &parent);
	void SetCheck(const std::string &check, bool on);
	void SetSlider(const std::string &slider, double value);
	void OnLight(const MenuButton &button, bool lit) override;
	virtual void OnSlide(const std::string & /*slider*/, double /*value*/) {} // the player wants this value

private:
	struct Label
	{
		TextRef text;
		std::string key;
		Vec at;
	};
	struct Slider
	{
		Vec centre;
		TextRef percent;
		double value = 0;
	};
	void SlideToPointer();
	void Translate(const Label &label);

	std::vector<Label> labels;
	std::vector<std::pair<TextRef, const char *>> lines; // all that is written, with its font
	std::map<std::string, TextRef> captions;             // of entries
	std::map<std::string, PropRef> marks;                // of check boxes
	std::map<std::string, Slider> sliders;
	bool held = false; // the pointer's button is down, or a finger
};
