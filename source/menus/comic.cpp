/*
 * Plays one comic page, panel by panel, and then lets the player look at its panels again. Enter
 * wipes the old page and builds the new one; a panel then goes through ComeIn, Fall and Land, and
 * Land sets next_comes, on which Step brings in the next. Timed movements run under `clock`, while
 * letters, sounds and effects are due by the counter `step`. When the last panel has landed,
 * all_done turns clicks, keys and the pointer over from Advance to Zoom, Navigate and Hover.
 * Callbacks hold references to panels, so the clock has to go before the panels do.
 */
#include "menus/comic.h"

#include "engine/audio.h"
#include "engine/engine.h"
#include "engine/keys.h"
#include "engine/loading.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "menus/comic_panel.h"
#include "platform/files.h"
#include "platform/input.h"

comic_book Comic;

// The place in this list is the page number that `sounds`, `captions` and `titles` go by, so a
// page put in between shifts the numbers in `sounds`. The first name of an entry is also what a
// PAGE line of the caption files must say.
const std::vector<comic_book::Plan> comic_book::pages{
	{"sheeple-life", "sheeple-life",
		{{5, 5, 306, 158}, {311, 5, 424, 158}, {429, 5, 635, 158}, {5, 163, 178, 316}, {183, 163, 317, 316},
			{323, 163, 478, 316}, {483, 163, 636, 316}}},
	{"interesting-discovery", "discovery",
		{{5, 5, 294, 158}, {299, 5, 465, 158}, {470, 5, 636, 158}, {5, 163, 186, 316}, {191, 163, 318, 316},
			{323, 163, 478, 316}, {483, 163, 636, 316}}},
	{"offer-rejected", "offering",
		{{5, 5, 200, 158}, {205, 5, 399, 158}, {404, 5, 636, 158}, {5, 163, 213, 316}, {217, 163, 404, 316},
			{409, 163, 636, 316}}},
	{"orange-crush", "propaganda",
		{{5, 5, 188, 158}, {193, 5, 329, 158}, {336, 5, 517, 158}, {524, 5, 636, 158}, {5, 163, 297, 316},
			{302, 163, 463, 316}, {468, 163, 636, 316}}},
	{"tillwick-celebrity", "ditty-2",
		{{5, 5, 326, 158}, {329, 5, 515, 158}, {518, 5, 636, 158}, {5, 163, 212, 316}, {214, 163, 421, 316},
			{424, 163, 636, 316}}},
	{"tillwick-turns", "ditty-10",
		{{5, 5, 180, 158}, {185, 5, 413, 158}, {417, 5, 636, 158}, {5, 163, 243, 316}, {247, 163, 439, 316},
			{443, 163, 636, 316}}},
	{"do-ka-tillwick", "ditty-11",
		{{5, 5, 198, 158}, {203, 5, 441, 158}, {446, 5, 636, 158}, {5, 163, 326, 316}, {331, 163, 505, 316},
			{510, 163, 636, 316}}},
	{"sheeple-matrix", "ditty-7",
		{{1, 1, 203, 160}, {202, 1, 424, 160}, {427, 1, 640, 160}, {1, 162, 236, 320}, {236, 162, 402, 320},
			{402, 162, 640, 320}}},
	{"karma-for-tillwick", "ditty-2",
		{{5, 5, 224, 158}, {229, 5, 449, 158}, {454, 5, 636, 158}, {5, 163, 213, 316}, {218, 163, 423, 316},
			{428, 163, 636, 316}}},
	{"a-stupid-idea", "ditty-6",
		{{5, 5, 230, 158}, {235, 5, 452, 158}, {457, 5, 636, 158}, {5, 163, 186, 316}, {191, 163, 408, 316},
			{414, 163, 636, 316}}},
	{"tillwick-explodes", "ditty-3",
		{{5, 5, 179, 158}, {184, 5, 318, 158}, {323, 5, 480, 158}, {485, 5, 636, 158}, {5, 163, 216, 316},
			{221, 163, 418, 316}, {423, 163, 636, 316}}},
	{"granny-restores", "ditty-6",
		{{5, 5, 246, 158}, {246, 1, 445, 160}, {445, 1, 639, 160}, {2, 161, 266, 320}, {266, 161, 469, 320},
			{469, 162, 640, 320}}},
	{"secret-origin", "ditty-11",
		{{1, 1, 192, 159}, {193, 1, 430, 159}, {432, 2, 640, 161}, {1, 161, 228, 320}, {231, 161, 407, 320},
			{412, 163, 636, 316}}},
	{"granny-banished", "ditty-10",
		{{1, 1, 165, 158}, {168, 1, 324, 158}, {326, 1, 640, 157}, {1, 159, 128, 318}, {129, 160, 273, 318},
			{274, 160, 439, 318}, {443, 160, 640, 318}}},
	{"granny-journey", "ditty-1",
		{{3, 1, 148, 160}, {150, 1, 455, 159}, {456, 1, 640, 161}, {1, 162, 248, 320}, {249, 162, 433, 320},
			{437, 161, 640, 320}}}};

