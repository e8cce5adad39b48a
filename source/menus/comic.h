#pragma once

#include "menus/menus.h"

// A page of the comic book, read in the level where it was found, or at home.
struct comic_book : Screen
{
	std::string back_menu; // where it leads back to; "game": the level goes on
	int page = 1;
	bool auto_nextpage = false;
};
extern comic_book Comic;

// All pages found so far.
struct comic_pages : Screen
{
	int highest = 4; // there are no more pages
};
extern comic_pages Pages;
