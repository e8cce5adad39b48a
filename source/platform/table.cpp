/*
 * Turns text into nested Table values and back, and keeps the two parts of a table in order.
 * ReadTable runs a Reader that goes through the text once, with ReadFields and ReadValue calling
 * each other for tables within tables; a mistake throws from Fail and comes back as an error with
 * its line. WriteTable goes down the same structure. Both rely on Make and Add, which keep the
 * values 1, 2, 3 and so on in the list and other keys in `fields`.
 */
#include "platform/table.h"

#include "platform/files.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <stdexcept>

// Cuts off the fraction: 2.9 gives 2. The comparison is also false for NaN, and converting a
// number that doesn't fit into an int would be undefined. -2147483648 itself counts as too large.
int Table::Whole(int otherwise) const
{
	const double number = Number(otherwise);
	return std::abs(number) < 2147483648. ? int(number) : otherwise;
}

// Whole numbers from 1 to the size of the list are places in it: 2 is list[1]. 2.5 is within the
// range too, but fails the second test and is looked up in `fields`. `nothing` is static, so the
// reference stays valid.
const Table &Table::Find(const Key &key) const
{
	static const Table nothing;
	if(const double *number = std::get_if<double>(&key); number && *number >= 1 && *number <= double(list.size()))
		if(const std::size_t place(*number); double(place) == *number)
			return list[place - 1];
	auto found = fields.find(key);
	return found == fields.end() ? nothing : found->second;
}

void Table::MakeTable()
{
	if(!IsTable())
		*this = Table(std::vector<Table>());
}

// Gives the place of a key, creating it if needed. With one value in the list, key 3 goes to
// `fields`; key 2 then extends the list, and Add brings 3 in behind it. That is why the result is
// found by its number and not as the last one. The reference holds only until the list grows
// again.
Table &Table::Make(const Key &key)
{
	MakeTable();
	const double *number = std::get_if<double>(&key);
	if(!number || *number < 1 || *number > double(list.size() + 1) || std::floor(*number) != *number)
		return fields[key];
	if(*number == double(list.size() + 1))
		Add({});
	return list[std::size_t(*number) - 1];
}

void Table::Add(Table item)
{
	MakeTable();
	list.push_back(std::move(item));
	// Values that were waiting behind a gap now join the list.
	while(!fields.empty())
	{
		auto next = fields.find(double(list.size() + 1));
		if(next == fields.end())
			return;
		list.push_back(std::move(next->second));
		fields.erase(next);
	}
}

namespace {
	// ReadFields and ReadValue call each other, so without a limit a long row of { could use up
	// the stack.
	constexpr int DEEPEST = 64;          // nested tables
	constexpr int MOST_VALUES = 1 << 20; // in a file, so that a broken one can't fill the memory

	bool IsWord(char c) { return std::isalnum((unsigned char)c) || c == '_' || c == '-'; }

	struct Reader
	{
		std::string_view text;
		std::size_t at = 0;
		int values = 0;

		[[noreturn]] void Fail(const std::string &why) const
		{
			const auto line = 1 + std::count(text.begin(), text.begin() + std::min(at, text.size()), '\n');
			throw std::runtime_error("line " + std::to_string(line) + ": " + why);
		}

		void SkipBlanks()
		{
			while(at < text.size() && (std::isspace((unsigned char)text[at]) || text[at] == '#'))
				if(text[at] == '#')
					at = std::min(text.find('\n', at), text.size());
				else
					++at;
		}

		// Skips blanks even when it returns false. ReadValue counts on this: after its failed
		// attempts, `at` is on the first character of the value.
		bool Take(char c)
		{
			SkipBlanks();
			if(at >= text.size() || text[at] != c)
				return false;
			++at;
			return true;
		}

		std::string ReadText(char quote)
		{
			std::string read;
			for(; at < text.size() && text[at] != quote; ++at)
				if(text[at] != '\\')
					read += text[at];
				else if(++at == text.size())
					break;
				else
					read += text[at] == 'n' ? '\n' : text[at] == 'r' ? '\r' : text[at] == '0' ? '\0' : text[at];
			if(at >= text.size())
				Fail("a text without its end");
			++at;
			return read;
		}

		double ReadNumber()
		{
			double number = 0;
			const char *from = text.data() + at;
			const auto [end, error] = std::from_chars(from, text.data() + text.size(), number);
			// Refuses what is too large for a double, such as 1e999, also -inf, which from_chars
			// accepts, and digits that run on into a word, such as 12ab.
			if(error != std::errc() || !std::isfinite(number) || (end < text.data() + text.size() && IsWord(*end)))
				Fail("no number, though it begins like one");
			at += end - from;
			return number;
		}

		Table ReadValue(int depth)
		{
			if(++values > MOST_VALUES)
				Fail("too many values");
			if(Take('{'))
				return ReadFields(depth + 1);
			for(char quote : {'\'', '"'})
				if(Take(quote))
					return ReadText(quote);
			if(at >= text.size())
				Fail("the end comes too early");
			if(const char c = text[at]; c == '-' || std::isdigit((unsigned char)c))
				return ReadNumber();
			const std::string word = ReadWord();
			if(word != "true" && word != "false")
				Fail(word.empty() ? std::string("a value is missing before '") + text[at] + "'"
								  : "'" + word + "' is no value");
			return word == "true";
		}