// Some panels make a sound, `delay` steps after they come in.
struct PanelSound
{
	int page, panel;
	const char *name;
	double volume = 1;
	int delay = 16;
};
// Pages and panels count from 1. The first entry: if panel 6 of page 1 comes in at step 100, its
// sound is due at 128 and heard in step 129, at volume 2.
static constexpr PanelSound sounds[]{{1, 6, "sheeple-eat", 2, 28}, {2, 3, "shocking"}, {2, 6, "drone-rise"},
	{4, 2, "Randomize9", .35}, {9, 2, "power-loss.wav"}, {11, 6, "alarm.wav"}, {11, 7, "big-explode"},
	{13, 3, "scary biss presence.wav"}, {13, 6, "suspense.wav"}, {14, 5, "shocking"}};

// A panel in front is scaled within the sheet, so it shows at 1.75 * .8 = 1.4. RAISED is far above
// the panels' own priorities, which run 10, 20, 30 and so on.
static constexpr double PAGE_SCALE = .8, FRONT_SCALE = 1.75, RAISED = 10000;
static constexpr Colour DIMMED{.15, .15, .15, 1}, BRIGHT{};

static Layer black(Game::viewport), back(Game::menu_viewport), front(Game::menu_viewport), words(Game::menu_viewport);
static PropRef sheet; // the page, on which all panels hang
static PropRef skip;  // on phones and tablets: leaves a page that has been read

comic_book::comic_book() { layers = {&black, &back, &front, &words}; }
// Defined here and not in the header, because deleting the panels needs the whole ComicPanel,
// which comic.h merely declares.
comic_book::~comic_book() = default;

void comic_book::FirstRun()
{
	Engine::LoadResources();
	// Any number will do here; Enter brings it into range.
	if(const auto wanted = Game::ArgNumber("page"))
		page = int(*wanted);
	sheet = std::make_shared<Prop>();
	sheet->scale = {PAGE_SCALE, PAGE_SCALE};
	Darken(black);
	side = Edge::left;
	const PropRef paper = Resources::TextureToProp("art/comics/comic-back.png", &back);
	paper->scale = {1.5, 1.5};         // the boards beneath it fill the widest window
	paper->colour = {.3, .27, .28, 1}; // white words and dark panels stand out from it
	// Made here but put into no layer yet: Land does that on mobile devices, and until then the
	// button can't be hit.
	skip = std::make_shared<Prop>();
	skip->deck = Resources::buttons["back-corner-button"];
	skip->priority = 100;
	if(Game::phone) // small screens show the page from nearer
	{
		// The three layers share one camera, so panels, words and paper stay in line with each
		// other.
		const PropRef eye = std::make_shared<Prop>();
		eye->location = {20, 0};
		eye->scale = {.9, .9};
		back.camera = front.camera = words.camera = eye;
	}
	OnResize();
}

