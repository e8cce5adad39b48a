/*
 * Cuts and formats text, reads and rounds numbers, draws random values and colours, and measures
 * distances and angles. The functions keep no state between calls; the random ones draw from
 * Chance, and findUniqueFile asks the disk. Both friendly strings share one loop, and
 * random_rgb_color_clamp starts from a colour of random_rgb_color.
 */
#include "engine/util.h"

#include "platform/files.h"

#include <charconv>
#include <cstdio>
#include <numbers>
#include <stdexcept>

namespace util {
	std::vector<std::string> explode(std::string_view text, std::string_view separator, bool plain)
	{
		// std::search finds an empty separator at once, without moving on, so the loop below would
		// never end.
		if(separator.empty())
			throw std::invalid_argument("Invalid separator (need string of length >= 1)");
		// std::search passes the text's character first and the separator's second, so a "." in
		// the text stays an ordinary character.
		const auto same = [&](char a, char b) { return a == b || (b == '.' && !plain); };
		std::vector<std::string> pieces;
		auto from = text.begin();
		for(decltype(from) at;
			(at = std::search(from, text.end(), separator.begin(), separator.end(), same)) != text.end();
			from = at + std::ptrdiff_t(separator.size()))
			if(at != from)
				pieces.emplace_back(from, at);
		pieces.emplace_back(from, text.end());
		return pieces;
	}

	std::string number_text(double number)
	{
		char text[32];
		return {text, std::size_t(std::snprintf(text, sizeof text, "%.14g", number))};
	}

	static std::string TwoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

	std::string seconds_to_string(int seconds)
	{
		const int minutes = seconds / 60;
		const std::string before =
			minutes < 60 ? std::to_string(minutes) : std::to_string(minutes / 60) + ":" + TwoDigits(minutes % 60);
		return before + ":" + TwoDigits(seconds % 60);
	}

	static std::string Friendly(std::string_view text, char line_break)
	{
		static constexpr std::pair<std::string_view, std::string_view> PLAIN[] = {
			{"\u2019", "'"}, {"\u201c", "\""}, {"\u201d", "\""}, {"\u2026", "..."}, {{"\0", 1}, ""}};
		std::string plain;
		// Each turn takes at least one byte off the front. What matches nothing is copied byte by
		// byte, which leaves other UTF-8 characters whole.
		while(!text.empty())
		{
			std::string_view from = text.substr(0, 1), to = from;
			if(text.starts_with("\\n"))
				from = "\\n", to = {&line_break, 1};
			for(const auto &[curly, straight] : PLAIN)
				if(text.starts_with(curly))
					from = curly, to = straight;
			plain += to;
			text.remove_prefix(from.size());
		}
		return plain;
	}

	std::string friendly_string(std::string_view text) { return Friendly(text, '\n'); }
	std::string friendly_one_line_string(std::string_view text) { return Friendly(text, ' '); }

	std::string upper_case(std::string_view text)
	{
		std::string upper(text);
		for(char &each : upper)
			if(each >= 'a' && each <= 'z')
				each -= 'a' - 'A';
		return upper;
	}

	std::optional<double> number_of(std::string_view text)
	{
		double number = 0;
		// from_chars ignores the locale and stops at the first character that doesn't fit, so the
		// end must be reached: "12px" gives none. It also accepts "inf" and "nan", which are
		// refused here.
		const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
		if(error != std::errc() || end != text.data() + text.size() || !std::isfinite(number))
			return {};
		return number;
	}

	std::string boolYN(bool value) { return value ? "yes" : "no"; }

	double clamp(double low, double value, double high) { return std::min(std::max(low, value), high); }

	double roundToMultiple(double value, double step)
	{
		// 7 with step 5 leaves a rest of 2 and gives 10; -7 leaves 3, as floor goes downwards, and
		// gives -5. A step of 0 changes nothing.
		const double rest = step ? value - std::floor(value / step) * step : 0;
		return rest ? value + step - rest : value;
	}

