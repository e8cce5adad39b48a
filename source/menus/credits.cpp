/*
 * Rolls a long text up the screen until its last entry stands in the middle, once for the credits
 * and once for the pledges. FirstRun lays out the text, its shadow, the logo and the entry on one
 * prop, `paper`, and measures how far it may go. After that, keys, wheel and pointer change
 * `wanted` through Roll, which Step also calls so that the text moves by itself. Step then lets
 * `paper` follow a little behind.
 */
#include "menus/credits.h"

#include "engine/keys.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "platform/input.h"

// Up here so that whoever has earned a line finds it at once.
static const char *const CREDITS = R"(
VASK KA TILLWICK

VS. GLIMMERTON

Copyright 2027
The makers of Vask Ka Tillwick
All rights reserved

DESIGN AND
DEVELOPMENT
The makers of Vask Ka Tillwick

LEAD ARTIST
Cairo (the library, not the city)

MUSIC
The Clarinet
The Ukulele
The Acoustic Bass
The Music Box
The Square Lead

SOUND
Thump
Whoosh
Munch

WRITING + STORY
Granny (she insists)

OSX SUPPORT
SDL2

SUPPORTING ARTISTS
Frank Wen
Michael Cowgill

SPECIAL THANKS
Ethan Winer, for the temple blocks
Michael Schorsch, for the drums
everybody who read a wall twice
and you

TOOLS
SDL2 / libepoxy
Box2D
FreeType / HarfBuzz / FriBidi
libpng / zlib
libvorbis / vorbis-tools
libcurl
nlohmann-json / fmt
Cairo
FluidSynth / FluidR3Mono
GoogleTest
g++ / CMake / Ninja / ccache / lld

DEVELOPED ON
Debian / GNU / Linux
Mesa / llvmpipe

BETA TESTING
Seed 1, Seed 2, Seed 3, Seed 4
Seed 5, Seed 6, Seed 7, Seed 8
AddressSanitizer
UndefinedBehaviorSanitizer
Xvfb, xauth, xdotool
The fourth drone from the left

ROCK STARS
Tillwick
Granny
The Turtle
The Bear
The Cub
The Squirrel
The Eagle
The Ladybug
The Bees
The Smallest Tot
The Decoy

TIP OF THE HAT
Nunito
Noto Sans, Noto Sans CJK
Silkscreen
Apple, Orange, Growth
Bucket, Hoe, Shovel, Axe
Circle, Square, Triangle
Clay, Loam, Peat
Stump, Hedge, Pond
Soup, Bread, Plums
Fence, Gate
Rain, Worms

TRANSLATIONS
The makers - English

TRANSLATION AIDES
HarfBuzz - every script
FriBidi - right to left
Noto Sans CJK - four characters
The wall - no

WEBSITE
The makers of Vask Ka Tillwick

SHOUT OUTS
The Debian Project
The GNU Project
The LLVM Project
The FreeType Project
freedesktop.org / Mesa
Xiph.Org
Kitware
The Khronos Group
The Unicode Consortium
SIL, for the Open Font License
Apple Day, 21 October

VERSION NUMBER
%version

BUILD STAMP
%build

FONTS
SIL Open Font License 1.1
Nunito
(C) 2014 The Nunito Project Authors
Noto Sans
(C) 2010-2020 Google Inc.
Noto Sans CJK
(C) 2014-2021 Adobe
Silkscreen
(C) 2001 The Silkscreen Project Authors

SOUNDFONT
FluidR3Mono GM, MIT licence
(C) 2000-2008 Frank Wen
(C) 2014-2017 Michael Cowgill
(C) 2002 Ethan Winer
(C) 2016 Michael Schorsch

WARRANTY
No townsfolk were harmed.
Several were surprised.
Apples may contain seeds.
That is the idea.

Built on SDL, Simple DirectMedia Layer
www.libsdl.org
Copyright (C) 1997-2023
Sam Lantinga
zlib licence, no warranty

)";

static const char *const PLEDGES = R"(
VASK KA TILLWICK


THE VILLAGE HAT
PLEDGES

An apple tree
Another apple tree
The stump of a third
Forty bees
One bee, separately
The Bear & The Cub
A turtle (house lost)
The same turtle (house lost again)
The river
The edge of the waterfall
A bucket with a nose
The hoe
The shovel, after some thought
The axe, from a distance
Left Shoe & Right Shoe
A cloud
The cloud behind it
Eleven ladybugs
Butterfly & Butterfly
A squirrel (anonymous)
The squirrel's tail (less anonymous)
A hedge, pruned
Society for Wet Soil
Society for Dry Soil
Moss
A garden gate
The gap beside it
A very good stone
Friends of the Compost
The compost
Soup & Bread
A poster (torn)
The wall behind it
The nail it hung on
One orange
The other oranges
A growth plant, wriggling
The wind
A hat in the wind
The eagle who has it now
Lost Hats of the Valley
A drone (battery low)
A drone (battery lower)
A fridge, forgiven
The light inside it
Tuesday
Rain
An umbrella (late pledge)
The moon
One seed
Whoever plants it

Thanks for your support! :)
)";

rolling_text Credits(CREDITS, true), Backers(PLEDGES, false);

