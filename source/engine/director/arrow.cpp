#include "engine/camera.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/director/hints.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/resources.h"
#include "junk/effects.h"
#include "junk/things.h"

#include <algorithm>
#include <cmath>
#include <numbers>

// The blinking arrow that shows hints. What it points at is chosen in hints.cpp.
namespace Director {
	constexpr Colour ARROW{1, 1, 0, 1}, FADED{0, 0, 0, 0};

	// For one level.
	Hint hint;
	static bool glides = false; // the arrow is on its way to another subject
	static bool shown = true;   // whether it can be seen now, while it blinks
	static int blink_timer = 0, blinks = 0;

	void HideHints()
	{
		hint = {};
		glides = false;
		if(hint_prop)
			hint_prop->visible = subject_prop->visible = false;
	}

	static void ShowSubject()
	{
		subject_prop->deck = nullptr;
		subject_prop->frame = 1;
		if(!hint.icon.empty())
			Resources::SpriteTexture(subject_prop, hint.icon);
		// A single picture has set its frame already; of a sheet the hint names one.
		if(hint.frame > 1)
			subject_prop->frame = hint.frame;
		// Behind a large picture one couldn't see where the arrow points.
		constexpr double MOST = 18;
		const Rect size = subject_prop->Bounds();
		const double scale = std::min(hint.scale, MOST / std::sqrt(std::max(size.Width() * size.Height(), 1.)));
		subject_prop->scale = {scale, scale};
	}

	// The arrow shows three times briefly, then once for longer.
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

	// Touch buttons and items reach far into the view, and would hide the arrow.
	static bool Covered(Vec at)
	{
		constexpr Vec HALF{15, 13};
		for(const double x : {-HALF.x, HALF.x})
			for(const double y : {-HALF.y, HALF.y})
				if(Engine::hud_layer.Pick(at + Vec{x, y}))
					return true;
		return false;
	}

	// Where the arrow stands: above its subject or, if that is out of view, at the edge of the screen. `way`: its direction.
	static Vec Aim(Vec &way)
	{
		constexpr double ABOVE = 1.2, ASIDE = 4;
		const bool close = Record.hints_unrestricted();
		const double side = close ? 64 : Game::mobile ? 164 : 96, top = 64, bottom = Game::mobile && !close ? 100 : 64;
		const double right = Game::worldWidth2 - side, upper = Game::worldHeight2 - top;
		const double lower = bottom - Game::worldHeight2;
		const Vec at = Engine::hud_layer.FromWindow(Engine::sprite_layer.ToWindow(*hint.at));
		const Vec out{double((at.x > right) - (at.x < -right)),
			double((at.y > upper - hint.height) - (at.y < lower - hint.height))};
		if(out == Vec{})
		{
			way = {0, -1};
			subject_prop->location = {Things::bosses.Size() ? 4. : 0., 0};
			return at + Vec{0, hint.height / Camera::ZoomFactor() * ABOVE};
		}
		way = out;
		subject_prop->location = {out.y ? 0. : 6., 0};
		Vec edge{out.x ? out.x * right : at.x, out.y ? (out.y < 0 ? lower : upper) : at.y};
		while(HUD::touchControls && out.x && Covered(edge))
			edge.x -= ASIDE * out.x;
		return edge;
	}

	void ShowHint(const Hint &next)
	{
		constexpr Vec GLIDE{3, 2};
		if(!hints || !hint_prop || !next.at)
			return HideHints();
		glides |= hint && next.subject != hint.subject;
		hint = next;
		ShowSubject();
		Vec way;
		const Vec goal = Aim(way);
		Vec &at = hint_prop->location;
		const Vec remaining = goal - at;
		const Vec step{std::clamp(remaining.x, -GLIDE.x, GLIDE.x), std::clamp(remaining.y, -GLIDE.y, GLIDE.y)};
		glides &= step != remaining;
		if(glides)
			way = {remaining.x < 0 ? -1. : 1., 0};
		at = glides ? at + step : goal;
		hint_prop->rotation = std::atan2(way.y, way.x) * 180 / std::numbers::pi + 180; // its picture points to the left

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
			Engine::hud_layer, "hint-arrow.png", {.priority = -100, .scale = {ARROW_SIZE, ARROW_SIZE}});
		hint_prop->colour = ARROW;
		subject_prop = Resources::Picture(Engine::hud_layer, "", {.priority = -90});
		hint_prop->solid = subject_prop->solid = false;
		subject_prop->place_prop = hint_prop;
		HideHints();
	}

	// The player has switched hints on or off. Once asked for, they come at any difficulty.
	void OnHintsChange()
	{
		if(!Engine::Stands())
			return;
		BuildHints(Game::EASY);
		HUD::BuildButtonUI();
	}

	// Choosing hard switches hints off.
	void OnDifficultyChange()
	{
		BuildHints(Game::difficulty);
		hints = hints && Game::difficulty < Game::HARD;
		HUD::BuildButtonUI();
	}
}