	Vec to_pixel(Vec at)
	{
		constexpr double PIXELS = 4; // in a unit
		// 1.3 * 4 is 5.2, cut to 5, which is 1.25 in units, so the way is -.05.
		return Vec(std::floor(at.x * PIXELS), std::floor(at.y * PIXELS)) * (1 / PIXELS) - at;
	}

	double move_value_closer(double value, double target, double step)
	{
		return value < target ? std::min(value + step, target) : std::max(value - step, target);
	}

	int random_portion(int count, double part)
	{
		const int low = int(std::floor(count * (1 - part))), high = int(std::ceil(count * part));
		return low >= 0 && low < high ? Chance::Whole(low, high) : low;
	}

	Vec random_normal_45()
	{
		static constexpr double HALF = std::numbers::sqrt2 / 2;
		static constexpr Vec WAYS[] = {
			{1, 0}, {HALF, HALF}, {0, 1}, {-HALF, HALF}, {-1, 0}, {-HALF, -HALF}, {0, -1}, {HALF, -HALF}};
		return random_set(WAYS);
	}

	Colour random_rgb_color(int count)
	{
		static constexpr Colour COLOURS[] = {{0, 0, 1}, {0, 1, 0}, {1, 0, 0}, {1, 0, 1}, {1, 1, 0}, {0, 1, 1}, {}};
		const int number = Chance::Whole(1, count);
		return number <= int(std::size(COLOURS)) ? COLOURS[number - 1] : Colour{0, 0, 0};
	}

	Colour random_rgb_color_clamp(double low, double high, int count)
	{
		constexpr double JITTER = .05;
		Colour colour = random_rgb_color(count);
		// With bounds .3 and .8, pure blue becomes {.3, .3, .8}: the jitter shows only where the
		// bounds leave room for it.
		for(double *channel : {&colour.r, &colour.g, &colour.b})
			*channel = std::clamp(*channel + Chance::Real(-JITTER, JITTER), low, high);
		return colour;
	}

	Colour random_rgb_color_gcw()
	{
		constexpr double PALE = .75;
		const int number = Chance::Whole(1, 3);
		return {number == 3 ? 1 : PALE, 1, number == 1 ? PALE : 1};
	}

	Vec unit(Vec way)
	{
		const double length = way.Length();
		return length ? way * (1 / length) : Vec{};
	}

	bool InsideRect(Vec point, Vec centre, double width, double height)
	{
		return std::abs(point.x - centre.x) < width / 2 && std::abs(point.y - centre.y) < height / 2;
	}

	bool SegmentPointTest(Vec from, Vec to, Vec point)
	{
		// The sign of the cross product: from {0, 0} to {1, 0}, the point {0, 1} gives 1 > 0. A
		// point on the line gives false.
		return (to.x - from.x) * (point.y - from.y) > (to.y - from.y) * (point.x - from.x);
	}

	double LineSegmentDistanceSquared(Vec a, Vec b, Vec point)
	{
		const Vec line = b - a, away = point - a;
		const double square = line.x * line.x + line.y * line.y;
		// Where the nearest point lies, from 0 at a to 1 at b. For {0, 0}, {10, 0} and the point
		// {13, 4}, 1.3 is cut to 1, and the result is 9 + 16 = 25.
		const double along = square ? std::clamp((away.x * line.x + away.y * line.y) / square, 0., 1.) : 0;
		const Vec rest = away - line * along;
		return rest.x * rest.x + rest.y * rest.y;
	}

	double nice_angle(double angle) { return std::fmod(angle, 360); }

	bool angle_within_range(double a, double b, double range)
	{
		return nice_angle(std::abs(nice_angle(a) - nice_angle(b))) <= std::abs(range);
	}

	std::string findUniqueFile(const std::string &directory, const std::string &prefix, const std::string &suffix)
	{
		// Takes the first free number, so gaps get filled. Nothing is created: until the caller
		// writes the file, the next call returns the same path.
		for(int number = 1;; ++number)
		{
			const std::string path = directory + prefix + std::to_string(number) + suffix;
			if(!Files::Exists(path))
				return path;
		}
	}
}
