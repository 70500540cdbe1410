#pragma once

#include <sstream>
#include <string>
#include <utility>
#include <vector>

#include "tests/support/Files.h"
#include "tests/support/Player.h"

namespace vellicor::tests {

// Reads the analytics events that the game has written to the desktop's log.
class SentEvents {
public:
    explicit SentEvents(const Player& player) : _path(player.DataFolder() / "device/analytics.log") {}

    // Returns the events since the last call whose name begins with `prefix`, each as its name, a space and its
    // parameters. The parameters that all events share are appended only on request.
    std::vector<std::string> Take(const std::string& prefix = {}, bool withCommonParams = false) {
        const std::string log = ReadText(_path);
        std::istringstream lines(log.substr(std::exchange(_read, log.size())));
        std::vector<std::string> events;
        for (std::string date, time, event; lines >> date >> time && std::getline(lines >> std::ws, event);) {
            const size_t common = withCommonParams ? std::string::npos : event.find("} {");
            if (common != std::string::npos) event.resize(common + 1);
            if (event.starts_with(prefix)) events.push_back(event);
        }
        return events;
    }

private:
    std::string _path;
    size_t _read = 0;
};

}  // namespace vellicor::tests
