/*
 * Keeps the functions that store a scenario's progress, by key. Constructing a Progress enters its
 * function, and Named finds it again.
 */
#include "desktop/Progress.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <map>
#include <ranges>
#include <stdexcept>

namespace vellicor::desktop {

namespace {

// Being local to the function, the map is made on first use, so Progress constants in other source
// files can register however early they are constructed.
std::map<std::string, Progress::Function>& KindsOfProgress() {
    static std::map<std::string, Progress::Function> kinds;
    return kinds;
}

}  // namespace

Progress::Progress(const char* key, Function function) {
    // emplace leaves an existing entry alone and reports false, so the first definition is never
    // silently replaced.
    if (!KindsOfProgress().emplace(key, function).second) {
        throw std::logic_error(fmt::format("the progress \"{}\" is defined twice", key));
    }
}

Progress::Function Progress::Named(const std::string& key) {
    const auto& kinds = KindsOfProgress();
    if (auto found = kinds.find(key); found != kinds.end()) return found->second;
    throw std::invalid_argument(
        fmt::format("there is no progress \"{}\"; there are {}", key, fmt::join(std::views::keys(kinds), ", ")));
}

}  // namespace vellicor::desktop
