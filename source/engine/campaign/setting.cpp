/*
 * Picks the form of a setting that a level record gives, reads its value as the type asked for,
 * and reports entries that no setting understands. Constructing a setting enters its forms, with a
 * check, in one shared map. Reading goes through In, which chooses the form, then ReadAs, whose
 * empty result makes the caller fall back to the default. Unclear compares a record with the map,
 * so it knows just the settings constructed by then.
 */
#include "engine/campaign/setting.h"

#include "engine/engine.h"
#include "engine/game.h"
#include "engine/util.h"

#include <map>
#include <set>

Table Level_Data;

// All forms of all settings by name, and for each a check whether a value can be read.
static std::map<Table::Key, bool (*)(const Table &)> &Known()
{
	// Local to the function, so that it exists as soon as the first setting registers, even one
	// constructed before this file's own statics.
	static std::map<Table::Key, bool (*)(const Table &)> known;
	return known;
}

AnySetting::AnySetting(const char *name, bool graded, Fits fits)
{
	forms.emplace_back(name);
	if(graded)
	{
		// In counts on this order: EASY must be 1, so that a difficulty is also the index of its
		// form, with the two endings after them.
		for(int difficulty = Game::EASY; difficulty <= Game::DIFFICULTIES; ++difficulty)
			forms.emplace_back(std::string(name) + '_' + Game::difficulty_names[difficulty]);
		for(const char *ending : {"_easy_mobile", "_easy_phone"})
			forms.emplace_back(std::string(name) + ending);
	}
	for(const Table::Key &form : forms)
		Known()[form] = fits;
}

int AnySetting::Difficulty() { return Engine::difficulty; }

const Table &AnySetting::In(const Table &record, int difficulty) const
{
	enum { PLAIN_ONE, EASY_MOBILE = Game::DIFFICULTIES + 1, EASY_PHONE };
	const auto said = [&](int form) { return record.Find(forms[std::size_t(form)]).Exists(); };
	int form = PLAIN_ONE;
	if(forms.size() > 1)
	{
		if(difficulty == Game::EASY && Game::phone && said(EASY_PHONE))
			form = EASY_PHONE;
		else if(difficulty == Game::EASY && Game::mobile && said(EASY_MOBILE))
			form = EASY_MOBILE;
		else
		{
			// A difficulty beyond hard uses the value for hard, unless it has one of its own.
			form = difficulty;
			// Up to hard, a missing form leads straight to the plain one: medium never borrows the
			// value for easy.
			while(form != PLAIN_ONE && !said(form))
				form = form > Game::HARD ? form - 1 : int(PLAIN_ONE);
		}
	}
	return record.Find(forms[std::size_t(form)]);
}

// Notes that the levels' makers left in the records. The game doesn't read them.
static const std::set<std::string> notes{"backdrop_offset", "charger_drones_count", "charger_spawn_cost", "city",
	"default_ground_tile_kind", "dont_optimize_blocks", "garage_drones_count", "garage_spawn_cost", "hud_flash",
	"lose_to_cement", "loss_restarts_song", "random_map_size", "segment_forest", "segment_style", "win_boss"};

std::vector<std::string> AnySetting::Unclear(const Table &record)
{
	std::vector<std::string> unclear;
	for(std::size_t i = 1; i <= record.List().size(); ++i)
		unclear.push_back(std::to_string(i));
	for(const auto &[key, value] : record.Fields())
	{
		const std::string name = key.index() ? std::get<std::string>(key) : util::number_text(std::get<double>(key));
		const auto found = Known().find(key);
		if(found == Known().end() ? !notes.contains(name) : !found->second(value))
			unclear.push_back(name);
	}
	return unclear;
}

template<> std::optional<bool> ReadAs(const Table &value) { return value.AsFlag(); }
template<> std::optional<std::string> ReadAs(const Table &value) { return value.AsText(); }

template<> std::optional<double> ReadAs(const Table &value)
{
	// The text "12" reads as 12; a text that is no number gives nothing.
	return value.AsText() ? util::number_of(*value.AsText()) : value.AsNumber();
}

template<> std::optional<int> ReadAs(const Table &value)
{
	const std::optional<double> number = ReadAs<double>(value);
	return number ? std::optional(Table(*number).Whole()) : std::nullopt;
}

template<> std::optional<TextList> ReadAs(const Table &value)
{
	// An empty table still gives a list, an empty one, which replaces the default.
	if(!value.IsTable())
		return {};
	TextList names;
	for(const Table &each : value.List())
		names.push_back(each.Text());
	return names;
}

template<> std::optional<NumberList> ReadAs(const Table &value)
{
	if(!value.IsTable())
		return {};
	NumberList numbers;
	for(const Table &each : value.List())
		numbers.push_back(each.Whole());
	return numbers;
}
