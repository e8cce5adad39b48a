// What moves over the panels of the comic book.

#include "engine/game.h"
#include "engine/resources.h"
#include "menus/comic.h"
#include "menus/comic_panel.h"
#include "platform/chance.h"
#include "platform/files.h"

#include <algorithm>
#include <cmath>

// The packs are shared by the whole program: `pictures` and `effects` hold one page at a time,
// while `thumbs` stays once it is loaded. LoadSheets has to run for the current page before
// AddEffects, which looks its pictures up here.
static Resources::SpritePack pictures, effects, thumbs;
static std::map<int, PropRef> tube; // the pieces of a pipe that runs through three panels

// Each page has pictures of its own; those of the page before are let go.
void comic_book::LoadSheets()
{
	// Pages count from 1, so 0 makes the first call load. The exchange notes the new page and
	// hands back the old one to compare.
	static int loaded = 0;
	if(std::exchange(loaded, page) == page)
		return;
	const std::string path = std::string("art/comics/") + pages[std::size_t(page - 1)].key;
	pictures = Resources::LoadSpriteLibs(path);
	// A page without an effects sheet gets an empty pack; otherwise the pictures of the page
	// before would still be found.
	effects =
		Files::Exists(path + "-effects.tbl") ? Resources::LoadSpriteLibs(path + "-effects") : Resources::SpritePack();
}

bool comic_book::ShowThumb(const PropRef &prop, int of_page)
{
	if(!thumbs)
		thumbs = Resources::LoadSpriteLibs("art/comics/thumbs");
	return thumbs.Show(prop, std::string("thumbs/") + pages[std::size_t(of_page - 1)].key + ".png");
}

// All four channels fall together, opacity included, so a darker picture also grows more
// transparent, and Grey(0) is nothing at all rather than black.
static Colour Grey(double light) { return {light, light, light, light}; }

namespace {
	// A light that pulses between its least and its brightest, or grows and begins again.
	struct Glow
	{
		int page, panel;
		const char *picture;
		double brightest;
		int speed;
		// `grow` is added to the light at each update, `above` comes on top of the 2 that Shine
		// gives, and `aside` shifts the picture after it has been placed.
		double grow = .2, least = 0, above = 0;
		bool again = false;
		double aside = 0;
	};

	// Puts what moves on one panel.
	class Overlays
	{
	public:
		Overlays(ComicPanel &panel, std::string page, ActionRef clock)
			: panel(panel),
			  page(std::move(page)),
			  clock(std::move(clock))
		{}

		// Its picture lies on the panel where it was painted.
		Vec Show(const PropRef &prop, const std::string &picture) const
		{
			const std::string name = page + "/" + picture + ".png";
			if(effects.Show(prop, name))
			{
				// The lookup isn't checked: it relies on Show having found the same name in
				// `frames`.
				const AtlasFrame &frame = effects.frames.find(name)->second;
				const auto &[x, y, width, height] = frame.spriteColorRect;
				const auto &[whole_width, whole_height] = frame.spriteSourceSize;
				// The sheet keeps a picture without its empty border, so this is how far the
				// middle of what is left lies from the middle of the whole, with y turned upwards.
				// In a whole of 100 x 80, a rest of 30 x 10 at (10, 20) gives 10 - 35 = -25 and 35
				// - 20 = 15.
				const Vec middle{x + (width - whole_width) / 2., (whole_height - height) / 2. - y};
				prop->location = middle - prop->Bounds().Centre();
			}
			else if(const auto film = Resources::quadTiles.find(name); film != Resources::quadTiles.end())
				prop->deck = film->second;
			return prop->location;
		}
		PropRef Add(const std::string &picture, double above, bool shown = true) const
		{
			const PropRef prop = std::make_shared<Prop>();
			// The picture hangs on the panel for its place and colour, but its priority is
			// reckoned from the panel's just once. Later changes reach it through
			// ComicPanel::Raise, which goes through the props listed in `effects`.
			prop->parent = prop->colour_prop = panel.prop;
			prop->priority = panel.prop->priority + above;
			prop->visible = shown;
			Show(prop, picture);
			return prop;
		}
		// Updates outlive this object, which is a local of AddEffects, so they have to capture
		// copies of what they need. A plain [=] that names a member would keep a dangling `this`.
		void Run(std::vector<PropRef> props, int speed, std::function<void(PanelEffect &)> update)
		{
			panel.effects.push_back({std::move(props), speed, std::move(update)});
		}

