/*
 * Builds menu screens out of props and texts in one layer and turns input on sliders into values.
 * What the Add methods make is kept under the entry's name, by which the Set methods and OnLight
 * find it again. A pointer or key only calls OnSlide; the knob stays put until a screen answers
 * with SetSlider. On a change of language, texts from Write get new words and a new font, those
 * from WriteLines only the font.
 */
#include "menus/form.h"

#include "engine/keys.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "engine/words.h"
#include "platform/input.h"

// The pointer's way is 5 units longer at both ends, so 0 and 1 are easy to reach. Around a centre
// of 0 the pointer goes from -55 to 55 while the knob goes from -50 to 50.
constexpr double TRACK = 100, REACH = 110; // how far the knob moves from 0 to 1, and how far the pointer; in units

PropRef Form::Place(const DeckRef &deck, Vec at, double priority, Vec scale)
{
	const PropRef prop = std::make_shared<Prop>();
	prop->deck = deck;
	prop->location = at;
	prop->scale = scale;
	prop->priority = priority;
	layer.Insert(prop);
	return prop;
}

// The panel's upper and lower rims keep their height, however high it is.
void Form::AddPanel(Vec centre, Vec size)
{
	const DeckRef &middle = Resources::backs["menu-middle-brown"], &top = Resources::backs["menu-top-brown"];
	// Only the middle is stretched upwards. With a height of 258 and rims of 20, the middle fills
	// 218 and the rims' centres lie 119 above and below the panel's.
	const double rim = top->Size().y, wide = size.x / top->Size().x, high = (size.y - 2 * rim) / middle->Size().y;
	const Vec to_rim{0, (size.y - rim) / 2};
	for(const PropRef &each : {Place(middle, centre, 0, {wide, high}), Place(top, centre + to_rim, 0, {wide, 1}),
			Place(Resources::backs["menu-bottom-brown"], centre - to_rim, 0, {wide, 1})})
		each->colour = {.7, .7, .7, 1}; // darker than what can be pressed on it
}

TextRef Form::WriteLines(const std::string &words, Vec at, double size, Vec box, Align across, const char *font)
{
	const TextRef text =
		std::make_shared<Text>(words, Resources::fonts[font], size, Rect::Around(box), across, Align::centre);
	text->location = at;
	text->priority = 10;
	layer.Insert(text);
	lines.emplace_back(text, font);
	return text;
}

TextRef Form::Write(const std::string &key, Vec at, double size)
{
	const TextRef text = WriteLines("", at, size, {600, 60}, Align::centre, "amiga");
	labels.push_back({text, key, at});
	Translate(labels.back());
	return text;
}

void Form::Translate(const Label &label)
{
	const bool english = Game::language == "English";
	const double scale = english ? 1 : Resources::alternate_language_scale;
	label.text->words = Words::Translate(label.key);
	label.text->scale = {scale, scale};
	// Counted from the label's own place, not from where the text stands now, so the shift doesn't
	// add up over several changes of language.
	label.text->location = label.at + Vec(0, english ? 0 : Resources::alternate_language_yoff);
	Resources::PaintWord(label.text, label.key, .25);
}

void Form::OnLanguageChange()
{
	// Texts from Write are in both lists: they get their font here and their words, size and place
	// from Translate.
	for(const auto &[text, font] : lines)
		text->font = Resources::fonts[font];
	for(const Label &label : labels)
		Translate(label);
}

MenuButton &Form::AddEntry(const std::string &name, const std::string &key, Vec at, Vec size)
{
	const DeckRef &plain = Resources::buttons["background"], &hover = Resources::buttons["background-press"];
	const Vec scale{size.x / plain->Size().x, size.y / plain->Size().y};
	buttons.push_back({name, Place(plain, at, 1, scale), Place(hover, at, 2, scale), Rect::Around(size, at)});
	buttons.back().grow = 1.02;
	captions[name] = Write(key, at);
	captions[name]->colour = {0, 0, 0, 1};
	return buttons.back();
}

void Form::AddCheck(const std::string &name, const std::string &key, Vec at)
{
	const double box = Resources::buttons["checkbox-no"]->Size().x;
	// The caption gives up the room of the mark. With a mark 26 wide the entry is 120 wide and
	// moves 15 to the right; its left edge then goes back to -75, so a press on the mark counts
	// too.
	const Vec size{ENTRY.x - box - 4, ENTRY.y};
	MenuButton &entry = AddEntry(name, key, at + Vec((ENTRY.x - size.x) / 2, 0), size);
	entry.grow = 1; // its mark grows instead
	entry.place.left = at.x - ENTRY.x / 2;
	// The mark has no picture until SetCheck gives it one.
	marks[name] = Place(nullptr, {entry.place.left + box / 2, at.y}, 3);
}

