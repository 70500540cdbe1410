#pragma once

#include <string>

#include "core/json/JsonValue.h"

namespace vellicor::desktop {

// One key of a scenario's "Progress". A feature defines its own in a file of its own in desktop/progress/, which is
// all it takes:
//
//     const Progress Coins("Coins", [](const JsonValue& count) { /* sets them through the feature's service */ });
//
// The function runs in a start of the game that exists only to fill a new data folder: every service has started, and
// no screen is open. The game then starts again, so a feature finds the progress as it finds a returning player's.
class Progress {
public:
    using Function = void (*)(const JsonValue& value);

    Progress(const char* key, Function function);

    static Function Named(const std::string& key);  // throws for an unknown key, and lists the known ones
};

}  // namespace vellicor::desktop