		void Shine(const Glow &glow)
		{
			const PropRef prop = Add(glow.picture, 2 + glow.above);
			prop->location.x += glow.aside;
			prop->colour = Grey(glow.least);
			Run({prop}, glow.speed,
				[=, light = Chance::Real(glow.least, glow.brightest), grow = glow.grow](PanelEffect &) mutable {
					// Adding .1 or .2 again and again may end a hair short of the limit, which
					// would cost an extra update.
					constexpr double NEARLY = 1e-9;
					light += grow;
					const bool full = light >= glow.brightest - NEARLY;
					if(full || light <= glow.least + NEARLY)
					{
						// With `again` the light drops to the least in the very update that would
						// reach the brightest: .5, .6, .7, .8, .9, .5. Otherwise it stops at the
						// limit and turns: .6, .8, .9, .7 for a brightest of .9.
						light = full && !glow.again ? glow.brightest : glow.least;
						grow = glow.again ? grow : -grow;
					}
					prop->colour = Grey(light);
				});
		}
		// It has no update; it is listed so that ComicPanel::Raise lifts it along with the panel.
		void Lay(const std::string &picture, double above) { panel.effects.push_back({{Add(picture, above)}}); }
		void Shake(const std::string &picture, int x, int y, int speed, double above = 1)
		{
			const PropRef prop = Add(picture, above);
			// Each jolt is measured from the place where the picture was painted, so it can't
			// drift away.
			Run({prop}, speed, [=, origin = prop->location](PanelEffect &) {
				// Drawn in a statement of its own because C++ leaves the order of arguments open:
				// with two draws in one call, compilers could differ in which comes first.
				const double across = Chance::Whole(-x, x);
				prop->location = origin + Vec(across, Chance::Whole(-y, y));
			});
		}
		void Film(const std::string &picture, const Curve &frames)
		{
			const PropRef prop = Add(picture, 1);
			panel.effects.push_back({.props = {prop}, .film = clock->Animate(prop, frames)});
			// Held at once, so that it doesn't play before the panel comes in. `back()` is the
			// effect pushed just above.
			panel.effects.back().film->Pause();
		}

