#pragma once

// How the pass of a language begins and ends, unless its caster says otherwise.
namespace vellicor::devtools {

struct DefaultIterationPresets {
    static void DefaultIterationStart();   // normal speed, and no adverts
    static void DefaultIterationFinish();  // back to the gallery, with adverts and in the default language
};

struct LiveOpsIterationPresets {
    static void LiveOpsIterationFinish();  // only sets the default language
};

}  // namespace vellicor::devtools
