#pragma once

#include "ui/windows/core/IWindowController.h"

namespace vellicor::ui {

// A hide whose animation still runs. What follows it happens once: when the animation is over, or earlier, when the
// window is needed again or goes.
class PendingHide {
public:
    void Play(IHideAnimation& animation, Action hideLogic, Action onComplete);
    void Complete();

private:
    struct Steps {
        Action HideLogic, OnComplete;
        void Hide() { Call(std::exchange(HideLogic, {})); }
        void End() { Call(std::exchange(OnComplete, {})); }
    };
    std::shared_ptr<Steps> _steps;
};

}  // namespace vellicor::ui
