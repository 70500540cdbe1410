#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Namespaces.h"

namespace vellicor::engine {

// Whole files; failures throw std::system_error.
std::vector<uint8_t> ReadWholeFile(const std::string& path);
// In one step: whoever reads meanwhile, or after a crash, finds the old content or the new one.
void WriteWholeFile(const std::string& path, std::span<const uint8_t> bytes);

// Texts as bytes and the other way round; both stay where they are.
std::span<const uint8_t> BytesOf(std::string_view text);
std::string_view TextOf(std::span<const uint8_t> bytes);

// Whether a name leads to a place inside its folder: not rooted, not up and out.
bool StaysInFolder(std::string_view relativePath);

}  // namespace vellicor::engine