		// Pictures one after the other, or each on top of those before; then a moment without any.
		void Frames(const std::string &picture, int count, int speed, bool pile = false)
		{
			std::vector<PropRef> frames;
			for(int i = 1; i <= count; ++i)
				frames.push_back(Add(picture + std::to_string(i), i, false));
			Run(frames, speed, [=, shown = 0](PanelEffect &) mutable {
				// Four single pictures go 1, 2, 3, 4, none. In a pile the count runs on to 5, so
				// the full pile stays for two updates before it vanishes.
				shown = shown > count ? 0 : shown + 1;
				if(shown > count && !pile)
					shown = 0;
				for(int i = 1; i <= count; ++i)
					frames[std::size_t(i - 1)]->visible = pile ? i <= shown : i == shown;
			});
		}
		// The picture starts hidden either way, and the first update flips `lit`: with `shown`
		// false it lights up at once for `on` updates, with `shown` true it first stays dark for
		// `off` updates.
		void Blink(const std::string &picture, int on, int off, bool shown = false)
		{
			const PropRef prop = Add(picture, 1, false);
			Run({prop}, 1, [=, left = 0, lit = shown](PanelEffect &) mutable {
				if(--left > 0)
					return;
				lit = !lit;
				left = lit ? on : off;
				prop->visible = lit;
			});
		}
		// A lamp flickers, fades, and tries again.
		void Fail(const std::string &picture)
		{
			constexpr int FLICKERS = 16, RESTS = 32, QUICK = 2, SLOW = 8;
			constexpr double FADES = .05;
			const PropRef prop = Add(picture, 2);
			Run({prop}, QUICK, [=, left = FLICKERS, light = 1.](PanelEffect &self) mutable {
				// The speed also tells the phase: 16 quick updates of flicker, then the slow ones
				// that fade and rest.
				if(self.speed == QUICK)
				{
					prop->colour = Grey(Chance::Whole(0, 1));
					if(--left > 0)
						return;
					self.speed = SLOW;
					// One step above 1, because a slow update takes its step off before it shows
					// the light: 1, .95 and so on to .05, twenty updates in all, then 32 more at
					// .05. The limit of 1.5 steps lies between .1 and .05, where rounding can't
					// reach it.
					light = 1 + FADES;
					left = RESTS;
				}
				else if(light > FADES * 1.5)
					prop->colour = Grey(light -= FADES);
				else if(--left <= 0)
				{
					self.speed = QUICK;
					left = FLICKERS;
				}
			});
		}
		// Photographers flash: everything turns white, and the one they photograph throws a shadow to one side.
		void Flash()
		{
			constexpr double WHITE = .25;
			const std::string number = "panel" + std::to_string(panel.number);
			// At 9 the white covers even the symbols of page 7, panel 4, which Shine puts at 2 + 5
			// = 7.
			const PropRef lights = Add(number + "-flashes", 1, false), left = Add(number + "-shadow-left", 1, false),
						  right = Add(number + "-shadow-right", 1, false), white = Add(number + "-white", 9, false);
			Run({lights, left, right, white}, 4, [=, on = ActionRef(clock), lit = false](PanelEffect &self) mutable {
				lit = !lit;
				lights->visible = lit;
				left->visible = lit && Chance::OneIn(2);
				// Reads what the line above has just drawn, so a flash throws exactly one shadow
				// and the dark throws none.
				right->visible = lit && !left->visible;
				if(lit)
				{
					white->visible = true;
					// Each flash begins at a quarter and fades to Grey(0), so nothing has to hide
					// the white again.
					white->colour = Grey(WHITE);
					on->Tint(white, Grey(0), Chance::Real(.1, .2));
				}
				self.Rest(lit ? Chance::Whole(4, 16) : Chance::Whole(2, 20));
			});
		}
		// A finger taps, and rests where it touches.
		void Tap(const std::string &picture)
		{
			constexpr int REACH = 3, TAPS = 4, RESTS = 128;
			const PropRef prop = Add(picture, 1);
			// Counting from -1 makes the hand rest at its lowest point. It turns at -4 and at 4;
			// the first turn brings `taps` to 0, and the fifth, at -4 again, brings it to 4. Later
			// rounds set out from there and are back after four turns.
			Run({prop}, 3, [=, origin = prop->location, at = 0, way = -1, taps = -1](PanelEffect &self) mutable {
				at += way;
				if(std::abs(at) > REACH)
				{
					way = -way;
					++taps;
				}
				prop->location = origin + Vec(0, at);
				if(taps < TAPS)
					return;
				taps = 0;
				// Stretches this one pause to 128 steps. Rest would keep 128 as the speed of the
				// later updates, too.
				self.due += RESTS - self.speed;
			});
		}
		// A few lights in a row run along each chain.
		struct Links
		{
			std::string picture;
			int count;
		};
		void Chains(const std::vector<Links> &chains, int behind, double light = 1, double aside = 0)
		{
			for(const auto &[picture, count] : chains)
			{
				std::vector<PropRef> links;
				for(int i = 1; i <= count; ++i)
				{
					links.push_back(Add(picture + std::to_string(i), 1, false));
					links.back()->location.x += aside;
					links.back()->colour = Grey(light);
				}
				Run(links, 3, [=, first = 0](PanelEffect &) mutable {
					// With 10 links and `behind` 2, a `first` of 5 lights links 3, 4 and 5. It
					// runs on to 12, where only link 10 is left, and then one update at 0 shows
					// none. That makes 13 updates, but 12 for a chain of 9, so two such chains
					// drift apart.
					first = first >= int(links.size()) + behind ? 0 : first + 1;
					for(int i = 1; i <= int(links.size()); ++i)
						links[std::size_t(i - 1)]->visible = i <= first && i >= first - behind;
				});
			}
		}
		// All of the pipe is lit at first; then four lights run through it and put out what they leave.
		void Tube(int from, int to)
		{
			std::vector<PropRef> pieces;
			for(int i = from; i <= to; ++i)
				pieces.push_back(tube[i] = Add("tube-" + std::to_string(i), 8));
			// Only the panel with piece 1 moves the lights, and it does so for all three. Its
			// update reaches the others' pieces with `at`, which throws if one is missing, so all
			// three panels need their effects before the first update.
			if(from > 1)
				return panel.effects.push_back({pieces});
			Run(pieces, 5, [lights = std::array{1, 7, 16, 28}](PanelEffect &) mutable {
				for(int &light : lights)
				{
					tube.at(light)->visible = false;
					// Goes from the last piece back to the first: 34 % 34 + 1 = 1. The widest gap
					// between lights is from 16 to 28, so after 12 updates only four pieces are
					// still lit.
					light = light % int(tube.size()) + 1;
					tube.at(light)->visible = true;
				}
			});
		}
		// A view rolls past behind the panel, what is near faster than what is far.
		void RollingView()
		{
			constexpr double WIDTH = 158;
			std::vector<PropRef> planes;
			for(const char *picture : {"bg1", "px1", "px2", "px3"})
			{
				const PropRef prop =
					Resources::TextureToProp("art/comics/" + page + "/panel5-" + picture + ".png", nullptr);
				if(prop->deck)
					prop->deck->texture->repeat = true;
				prop->parent = prop->colour_prop = panel.prop;
				// The four planes get -4 to -1, so all lie behind the panel, the first one
				// farthest back.
				prop->priority = panel.prop->priority + double(planes.size()) - 4;
				planes.push_back(prop);
			}
			// Without this ability the planes are listed with no update and stand still.
			if(!Game::npot_uv_scroll)
				return panel.effects.push_back({planes});
			// The first plane stands still. The others move by .5, .75 and 1 of 158 parts at each
			// update, so the nearest comes round after 158 updates; fmod keeps the slide below 1.
			Run(planes, 2, [=](PanelEffect &) {
				for(std::size_t i = 1; i < planes.size(); ++i)
					planes[i]->slide = std::fmod(planes[i]->slide + (double(i) + 1) / 4 / WIDTH, 1);
			});
		}
		// Granny walks and walks, behind trees and out again.
		void Walk()
		{
			constexpr int STEPS = 5, BEGINS = -25, ENDS = 180, SPEED = 10;
			const PropRef granny = Add("panel2-walk1", 1), wood = Add("panel2-wood", 2);
			wood->location.x -= .5;
			Run({granny, wood}, SPEED, [=, own = *this, frame = 1, way = 20](PanelEffect &) mutable {
				frame = frame % STEPS + 1;
				way = way >= ENDS ? BEGINS : way + 1;
				// Show puts each picture back where it was painted before the offset is added, so
				// `way` doesn't pile up. After 180 she comes in again at -25.
				granny->location = own.Show(granny, "panel2-walk" + std::to_string(frame)) + Vec(way, 3);
			});
		}

