#pragma once

#include "desktop/Scenario.h"
#include "tests/support/Player.h"

namespace vellicor::tests {

// Returns what a scenario itself configures, without what all scenarios begin with, so that several can be combined.
inline JsonValue OwnConfigurationOf(const std::string& scenario) {
    const JsonValue usual = desktop::Scenario::Undisturbed().Configuration;
    const JsonValue whole = desktop::Scenario::Load(Player::BuiltAssets(), scenario).Configuration;
    JsonValue own = JsonValue::Object();
    for (const auto& [key, value] : whole.Members()) {
        if (!usual.Find(key) || usual.Find(key)->ToText() != value.ToText()) own[key] = value;
    }
    return own;
}

}  // namespace vellicor::tests