void comic_book::OnResize()
{
	if(!built)
		return;
	// The sheet's origin is the upper left corner of the page. At scale .8 its 640 units are 512
	// wide, from x -235 to 277.
	sheet->location = {-235, Game::menuHeight / 2 - 48};
	const Vec corner{Game::menuWidth / 2 - 32, 28 - Game::menuHeight / 2};
	// A camera would move the button away from the corner, so the place is first converted into
	// what the camera sees there.
	skip->location = words.camera ? words.camera->ToWorld(corner) : corner;
}

// The page is made anew each time.
void comic_book::Enter()
{
	constexpr double BEGINS = .5;
	// The order matters: Wipe makes the clock that the rest uses, AddPanel reads the captions, and
	// LoadSheets needs a page number that exists.
	Wipe();
	LoadCaptions();
	page = std::clamp(page, 1, int(pages.size()));
	LoadSheets();
	const Plan &plan = pages[std::size_t(page - 1)];
	for(const Rect &place : plan.panels)
		AddPanel(int(panels.size()) + 1, place);
	// A panel takes three calls: it comes in, starts to fall, and is put in its place. The last
	// one to land sets all_done and ends the loop.
	while(!all_done && Game::HasArg("all_panel"))
		NextPanel();
	// A player who clicks within this half second has already brought in the first panel; a second
	// call would send it away at once.
	clock->After(BEGINS)->OnEnd(*this, [this] {
		if(!arrived)
			NextPanel();
	});
	Audio::PlayMenuMusic(plan.song);
}

void comic_book::Wipe()
{
	// Destroyed before the panels are cleared, as actions under it end in callbacks that refer to
	// them.
	if(clock)
		clock->Destroy();
	clock = Shell::menus->After(1, Repeat::loop);
	reading = nullptr;
	front.Clear();
	words.Clear();
	panels.clear();
	// These point into `panels`, which is now empty.
	standing = arriving = zoomed = hovered = nullptr;
	step = arrived = text_due = sound_due = last_zoom = next_zoom = 0;
	next_comes = all_done = zoomed_in = unzooming = hold = hurry = down = false;
}

void comic_book::Hide(const std::string &next)
{
	Audio::StopMenuSong();
	clock->Pause();
	SlidingScreen::Hide(next);
}

// Any back_menu but "game" is the name of a menu to show. For "game" the level goes on only if
// Menus::Hide says yes.
void comic_book::Back(int code)
{
	if(code == 'r' && !all_done) // this key also reads on
		return;
	if(back_menu != "game")
		Menus::Show(back_menu);
	else if(Menus::Hide())
	{
		Audio::StopMusic();
		Engine::Resume();
	}
}

int comic_book::Standing() const { return standing ? standing->number : 0; }
int comic_book::Zoomed() const { return zoomed ? zoomed->number : 0; }

// Words.

void comic_book::LoadCaptions()
{
	// A language without a file is remembered too, so it is not looked for again at each page.
	if(language == Game::language)
		return;
	language = Game::language;
	captions.clear();
	// The page that the lines belong to. At 0, before the first PAGE line or after an unknown key,
	// they are dropped.
	int to = 0;
	const std::string path = "lang/comics/Comic - " + language + ".txt";
	log("Loading captions:\t" + path);
	const auto lines = Files::ReadLines(path);
	have_captions = lines.has_value();
	log((lines ? "Found caption file for language:\t" : "No comics for language:\t") + language);
	for(const std::string &line : lines.value_or(std::vector<std::string>()))
	{
		// "PAGE,orange-crush" sets `to` to 4. The lines after it are captions for panels 1, 2, 3
		// and so on, except for a TITLE line. A title may hold no comma, since its line must split
		// into exactly two parts.
		const std::vector<std::string> parts = util::explode(line, ",");
		if(line.starts_with("---"))
			continue;
		if(parts.size() == 2 && parts[0] == "PAGE")
		{
			const auto found = std::ranges::find(pages, parts[1], &Plan::key);
			to = found == pages.end() ? 0 : int(found - pages.begin()) + 1;
		}
		else if(to && parts.size() == 2 && parts[0] == "TITLE")
			titles[to] = util::friendly_string(parts[1]);
		else if(to)
			captions[to].push_back(util::friendly_string(line));
	}
}