		std::string ReadWord()
		{
			const std::size_t from = at;
			while(at < text.size() && IsWord(text[at]))
				++at;
			return std::string(text.substr(from, at - from));
		}

		// A word is a key if = follows, else it is a value.
		std::optional<Table::Key> ReadKey(int depth)
		{
			if(Take('['))
			{
				const Table key = ReadValue(depth);
				if(!Take(']') || !Take('='))
					Fail("a key in brackets ends with ] =");
				if(auto number = key.AsNumber())
					return *number;
				if(auto name = key.AsText())
					return *name;
				Fail("a key is a text or a number");
			}
			SkipBlanks();
			const std::size_t from = at;
			// In { true } the word has no = behind it, so `at` goes back and ReadValue reads it
			// again as a flag. In { true = 1 } it is a key.
			if(std::string word = ReadWord(); !word.empty() && !std::isdigit((unsigned char)word[0]) && Take('='))
				return word;
			at = from;
			return {};
		}

		Table ReadFields(int depth)
		{
			if(depth > DEEPEST)
				Fail("tables within tables, too deep");
			Table table{std::vector<Table>()};
			while(!Take('}'))
			{
				const auto key = ReadKey(depth);
				Table value = ReadValue(depth);
				// If a key comes twice, the later value replaces the earlier one. [1] = 'a'
				// followed by a plain 'b' makes a list of two.
				if(key)
					table.Make(*key) = std::move(value);
				else
					table.Add(std::move(value));
				if(!Take(',') && !Take(';') && (SkipBlanks(), at >= text.size() || text[at] != '}'))
					Fail("a comma or } is missing");
			}
			return table;
		}
	};

	void Write(const Table &value, std::string &out, int depth);

	void WriteText(const std::string &text, std::string &out)
	{
		out += '\'';
		for(char c : text)
			if(c == '\n')
				out += "\\n";
			else if(c == '\r')
				out += "\\r";
			else if(c == '\0')
				out += "\\0";
			else
			{
				if(c == '\'' || c == '\\')
					out += '\\';
				out += c;
			}
		out += '\'';
	}

	void WriteNumber(double number, std::string &out)
	{
		char digits[32];
		out.append(digits, std::to_chars(digits, digits + sizeof digits, number).ptr);
	}

	// Stays on one line if there are no fields and no tables in the list. `depth` is the number of
	// tabs before the contents; the closing bracket gets one less. List values are written without
	// keys, as their order gives the numbers.
	void WriteTableValue(const Table &table, std::string &out, int depth)
	{
		bool plain = table.Fields().empty();
		for(const Table &each : table.List())
			plain = plain && !each.IsTable();
		const std::string gap = plain ? " " : "\n" + std::string(depth, '\t');
		out += "{";
		for(const Table &each : table.List())
		{
			out += gap;
			Write(each, out, depth + 1);
			out += ",";
		}
		for(const auto &[key, value] : table.Fields())
		{
			// Asking a table that isn't const for a missing key creates an empty entry, which has
			// no written form.
			if(!value.Exists())
				continue;
			out += gap + "[";
			if(const double *number = std::get_if<double>(&key))
				WriteNumber(*number, out);
			else
				WriteText(std::get<std::string>(key), out);
			out += "] = ";
			Write(value, out, depth + 1);
			out += ",";
		}
		out += plain ? " }" : "\n" + std::string(depth - 1, '\t') + "}";
	}

	void Write(const Table &value, std::string &out, int depth)
	{
		if(value.IsTable())
			WriteTableValue(value, out, depth);
		else if(auto number = value.AsNumber())
			WriteNumber(*number, out);
		else if(auto text = value.AsText())
			WriteText(*text, out);
		else
			out += value.Flag() ? "true" : "false";
	}
}

TableRead ReadTable(std::string_view text)
{
	if(text.starts_with("\xEF\xBB\xBF"))
		text.remove_prefix(3);
	Reader reader{text};
	try
	{
		if(!reader.Take('{'))
			reader.Fail("a table begins with {");
		TableRead read{reader.ReadFields(1), ""};
		reader.SkipBlanks();
		if(reader.at < text.size())
			reader.Fail("something stands behind the table");
		return read;
	}
	catch(const std::runtime_error &error)
	{
		// The table is empty here, so a caller never gets one that was read halfway.
		return {{}, error.what()};
	}
}

TableRead LoadTable(const std::string &path)
{
	const auto text = Files::Read(path);
	if(!text)
		return {{}, path + ": cannot be read"};
	TableRead read = ReadTable(*text);
	if(!read)
		read.error = path + ", " + read.error;
	return read;
}

std::string WriteTable(const Table &table)
{
	std::string out;
	Write(table, out, 1);
	return out + "\n";
}
