/*
 * Runs the rating question: the view paints its "no" button from the theme while it is shown, and
 * the controller turns a press into an answer. Both answers end in CloseWith, which reports the
 * choice, leaves the window and plays the click.
 */
#include "engagement/rate_us/RateUsWindow.h"

#include "engagement/rate_us/RateUsTheme.h"
#include "presentation/themes/ThemeManager.h"

namespace vellicor::engagement::rate_us {

void RateUsWindowView::Subscribe(Action onYes, Action onNo) {
    Listen(_yesButton, std::move(onYes));
    Listen(_noButton, std::move(onNo));
}

void RateUsWindowView::ShowLogic(Action onComplete) {
    presentation::ThemeManager::OnThemeChanged().Add(this, &RateUsWindowView::OnThemeChanged);
    // The event tells of later changes, so the current theme is applied by hand once.
    OnThemeChanged();
    RateUsViewBase::ShowLogic(std::move(onComplete));
}

void RateUsWindowView::HideLogic(Action onComplete) {
    // Pairs with the Add in ShowLogic, so a hidden window no longer reacts to theme changes.
    presentation::ThemeManager::OnThemeChanged().RemoveAll(this);
    RateUsViewBase::HideLogic(std::move(onComplete));
}

void RateUsWindowView::OnThemeChanged() {
    // Works on a copy of the button's colours, so that the states other than Pressed keep theirs.
    // If the lookup fails, the button is left untouched.
    SelectionColors colors = _noButton->Colors();
    if (presentation::ThemeManager::GetColorStatic(RateThemeColorsKey::image_button_no_pressed, colors.Pressed)) {
        _noButton->SetColors(colors);
    }
}

void RateUsWindowController::OnSubscribe() {
    // The base call is what makes the back key do nothing here.
    RateUsControllerBase::OnSubscribe();
    _view->Subscribe(WhileAlive(this, &RateUsWindowController::OnYes), WhileAlive(this, &RateUsWindowController::OnNo));
}

void RateUsWindowController::OnYes() {
    Module().RateUsProvider().OpenAppInPlayStore();
    Module().Controller().SetAsRated();
    CloseWith(RateUsAnalytics::PopupAction::yes);
}

void RateUsWindowController::CloseWith(RateUsAnalytics::PopupAction answer) {
    // Sent before Back, while the settings and the counter still belong to an open window.
    RateUsAnalytics::SendActionEvent(SuccessCounter(), RateUsAnalytics::Type::custom, _settings.Placement, answer);
    _manager->Back();
    PlayClick();
}

}  // namespace vellicor::engagement::rate_us
