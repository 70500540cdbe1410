#pragma once

#include <array>
#include <cstdio>
#include <string>

namespace vellicor::tests {

// Runs a shell command and notes what it says. Returns whether it succeeded.
inline bool RunCommand(const std::string& command, std::string& said) {
    std::FILE* out = popen(("{ " + command + "; } 2>&1").c_str(), "r");
    said.clear();
    for (std::array<char, 512> part; std::fgets(part.data(), part.size(), out);) said += part.data();
    return pclose(out) == 0;
}

}  // namespace vellicor::tests
