#include "tests/monkey/Command.h"

#include <fmt/format.h>

#include "tests/monkey/Monkey.h"

namespace vellicor::tests {

int RunMonkey(const std::vector<std::string>& words) {
    constexpr int Deeds = 300;
    Monkey monkey(std::stoull(words.at(0)), words.size() > 1 ? words[1] : "");
    monkey.Tell = [](const std::string& deed) {
        fmt::print("{}\n", deed);
        std::fflush(stdout);
    };
    const std::string find = monkey.Play(Deeds);
    fmt::print("{}\n", find.empty() ? "The game held." : "FOUND: " + find);
    return find.empty() ? 0 : 1;
}

}  // namespace vellicor::tests
