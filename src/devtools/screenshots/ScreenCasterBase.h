#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "devtools/screenshots/IterationInfo.h"

namespace vellicor::devtools {

// One action of a caster: it does its work, waits, and names the picture that is taken then.
struct CastStep {
    std::string Name;               // or NoPicture
    std::optional<CastWait> Delay;  // nullopt keeps the wait of the step before
    Action Do{};
};

// Describes one pass through some screens. A caster lives as long as its run, so its actions may capture `this`. A new
// one is listed in RemoteScreenCaster.cpp.
class ScreenCasterBase : public Object {
public:
    using Actions = std::vector<Action>;

    std::shared_ptr<IterationInfo> CreateIterationInfo();

    static Actions ToActions(IterationContext& context, const std::vector<CastStep>& steps);

protected:
    virtual CastWait EachStartAction() { return NextFrame(); }
    virtual CastWait EachFinishAction() { return NextFrame(); }
    // These two run for every language.
    virtual void IterationStartAction(const Action& defaultStart) { defaultStart(); }
    virtual void IterationFinishAction(const Action& defaultFinish) { defaultFinish(); }
    virtual CastWait DelayAfterStartIteration() { return NextFrame(); }
    virtual CastWait DelayAfterFinishIteration() { return NextFrame(); }

    // These two run once, before the first language.
    virtual void OnInitialize() {}
    virtual Actions CreateIterationActions(IterationContext& context) = 0;
};

}  // namespace vellicor::devtools
