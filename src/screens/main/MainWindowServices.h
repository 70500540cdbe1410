#pragma once

#include "engine/Event.h"
#include "ui/banners/BannerAnimator.h"

namespace vellicor::screens {

// What the gallery asks of the features above it.

struct ModulesPopupResult {
    bool Shown = false;
    bool CanShowCrossPromo = true;
};

// Decides which feature may greet the player with a popup over the gallery. Without it there are no such popups.
class IModulesPopupPriorityManager : public Object {
public:
    virtual void Init() {}  // with every new gallery
    // Between these two it may also show popups by itself.
    virtual void Subscribe() {}
    virtual void Unsubscribe() {}
    virtual ModulesPopupResult AttemptShowPopups() { return {}; }
};

class IBannerAnimationWrapper : public Object {
public:
    virtual std::shared_ptr<ui::banners::BannerAnimator> GetNewBannerAnimator() {
        return std::make_shared<ui::banners::BannerAnimator>();
    }
};

// The widget of today's goals: a component in the gallery's "Banners" node, below the carousel. It may be missing.
class ITodaysGoalsMainScreenWidget {
public:
    virtual ~ITodaysGoalsMainScreenWidget() = default;

    // The gallery lays itself out again after both.
    Event<> OnWidgetStateChanged, OnWidgetUpdateHeight;

    virtual void Init() = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
    virtual void Subscribe() = 0;
    virtual void Unsubscribe() = 0;
    virtual void OnOrientationChanged() = 0;
    // Places the widget and gives the "Banners" node the height of carousel and widget together.
    virtual void UpdateLayout() = 0;
};

}  // namespace vellicor::screens
