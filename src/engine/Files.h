#pragma once

#include <cstdint>
#include <exception>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Namespaces.h"

namespace vellicor::engine {

// These read and write whole files, and throw std::system_error on failure.
std::vector<uint8_t> ReadWholeFile(const std::string& path);
// The write is atomic: a reader finds either the old content or the new, even after a crash.
void WriteWholeFile(const std::string& path, std::span<const uint8_t> bytes);

// Returns a name beside the file, under which to write it before it takes its place.
std::string UnfinishedPath(const std::string& path);
// Deletes what a killed game has left under such names, in subfolders too. Call it before anything is written.
void RemoveUnfinishedFiles(const std::string& folder);

// A full disk fails every save, so the player is told once in a run, in one plain line. Any thread may report.
bool IsFullDisk(const std::exception& error);
void ReportFullDisk();

// These view text as bytes and bytes as text, without copying.
std::span<const uint8_t> BytesOf(std::string_view text);
std::string_view TextOf(std::span<const uint8_t> bytes);

// Returns false if the path is absolute or climbs out of its folder with "..".
bool StaysInFolder(std::string_view relativePath);

}  // namespace vellicor::engine
