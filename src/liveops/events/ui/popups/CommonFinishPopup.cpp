/*
 * Fills the popup that ends an event, in one of two forms chosen by `AddTimerElapsed`: time over,
 * with a timer label, or won, without it. Open stores the settings, and the other methods read
 * them from there.
 */
#include "liveops/events/ui/popups/CommonFinishPopup.h"

namespace vellicor::events {

void CommonFinishPopupVc::Open(CommonFinishPopupSettings settings) {
    // Stored before OpenAs, since the opening reads them.
    _settings = std::move(settings);
    OpenAs<CommonFinishPopupVc>();
}

std::string CommonFinishPopupVc::AnalyticsScreen() const {
    // A screen id in the settings takes precedence over both of these names.
    return ScreenIdOr(_settings.AddTimerElapsed ? "g_event_time_over" : "g_event_win");
}

std::vector<CommonMessagePopup::Choice> CommonFinishPopupVc::Choices() const {
    return {{_button, ScreenActionType::ok, _settings.OnButtonPressed, true}};
}

void CommonFinishPopupVc::LayOut(std::optional<float> contentHeight) {
    const bool isTimeOver = _settings.AddTimerElapsed;
    // Set in both cases, so a popup that is opened again does not keep the state of the last
    // event.
    _timeOver->GetNode()->SetActive(isTimeOver);
    _timeOver->SetText(_settings.LocalizedTimer);
    SetLabel(*_button, _settings.LocalizedButton);
    _stack->ConfigureHeight({{_title->GetRectangle(), 32},
                             {_contentHolder, 24, contentHeight.value_or(0)},
                             {_timeOver->Rect(), 20},
                             {_text->GetRectangle(), isTimeOver ? 20.f : 24.f}},
                            HeightOfOneButton);
}

}  // namespace vellicor::events