		// The panel changes its picture four times, and the player cannot leave before the last.
		void Stages(bool &hold, const bool &hurry)
		{
			constexpr int SPEED = 4, LAST = 4;
			constexpr double FADE = .4;
			std::vector<PropRef> stages;
			for(int picture = 3; picture < 3 + LAST; ++picture)
				stages.push_back(Add("panel" + std::to_string(picture), 1));
			// `hold` and `hurry` are kept by reference, so they must outlive the effect. The timer
			// starts at 4 of 7: the first picture comes at the third update, the later ones after
			// seven each, which is 28 steps.
			Run(stages, SPEED,
				[=, &hold, &hurry, under = panel.prop, on = clock, stage = 0, most = 7, timer = 4](
					PanelEffect &) mutable {
					// Falls one update after the fourth picture has been put in.
					hold = stage < LAST;
					if(!hold)
						return;
					// Once hurried, the remaining pictures keep to two updates each, even if
					// `hurry` is dropped again.
					if(hurry)
						most = 2;
					if(++timer < most)
						return;
					timer = 0;
					const PropRef &next = stages[std::size_t(stage++)];
					next->colour = Grey(0);
					on->Tint(next, {}, FADE);
					under->layer->Insert(next);
				});
			// The pictures enter the layer one at a time through the Insert above. This line must
			// follow Run directly, because `back()` is the effect that Run has added.
			panel.effects.back().withheld = true;
		}

