/*
 * Sets the options of this run from a table file and from the command line. Both write straight
 * into the globals of Game, so whichever is read later wins. ReadOverrides looks up each name in
 * FIELDS, and Set accepts the value only if it suits the field's type. ParseCommandLineArguments
 * keeps the arguments in `args` for later questions and carries out those in AT_ONCE as it meets
 * them. What can't be used is logged, and the option keeps its value.
 */
#include "engine/game.h"

#include "engine/campaign.h"
#include "engine/keys.h"
#include "engine/log.h"
#include "engine/util.h"
#include "platform/files.h"
#include "platform/table.h"

#include <fmt/format.h>
#include <functional>
#include <variant>

namespace Game {
	std::string url, documentDirectory = "user/", error_log = "user/error.log";
	std::string menu_start, audio_engine = "builtin", mobile_content;
	std::map<std::string, std::string, std::less<>> args;

	void ChooseDifficulty(int wanted)
	{
		// It has to outlast the call: medium with hints off, then hard, then medium again gives
		// hints off. Choosing hard twice doesn't overwrite it, since the old difficulty is then no
		// longer below hard.
		static bool wished = true; // whether the player had hints before choosing hard
		if(difficulty < HARD)
			wished = hints;
		// This needs the old difficulty to have been looked at already, so `difficulty` changes
		// last. Easy switches hints on whatever was wished.
		hints = wanted == EASY || (wanted < HARD && wished);
		difficulty = wanted;
	}

	bool HasArg(std::string_view key) { return args.contains(key); }

	std::optional<std::string> Arg(std::string_view key)
	{
		const auto found = args.find(key);
		// The text is copied, so it outlives a later clearing of `args`.
		return found == args.end() ? std::nullopt : std::optional(found->second);
	}

	std::optional<double> ArgNumber(std::string_view key)
	{
		const auto text = Arg(key);
		return text ? util::number_of(*text) : std::nullopt;
	}

	// The fields that machine.tbl may set.
	using Field = std::variant<bool *, int *, double *, std::string *, std::optional<int> *, std::optional<double> *>;
	// The type of each pointer decides which values Set takes. Only addresses are stored, so the
	// strings needn't be constructed before this table is.
	static const std::map<std::string, Field> FIELDS = {{"release", &release}, {"debug", &debug}, {"mobile", &mobile},
		{"phone", &phone}, {"small", &small}, {"apple", &apple}, {"ios", &ios}, {"android", &android},
		{"no_touch", &no_touch}, {"pretendTouch", &pretendTouch}, {"npot_uv_scroll", &npot_uv_scroll},
		{"platformVersion", &platformVersion}, {"cabinet", &cabinet}, {"arcade", &arcade}, {"laptop", &laptop},
		{"screenWidth", &screenWidth}, {"screenHeight", &screenHeight}, {"fullscreen", &fullscreen}, {"vsync", &vsync},
		{"difficulty", &difficulty}, {"hints", &hints}, {"story", &story}, {"shack", &shack}, {"language", &language},
		{"menu_start", &menu_start}, {"invincible", &invincible}, {"invisible", &invisible},
		{"intangible", &intangible}, {"speed_boost", &speed_boost}, {"no_shake", &no_shake}, {"fake", &fake},
		{"all_episodes", &all_episodes}, {"autoPlay", &autoPlay}, {"autoPlayLevel", &autoPlayLevel},
		{"autoUnlockLevel", &autoUnlockLevel}, {"skipSplash", &skipSplash}, {"skipMain", &skipMain},
		{"random_level", &random_level}, {"front_load", &front_load}, {"firstPlayLevel", &firstPlayLevel},
		{"expose_pages", &expose_pages}, {"dont_submit_scores", &dont_submit_scores}, {"pinch_invert", &pinch_invert},
		{"reload_level_data", &reload_level_data}, {"dont_quit_on_bug", &dont_quit_on_bug},
		{"no_remote_debug", &no_remote_debug}, {"buffer_render", &buffer_render}, {"url", &url},
		{"audio_engine", &audio_engine}, {"mobile_content", &mobile_content}, {"joystick_brand", &joystick_brand}};

	template<class To, class From> static bool Take(To &to, const std::optional<From> &given)
	{
		// Without a value the target isn't touched, so a wrong entry leaves the default in place.
		if(given)
			to = *given;
		return given.has_value();
	}

	// False: the value is of another sort.
	static bool Set(const Field &field, const Table &value)
	{
		return std::visit(
			[&](auto *to) {
				using To = std::decay_t<decltype(*to)>;
				// `To` is the type behind the pointer. What reaches the last branch is int or
				// optional int; AsNumber decides there whether the value is a number at all, and
				// Whole then delivers it.
				if constexpr(std::is_same_v<To, bool>)
					return Take(*to, value.AsFlag());
				else if constexpr(std::is_same_v<To, std::string>)
					return Take(*to, value.AsText());
				else if constexpr(std::is_same_v<To, double> || std::is_same_v<To, std::optional<double>>)
					return Take(*to, value.AsNumber());
				else
					return Take(*to, value.AsNumber() ? std::optional(value.Whole()) : std::nullopt);
			},
			field);
	}

