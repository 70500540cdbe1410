#pragma once

#include <string>
#include <vector>

namespace vellicor::desktop {

// Does what the command line asks for, and returns when the window has closed. Throws when the game cannot start.
void RunProgram(const std::vector<std::string>& words);

}  // namespace vellicor::desktop
