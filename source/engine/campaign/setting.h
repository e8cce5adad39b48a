#pragma once

#include "engine/game.h"
#include "platform/table.h"

#include <optional>
#include <string>
#include <type_traits>
#include <vector>

using TextList = std::vector<std::string>;
using NumberList = std::vector<int>;

// The record of the level that is being played; empty between levels. Read it through `Record`.
extern Table Level_Data;

// One setting of a record. A graded setting has further forms, which replace the plain one: for a difficulty
// (max_drones_hard), or for small machines at the easy one (segment_houses_easy_mobile, segment_houses_easy_phone).
class AnySetting
{
public:
	AnySetting(const AnySetting &) = delete;

	bool Given() const { return Level_Data.Find(forms[0]).Exists(); } // whether the record has the plain form

	// What a record says that no setting can read: an unknown name, or a value of the wrong kind.
	static std::vector<std::string> Unclear(const Table &record);

protected:
	using Fits = bool (*)(const Table &value);
	AnySetting(const char *name, bool graded, Fits fits);       // registers the setting by its names
	const Table &In(const Table &record, int difficulty) const; // empty if the record doesn't have it
	static int Difficulty();                                    // that of the level being played

private:
	std::vector<Table::Key> forms; // the plain form first
};

// The value, if it is of that type. A single number may also be written as text.
template<class Value> std::optional<Value> ReadAs(const Table &value);
template<> std::optional<bool> ReadAs(const Table &value);
template<> std::optional<int> ReadAs(const Table &value);
template<> std::optional<double> ReadAs(const Table &value);
template<> std::optional<std::string> ReadAs(const Table &value);
template<> std::optional<TextList> ReadAs(const Table &value);
template<> std::optional<NumberList> ReadAs(const Table &value);

enum Forms { PLAIN, GRADED };

// A setting that is a flag, a number, a text or a list. Record.song() is the record's value, or else the default.
template<class Value> class Setting : public AnySetting
{
public:
	explicit Setting(const char *name, Value usual = {}, Forms forms = PLAIN)
		: AnySetting(name, forms == GRADED, Reads),
		  usual{usual, usual, usual}
	{}
	// A graded setting with a default for each difficulty.
	Setting(const char *name, Value easy, Value medium, Value hard)
		: AnySetting(name, true, Reads),
		  usual{easy, medium, hard}
	{}

	Value operator()() const { return Of(Level_Data, Difficulty()); }
	Value Or(Value otherwise) const { return ReadAs<Value>(In(Level_Data, Difficulty())).value_or(otherwise); }
	// The value for another level than the current one.
	Value Of(const Table &record, int difficulty = Difficulty()) const
	{
		return ReadAs<Value>(In(record, difficulty)).value_or(usual[difficulty]);
	}

private:
	static bool Reads(const Table &value) { return ReadAs<Value>(value).has_value(); }
	Game::ByDifficulty<Value> usual;
};

// A setting that is a table, whose parts the caller reads: a pair, rows of mixed values, or a map.
template<> class Setting<Table> : public AnySetting
{
public:
	explicit Setting(const char *name, Forms forms = PLAIN)
		: AnySetting(name, forms == GRADED, [](const Table &value) { return value.IsTable(); })
	{}
	const Table &operator()() const { return In(Level_Data, Difficulty()); }
	const Table &Of(const Table &record, int difficulty = Difficulty()) const { return In(record, difficulty); }
};
