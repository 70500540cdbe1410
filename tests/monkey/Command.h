#pragma once

#include <string>
#include <vector>

namespace vellicor::tests {

// Plays one seed for tools/monkey: the words are the seed and, if wanted, a device. Returns the exit code:
// 1 if the game broke, and 2 if there is no such seed or device.
int RunMonkey(const std::vector<std::string>& words);

}  // namespace vellicor::tests