void comic_book::AddCaption(ComicPanel &panel, const std::string &text)
{
	constexpr double SCALE = .15;
	const bool english = language == "English";
	const double scale = SCALE * (english ? 1 : Resources::alternate_language_scale);
	const auto breaks = std::ranges::count(text, '\n');
	// Captions of many lines start lower: three line breaks put an English one at -98 instead of
	// -92.
	double down = breaks >= 4 ? 12 : breaks >= 3 ? 6 : 0;
	if(!english && Resources::alternate_language_yoff != 0)
		down += Resources::alternate_language_yoff + 5;
	panel.below = {0, -92 - down};
	// Once a panel is in its place, words below it would cover the lower row, so those of the
	// upper row go above.
	panel.later = panel.upper ? Vec(0, 90) : panel.below;
	for(TextRef *made : {&panel.caption, &panel.shadow})
	{
		*made = std::make_shared<Text>(text, Resources::fonts["amiga"], 100, Rect::Around({6000, 400}));
		(*made)->spacing = 8;
	}
	panel.caption->parent = panel.prop;
	panel.caption->location = panel.below;
	panel.caption->scale = {scale, scale};
	panel.caption->colour = {.95, .95, .95, 1};
	panel.caption->priority = 10 * panel.number;
	// As a child of the caption the shadow follows it and shares its scale: 8 units here are 1.2
	// on the panel in English.
	panel.shadow->parent = panel.caption;
	panel.shadow->location = {8, -8};
	panel.shadow->colour = {0, 0, 0, 1};
	panel.shadow->priority = panel.caption->priority - 1;
	panel.Write(0);
}

static void ShowCaption(const ComicPanel &panel, bool shown)
{
	for(const TextRef &text : {panel.shadow, panel.caption})
		if(text && shown)
			words.Insert(text);
		else
			words.Remove(text);
}

// The first byte of the character with that number, from 0.
static char Letter(const std::string &text, int number)
{
	// UTF-8 continuation bytes have the form 10xxxxxx and are not counted. In "é!" number 1 is
	// therefore '!', although it is the third byte.
	for(const char each : text)
		if((each & 0xC0) != 0x80 && !number--)
			return each;
	return 0;
}

// Writes one letter whenever text_due has passed. A letter at step 100 sets it to 103, so the next
// comes at 104; after a full stop it is 116 and the next comes at 117.
void comic_book::Type()
{
	constexpr int PACE = 3;
	constexpr double READS = 2.5, SOFT = .1;
	static const std::map<char, int> rests{{'.', 16}, {',', 9}, {'\n', 32}, {'!', 16}, {'?', 32}};
	if(!standing || !standing->caption || step <= text_due)
		return;
	text_due = step + PACE;
	if(standing->Written())
	{
		// `read` is also set when the player has had the words completed; then no time runs and
		// the panel waits for him.
		if(!standing->read)
			ReadFor(*standing, READS);
		return;
	}
	// Counts characters, not bytes, which is why Letter has to look the character up.
	const int at = *standing->caption->shown;
	const char letter = Letter(standing->caption->words, at);
	standing->Write(at + 1);
	if(const auto rest = rests.find(letter); rest != rests.end())
		text_due = step + rest->second;
	if(letter != '\n' && letter != ' ')
		Audio::PlayMenuSound("type1", SOFT);
}

