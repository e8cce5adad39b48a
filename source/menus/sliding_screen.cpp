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

// In view, or so far aside that nothing of it is seen whatever the window.
static Vec PlaceOf(const Layer &layer, Vec way) { return way * layer.viewport->units; }

void SlidingScreen::Park(bool in_view)
{
	for(Layer *layer : layers)
		layer->base->location = in_view ? Vec() : PlaceOf(*layer, Beyond());
}

void SlidingScreen::Slide(bool in, std::function<void()> done)
{
	const double seconds = (SLIDE_TIME + (Game::mobile ? LONGER : 0)) * std::exchange(slower, 1);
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
	for(Layer *layer : layers)
		slide = Shell::menus->Move(layer->base, in ? Vec() : PlaceOf(*layer, Beyond()), seconds);
	slide->OnEnd(*this, [this, done = std::move(done)] {
		animating = false;
		slide = nullptr;
		done();
	});
}

Vec SlidingScreen::Beyond() const
{
	static constexpr Vec WAYS[]{{0, 1}, {0, -1}, {-1, 0}, {1, 0}};
	return WAYS[int(side)];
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
	visible = true;
	Park(false);
	Choose("", true);
	Slide(true, [this] { OnArrival(); });
}

void SlidingScreen::OnArrival() { Choose(first_button, true); }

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

// It grows, and settles again when it is left.
void SlidingScreen::Light(MenuButton &button, bool on)
{
	if(!button.size)
		button.size = button.plain->scale;
	const PropRef &seen = on ? button.hover : button.plain;
	seen->scale = *button.size * (on ? 1 : button.grow);
	Shell::menus->Scale(seen, *button.size * (on ? button.grow : 1), GROW_TIME, Ease::bounce);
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

// It looks as the others do, but a key still presses it, and finds its way from there.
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
		each.hover->visible = each.there && lit && each.name == chosen;
		each.plain->visible = each.there && (each.both || !each.hover->visible);
	}
}

void SlidingScreen::Enable(MenuButton &button, bool enabled)
{
	constexpr double DARK = .33;
	button.enabled = enabled;
	button.plain->colour = button.hover->colour = enabled ? Colour() : Colour{DARK, DARK, DARK, 1};
}

void SlidingScreen::Press(MenuButton &button)
{
	Audio::PlayMenuSound(button.enabled ? button.click_sound : "injure", SOUND);
	if(!button.enabled)
		return;
	if(button.name != "back")
		first_button = button.name;
	DoAction(button.name);
}

void SlidingScreen::Arrange(const std::vector<std::vector<std::string>> &rows)
{
	ways.clear();
	int wide = 0;
	const int high = int(rows.size());
	for(const auto &row : rows)
		wide = std::max(wide, int(row.size()));
	const auto at = [&](int row, int column) {
		const std::vector<std::string> &names = rows[(row + high) % high];
		column = (column + wide) % wide;
		return column < int(names.size()) ? names[column] : "";
	};
	// The next one in a column, and from its end to the other.
	const auto along = [&](int row, int column, int step) {
		for(int away = 1; away < high; ++away)
			if(const std::string next = at(row + (away * step) % high, column); !next.empty())
				return next;
		return at(row, column);
	};
	// In the next column the one that is nearest.
	const auto across = [&](int row, int column, int step) {
		for(int beside = 1; beside < wide; ++beside)
			for(int away = 0; away < high; ++away)
				for(const int next : {row - away, row + away})
					if(next >= 0 && next < high && !at(next, column + (beside * step) % wide).empty())
						return at(next, column + (beside * step) % wide);
		return at(row, column);
	};
	for(int row = 0; row < high; ++row)
		for(int column = 0; column < int(rows[row].size()); ++column)
			if(const std::string &name = rows[row][column]; !name.empty() && !ways.contains(name))
				ways[name] = {
					across(row, column, 1), across(row, column, -1), along(row, column, -1), along(row, column, 1)};
}

void SlidingScreen::Arrange()
{
	constexpr double ASIDE = 3; // so much nearer seems what lies straight ahead
	ways.clear();
	const Vec all = layers.back()->viewport->units;
	const auto beside = [&](const MenuButton &from, Vec way) {
		std::pair<double, std::string> nearest{INFINITY, from.name};
		for(const MenuButton &each : buttons)
		{
			const Vec there = each.place.Centre() - from.place.Centre();
			const double ahead = there.x * way.x + there.y * way.y, aside = std::abs(there.x * way.y + there.y * way.x);
			const double round = ahead > 0 ? 0 : std::abs(all.x * way.x + all.y * way.y);
			if(each.there && &each != &from)
				nearest = std::min(nearest, {ahead + round + ASIDE * aside, each.name});
		}
		return nearest.second;
	};
	for(const MenuButton &each : buttons)
		if(each.there)
			ways[each.name] = {
				beside(each, {1, 0}), beside(each, {-1, 0}), beside(each, {0, 1}), beside(each, {0, -1})};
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

// Each picture stands where it lies in the whole one.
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
	const auto found =
		std::ranges::find_if(buttons, [&](const MenuButton &each) { return each.there && each.place.Holds(at); });
	return found == buttons.end() ? nullptr : &*found;
}

void SlidingScreen::OnPointerMoveEvent(double x, double y)
{
	if(const MenuButton *button = Under({x, y}))
		Choose(button->name);
	else
		Leave();
}

// The mouse acts at once. A finger shows what it is on, and may think better of it until it is lifted.
void SlidingScreen::OnMouseLeftEvent(bool pressed)
{
	MenuButton *button = Under(Input::pointer);
	const bool acts = Menus::finger ? !pressed && touched : pressed;
	touched = Menus::finger && pressed && button;
	if(button && acts)
		Press(*button);
	else if(Menus::finger && !pressed)
		Leave();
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
		if(MenuButton *button = Find(chosen))
			Press(*button);
		return;
	}
	const Vec way = Key::Way(code);
	if(way == Vec())
		return;
	const auto from = ways.find(chosen);
	if(from == ways.end())
		return Choose(first_button);
	const auto &[right, left, up, down] = from->second;
	Choose(way.x > 0 ? right : way.x < 0 ? left : way.y > 0 ? up : down);
}
