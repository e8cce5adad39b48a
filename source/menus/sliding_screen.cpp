/*
 * Runs a menu screen that slides in and out, and settles which of its buttons is chosen. Show
 * parks the layers out of sight, chooses the button pressed last and slides them in; Hide slides
 * them out and only then clears `visible`. Pointer and keys both end in Choose, which keeps
 * `chosen` and `lit`, while presses go through Obey to DoAction. Arrow keys ask Next, which looks
 * in the grid before `ways`.
 */
#include "menus/sliding_screen.h"

#include "engine/audio.h"
#include "engine/game.h"
#include "engine/keys.h"
#include "engine/log.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "platform/input.h"
#include "platform/pen.h"

#include <algorithm>

constexpr double GROW_TIME = .25, SOUND = .5, SLIDE_TIME = .5, LONGER = .2;

void SlidingScreen::Park(bool in_view)
{
	for(Layer *layer : layers)
		layer->base->location = in_view ? Vec() : side * Menus::offscreen;
}

double SlidingScreen::SlideTime() { return SLIDE_TIME + (Game::mobile ? LONGER : 0); }

void SlidingScreen::Slide(bool in, std::function<void()> done)
{
	// Taken out even if nothing slides below, so a special time serves one call and the next falls
	// back to SlideTime.
	const double seconds = std::exchange(next_slide, {}).value_or(SlideTime());
	if(layers.empty()) // it could not be built
		return done();
	if(slide)
		slide->Cancel();
	if(Menus::NoTransition())
	{
		Park(in);
		return done();
	}
	animating = true;
	// All moves last equally long, and `slide` keeps the last, whose end stands for the others.
	for(Layer *layer : layers)
		slide = Shell::menus->Move(layer->base, in ? Vec() : side * Menus::offscreen, seconds);
	slide->OnEnd(*this, [this, done = std::move(done)] {
		animating = false;
		slide = nullptr;
		done();
	});
}

void SlidingScreen::Build()
{
	if(!std::exchange(built, true))
		FirstRun();
}

void SlidingScreen::Show()
{
	Build();
	Enter();
	Park(false);
	// Choose ignores a button that is already lit. Clearing the choice first lets `first_button`
	// grow again though it was still lit when the screen closed.
	Choose("", true);
	Choose(first_button, true);
	visible = true;
	const auto come = [this] { Slide(true, [this] { OnArrival(); }); };
	if(!pause || Menus::NoTransition())
		return come();
	// `visible` is already true during the wait, so without `animating` a resize would park the
	// screen in full view. `slide` holds the wait, so that a Hide meanwhile can cancel it.
	animating = true;
	slide = Shell::menus->After(pause * Action::STEP)->OnEnd(*this, come);
}

void SlidingScreen::Hide(const std::string &)
{
	Slide(false, [this] { visible = false; });
}

void SlidingScreen::GetRenderTables(std::vector<Layer *> &list)
{
	list.insert(list.end(), layers.begin(), layers.end());
}

MenuButton *SlidingScreen::Find(const std::string &button)
{
	const auto found = std::ranges::find(buttons, button, &MenuButton::name);
	return found == buttons.end() ? nullptr : &*found;
}

// A button grows when it is chosen, and settles again when it is left.
void SlidingScreen::Light(MenuButton &button, bool on)
{
	// The resting scale is noted once, before anything has grown. With a scale of 1 and `grow`
	// 1.05, `hover` goes from 1 to 1.05; on leaving, `plain` takes over at 1.05 and shrinks to 1,
	// so the change of pictures doesn't jump.
	if(!button.size)
		button.size = button.plain->scale;
	const PropRef &seen = on ? button.hover : button.plain;
	seen->scale = *button.size * (on ? 1 : button.grow);
	Shell::menus->Scale(seen, *button.size * (on ? button.grow : 1), GROW_TIME, on ? Ease::bounce : Ease::hop);
	OnLight(button, on);
}

void SlidingScreen::Choose(const std::string &button, bool silent)
{
	const std::string before = lit ? chosen : "";
	if(button == before && !button.empty())
		return;
	chosen = button;
	lit = !button.empty();
	ShowChoice();
	if(MenuButton *old = Find(before))
		Light(*old, false);
	if(MenuButton *now = Find(chosen))
	{
		Light(*now, true);
		if(!silent && !Game::mobile && !now->hover_sound.empty())
			Audio::PlayMenuSound(now->hover_sound, SOUND);
	}
	OnChoose();
}

