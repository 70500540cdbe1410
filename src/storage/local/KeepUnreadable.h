#pragma once

#include <string>

namespace vellicor::storage {

// Gives a file that can't be read a second name beside it, so that the next saves don't replace it for good. Most likely
// a newer version of the game has written it, which may come back. Once for each file. Any thread.
void KeepUnreadable(const std::string& path);

}  // namespace vellicor::storage
