#pragma once

#include <functional>

#include "core/web/WebRequest.h"
#include "engine/Node.h"
#include "engine/Routine.h"

namespace vellicor::core {

// ---- Actions after a while; they end with the component, undone ----

// At the end of the frame, so many times: 1 is the end of this one. 0 and less is at once.
RoutineHandle DelayFrames(Component* behaviour, Action action, int frames);

// After seconds, which are those of the game unless real ones are wanted. Less than a thousandth is the next frame, and
// -0.001 or less is at once.
RoutineHandle InvokeAction(Component* behaviour, Action action, float delay, bool isRealTime = false);

namespace detail {
RoutineHandle InvokeAtFrameEndOrLater(Component* behaviour, Action action, float delay, bool isRealTime);
}

// The same for an action with arguments, but less than a thousandth is the end of this frame.
template <class First, class... Rest>
RoutineHandle InvokeAction(Component* behaviour, std::type_identity_t<std::function<void(First, Rest...)>> action,
                           float delay, bool isRealTime, First first, Rest... rest) {
    Action call;
    if (action) call = [=] { action(first, rest...); };
    return detail::InvokeAtFrameEndOrLater(behaviour, std::move(call), delay, isRealTime);
}

// ---- Downloads ----

struct DownloadCallbacks {
    std::function<void(float)> OnProgress;  // 0 to 1, once a frame
    std::function<void(const std::string&)> OnError;
    std::function<void(std::shared_ptr<WebRequest>)> OnComplete;
};
// For a caller that runs it itself; the request is made at the first step.
Routine Request(std::string url, int timeoutSeconds, DownloadCallbacks callbacks);
inline void Download(Component* behaviour, std::string url, int timeoutSeconds, DownloadCallbacks callbacks) {
    behaviour->StartRoutine(Request(std::move(url), timeoutSeconds, std::move(callbacks)));
}

// ---- Copies and ends ----

template <class T>
T* GetInstanceSameParent(T* component, bool activate) {
    Node* copy = component->GetNode()->Copy(component->GetNode()->Parent());
    if (activate) copy->SetActive(true);
    return copy->Get<T>();
}
inline void DestroyWithObject(Component* component) {
    if (component) component->GetNode()->Destroy();
}

}  // namespace vellicor::core
