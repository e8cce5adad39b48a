/*
 * Wraps file access, Base64, zlib and the splitting of text and numbers in small functions that
 * report failure by their result. File system calls take an error code, so that a missing path
 * doesn't throw. Save is the careful path: it clears leftovers, writes a complete file beside the
 * target and then renames it, so the old content stays in place until the new is on the disk.
 * ReadLines is Read followed by Lines, and Inflate undoes Deflate.
 */
#include "platform/files.h"

#include <zlib.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

#ifdef _WIN32
#include <io.h>
#include <process.h>
#else
#include <unistd.h>
#endif

namespace fs = std::filesystem;

namespace Files {
	bool Exists(const std::string &path)
	{
		std::error_code error;
		return fs::exists(path, error);
	}

	bool IsFolder(const std::string &path)
	{
		std::error_code error;
		return fs::is_directory(path, error);
	}

	bool MakeFolder(const std::string &path)
	{
		std::error_code error;
		fs::create_directories(path, error);
		// Asks again because create_directories also returns false for a folder that already
		// exists.
		return IsFolder(path);
	}

	// A folder that can't be opened gives an empty list. The names are sorted because the system
	// returns them in no fixed order.
	std::vector<std::string> List(const std::string &path)
	{
		std::vector<std::string> names;
		std::error_code error;
		for(fs::directory_iterator each(path, error), end; !error && each != end; each.increment(error))
			names.push_back(each->path().filename().string());
		std::sort(names.begin(), names.end());
		return names;
	}

	std::optional<std::string> Read(const std::string &path)
	{
		if(IsFolder(path))
			return {};
		std::ifstream file(path, std::ios::binary);
		if(!file)
			return {};
		std::ostringstream text;
		// Inserting an empty buffer counts as a failure of the output stream, so an empty file
		// skips it and gives an empty string, not null.
		if(file.peek() != std::char_traits<char>::eof())
			text << file.rdbuf();
		return file.bad() ? std::nullopt : std::optional(std::move(text).str());
	}

	std::vector<std::string> Lines(std::string_view text)
	{
		if(text.starts_with("\xEF\xBB\xBF"))
			text.remove_prefix(3);
		std::vector<std::string> lines;
		while(!text.empty())
		{
			// A last line without a line break runs to the end of the text. "a\r\n\nb\n" gives
			// "a", "" and "b", with no empty line after the final break.
			const std::size_t end = std::min(text.find('\n'), text.size());
			std::string_view line = text.substr(0, end);
			text.remove_prefix(std::min(end + 1, text.size()));
			if(line.ends_with('\r'))
				line.remove_suffix(1);
			lines.emplace_back(line);
		}
		return lines;
	}

	std::optional<std::vector<std::string>> ReadLines(const std::string &path)
	{
		const auto text = Read(path);
		return text ? std::optional(Lines(*text)) : std::nullopt;
	}

	bool Append(const std::string &path, std::string_view text)
	{
		std::ofstream file(path, std::ios::binary | std::ios::app);
		file.write(text.data(), std::streamsize(text.size()));
		// Flushing first makes a failed write show in the result.
		return bool(file.flush());
	}

	// Waits until the text is on the disk. Otherwise the renaming might get there first.
	static bool WriteThrough(const std::string &path, std::string_view text)
	{
		std::FILE *file = std::fopen(path.c_str(), "wb");
		if(!file)
			return false;
		// fflush must come before the sync, which only covers what has already left the program's
		// own buffer.
		bool good = std::fwrite(text.data(), 1, text.size(), file) == text.size() && std::fflush(file) == 0;
#ifdef _WIN32
		good = good && _commit(_fileno(file)) == 0;
#else
		good = good && fsync(fileno(file)) == 0;
#endif
		// fclose stands first so that the file is closed even after a failure.
		return std::fclose(file) == 0 && good;
	}

	// Removes the files of programs that were killed while saving. A recent one may belong to a program that is saving
	// now.
	static void RemoveLeftovers(const fs::path &path)
	{
		constexpr std::chrono::minutes OLD{1};
		for(const std::string &name : List(path.parent_path().string()))
			if(name.starts_with(path.filename().string() + ".new-"))
			{
				std::error_code error;
				const fs::path left = path.parent_path() / name;
				if(const auto since = fs::last_write_time(left, error);
					!error && since < fs::file_time_type::clock::now() - OLD)
					fs::remove(left, error);
			}
	}

	bool Save(const std::string &path, std::string_view text)
	{
		RemoveLeftovers(path);
		// Each program writes a file of its own, since two may be saving at once.
		const std::string beside = path + ".new-" + std::to_string(getpid());
		std::error_code error;
		// The new file lies in the same folder, so the rename can replace the old one without
		// copying.
		if(WriteThrough(beside, text))
			fs::rename(beside, path, error);
		else
			error = std::make_error_code(std::errc::io_error);
		if(error)
			Remove(beside);
		return !error;
	}