// The pointer has left the chosen button: it looks like the others again, but stays the one from which the keys go on.
void SlidingScreen::Leave()
{
	if(!lit)
		return;
	lit = false;
	ShowChoice();
	if(MenuButton *old = Find(chosen))
		Light(*old, false);
	OnChoose();
}

void SlidingScreen::ShowChoice()
{
	for(const MenuButton &each : buttons)
	{
		each.hover->visible = each.there && ((lit && each.name == chosen) || each.picked);
		each.plain->visible = each.there && (each.both || !each.hover->visible);
	}
}

// Neither Under nor Obey asks for `enabled`, so a dark button can still be chosen, and its press
// reaches DoAction.
void SlidingScreen::Enable(MenuButton &button, bool enabled)
{
	constexpr double DARK = .33;
	button.enabled = enabled;
	button.plain->colour = button.hover->colour = enabled ? Colour() : Colour{DARK, DARK, DARK, 1};
}

void SlidingScreen::Obey(const std::string &button)
{
	first_button = button;
	DoAction(button);
}

void SlidingScreen::Soon(int steps, std::function<void()> deed)
{
	if(due)
		due->Cancel();
	// If the screen is hidden or sliding when the time is up, the deed is dropped, not put off.
	due = Shell::menus->After(steps * Action::STEP)->OnEnd(*this, [this, deed = std::move(deed)] {
		if(visible && !animating)
			deed();
	});
}

void SlidingScreen::List(const std::vector<std::string> &names)
{
	ways.clear();
	// The ends join: of three names, the first has (0 + 3 - 1) % 3 = 2 above it and 1 below.
	// Adding `count` first keeps the unsigned index from passing below zero.
	for(std::size_t i = 0, count = names.size(); i < count; ++i)
		ways[names[i]] = {"", "", names[(i + count - 1) % count], names[(i + 1) % count]};
}

void SlidingScreen::Row(const std::vector<std::string> &names)
{
	ways.clear();
	for(std::size_t i = 0, count = names.size(); i < count; ++i)
		ways[names[i]] = {names[(i + 1) % count], names[(i + count - 1) % count], "", ""};
}

void SlidingScreen::Grid(std::vector<std::vector<std::string>> rows, bool on)
{
	grid = std::move(rows);
	reads_on = on;
}

// A button may fill several cells. If it fills columns 1 and 2 and `column` is 2, the cell in
// column 2 is returned, so going up or down keeps to that side; otherwise its first cell is. A row
// of -1 means that it isn't in the grid.
SlidingScreen::Cell SlidingScreen::CellOf(const std::string &button) const
{
	Cell first{-1, 0};
	for(int row = 0; row < int(grid.size()); ++row)
		for(int at = 0; at < int(grid[row].size()); ++at)
			if(grid[row][at] == button && (first.row < 0 || at == column))
				first = {row, at};
	return first;
}

// The next cell that way: over a gap to what lies behind it, and from one end of the grid to the other.
SlidingScreen::Cell SlidingScreen::Beside(Cell from, Vec way) const
{
	const int high = int(grid.size());
	const auto wide = [&](int row) { return int(grid[row].size()); };
	const auto step = [&] { from = {from.row - int(way.y), from.column + int(way.x)}; };
	step();
	if(from.row >= 0 && from.row < high
		&& (from.column < 0 || from.column >= wide(from.row) || grid[from.row][from.column].empty()))
		step();
	from.row = from.row < 0 ? high - 1 : from.row >= high ? 0 : from.row;
	if(from.column >= 0 && from.column < wide(from.row))
		return from;
	// In rows of three, right from column 2 has stepped twice to 4 and comes in at column 0; left
	// from column 0 has reached -2 and comes in at the last column. With `reads_on` that is in the
	// next row or the one before, measured by that row's own width.
	const bool beyond = from.column >= 0;
	if(reads_on)
		from.row = (from.row + (beyond ? 1 : high - 1)) % high;
	return {from.row, beyond ? 0 : wide(from.row) - 1};
}

std::string SlidingScreen::Next(const std::string &from, Vec way) const
{
	if(const Cell cell = CellOf(from); cell.row >= 0)
	{
		const Cell next = Beside(cell, way);
		return grid[next.row][next.column];
	}
	const auto found = ways.find(from);
	if(found == ways.end())
		return first_button;
	const auto &[right, left, up, down] = found->second;
	return way.x > 0 ? right : way.x < 0 ? left : way.y > 0 ? up : down;
}

