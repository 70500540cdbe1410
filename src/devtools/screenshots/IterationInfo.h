#pragma once

#include <memory>
#include <string>
#include <vector>

#include "devtools/screenshots/IterationDescription.h"
#include "engine/Event.h"
#include "engine/Object.h"

namespace vellicor::devtools {

// An action with this name only prepares the next one, and no picture is taken.
inline constexpr const char* NoPicture = "dev";

// An action reports here what its picture is called, and how long to wait for it.
class IterationContext {
public:
    Event<const std::string&> NameChanged;
    Event<const CastWait&> DelayChanged;

    void SetName(const std::string& name) { NameChanged(name); }
    void SetDelay(const CastWait& delay) { DelayChanged(delay); }
};

// One pass through some screens, as the MenuIterator plays it.
class IterationInfo : public Object {
public:
    explicit IterationInfo(std::shared_ptr<IterationContext> context) : _context(std::move(context)) {
        _context->NameChanged.Add(this, &IterationInfo::OnNameChanged);
        _context->DelayChanged.Add(this, &IterationInfo::OnDelayChanged);
    }

    // These hold until an action reports new ones.
    std::string ScreenName;
    CastWait Delay;

    std::vector<Action> IterationActions;
    CastWaitFunction OnStart, OnFinish, OnEachActionStart, OnEachActionFinish;  // each may be empty

    // These run the action and then wait.
    void ReplaceStart(Action onStart, CastWait delay) { OnStart = ThenWait(std::move(onStart), std::move(delay)); }
    void ReplaceFinish(Action onFinish, CastWait delay) { OnFinish = ThenWait(std::move(onFinish), std::move(delay)); }

private:
    static CastWaitFunction ThenWait(Action action, CastWait delay) {
        return [action = std::move(action), delay = std::move(delay)] {
            action();
            return delay;
        };
    }
    void OnNameChanged(const std::string& name) { ScreenName = name; }
    void OnDelayChanged(const CastWait& delay) { Delay = delay; }

    std::shared_ptr<IterationContext> _context;
};

}  // namespace vellicor::devtools
