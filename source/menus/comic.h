#pragma once

#include "menus/form.h"

struct ComicPanel;

// A page of the comic book, opened in the level where it was found or from the menu. Its panels come in one after the
// other, each with its words, and take their places. Then the player may look at any of them again.
struct comic_book : SlidingScreen
{
	struct Plan
	{
		const char *key, *song;
		std::vector<Rect> panels; // on a page of 640 by 320, counted downward; the upper row first
	};
	static const std::vector<Plan> pages; // page 1 is the first

	std::string back_menu = "pages"; // where it leads back to; "game": the level goes on
	int page = 1;
	std::map<int, std::string> titles; // by page, in the player's language
	bool have_captions = false;        // there are captions in the player's language

	comic_book();
	~comic_book() override;
	void LoadCaptions(); // and titles, unless they are there
	bool ShowThumb(const PropRef &prop, int of_page);

	void FirstRun() override;
	void Hide(const std::string &next) override;
	void Step() override;
	void Back(int code) override;
	void OnResize() override;
	void OnKeyboardEvent(int code, bool pressed) override;
	void OnPointerMoveEvent(double x, double y) override;
	void OnMouseLeftEvent(bool pressed) override;

	int Standing() const;                     // the panel in front; 0: none
	int Arrived() const { return arrived; }   // so many have come in
	bool AllDone() const { return all_done; } // all are in their places
	int Zoomed() const;                       // the panel that the player looks at; 0: none

protected:
	void Enter() override;

private:
	void LoadSheets();
	void Wipe();
	void AddPanel(int number, const Rect &place);
	void AddCaption(ComicPanel &panel, const std::string &words);
	void Type();                                     // the next letter of the caption
	void ReadFor(ComicPanel &panel, double seconds); // then the panel takes its place
	bool NextPanel();
	void ComeIn(ComicPanel &panel);
	void Fall(ComicPanel &panel);
	void Land(ComicPanel &panel);
	void Advance();                                                             // the player wants to go on
	void Dim(const ComicPanel *but, Colour to, double seconds, Ease ease = {}); // all panels except `but`
	void Zoom(ComicPanel &panel, double pace = 1);
	void Unzoom(double pace = 1);
	void Navigate(int way);
	void Hover(ComicPanel *panel);
	ComicPanel *PanelAt(Vec pixel);

	void AddEffects(ComicPanel &panel); // what moves over the panel

	std::vector<std::unique_ptr<ComicPanel>> panels;
	// The panel in front; the newest, until it is in its place; the one looked at again; the one under the pointer.
	ComicPanel *standing = nullptr, *arriving = nullptr, *zoomed = nullptr, *hovered = nullptr;
	int step = 0, arrived = 0, text_due = 0, sound_due = 0;
	int last_zoom = 0, next_zoom = 0; // panels; 0: none
	bool next_comes = false, all_done = false, zoomed_in = false, unzooming = false;
	bool down = false;                // the mouse button or a finger, since the page came
	bool hold = false, hurry = false; // a panel is not to be left yet; the player would like to
	ActionRef clock, reading;         // everything on the page runs under `clock`
	std::map<int, std::vector<std::string>> captions;
	std::string language; // of the captions
};
extern comic_book Comic;

// The screen with all pages found so far, and their places in the story.
struct comic_pages : Form
{
	void FirstRun() override;
	void Hide(const std::string &next) override;
	void Step() override;
	void Back(int code) override;
	bool DoAction(const std::string &button) override;

protected:
	void Enter() override;
	void OnChoose() override;

private:
	struct Scrap
	{
		PropRef prop;
		int rest, moves, side;
		Vec way;
	};
	void Blow(Scrap &scrap);
	void Turn(Scrap &scrap);
	void AddTimeLine();

	Layer night{Game::viewport}, behind{Game::menu_viewport};
	std::vector<Scrap> scraps;
	std::map<int, PropRef> places; // on the time line, by page
	PropRef preview;
	TextRef title;
	std::string last_button = "page1";
};
extern comic_pages Pages;
