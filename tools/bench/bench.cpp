// Measures the speed of the game and its use of memory, and prints a line for each figure.

#include "engine/engine.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "platform/render.h"
#include "play.h"

#include <fmt/core.h>
#include <sys/resource.h>

#include <algorithm>
#include <chrono>
#include <vector>

using Clock = std::chrono::steady_clock;

static double Since(Clock::time_point start) { return std::chrono::duration<double>(Clock::now() - start).count(); }

// Takes a copy, since it sorts. The list mustn't be empty; of an even number it returns the upper
// middle one, so index 450 of 900.
static double Median(std::vector<double> all)
{
	std::sort(all.begin(), all.end());
	return all[all.size() / 2];
}

int main()
{
	// The window is tiny, so that drawing takes no time and only the work of the processor is measured.
	const Clock::time_point start = Clock::now();
	StartProgram({64, 36});
	Play game(7);
	game.Ticks(1);
	Shell::Draw();
	const double first_frame = Since(start);

	// One second or so of play at 60 ticks a second would be run here unmeasured, ahead of the 900
	// ticks that count.
	game.Ticks(60);
	std::vector<double> ticks, frames;
	for(int i = 0; i < 900; ++i)
	{
		const Clock::time_point tick = Clock::now();
		game.Ticks(1);
		ticks.push_back(Since(tick));
	}

	const Rect view = Engine::sprite_layer.View();
	std::vector<PropRef> sprites;
	for(int i = 0; i < 5000; ++i)
	{
		PropRef sprite = sprites.emplace_back(std::make_shared<Prop>());
		Resources::SpriteTexture(sprite, "apple-12x16.png");
		// Spreads the sprites over the view in 100 columns and 50 rows, each at the middle of its
		// cell: the first lies at 0.005 of the width and 0.01 of the height.
		sprite->location = {std::lerp(view.left, view.right, (i % 100 + .5) / 100),
			std::lerp(view.bottom, view.top, (i / 100 + .5) / 50)};
		// 7919 shares no factor with 5000, so each priority from 0 to 4999 occurs once, in
		// scattered order: 0, 2919, 838 and so on.
		sprite->priority = i * 7919 % 5000;
		Engine::sprite_layer.Insert(sprite);
	}
	for(int i = 0; i < 120; ++i)
	{
		Shell::Draw();
		frames.push_back(Render::costs.seconds);
	}

	// On Linux ru_maxrss is the peak in kilobytes, hence the division by 1024 below.
	rusage usage;
	getrusage(RUSAGE_SELF, &usage);
	fmt::print("{:8.3f} ms a tick of level 7, median\n", Median(ticks) * 1000);
	fmt::print("{:8.3f} ms, the worst\n", std::ranges::max(ticks) * 1000);
	fmt::print("{:8.0f} us of processor a frame of {} visible sprites in {} calls\n", Median(frames) * 1e6,
		Render::costs.sprites, Render::costs.calls);
	fmt::print("{:8.2f} s from the start to the first frame\n", first_frame);
	fmt::print("{:8.0f} MB of memory at most\n", usage.ru_maxrss / 1024.);
}
