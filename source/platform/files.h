#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Files and folders. Nothing here throws: the result says whether it worked.
namespace Files {
	bool Exists(const std::string &path);
	bool IsFolder(const std::string &path);
	bool MakeFolder(const std::string &path);               // and all folders above it; true if it exists already
	std::vector<std::string> List(const std::string &path); // the names in a folder, sorted

	std::optional<std::string> Read(const std::string &path); // the whole file; none if it can't be read
	std::optional<std::vector<std::string>> ReadLines(const std::string &path); // without line ends and byte-order mark
	std::vector<std::string> Lines(std::string_view text);

	bool Append(const std::string &path, std::string_view text);
	// Replaces a file safely: whatever happens, either the whole old file or the whole new one is there.
	bool Save(const std::string &path, std::string_view text);
	// Renames a broken saved file, so that the next save doesn't overwrite what could still be repaired.
	bool SetAside(const std::string &path);
	bool Remove(const std::string &path);

	// Can text from outside be used as part of a path? It must be relative, without ".." and special characters.
	bool IsSafeName(std::string_view name);

	// What can't be decoded gives no result.
	std::optional<std::string> FromBase64(std::string_view text);
	std::string ToBase64(std::string_view data);
	// Unpacks gzip or zlib, but refuses to make more than `most` bytes of it.
	std::optional<std::string> Inflate(std::string_view data, std::size_t most);
	std::string Deflate(std::string_view data);
	// Reads 32-bit numbers, the low byte first. Bytes left over at the end are ignored.
	std::vector<std::uint32_t> Cells(std::string_view data);
}
