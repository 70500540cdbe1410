#pragma once

#include <optional>
#include <string>

#include "engine/Object.h"

namespace vellicor::app {

// The level that is being opened or played, as far as adverts and navigation care.
struct CurrentLevelInfo {
    std::string ContentId;
    bool IsTutorial = false;
    bool IsDaily = false;   // of the daily challenge
    bool IsSolved = false;  // just now, or before
    float Progress = 0;     // 0 to 1
};

class ICurrentLevel : public Object {
public:
    virtual std::optional<CurrentLevelInfo> GetCurrentLevelInfo() const { return {}; }
};

}  // namespace vellicor::app
