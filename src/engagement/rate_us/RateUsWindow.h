/*
 * Declares the window that puts the rating question and the controller that handles its two
 * answers. The controller hands its handlers to the view through Subscribe, and the shared bases
 * cover localisation, sorting order and the release of button listeners.
 */
#pragma once

#include "engagement/rate_us/RateUsWindowBase.h"

namespace vellicor::engagement::rate_us {

class RateUsWindowView : public RateUsViewBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<RateUsWindowView, RateUsViewBase>();
        fields("yesButton", &RateUsWindowView::_yesButton);
        fields("noButton", &RateUsWindowView::_noButton);
    }

    // An overload declared here hides the inherited Subscribe, hence the using declaration after
    // it.
    void Subscribe(Action onYes, Action onNo);
    using AbstractWindowView::Subscribe;

protected:
    void ShowLogic(Action onComplete) override;
    void HideLogic(Action onComplete) override;

private:
    void OnThemeChanged();

    Ref<Button> _yesButton, _noButton;
};

// Asks whether the player wants to rate the game, and leads to its page in the store.
class RateUsWindowController : public RateUsControllerBase<RateUsWindowView> {
public:
    std::string ScreenId() const override { return "rate_us"; }

protected:
    void OnSubscribe() override;

private:
    void OnYes();
    // Declining closes the window like accepting, but does not mark the game as rated.
    void OnNo() { CloseWith(RateUsAnalytics::PopupAction::no); }
    void CloseWith(RateUsAnalytics::PopupAction answer);
};

}  // namespace vellicor::engagement::rate_us
