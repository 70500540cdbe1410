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
    const std::string finds = monkey.Play(Deeds);
    fmt::print("{}\n", finds.empty() ? "The game held." : "FOUND: " + finds);
    return finds.empty() ? 0 : 1;
}

}  // namespace vellicor::tests
