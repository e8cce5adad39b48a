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

// One thing that a record may say. A graded one may also be said for one difficulty, max_drones_hard, or for small
// machines at the easy one, segment_houses_easy_mobile and segment_houses_easy_phone: that replaces the plain one.
class AnySetting
{
public:
	AnySetting(const AnySetting &) = delete;

	bool Given() const { return Level_Data.Find(forms[0]).Exists(); } // the plain one

	// What a record says that no setting can read: an unknown name, or a value of the wrong kind.
	static std::vector<std::string> Unclear(const Table &record);

protected:
	using Fits = bool (*)(const Table &value);
	AnySetting(const char *name, bool graded, Fits fits);       // notes itself down
	const Table &In(const Table &record, int difficulty) const; // nothing: it isn't said
	static int Difficulty();                                    // that of the level being played

private:
	std::vector<Table::Key> forms; // the plain one first
};

// The value if it is of that sort. NumberList may be written as texts.
template<class Value> std::optional<Value> ReadAs(const Table &value);
template<> std::optional<bool> ReadAs(const Table &value);
template<> std::optional<int> ReadAs(const Table &value);
template<> std::optional<double> ReadAs(const Table &value);
template<> std::optional<std::string> ReadAs(const Table &value);
template<> std::optional<TextList> ReadAs(const Table &value);
template<> std::optional<NumberList> ReadAs(const Table &value);

enum Forms { PLAIN, GRADED };

// A flag, number, text, or list of them. Record.song() is what the level says, or else what is usual.
template<class Value> class Setting : public AnySetting
{
public:
	explicit Setting(const char *name, Value usual = {}, Forms forms = PLAIN)
		: AnySetting(name, forms == GRADED, Reads),
		  usual{usual, usual, usual}
	{}
	// Graded, and so is what is usual.
	Setting(const char *name, Value easy, Value medium, Value hard)
		: AnySetting(name, true, Reads),
		  usual{easy, medium, hard}
	{}

	Value operator()() const { return Of(Level_Data, Difficulty()); }
	Value Or(Value otherwise) const { return ReadAs<Value>(In(Level_Data, Difficulty())).value_or(otherwise); }
	// In another level than the one that is being played.
	Value Of(const Table &record, int difficulty = Difficulty()) const
	{
		return ReadAs<Value>(In(record, difficulty)).value_or(usual[difficulty]);
	}

private:
	static bool Reads(const Table &value) { return ReadAs<Value>(value).has_value(); }
	Game::ByDifficulty<Value> usual;
};

// A table whose parts the reader takes as they come: a pair, rows of mixed values, or a map.
template<> class Setting<Table> : public AnySetting
{
public:
	explicit Setting(const char *name, Forms forms = PLAIN)
		: AnySetting(name, forms == GRADED, [](const Table &value) { return value.IsTable(); })
	{}
	const Table &operator()() const { return In(Level_Data, Difficulty()); }
	const Table &Of(const Table &record, int difficulty = Difficulty()) const { return In(record, difficulty); }
};
