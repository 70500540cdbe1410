#pragma once

#include <array>
#include <cstdio>
#include <filesystem>
#include <string>

namespace vellicor::tests {

// Runs a program of the build's tools/ in a folder, and notes what it says. Returns whether it succeeded.
inline bool RunTool(const std::string& tool, const std::filesystem::path& folder, const std::string& arguments,
                    std::string& said) {
    const auto tools = std::filesystem::canonical("/proc/self/exe").parent_path().parent_path() / "tools";
    const std::string command =
        "{ cd '" + folder.string() + "' && '" + (tools / tool).string() + "' " + arguments + "; } 2>&1";
    std::FILE* out = popen(command.c_str(), "r");
    said.clear();
    for (std::array<char, 512> part; std::fgets(part.data(), part.size(), out);) said += part.data();
    return pclose(out) == 0;
}

}  // namespace vellicor::tests
