/*
 * Shows the splash window and, if the animation is enabled, grows its icon's node to 1.1 over a
 * duration of 5, easing out; the controller names the window by its screen id.
 */
#pragma once

#include "app/common/Constants.h"
#include "engine/tween/Tween.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::screens {

// The game's sign, which slowly grows while the game loads.
class SplashWindowView : public ui::AbstractWindowView {
public:
    static void Describe(auto& fields) {
        fields.template Class<SplashWindowView, AbstractWindowView>();
        fields("iconParent", &SplashWindowView::_iconParent);
        fields("enableAnimation", &SplashWindowView::_enableAnimation);
    }

protected:
    void ShowLogic(Action onComplete) override {
        AbstractWindowView::ShowLogic(std::move(onComplete));
        // The callback has already gone to the base class, so whoever waits for it does not depend
        // on the end of this tween.
        if (_enableAnimation) Tween::ScaleTo(_iconParent, MaxScale, Duration)->SetEase(Ease::OutQuad)->SetLink(this);
    }
    void OnUnsubscribe() override {}

private:
    static constexpr float MaxScale = 1.1f, Duration = 5;

    // Used only when the animation is enabled, and must then be set.
    Ref<Node> _iconParent;
    bool _enableAnimation = true;
};

class SplashWindowController : public ui::AbstractWindowController<SplashWindowView> {
public:
    std::string ScreenId() const override { return app::Constants::Windows::SplashWindow; }

protected:
    void OnSubscribe() override {}
};

}  // namespace vellicor::screens
