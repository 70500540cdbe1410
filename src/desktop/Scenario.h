#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/json/JsonValue.h"
#include "engine/DateTime.h"

namespace vellicor::desktop {

// A situation to open the game in, from assets/scenarios/NAME.json. Only "About" is required:
//
//     {
//       "About": "one line for ./play --help",
//       "Base": "five-pictures",                  another scenario, which this one changes; null is the shipped game
//       "Date": "2026-03-16T10:00",               local; with --date, its live events run on that date, too
//       "Configuration": {"magnet_force": 20},    changes to assets/host/configuration/
//       "Answers": {"Purchases": "Failed"},       changes to assets/host/settings.json
//       "Servers": {"content": "down"},           how services fail: see Server::SetFault
//       "Progress": {"Pictures": 5, "Hints": 0}   how far the player has come: see Progress.h
//     }
//
// Changes are patches (JsonValue::Patch): objects merge, null removes, and everything else replaces.
struct Scenario {
    std::string About;
    std::optional<DateTime> Date;
    int64_t EventsLater = 0;  // the days by which it was moved to another date
    JsonValue Configuration = JsonValue::Object();
    JsonValue Answers = JsonValue::Object();
    JsonValue Servers = JsonValue::Object();
    JsonValue Progress = JsonValue::Object();

    // Returns what every scenario begins with: the shipped game, but without the request for a rating, live events,
    // the streak and whatever else would put its own screens and pauses into every level or after every win.
    static Scenario Undisturbed();

    // Plays it on another date. The live events that run on its own date come along.
    void MoveTo(DateTime date);

    // These read the packed assets themselves, since the scenario decides how the application is made. Load throws for
    // an unknown name and for a mistake in the file.
    static Scenario Load(const std::string& assetsFolder, const std::string& name);
    static std::vector<std::string> Names(const std::string& assetsFolder);
};

}  // namespace vellicor::desktop
