#pragma once

#include <any>
#include <functional>
#include <string>
#include <vector>

#include "engine/Routine.h"

namespace vellicor::devtools {

// What a run waits for: Wait(seconds), EndOfFrame() or Until(…). The default is the next frame.
using CastWait = WaitAwaiter;
using CastWaitFunction = std::function<CastWait()>;

// Calls the function, if there is one, and returns its wait.
template <class... Parameters, class... Arguments>
CastWait WaitOf(const std::function<CastWait(Parameters...)>& function, const Arguments&... arguments) {
    return function ? function(arguments...) : NextFrame();
}

// A row of screens or states, which are shown, photographed and hidden one after another. Every member may be empty,
// but a list needs GetScreenName.
struct IterationDescription {
    using Element = const std::any&;

    std::string Name{};           // the screen's name replaces its "{0}", or is appended
    std::string AdbFilterName{};  // the launch parameter "screens" selects by this
    std::vector<std::any> List{};
    std::function<CastWait(Element)> ActivateObject{}, DisableObject{};
    CastWaitFunction OnStart{}, OnFinish{};
    std::function<std::string(Element)> GetScreenName{};
    std::function<bool(Element)> SkipCondition{};

    bool Skips(Element element) const { return SkipCondition && SkipCondition(element); }
};

}  // namespace vellicor::devtools
