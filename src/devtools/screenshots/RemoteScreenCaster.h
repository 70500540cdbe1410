#pragma once

#include <span>
#include <string_view>

#include "core/json/JsonValue.h"

namespace vellicor::devtools {

// Starts a screenshot run if the launch parameters have the key "screencaster". The parameter "screen" is a part of the
// caster's name.
struct RemoteScreenCaster {
    struct CasterType {
        std::string_view Name;
        const char* CheatsEntry;  // its button on the debug menu's cheats page
        void (*Start)();
    };

    static void OfferRunsAsCheats();

    // Waits until the game has settled on its first screen, and then does the following.
    static void StartWhenGameIsReady();
    static void StartFullCycleIterationWithLaunchParameters();  // logs a failure

    static std::span<const CasterType> GetCasterTypes();
    // Returns the first caster whose name contains the value of "screen", and throws if there is none.
    static const CasterType& ExtractTypeOfScreenCaster(const JsonValue& parameters);
};

}  // namespace vellicor::devtools
