#pragma once

#include "ui/windows/core/IWindowController.h"

namespace vellicor::ui {

// A hide whose animation is still running. Its callbacks run once: when the animation ends, or earlier if the window is
// needed again or destroyed.
class PendingHide {
public:
    void Play(const Object& owner, IHideAnimation& animation, Action hideLogic, Action onComplete);
    void Complete();
    // After Complete, the animation itself may still be running. Only the window's show animation stops it.
    bool IsStillMoving() const { return !_steps && !_moving.expired(); }

private:
    struct Steps {
        Action HideLogic, OnComplete;
        void Hide() { Call(std::exchange(HideLogic, {})); }
        void End() { Call(std::exchange(OnComplete, {})); }
    };
    std::shared_ptr<Steps> _steps;
    std::weak_ptr<Steps> _moving;  // the animation holds it until it ends
};

}  // namespace vellicor::ui
