#pragma once

#include <cstddef>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// A value in the data files and saved files: nothing, a flag, a number, a text, or a table of such values.
//
//   # A remark goes to the end of its line.
//   { width = 24, ['start at'] = { 3, 7 }, [12] = true, name = 'field', 'first of the list' }
//
// The keys of a table are texts or numbers (1 and '1' are different). Values without a key form the list, numbered from
// 1. Whatever doesn't exist reads as nothing, so one can ask at any depth: record["tools"][2].Text("hoe").
class Table
{
public:
	using Key = std::variant<double, std::string>;

	Table() = default;
	Table(bool flag) : value(flag) {}
	Table(int number) : value(double(number)) {}
	Table(double number) : value(number) {}
	Table(const char *text) : value(std::string(text)) {}
	Table(std::string text) : value(std::move(text)) {}
	Table(std::vector<Table> list) : value(Kind::table), list(std::move(list)) {}

	bool Exists() const { return !std::holds_alternative<Kind>(value) || std::get<Kind>(value) == Kind::table; }
	bool IsTable() const { return std::holds_alternative<Kind>(value) && std::get<Kind>(value) == Kind::table; }

	// The value, if it is of that type.
	std::optional<bool> AsFlag() const { return As<bool>(); }
	std::optional<double> AsNumber() const { return As<double>(); }
	std::optional<std::string> AsText() const { return As<std::string>(); }

	// The value, or `otherwise` if it is missing or of another type.
	bool Flag(bool otherwise = false) const { return AsFlag().value_or(otherwise); }
	double Number(double otherwise = 0) const { return AsNumber().value_or(otherwise); }
	int Whole(int otherwise = 0) const; // rounded toward zero; `otherwise` if it is too large for an int
	std::string Text(std::string otherwise = "") const { return AsText().value_or(std::move(otherwise)); }
	bool True() const { return Exists() && AsFlag().value_or(true); } // anything but missing and false

	// Reading something that doesn't exist gives nothing. Writing to it creates it, and the table around it too.
	const Table &operator[](const std::string &key) const { return Find(key); }
	const Table &operator[](const char *key) const { return Find(std::string(key)); }
	const Table &operator[](int key) const { return Find(double(key)); }
	Table &operator[](const std::string &key) { return Make(key); }
	Table &operator[](const char *key) { return Make(std::string(key)); }
	Table &operator[](int key) { return Make(double(key)); }
	const Table &Find(const Key &key) const;
	Table &Make(const Key &key);
	void Add(Table item); // to the end of the list

	const std::vector<Table> &List() const { return list; }       // the values 1, 2, 3 …
	const std::map<Key, Table> &Fields() const { return fields; } // all others: number keys first, then texts
	std::size_t Count() const { return list.size() + fields.size(); }

	bool operator==(const Table &) const = default;

private:
	enum class Kind { nothing, table };
	template<class T> std::optional<T> As() const
	{
		const T *found = std::get_if<T>(&value);
		return found ? std::optional<T>(*found) : std::nullopt;
	}
	void MakeTable();

	std::variant<Kind, bool, double, std::string> value;
	std::vector<Table> list;
	std::map<Key, Table> fields;
};

// The result of reading: a table, or what is wrong and in which line.
struct TableRead
{
	Table table;
	std::string error;
	explicit operator bool() const { return error.empty(); }
};

TableRead ReadTable(std::string_view text);
TableRead LoadTable(const std::string &path); // the error names the file
std::string WriteTable(const Table &table);   // ReadTable makes an equal table of it