void SlidingScreen::Darken(Layer &layer)
{
	constexpr double LARGEST = 1e4;
	const PropRef night = std::make_shared<Prop>();
	night->bounds = Rect::Around({LARGEST, LARGEST});
	night->draw = [](Pen &pen) {
		pen.colour = {0, 0, 0, 1};
		pen.Box(Rect::Around({Game::worldWidth, Game::worldHeight}));
	};
	night->priority = -1;
	layer.Insert(night);
}

// The frame stands where it lies in the whole picture.
PropRef SlidingScreen::ShowFrame(
	Layer &layer, const Resources::SpritePack &pack, const std::string &frame, double priority, const PropRef &whole)
{
	const PropRef prop = std::make_shared<Prop>();
	if(!pack.Show(prop, frame))
		log("There is no picture \"" + frame + "\" for a menu");
	Resources::PositionTrimmedSprite(prop, frame, pack);
	prop->priority = priority;
	prop->parent = whole;
	layer.Insert(prop);
	return prop;
}

MenuButton *SlidingScreen::Under(Vec pixel)
{
	const Vec at = layers.back()->FromWindow(pixel);
	// Where places overlap, the earlier one in `buttons` wins. Circles reach half the width of
	// `place`: 20 from each centre if it is 40 wide.
	const auto found = std::ranges::find_if(buttons, [&](const MenuButton &each) {
		const auto near = [&](Vec centre) {
			return (at - each.place.Centre() - centre).Length() <= each.place.Width() / 2;
		};
		return each.there && (each.circles.empty() ? each.place.Holds(at) : std::ranges::any_of(each.circles, near));
	});
	return found == buttons.end() ? nullptr : &*found;
}

void SlidingScreen::OnPointerMoveEvent(double x, double y)
{
	if(const MenuButton *button = Under({x, y}))
		Choose(button->name);
	else
		Leave();
}

// The mouse presses at once, and what lies under it when it is let go is chosen. A finger only chooses the button that it
// touches, and presses when it is lifted there.
void SlidingScreen::OnMouseLeftEvent(bool pressed)
{
	const bool finger = Menus::finger && !at_once;
	const MenuButton *button = Under(Input::pointer);
	// Must read `touched` before the next line renews it. A finger coming down on a button only
	// sets it; lifted over a button it then presses, and lifted elsewhere it leaves.
	const bool acts = finger ? !pressed && touched : pressed;
	touched = finger && pressed && button;
	if(button && acts)
	{
		Obey(button->name);
		if(!button->click_sound.empty())
			Audio::PlayMenuSound(button->click_sound, SOUND);
	}
	else if(!pressed)
		button && !finger ? Choose(button->name, true) : Leave();
}

void SlidingScreen::OnResize()
{
	if(built && !animating)
		Park(visible);
}

void SlidingScreen::OnKeyboardEvent(int code, bool pressed)
{
	if(!pressed)
		return;
	if(Key::Confirms(code))
	{
		if(Find(chosen))
			Obey(chosen);
		return;
	}
	static constexpr int ASLANT[] = {'W', 'A', 'S', 'D', Key::up_left, Key::up_right, Key::down_left, Key::down_right};
	Vec way = Key::Way(code);
	std::string next = way == Vec() ? "" : Next(chosen, way);
	if(util::in_table(code, ASLANT)) // with Shift, or from the corners of the keypad, they lead up and down lists alone
	{
		// A grid counts as leading everywhere, so there these keys go to `home`, or stay put
		// without one. In a row they do nothing; in a list, whatever doesn't point up goes down.
		const auto leads = [&](Vec where) { return !grid.empty() || !Next(chosen, where).empty(); };
		const bool list = !leads(Edge::right), row = !leads(Edge::above);
		way = list ? Vec(0, way.y > 0 ? 1 : -1) : Vec();
		next = list ? Next(chosen, way) : row ? "" : home.empty() ? chosen : home;
	}
	if(next.empty())
		return;
	// Has to happen while `chosen` is still the old button. The column reached is kept, since a
	// name alone can't tell which cell of a wide button the keys are on.
	if(const Cell cell = CellOf(chosen); cell.row >= 0)
		column = Beside(cell, way).column;
	lit &= next != chosen; // a button at an end stirs once more
	Choose(next);
}
