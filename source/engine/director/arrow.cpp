#include "engine/camera.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/director/hints.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/resources.h"
#include "heart/tillwick.h"
#include "junk/effects.h"
#include "junk/things.h"

#include <algorithm>
#include <cmath>
#include <numbers>

// The blinking arrow of the hints. What it shows, hints.cpp says.
namespace Director {
	constexpr Colour ARROW{1, 1, 0, 1}, FADED{0, 0, 0, 0};

	// For one level.
	Hint hint;
	static std::optional<Vec> last_goal; // on the screen; none: it wasn't to be seen
	static int glides = 0;               // so fast, to something else or along the way
	static bool shown = true;            // it blinks
	static int blink_timer = 0, blinks = 0;

	void HideHints()
	{
		hint = {};
		last_goal = {};
		glides = 0;
		if(hint_prop)
			hint_prop->visible = subject_prop->visible = false;
	}

	static void ShowSubject()
	{
		subject_prop->deck = nullptr;
		subject_prop->frame = 1;
		if(!hint.icon.empty())
			Resources::SpriteTexture(subject_prop, hint.icon);
		// A picture that stands among others on a sheet has its frame already.
		if(hint.frame > 1)
			subject_prop->frame = hint.frame;
		// Behind a large picture one couldn't see where the arrow points. A tool is thin: it lies across the arrow.
		constexpr double MOST = 18, LONGEST = 38, THIN = 1.5;
		const Rect size = subject_prop->Bounds();
		const double area = std::max(size.Width() * size.Height(), 1.);
		const bool thin = size.Height() > THIN * size.Width();
		const double largest = Things::bosses.Size() ? 1.25 : .75;
		const double scale = std::min(largest, thin ? LONGEST / size.Height() : MOST / std::sqrt(area));
		subject_prop->rotation = thin ? -45 : 0;
		subject_prop->scale = {scale, scale};
	}

	// Three times short, then once long.
	static void Blink()
	{
		constexpr int ON = 64, LONG = 128, OFF = 24, ROUND = 4;
		if(Engine::step <= blink_timer)
			return;
		shown = !shown;
		if(shown)
			blinks = (blinks + 1) % ROUND;
		blink_timer = Engine::step + (!shown ? OFF : blinks ? ON : LONG);
	}

	// Above what it shows, or on the way there.
	static Vec Aim(Vec &way)
	{
		constexpr double ABOVE = 1.2;
		const bool close = Record.hints_unrestricted();
		const double side = close ? 64 : Game::mobile ? 164 : 96, top = 64, bottom = Game::mobile && !close ? 100 : 64;
		const double right = Game::worldWidth2 - side, upper = Game::worldHeight2 - top;
		const double lower = bottom - Game::worldHeight2;
		const auto on_screen = [](Vec at) { return Engine::hud_layer.FromWindow(Engine::sprite_layer.ToWindow(at)); };
		if(const auto slot = HUD::OverSlot(hint.icon); slot && hint.to_eat)
		{
			way = {0, -1}; // he is to eat it: there is the key for it
			subject_prop->location = {};
			return *slot;
		}
		const Vec there = on_screen(*hint.at);
		if(std::abs(there.x) <= right && there.y >= lower - hint.height && there.y <= upper - hint.height)
		{
			way = {0, -1};
			subject_prop->location = {Things::bosses.Size() ? 4. : 0., 0};
			return there + Vec{0, hint.height / Camera::ZoomFactor() * ABOVE};
		}
		const Sign sign = LeadTo(*hint.at, [&](Vec each) {
			const Vec at = on_screen(each);
			return std::abs(at.x) < Game::worldWidth2 && std::abs(at.y) < Game::worldHeight2;
		});
		way = sign.onward;
		subject_prop->location = {std::abs(way.x) > std::abs(way.y) ? 6. : 0., 0};
		const Vec at = on_screen(sign.at);
		return {std::clamp(at.x, -right, right), std::clamp(at.y, lower, upper)};
	}

	void ShowHint(const Hint &next)
	{
		constexpr double JUMP = 24;
		constexpr int HURRIES = 5;
		constexpr Vec GLIDE{3, 2};
		if(!hints || !hint_prop || !next.at)
			return HideHints();
		const bool other = !hint || (*next.at - *hint.at).Length() > JUMP;
		hint = next;
		ShowSubject();
		Vec way;
		const Vec goal = Aim(way);
		if(last_goal && (goal - *last_goal).Length() > JUMP)
			glides = other ? 1 : HURRIES;
		last_goal = goal;
		Vec &at = hint_prop->location;
		const Vec left = goal - at, most = GLIDE * glides;
		at = glides ? at + Vec{std::clamp(left.x, -most.x, most.x), std::clamp(left.y, -most.y, most.y)} : goal;
		if(at == goal)
			glides = 0;
		if(glides == 1)
			way = {left.x < 0 ? -1. : 1., 0};
		hint_prop->rotation = std::atan2(way.y, way.x) * 180 / std::numbers::pi + 180; // painted, it points to the left

		const bool before = subject_prop->visible;
		Blink();
		const bool now = subject_prop->visible = shown || glides;
		hint_prop->visible = now || !Effects::Plain();
		if(now != before && !Effects::Plain())
			Engine::animations->Tint(hint_prop, now ? ARROW : FADED, .2, Ease::linear);
	}

	void StartArrow()
	{
		hints = false;
		hint_prop = subject_prop = nullptr;
		HideHints();
		ForgetWay();
		shown = true;
		blink_timer = blinks = 0;
	}

	void BuildHints(int difficulty)
	{
		hints = Game::hints && !Record.hints().empty() && difficulty <= Record.hints_difficulty();
		if(!hints || hint_prop)
			return;
		constexpr double ARROW_SIZE = 1.5;
		hint_prop = Resources::Picture(
			Engine::hud_layer, "hint-arrow.png", {.priority = 400, .scale = {ARROW_SIZE, ARROW_SIZE}});
		hint_prop->colour = ARROW;
		subject_prop = Resources::Picture(Engine::hud_layer, "", {.priority = 410});
		hint_prop->solid = subject_prop->solid = false;
		subject_prop->place_prop = hint_prop;
		HideHints();
	}

	void OnHintsChange()
	{
		if(!Engine::in_place)
			return;
		BuildHints(Engine::difficulty);
		HUD::BuildButtonUI();
	}

	// The hardest difficulty has none.
	void OnDifficultyChange()
	{
		BuildHints(Game::difficulty);
		hints = hints && Game::difficulty < Game::HARD;
		HUD::BuildButtonUI();
	}
}
