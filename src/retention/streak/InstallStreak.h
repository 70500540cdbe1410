#pragma once

#include <memory>

#include "engine/Object.h"

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::retention {

class AffirmationController;
class AffirmationMainScreenPopupProvider;
class DailyStreakController;

// The two wrappers are always bound. Each reads its mode once, at the start; its controller is null if it is off.
class AffirmationWrapper : public Object {
public:
    void Initialize(core::ContextBase& context);
    AffirmationController* Controller() const { return _controller.get(); }

private:
    std::shared_ptr<AffirmationController> _controller;
    std::shared_ptr<AffirmationMainScreenPopupProvider> _popupProvider;
};

class DailyStreakWrapper : public Object {
public:
    void Initialize(core::ContextBase& context);  // after the affirmations
    DailyStreakController* Controller() const { return _controller.get(); }

private:
    std::shared_ptr<DailyStreakController> _controller;
};

void InstallStreakClasses();
void InstallAffirmationsAndStreak(core::ContextBase& context);
void StartAffirmationsAndStreak(core::ContextBase& context);

}  // namespace vellicor::retention