void comic_book::ReadFor(ComicPanel &panel, double seconds)
{
	if(reading)
		reading->Cancel();
	// Set at the start of the wait, or Type would begin it anew again and again and the panel
	// would never fall.
	panel.read = true;
	reading = clock->After(seconds)->OnEnd(*this, [this, &panel] { Fall(panel); });
}

// Panels come in and take their places.

void comic_book::AddPanel(int number, const Rect &place)
{
	constexpr double HIGHER = 24, ROOM = 20;
	panels.push_back(std::make_unique<ComicPanel>());
	ComicPanel &panel = *panels.back();
	panel.number = number;
	// The page counts downward, so a Rect's bottom, the smaller y, is the edge nearer the top of
	// the page: at most 5 in the upper row, at least 159 in the lower.
	panel.upper = place.bottom < 100;
	panel.size = {place.Width(), place.Height()};
	// The sheet's y grows upward, hence the minus: {5, 5, 306, 158} has its home at {155.5,
	// -81.5}.
	panel.home = {place.Centre().x, -place.Centre().y};
	panel.front = {320, -Game::menuHeight / 2 + ROOM};
	panel.prop = std::make_shared<Prop>();
	panel.prop->parent = sheet;
	panel.prop->priority = 10 * number;
	const std::vector<std::string> &texts = captions[page];
	// Panels beyond the last text get no caption, and neither does any panel when the story is
	// off.
	if(Game::story && number <= int(texts.size()))
	{
		AddCaption(panel, texts[std::size_t(number - 1)]);
		panel.front.y += HIGHER;
	}
	AddEffects(panel);
}

// Goes on with the page. True: another panel has come in.
bool comic_book::NextPanel()
{
	constexpr int FIRST_LETTER = 90;
	if(standing)
	{
		Fall(*standing);
		return false;
	}
	if(reading)
		reading->Cancel();
	if(arriving) // it need not fall all the way
	{
		ComicPanel &panel = *arriving;
		// Stopped first, or they would go on moving the panel after it has been placed. Land is
		// then called by hand in their stead.
		for(const ActionRef &each : panel.fall)
			each->Cancel();
		panel.prop->location = panel.home;
		panel.prop->scale = {1, 1};
		panel.prop->colour = &panel == panels.back().get() ? BRIGHT : DIMMED;
		Land(panel);
		return false;
	}
	if(arrived == int(panels.size()))
		return false;
	// The first letter waits until the panel has been seen for 90 steps.
	text_due = step + FIRST_LETTER;
	ComeIn(*panels[std::size_t(arrived++)]);
	return true;
}

void comic_book::ComeIn(ComicPanel &panel)
{
	constexpr double FADE = .5, LOOKS = 3.5;
	panel.prop->location = panel.front;
	panel.prop->scale = {FRONT_SCALE, FRONT_SCALE};
	panel.prop->colour = {0, 0, 0, 0};
	front.Insert(panel.prop);
	clock->Tint(panel.prop, BRIGHT, FADE, Ease::ease_in);
	for(const PanelEffect &effect : panel.effects)
	{
		if(effect.film)
			effect.film->Start();
		if(!effect.withheld)
			for(const PropRef &each : effect.props)
				front.Insert(each);
	}
	standing = arriving = &panel;
	panel.visible = true;
	hold = hurry = false;
	ShowCaption(panel, true);
	// Type passes over panels without words, so their time has to start here.
	if(!panel.caption)
		ReadFor(panel, LOOKS);
	for(const PanelSound &sound : sounds)
		if(sound.page == page && sound.panel == panel.number)
			sound_due = step + sound.delay;
}

