/*
 * Turns the words into a seed and a device, plays 300 deeds with them, prints each deed as it
 * begins and at last the verdict, which also decides the exit code.
 */
#include "tests/monkey/Command.h"

#include <fmt/format.h>

#include "core/extensions/ParseWhole.h"
#include "engine/platform/DeviceProfile.h"
#include "tests/monkey/Monkey.h"

namespace vellicor::tests {

int RunMonkey(const std::vector<std::string>& words) {
    constexpr int Deeds = 300;
    const std::string device = words.size() > 1 ? words[1] : "";
    uint64_t seed = 0;
    try {
        if (!ParseWhole(words.at(0), seed)) throw std::invalid_argument("'" + words[0] + "' is no seed: use a number");
        // The result isn't needed: an unknown name throws here, before a game is made.
        if (!device.empty()) DeviceProfile::Named(device);
    } catch (const std::invalid_argument& mistake) {
        fmt::print(stderr, "{}\n", mistake.what());
        return 2;
    }
    Monkey monkey(seed, device);
    monkey.Tell = [](const std::string& deed) {
        fmt::print("{}\n", deed);
        // Without the flush, the last deeds could be lost from a pipe if the process dies.
        std::fflush(stdout);
    };
    const std::string finds = monkey.Play(Deeds);
    fmt::print("{}\n", finds.empty() ? "The game held." : "FOUND: " + finds);
    return finds.empty() ? 0 : 1;
}

}  // namespace vellicor::tests
