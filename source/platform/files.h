#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Files and folders. Nothing here throws: what could not be done is told by the result.
namespace Files {
	bool Exists(const std::string &path);
	bool IsFolder(const std::string &path);
	bool MakeFolder(const std::string &path);               // with those above it; true when it is there already
	std::vector<std::string> List(const std::string &path); // the names in a folder, sorted

	std::optional<std::string> Read(const std::string &path);                   // whole; none: it can't be read
	std::optional<std::vector<std::string>> ReadLines(const std::string &path); // without line ends and byte-order mark
	std::vector<std::string> Lines(std::string_view text);

	bool Append(const std::string &path, std::string_view text);
	// At every moment the old file or the new one is there, whole.
	bool Save(const std::string &path, std::string_view text);
	// An unreadable saved file moves out of the way, so that saving does not destroy what may still be mended.
	bool SetAside(const std::string &path);
	bool Remove(const std::string &path);

	// May text from outside serve as part of a path? Relative, without "..", and of plain characters.
	bool IsSafeName(std::string_view name);

	// None: the data are broken.
	std::optional<std::string> FromBase64(std::string_view text);
	std::string ToBase64(std::string_view data);
	std::optional<std::string> Inflate(
		std::string_view data, std::size_t most); // gzip or zlib; more than `most` is refused
	std::string Deflate(std::string_view data);
	std::vector<std::uint32_t> Cells(
		std::string_view data); // numbers of 32 bits, the low byte first; a rest is dropped
}