	bool SetAside(const std::string &path)
	{
		std::string kept = path + ".broken";
		// The names tried are ".broken", ".broken-2", ".broken-3" and so on, so earlier copies are
		// kept.
		for(int i = 2; Exists(kept); ++i)
			kept = path + ".broken-" + std::to_string(i);
		std::error_code error;
		fs::rename(path, kept, error);
		return !error;
	}

	bool Remove(const std::string &path)
	{
		std::error_code error;
		return fs::remove(path, error);
	}

	// Slashes inside a name are allowed, but two dots in a row are refused anywhere, even in
	// "a..b". The cast keeps bytes above 127 from being negative and so counting as control
	// characters.
	bool IsSafeName(std::string_view name)
	{
		return !name.empty() && name[0] != '/' && name.find("..") == name.npos
			&& std::none_of(
				name.begin(), name.end(), [](char c) { return (unsigned char)c < 32 || c == '\\' || c == ':'; });
	}

	constexpr std::string_view DIGITS = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

	std::string ToBase64(std::string_view data)
	{
		std::string text;
		for(std::size_t i = 0; i < data.size(); i += 3)
		{
			unsigned group = 0;
			for(std::size_t j = 0; j < 3; ++j)
				group = group << 8 | (i + j < data.size() ? (unsigned char)data[i + j] : 0);
			// One byte needs two digits and two bytes need three; '=' fills the rest. "M" is 77,
			// or 010011 01 in bits, and becomes "TQ==".
			for(int j = 0; j < 4; ++j)
				text += i + j > data.size() ? '=' : DIGITS[group >> (18 - 6 * j) & 63];
		}
		return text;
	}

	// White space between the digits is ignored.
	std::optional<std::string> FromBase64(std::string_view text)
	{
		std::string data;
		unsigned group = 0;
		int bits = 0;
		bool ended = false;
		for(char c : text)
		{
			if(std::isspace((unsigned char)c))
				continue;
			if(c == '=')
			{
				ended = true;
				continue;
			}
			const std::size_t digit = DIGITS.find(c);
			// After the first '=' only white space and more '=' may follow. Missing '=' are
			// accepted.
			if(digit == DIGITS.npos || ended)
				return {};
			group = (group << 6 | unsigned(digit)) & 0xFFFF;
			// "TQ" brings 19 and 16: after 12 bits the group is 1232, and shifting out the 4 spare
			// bits gives 77, "M". Spare bits at the end are dropped.
			if((bits += 6) >= 8)
				data += char(group >> (bits -= 8) & 0xFF);
		}
		return data;
	}

	std::optional<std::string> Inflate(std::string_view data, std::size_t most)
	{
		// 15 is the largest window, and adding 32 makes zlib detect a zlib or gzip header by
		// itself.
		constexpr int ANY_FORMAT = 32 + 15;
		z_stream stream{};
		if(inflateInit2(&stream, ANY_FORMAT) != Z_OK)
			return {};
		stream.next_in = reinterpret_cast<Bytef *>(const_cast<char *>(data.data()));
		stream.avail_in = uInt(data.size());
		std::string out;
		int state = Z_OK;
		// The limit is checked after each block, so a small input can't grow far beyond `most`.
		// Input that breaks off ends the loop with an error state and gives null.
		while(state == Z_OK && out.size() <= most)
		{
			char block[16384];
			stream.next_out = reinterpret_cast<Bytef *>(block);
			stream.avail_out = sizeof block;
			state = inflate(&stream, Z_NO_FLUSH);
			out.append(block, sizeof block - stream.avail_out);
		}
		inflateEnd(&stream);
		return state == Z_STREAM_END && out.size() <= most ? std::optional(std::move(out)) : std::nullopt;
	}

	std::string Deflate(std::string_view data)
	{
		// The bound is enough for the worst case; compress2 then puts the real length into size.
		uLongf size = compressBound(uLong(data.size()));
		std::string out(size, '\0');
		compress2(reinterpret_cast<Bytef *>(out.data()), &size, reinterpret_cast<const Bytef *>(data.data()),
			uLong(data.size()), Z_BEST_COMPRESSION);
		out.resize(size);
		return out;
	}

	// The lowest byte comes first on any machine: 1, 2, 0, 0 gives 513. Up to three bytes left
	// over at the end are ignored.
	std::vector<std::uint32_t> Cells(std::string_view data)
	{
		std::vector<std::uint32_t> cells(data.size() / 4);
		for(std::size_t i = 0; i < cells.size(); ++i)
			for(int byte = 3; byte >= 0; --byte)
				cells[i] = cells[i] << 8 | (unsigned char)data[4 * i + byte];
		return cells;
	}
}
