#pragma once

#include "platform/chance.h"
#include "platform/vec.h"

#include <algorithm>
#include <iterator>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Small helpers that everybody uses.
namespace util {
	// Texts.

	// The pieces between separators. Separators side by side or in front leave nothing between them; the last piece
	// always counts, even when it is empty: "a,,b," has the pieces "a", "b" and "". A "." in the separator stands for any
	// character, unless `plain`.
	std::vector<std::string> explode(std::string_view text, std::string_view separator, bool plain = false);
	std::string number_text(double number);                      // "3", "0.25"
	std::string seconds_to_string(int seconds);                  // 0:05, 12:07, 2:46:40
	std::string friendly_string(std::string_view text);          // as story files have it: \n, curly quotes, ellipsis
	std::string friendly_one_line_string(std::string_view text); // the same with blanks for line breaks
	std::string upper_case(std::string_view text);               // a to z alone
	std::optional<double> number_of(std::string_view text);      // none if the text isn't a number
	std::string boolYN(bool value);

	// Numbers.

	double clamp(double low, double value, double high); // also where low may lie above high: then the result is high
	double roundToMultiple(double value, double step);   // up
	double move_value_closer(double value, double target, double step); // without passing it
	inline int sign(double number) { return (number > 0) - (number < 0); }
	Vec to_pixel(Vec at); // the way from `at` down to a whole painted pixel, so that outlines don't blur

	// Chance.

	int random_portion(int count, double part); // about that part of the count
	Vec random_normal_45();                     // one of the eight directions at random
	Colour random_rgb_color(int count = 8); // one of the first `count` of: blue, green, red, magenta, yellow, cyan …
	Colour random_rgb_color_clamp(double low, double high, int count = 8); // a shade of it
	Colour random_rgb_color_gcw();                                         // pale green, pale cyan or white

	// One of a list; of an empty one, nothing: 0, false, "" or null.
	template<class List> auto random_set(const List &list)
	{
		using Item = std::decay_t<decltype(*std::begin(list))>;
		const int count = int(std::size(list));
		return count ? Item(*std::next(std::begin(list), Chance::Whole(0, count - 1))) : Item{};
	}
	template<class Item> Item random_set(std::initializer_list<Item> list)
	{
		return *(list.begin() + Chance::Whole(0, int(list.size()) - 1));
	}

	// Places and angles, in degrees.

	Vec unit(Vec way); // the same direction with length 1; {0, 0} stays
	inline bool testCircleHit(Vec a, Vec b, double radius) { return (b - a).Length() <= radius; }
	bool InsideRect(Vec point, Vec centre, double width, double height); // the border is outside
	bool SegmentPointTest(Vec from, Vec to, Vec point);                  // is it left of the line?
	double LineSegmentDistanceSquared(Vec a, Vec b, Vec point);
	double nice_angle(double angle); // between -360 and 360
	bool angle_within_range(double a, double b, double range);

	// Lists.

	template<class Value, class List> bool in_table(const Value &value, const List &list)
	{
		return std::find(std::begin(list), std::end(list), value) != std::end(list);
	}
	template<class Value, class Item> bool in_table(const Value &value, std::initializer_list<Item> list)
	{
		return std::find(list.begin(), list.end(), value) != list.end();
	}
	// What a map holds for a key; null: nothing.
	template<class Map, class Key> auto find_in(Map &map, const Key &key)
	{
		const auto found = map.find(key);
		return found == map.end() ? nullptr : &found->second;
	}
	template<class Map, class Key>
	typename Map::mapped_type value_or(const Map &map, const Key &key, typename Map::mapped_type otherwise)
	{
		const auto *found = find_in(map, key);
		return found ? *found : otherwise;
	}
	// Adds to the end, and drops from the front what exceeds the maximum.
	template<class Item> void add_queue(std::vector<Item> &list, Item item, int maximum)
	{
		list.push_back(std::move(item));
		if(int(list.size()) > maximum)
			list.erase(list.begin(), list.end() - maximum);
	}

	// Files.

	std::string findUniqueFile(const std::string &directory, const std::string &prefix, const std::string &suffix);
}