void comic_book::Fall(ComicPanel &panel)
{
	constexpr double TIME = 1;
	if(standing == &panel)
		standing = nullptr;
	// Both the reading time and a click can lead here; the panel falls once.
	if(std::exchange(panel.fallen, true))
		return;
	// Scaling stands first because Land hangs on the front action. `arriving` stays set until
	// then, which lets NextPanel cut the fall short.
	panel.fall = {clock->Scale(panel.prop, {1, 1}, TIME), clock->Move(panel.prop, panel.home, TIME)};
	// The last panel stays bright, as the whole page lights up when it lands.
	if(&panel != panels.back().get())
		panel.fall.push_back(clock->Tint(panel.prop, DIMMED, TIME, Ease::ease_out));
	panel.fall.front()->OnEnd(*this, [this, &panel] { Land(panel); });
	ShowCaption(panel, false);
	// Moved only after the words are hidden, so they don't jump in sight.
	if(panel.caption)
		panel.caption->location = panel.later;
}

void comic_book::Land(ComicPanel &panel)
{
	constexpr double BRIGHTENS = .75;
	arriving = nullptr;
	if(std::exchange(panel.landed, true))
		return;
	next_comes = true;
	if(&panel != panels.back().get())
		return;
	all_done = true;
	if(Game::mobile)
	{
		skip->colour = {0, 0, 0, 0};
		words.Insert(skip);
		clock->Tint(skip, {}, .5);
	}
	Dim(nullptr, BRIGHT, BRIGHTENS);
}

void comic_book::Dim(const ComicPanel *but, Colour to, double seconds, Ease ease)
{
	for(const auto &panel : panels)
		if(panel.get() != but)
			clock->Tint(panel->prop, to, seconds, ease);
}

// The first click completes the words, the next sends the panel off. While `hold` is set the panel
// stays and the wish is noted in `hurry`.
void comic_book::Advance()
{
	if(standing && !standing->Written())
	{
		standing->Write(standing->caption->Length());
		standing->read = true; // it stays until the player has had enough
		hurry |= hold;
	}
	else if(standing && hold)
		hurry = true;
	else
		NextPanel();
}

void comic_book::Step()
{
	constexpr double QUICKER = .9;
	++step;
	Type();
	for(const auto &panel : panels)
		for(PanelEffect &effect : panel->effects)
			if(panel->visible && effect.update && step > effect.due)
			{
				effect.due = step + effect.speed;
				effect.update(effect);
			}
	// The wish stays until a panel has really come in. After the last one it remains set without
	// effect, since NextPanel finds none left.
	if(next_comes && NextPanel())
		next_comes = false;
	// Navigate leaves its choice here, because the panel looked at before must first be back in
	// its place.
	if(next_zoom && !zoomed)
		Zoom(*panels[std::size_t(std::exchange(next_zoom, 0) - 1)], QUICKER);
	if(sound_due && step > sound_due)
	{
		sound_due = 0;
		// Compared with the newest panel, so one that the player has hurried past makes no sound.
		for(const PanelSound &sound : sounds)
			if(sound.page == page && sound.panel == arrived)
				Audio::PlayMenuSound(sound.name, sound.volume);
	}
}

// The whole page is there: the player looks at what he likes.

void comic_book::Zoom(ComicPanel &panel, double pace)
{
	constexpr double TIME = .5, DIMS = .25;
	if(unzooming)
		return;
	if(zoomed)
		return Unzoom(pace);
	// Hover(nullptr) takes the words away. For a lower panel under the pointer this is skipped, as
	// its words already stand where the zoomed panel wants them.
	if(hovered != &panel || panel.upper) // words that already stand below the panel stay
		Hover(nullptr);
	hovered = nullptr;
	zoomed = &panel;
	last_zoom = panel.number;
	zoomed_in = false;
	panel.Raise(RAISED);
	if(panel.caption)
		panel.caption->location = panel.below;
	clock->Move(panel.prop, panel.front, TIME * pace);
	clock->Scale(panel.prop, {FRONT_SCALE, FRONT_SCALE}, TIME * pace)->OnEnd(*this, [this, &panel] {
		// Until this is set Unzoom does nothing, so a panel can't be sent back halfway.
		zoomed_in = true;
		if(panel.caption)
			panel.Write(panel.caption->Length());
		ShowCaption(panel, true);
	});
	clock->Tint(panel.prop, BRIGHT, DIMS);
	Dim(&panel, DIMMED, DIMS, Ease::ease_in); // its words may stand over others
}

