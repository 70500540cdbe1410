#pragma once

#include "liveops/events/ui/popups/CommonMessagePopup.h"

namespace vellicor::events {

struct CommonFinishPopupSettings : CommonMessageSettings {
    std::string LocalizedButton;
    Action OnButtonPressed;        // also for the back key
    bool AddTimerElapsed = false;  // the event has run out of time; otherwise it was won
    std::string LocalizedTimer;    // says so, beside a clock
};

// Tells the player that an event is over.
class CommonFinishPopupVc : public CommonMessagePopup, public ui::IOpen<CommonFinishPopupSettings> {
public:
    static void Describe(auto& fields) {
        fields.template Class<CommonFinishPopupVc, CommonMessagePopup>();
        fields("button", &CommonFinishPopupVc::_button);
        fields("timeOver", &CommonFinishPopupVc::_timeOver);
    }

    std::string ScreenId() const override { return ScreenIdOr("events_finish_common"); }
    void Open(CommonFinishPopupSettings settings) override;

protected:
    const CommonFinishPopupSettings& Common() const override { return _settings; }
    std::string AnalyticsScreen() const override;
    std::vector<Choice> Choices() const override;
    void LayOut(std::optional<float> contentHeight) override;

private:
    Ref<Button> _button;
    Ref<ui::TextPill> _timeOver;
    CommonFinishPopupSettings _settings;
};

}  // namespace vellicor::events