void Form::AddSlider(const std::string &name, Vec at)
{
	Place(Resources::buttons["slider"], at, 1, {(TRACK + 20) / Resources::buttons["slider"]->Size().x, 1});
	const PropRef knob = Place(Resources::buttons["slider-knob"], at, 2);
	const PropRef held = Place(Resources::buttons["slider-knob-press"], at, 3);
	const double reach = TRACK / 2 + 10;
	buttons.push_back({name, knob, held, Rect::Around({2 * reach, 24}, at)});
	buttons.back().grow = 1.02;
	const TextRef percent = WriteLines("", {-20, 26}, 17.5, {60, 30}, Align::centre);
	// The number hangs on the held knob and so moves along with it. It is clear until OnLight
	// tints it.
	percent->place_prop = held;
	percent->colour = {0, 0, 0, 0};
	sliders[name] = {at, percent};
}

TextRef Form::SetLabel(const std::string &entry, const std::string &key)
{
	// The label is found by the text that it shares with the caption. The entry must exist: at()
	// throws for an unknown name.
	Label &label = *std::ranges::find(labels, captions.at(entry), &Label::text);
	label.key = key;
	Translate(label);
	return label.text;
}

void Form::SetLabelParent(const std::string &entry, const PropRef &parent) { captions.at(entry)->parent = parent; }

void Form::SetCheck(const std::string &check, bool on)
{
	marks.at(check)->deck = Resources::buttons[on ? "checkbox-yes" : "checkbox-no"];
}

void Form::SetSlider(const std::string &name, double value)
{
	Slider &slider = sliders.at(name);
	slider.value = value;
	// Adding .5 rounds to the nearest percent: .456 gives 46%. The knob's place is counted from
	// the middle, so .75 puts it 25 units to the right.
	slider.percent->words = std::to_string(int(100 * value + .5)) + "%";
	const MenuButton &button = *Find(name);
	button.plain->location = button.hover->location = slider.centre + Vec((value - .5) * TRACK, 0);
}

// While a slider is chosen, its value in percent stands over it.
void Form::OnLight(const MenuButton &button, bool lit)
{
	constexpr double GROWN = 1.05, TIME = .25;
	if(const auto mark = marks.find(button.name); mark != marks.end())
	{
		// The mark starts from the opposite size, whatever an earlier change left it at.
		const double from = lit ? 1 : GROWN, to = lit ? GROWN : 1;
		mark->second->scale = {from, from};
		Shell::menus->Scale(mark->second, {to, to}, TIME, Ease::bounce);
	}
	if(const auto slider = sliders.find(button.name); slider != sliders.end())
		Shell::menus->Tint(slider->second.percent, lit ? Colour() : Colour{0, 0, 0, 0}, lit ? .125 : 1.5);
}

void Form::Hide(const std::string &next)
{
	// The button may be let go while another screen is shown. If this stayed set, a slider would
	// follow the bare pointer on return.
	held = false;
	SlidingScreen::Hide(next);
}

// Input.

// A slider follows the pointer for as long as that is held down on it.
void Form::SlideToPointer()
{
	const MenuButton *button = held ? Under(Input::pointer) : nullptr;
	if(!button || !sliders.contains(button->name))
		return;
	const double left = sliders[button->name].centre.x - REACH / 2;
	// With the centre at 0, a pointer at 22 gives (22 + 55) / 110 = .7. Beyond the ends the value
	// stays at 0 or 1.
	OnSlide(button->name, std::clamp((layer.FromWindow(Input::pointer).x - left) / REACH, 0., 1.));
}

void Form::OnPointerMoveEvent(double x, double y)
{
	SlidingScreen::OnPointerMoveEvent(x, y);
	SlideToPointer();
}

void Form::OnMouseLeftEvent(bool pressed)
{
	held = pressed;
	SlideToPointer();
	SlidingScreen::OnMouseLeftEvent(pressed);
}

void Form::OnKeyboardEvent(int code, bool pressed)
{
	constexpr double STEP = .05;
	const auto slider = sliders.find(chosen);
	const double way = code == 'A' || code == 'D' ? 0 : Key::Way(code).x; // with Shift these keys don't move the slider
	if(slider == sliders.end() || !way)
		return SlidingScreen::OnKeyboardEvent(code, pressed);
	// The release of such a key is swallowed as well, so the base sees neither half of the stroke.
	// From .98 a step to the right ends at 1.
	if(pressed)
		OnSlide(chosen, std::clamp(slider->second.value + way * STEP, 0., 1.));
}
