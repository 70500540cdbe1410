#pragma once

#include "ui/windows/core/IWindowController.h"

namespace vellicor::ui {

// A hide whose animation is still running. Its callbacks run once: when the animation ends, or earlier if the window is
// needed again or destroyed.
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