	private:
		ComicPanel &panel;
		std::string page; // its key
		ActionRef clock;
	};
}

// The panel's prop must exist and have its priority by now, since Add reckons from it. Page and
// number choose the effects, and one panel may get several.
void comic_book::AddEffects(ComicPanel &panel)
{
	const std::string key = pages[std::size_t(page - 1)].key;
	pictures.Show(panel.prop, key + "/panel" + std::to_string(panel.number) + ".png");
	static const Curve boy = [] {
		constexpr int FRAMES = 22;
		constexpr double EACH = .125;
		Curve curve;
		// Frame 1 stands at 0, frame 2 at .125 and frame 22 at 2.625.
		for(int frame = 1; frame <= FRAMES; ++frame)
			curve.keys.push_back({(frame - 1) * EACH, frame});
		return curve;
	}();
	Overlays over(panel, key, clock);
	const auto here = [&](int on_page, int number) { return page == on_page && panel.number == number; };

	if(here(1, 3))
		over.Stages(hold, hurry);
	if(here(2, 5))
		over.Film("boy-glow", boy);
	if(here(4, 1))
		over.Shake("panel1-hand", 1, 0, 2);
	if(here(5, 1) || here(7, 4))
		over.Flash();
	if(here(5, 4))
		over.Tap("panel4-hand");
	if(here(6, 4))
		over.Chains({{"panel4-red-", 22}, {"panel4-blue-", 16}}, 7, .5, 2);
	if(here(7, 1))
		over.Chains({{"chain1-", 10}, {"chain2-", 9}}, 2);
	if(here(8, 4))
		over.Tube(1, 1);
	if(here(8, 5))
	{
		over.RollingView();
		over.Tube(2, 14);
	}
	if(here(8, 6))
		over.Tube(15, 34);
	if(here(9, 1))
		over.Frames("panel1-symbols-", 10, 8);
	if(here(9, 2))
		over.Fail("panel2-glow");
	if(here(9, 3))
		over.Blink("panel3-smash1", 12, 36);
	if(here(9, 6))
		over.Frames("panel6-tears", 6, 10);
	if(here(10, 1))
		over.Frames("panel1-cloud", 6, 24, true);
	if(here(10, 2))
		over.Blink("panel2-no1", 32, 24, true);
	if(here(10, 4))
		over.Frames("panel4-idea-", 5, 32, true);
	if(here(13, 5))
		over.Frames("panel5-stream-", 6, 8);
	if(here(13, 6))
	{
		// The trembling picture gets 2, between the back at 1 and the front at 3.
		over.Lay("panel6-back", 1);
		over.Shake("panel6-elite", 2, 2, 3, 2);
		over.Lay("panel6-front", 3);
	}
	if(here(14, 2))
	{
		over.Frames("panel2-sparks", 4, 10);
		over.Frames("panel2-bubble", 4, 32, true);
	}
	if(here(14, 4))
		over.Blink("panel4-bubble", 40, 30, true);
	if(here(15, 1))
		over.Frames("panel1-tear", 5, 10);
	if(here(15, 2))
		over.Walk();
	if(here(15, 3))
		over.Frames("panel3-bubble", 5, 22, true);

	// Values left out take the defaults of Glow. The five beams of page 7 differ in speed, so they
	// don't pulse together.
	static constexpr Glow glows[]{{1, 7, "panel10-glow", .9, 20}, {2, 6, "panel6-glow", .5, 10, .1},
		{2, 7, "panel7-glow", .9, 20}, {3, 1, "panel1-bossglow", .5, 15}, {3, 1, "panel1-machineglow", .9, 20},
		{3, 2, "panel2-bossglow", .5, 15}, {3, 2, "panel2-symbolsglow", .9, 10}, {3, 3, "panel3-bossglow", .9, 15},
		{3, 3, "panel3-symbolsglow", .9, 10}, {3, 5, "panel5-machineglow", .9, 30}, {3, 6, "panel6-bossglow", .9, 6},
		{4, 1, "panel1-bossglow", 1, 12}, {4, 7, "panel7-questionmark", 1, 16}, {5, 2, "panel2-sparkles", 1.4, 8},
		{5, 5, "panel5-bossglow", .5, 24, .1}, {5, 5, "panel5-symbolglow", 1, 6}, {5, 6, "panel6-blue-glow1", 1, 12},
		{5, 6, "panel6-red-glow1", 1, 16}, {5, 6, "panel6-yellow-glow1", 1, 20}, {6, 1, "panel1-symbols", .8, 12},
		{6, 2, "panel2-bossglow", 1, 12}, {6, 3, "panel3-bossglow", 1, 12}, {6, 3, "panel3-blueglow", 1, 16},
		{6, 3, "panel3-redglow", 1, 20}, {6, 4, "panel4-bossglow", 1, 12, .2, 0, 0, false, 2},
		{6, 4, "panel4-redglow", 1, 16, .2, 0, 0, false, 2}, {6, 4, "panel4-blueglow", 1, 20, .2, 0, 0, false, 2},
		{6, 4, "panel4-symbolsred", .7, 16, .025, .5, 0, false, 2},
		{6, 4, "panel4-symbolsblue", .7, 20, .025, .5, 0, false, 2}, {6, 5, "panel5-glow", 1, 12},
		{6, 6, "panel6-glow", 1, 12}, {7, 2, "panel2-beam1", 1, 12, .1, .5, 0, true},
		{7, 2, "panel2-beam2", 1, 16, .1, .5, 0, true}, {7, 2, "panel2-beam3", 1, 14, .1, .5, 0, true},
		{7, 2, "panel2-beam4", 1, 10, .1, .5, 0, true}, {7, 2, "panel2-beam5", 1, 18, .1, .5, 0, true},
		{7, 3, "panel3-glow1", .5, 18, .1}, {7, 3, "panel3-glow2", .8, 12}, {7, 3, "panel3-glow3", 1, 13},
		{7, 3, "panel3-glow4", .5, 22, .1}, {7, 4, "panel4-symbols-left", .8, 8, .2, 0, 5},
		{7, 4, "panel4-symbols-right", .8, 12, .2, 0, 5}, {7, 5, "panel5-symbolglow", .8, 10},
		{7, 6, "panel6-symbolglow", .8, 16}, {8, 4, "panel4-glow", 1, 12}, {9, 1, "panel1-glow", 1, 12},
		{10, 3, "panel3-breath", 1, 12}, {10, 5, "panel5-blur", 1, 12}, {11, 1, "panel1-glow", 1, 12},
		{11, 5, "panel5-glow", 1, 12}, {11, 6, "panel6-glow", 1, 12}, {13, 1, "panel1-glow", 1, 12},
		{13, 3, "panel3-glow", 1, 12}, {13, 4, "panel4-glow", 1, 12}, {13, 5, "panel5-glow", 1, 12},
		{14, 1, "panel1-glow", 1, 12}, {14, 5, "panel5-streaks", 1, 1, .075}};
	for(const Glow &each : glows)
		if(here(each.page, each.panel))
			over.Shine(each);
}