	void ReadOverrides(const std::string &path)
	{
		// The file is optional, so its absence isn't logged.
		if(!Files::Exists(path))
			return;
		const TableRead read = LoadTable(path);
		// An error doesn't end the reading: the fields that the result holds are still applied.
		if(!read)
			log(read.error);
		std::vector<std::string> wrong;
		for(const auto &[key, value] : read.table.Fields())
		{
			// Keys are texts or numbers. A number can't name a field, so it goes among the wrong
			// ones, written as text.
			const auto *name = std::get_if<std::string>(&key);
			const auto field = name ? FIELDS.find(*name) : FIELDS.end();
			if(field == FIELDS.end() || !Set(field->second, value))
				wrong.push_back(name ? *name : util::number_text(std::get<double>(key)));
		}
		if(!wrong.empty())
			log(fmt::format("{}: not known, or of the wrong kind: {}", path, fmt::join(wrong, ", ")));
	}

	static void SetScreen(const std::string &value)
	{
		const std::vector<std::string> sides = util::explode(value, "x");
		const auto width = util::number_of(sides[0]), height = util::number_of(sides.back());
		// For "1280" the first and the last piece are the same, so both numbers are there and only
		// the count of pieces turns it down. The limits are tested before the numbers are cut to
		// whole ones.
		if(sides.size() != 2 || !width || !height || *width < 1 || *height < 1 || *width > 16384 || *height > 16384)
			return log("The argument screen needs a size like 1280x720, not \"" + value + "\"");
		screenWidth = int(*width);
		screenHeight = int(*height);
		// A size asks for a window. Arguments act in their order, so "fullscreen" after
		// "screen=1280x720" still wins, and before it loses.
		fullscreen = false;
	}

	// Arguments that take effect at once, and so in a release as well. Some need a number.
	struct AtOnce
	{
		std::vector<const char *> keys;
		std::function<void(const std::string &)> act;
		// Where this is set it is called in place of `act`, and only with a value that has proved
		// to be a number.
		std::function<void(double)> with_number;
	};
	static const std::vector<AtOnce> AT_ONCE = {{{"fullscreen", "full"}, [](auto) { fullscreen = true; }, {}},
		{{"desktop"}, [](auto) { fullscreen = false; }, {}},
		{{"release"},
			[](auto) {
				release = fullscreen = true;
				// The order counts here too: "level=3 release" ends with autoPlay off, "release
				// level=3" with it on.
				autoPlay = skipSplash = console = false;
			},
			{}},
		{{"screen", "force_screen"}, SetScreen, {}}, {{"noshake", "no_shake"}, [](auto) { no_shake = true; }, {}},
		{{"skip", "splash", "skipsplash"}, [](auto) { skipSplash = true; }, {}},
		{{"level"}, {},
			[](double level) {
				// Tested before the number is cut, so 0.5 is refused, while 2.7 passes and becomes
				// level 2.
				if(level < 1 || level > Campaign::BonusLevel())
					return log("There are levels 1 to " + std::to_string(Campaign::BonusLevel()));
				autoUnlockLevel = autoPlayLevel = int(level);
				autoPlay = true;
			}},
		{{"boost"}, {}, [](double boost) { speed_boost = boost; }},
		{{"arcade", "adventure"}, [](auto) { arcade = true; }, {}},
		{{"invincible", "invinc"}, [](auto) { invincible = true; }, {}},
		{{"invisible", "invis"}, [](auto) { invisible = true; }, {}},
		{{"intangible", "intang"}, [](auto) { intangible = true; }, {}},
		{{"touch"}, [](auto) { pretendTouch = true; }, {}}, {{"debug"}, [](auto) { debug = true; }, {}},
		{{"fake"}, [](auto) { fake = true; }, {}}, {{"notouch", "no_touch"}, [](auto) { no_touch = true; }, {}},
		{{"skipmain"}, [](auto) { skipMain = true; }, {}},
		{{"difficulty", "diff", "mode"}, {},
			[](double level) {
				// Out of range is no error here: 0 becomes easy and 7 becomes hard.
				difficulty = std::clamp(int(level), EASY, DIFFICULTIES);
				log("difficulty\t" + std::to_string(difficulty));
			}},
		{{"random"}, [](auto) { random_level = true; }, {}}};

	void ParseCommandLineArguments(const std::vector<std::string> &arguments)
	{
		// Cleared before the test for a cabinet, so that there no argument can be found later
		// either.
		args.clear();
		if(cabinet)
			return;
		for(const std::string &argument : arguments)
		{
			const std::vector<std::string> pieces = util::explode(argument, "=");
			// "level=3" splits into a key and a value. With a second equals sign there are three
			// pieces, and the value becomes "true".
			const std::string &key = pieces[0], value = pieces.size() == 2 ? pieces[1] : "true";
			// Of a repeated key only the last value is kept here, though each one has acted in its
			// turn.
			args[key] = value;
			// A bare "level" has the value "true" and so is logged as lacking a number. The bound
			// of a million keeps the later conversions to int within range.
			for(const AtOnce &each : AT_ONCE)
				if(!util::in_table(key, each.keys))
					continue;
				else if(!each.with_number)
					each.act(value);
				else if(const auto number = util::number_of(value); number && std::abs(*number) < 1e6)
					each.with_number(*number);
				else
					log("The argument " + key + " needs a number, not \"" + value + "\"");
		}
	}
}
