#include "menus/sliding_screen.h"

#include "engine/audio.h"
#include "engine/game.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "platform/input.h"
#include "platform/pen.h"

#include <algorithm>

constexpr double SLIDE_TIME = .5, GROW_TIME = .25, SOUND = .5;

void SlidingScreen::Slide(Vec to, std::function<void()> done)
{
	if(slide)
		slide->Cancel();
	animating = true;
	for(Layer *layer : layers)
		slide = Shell::menus->Move(layer->base, to, SLIDE_TIME);
	slide->OnEnd(*this, [this, done = std::move(done)] {
		animating = false;
		slide = nullptr;
		done();
	});
}

Vec SlidingScreen::Aside() const { return {0, Game::menuHeight}; }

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
	for(Layer *layer : layers)
		layer->base->location = Aside();
	Choose("", true);
	Slide({}, [this] { Choose(first_button, true); });
}

void SlidingScreen::Hide(const std::string &)
{
	Slide(Aside(), [this] { visible = false; });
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

void SlidingScreen::Choose(const std::string &button, bool silent)
{
	if(button == chosen && !button.empty())
		return;
	chosen = button;
	for(const MenuButton &each : buttons)
	{
		each.hover->visible = each.there && (each.name == chosen || each.picked);
		each.plain->visible = each.there && (each.both || !each.hover->visible);
		if(each.name != chosen)
			continue;
		each.hover->scale = each.plain->scale;
		Shell::menus->Scale(each.hover, each.plain->scale * each.grow, GROW_TIME, Ease::bounce);
		if(!silent && !Game::mobile)
			Audio::PlayMenuSound(each.hover_sound, SOUND);
	}
	OnChoose();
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
	if(button.enabled)
		DoAction(button.name);
}

void SlidingScreen::Arrange(const std::vector<std::vector<std::string>> &rows)
{
	ways.clear();
	const auto at = [&](int row, int column) {
		const bool there = row >= 0 && row < int(rows.size()) && column >= 0 && column < int(rows[row].size());
		return there ? rows[row][column] : "";
	};
	// The next one in a column, or in the next column the one that is nearest.
	const auto along = [&](int row, int column, int step) {
		for(int next = row + step; next >= 0 && next < int(rows.size()); next += step)
			if(!at(next, column).empty())
				return at(next, column);
		return at(row, column);
	};
	const auto across = [&](int row, int column, int step) {
		for(int away = 0; away < int(rows.size()); ++away)
			for(const int next : {row - away, row + away})
				if(!at(next, column + step).empty())
					return at(next, column + step);
		return at(row, column);
	};
	for(int row = 0; row < int(rows.size()); ++row)
		for(int column = 0; column < int(rows[row].size()); ++column)
			if(const std::string &name = rows[row][column]; !name.empty() && !ways.contains(name))
				ways[name] = {
					across(row, column, 1), across(row, column, -1), along(row, column, -1), along(row, column, 1)};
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
	pack.Show(prop, frame);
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
	const MenuButton *button = Under({x, y});
	Choose(button ? button->name : "");
}

void SlidingScreen::OnMouseLeftEvent(bool pressed)
{
	if(MenuButton *button = pressed ? Under(Input::pointer) : nullptr)
		Press(*button);
}

int SlidingScreen::Sideways(int code) { return util::in_table(code, {358, 100}) - util::in_table(code, {356, 97}); }

void SlidingScreen::OnKeyboardEvent(int code, bool pressed)
{
	if(!pressed)
		return;
	if(util::in_table(code, {13, 32, 106, 107, 110, 109}))
	{
		if(MenuButton *button = Find(chosen))
			Press(*button);
		return;
	}
	const auto from = ways.find(chosen);
	if(from == ways.end())
		return Choose(first_button);
	const auto &[right, left, up, down] = from->second;
	if(const int way = Sideways(code))
		Choose(way > 0 ? right : left);
	else if(util::in_table(code, {357, 119}))
		Choose(up);
	else if(util::in_table(code, {359, 115}))
		Choose(down);
}