constexpr double TOP = 150; // where the text begins

void rolling_text::FirstRun()
{
	constexpr double LINE = 17, GAP = 40, LOGO = 49;
	std::string all = words;
	// Filled in before the text is laid out, because the build takes two lines and the measures
	// below must count them. Only the first place of each blank is filled, and a text without
	// blanks stays as it is.
	const std::pair<std::string, std::string> blanks[] = {
		{"%version", util::number_text(Game::version_num)}, {"%build", Game::build_time + "\n" + Game::build_stamp}};
	for(const auto &[blank, value] : blanks)
		if(const std::size_t at = all.find(blank); at != all.npos)
			all.replace(at, blank.size(), value);

	paper = std::make_shared<Prop>();
	const auto write = [&](Vec at, double priority) {
		const TextRef made = WriteLines(all, at, 30, {}, Align::centre);
		made->box = {-300, -10000, 300, 0};
		made->up = Align::top;
		// Takes off the font's own line height, so that lines stand 17 apart whatever the font.
		made->spacing = LINE - made->font->line * made->Height();
		made->parent = paper;
		made->priority = priority;
		return made;
	};
	shadow = write({1, -1}, 5);
	shadow->colour = {0, 0, 0, 1};
	text = write({}, 10);
	// The paper's top is 0 and places count downwards from it, so `back_at` is negative.
	back_at = text->Written().back().foot - GAP;
	if(logo)
	{
		const PropRef picture = Resources::TextureToProp("art/menu/maker-logo-128x49.png", &layer, 10);
		picture->location = {0, back_at};
		picture->parent = paper;
		back_at -= LOGO / 2 + GAP;
	}
	AddRolling("back", "BACK", {0, back_at});
	// Chosen so that the entry ends at 0: with a `back_at` of -2000 the height is 1850, and Step
	// puts the paper at 150 + 1850 = 2000.
	height = -back_at - TOP;
}

// The text keeps its font in every language, so that it still ends above the entries.
void rolling_text::OnLanguageChange()
{
	// FirstRun measured `back_at` and `height` with this font, and they aren't measured again
	// here. Both texts must have been made by then.
	const FontRef font = text->font;
	Form::OnLanguageChange();
	text->font = shadow->font = font;
}

void rolling_text::AddRolling(const std::string &name, const std::string &key, Vec at)
{
	const MenuButton &entry = AddEntry(name, key, at);
	// Pictures and label all have to hang on the paper, or they would stay behind; Step brings
	// along the area that can be clicked.
	entry.plain->parent = entry.hover->parent = paper;
	SetLabelParent(name, paper);
}

void rolling_text::Enter()
{
	// `risen` keeps its value, so a screen that is opened again glides back to the start from
	// where it was left.
	wanted = 0;
	hand.reset();
	first_button = "back";
}

// A text that is pulled on past its end has to be pulled back as far before it moves again.
void rolling_text::Roll(double by)
{
	const double beyond = Game::menuHeight / 2;
	// If menuHeight were 600, the text could be wound 300 past either end. Pulled that far before
	// the start, it would need 1200 steps at a pace of .25 to set off by itself.
	wanted = std::clamp(wanted + by, -beyond, height + beyond);
}

void rolling_text::Step()
{
	constexpr double LAG = .95;
	Roll(pace);
	// std::clamp needs a height of at least 0, so the last entry must lie 150 or more below the
	// top of the paper.
	const double to = std::clamp(wanted, 0., height);
	// Each step closes a twentieth of the gap: a leap of 150 moves the text by 7.5 at first, then
	// by 7.125. Rolling by itself at .25, it settles 4.75 units behind.
	risen = to + (risen - to) * LAG;
	paper->location = {0, TOP + risen};
	// Comes after the paper has moved, since the entries' places in the world depend on it.
	for(MenuButton &each : buttons)
		each.place = Rect::Around(ENTRY, each.plain->WorldLocation());
}

void rolling_text::Back(int) { Menus::Show("info"); }

bool rolling_text::DoAction(const std::string &)
{
	Back(0);
	return true;
}

void rolling_text::OnKeyboardEvent(int code, bool pressed)
{
	constexpr double LEAP = 150;
	// Turned round because reading on, downwards, means a larger `wanted`. Keys that point neither
	// up nor down give 0 and go straight on to Form.
	const double down = -Key::Way(code).y;
	if(down)
		Roll(down * LEAP);
	Form::OnKeyboardEvent(code, pressed);
}

void rolling_text::OnMouseWheel(int direction) { Roll(-50. * direction); }

void rolling_text::OnMouseLeftEvent(bool pressed)
{
	// Let go first, so that a release ends the hold and a press begins a new one.
	hand.reset();
	if(pressed)
		hand = layer.FromWindow(Input::pointer).y;
	Form::OnMouseLeftEvent(pressed);
}

void rolling_text::OnPointerMoveEvent(double x, double y)
{
	constexpr double REACH = 1.5;
	if(hand)
	{
		const double now = layer.FromWindow({x, y}).y;
		// Only the way since the last event counts, and half as much again: 10 units up roll the
		// text on by 15.
		Roll((now - *hand) * REACH);
		hand = now;
	}
	Form::OnPointerMoveEvent(x, y);
}