void comic_book::Unzoom(double pace)
{
	constexpr double TIME = .375, BRIGHTENS = .5;
	if(!zoomed || !zoomed_in || unzooming)
		return;
	unzooming = true;
	ComicPanel &panel = *zoomed;
	ShowCaption(panel, false);
	if(panel.caption)
		panel.caption->location = panel.later;
	clock->Move(panel.prop, panel.home, TIME * pace);
	clock->Scale(panel.prop, {1, 1}, TIME * pace)->OnEnd(*this, [this, &panel] {
		// Lowered only at the end, so that it passes over its neighbours on the way. `zoomed`
		// lasts as long and keeps Hover and the next Zoom waiting.
		panel.Raise(-RAISED);
		zoomed = nullptr;
		unzooming = zoomed_in = false;
	});
	Dim(&panel, BRIGHT, BRIGHTENS);
}

// The keys lead from panel to panel; past either end they begin again with the first.
void comic_book::Navigate(int way)
{
	if(!all_done)
		return;
	// With 7 panels, 3 and way 1 lead to 4. From 7 the next would be 8: the panel goes back,
	// last_zoom becomes 0, and the following key opens 1 whichever way it points. Way 0 closes a
	// panel, or opens 1 if there was none.
	const int next = last_zoom ? last_zoom + way : 1;
	const bool there = next >= 1 && next <= int(panels.size());
	if(way || !last_zoom)
	{
		next_zoom = there ? next : 0;
		if(!there)
			last_zoom = 0;
	}
	Unzoom();
}

void comic_book::Hover(ComicPanel *panel)
{
	if(panel == hovered)
		return;
	if(hovered)
		ShowCaption(*hovered, false);
	hovered = panel;
	if(!panel || !panel->caption)
		return;
	// In full, since Type writes only for the panel in front.
	panel->Write(panel->caption->Length());
	ShowCaption(*panel, true);
}

ComicPanel *comic_book::PanelAt(Vec pixel)
{
	const Vec at = front.FromWindow(pixel);
	// The point is taken into the panel's own coordinates, where its size lies around the origin,
	// so scale and sheet need no reckoning here.
	for(const auto &panel : panels)
		if(Rect::Around(panel->size).Holds(panel->prop->FromWorld(at)))
			return panel.get();
	return nullptr;
}

void comic_book::OnPointerMoveEvent(double x, double y)
{
	if(all_done && !zoomed)
		Hover(PanelAt({x, y}));
}

void comic_book::OnMouseLeftEvent(bool pressed)
{
	if(!std::exchange(down, pressed) || pressed) // what was pressed before the page came is let go without effect
		return;
	if(!all_done)
		return Advance();
	// `layer` is empty until Land has inserted the button, so before that a click goes on to the
	// panels.
	if(skip->layer && skip->Bounds().Holds(skip->FromWorld(words.FromWindow(Input::pointer))))
		return Back(0);
	ComicPanel *panel = PanelAt(Input::pointer);
	if(panel && !zoomed)
		Zoom(*panel);
	else
		Unzoom();
}

void comic_book::OnKeyboardEvent(int code, bool pressed)
{
	if(!pressed)
		return;
	// Once the page is complete these keys close a panel but open none; the arrows do that.
	if(Key::Confirms(code) || code == 'r')
		all_done ? Unzoom() : Advance();
	else if(const int way = int(Key::Way(code).x))
		Navigate(way);
	else if(Key::Way(code).y != 0)
		Navigate(0);
}
