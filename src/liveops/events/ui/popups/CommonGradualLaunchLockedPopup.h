#pragma once

#include "liveops/events/ui/popups/CommonMessagePopup.h"
#include "liveops/events/ui/popups/CommonPopupBackground.h"
#include "ui/controls/FillBar.h"

namespace vellicor::events {

struct CommonGradualLaunchLockedPopupSettings : CommonMessageSettings {
    std::string LocalizedSliderText, LocalizedOkButton;
    float SliderValue = 0;  // the progress towards the unlock, from 0 to 1
    Action OnOkPressed;     // also for the back key
    CommonUiTimerSettings TimerSettings;
    std::shared_ptr<IFastThemesAccess> FastThemesAccess;  // answers the next two
    CommonBackgroundSettings Background;                  // without points, the template's own stays in sight
    std::string ButtonShadowThemeKey;                     // may be empty
};

// Tells the player what is still missing before an event opens for them.
class CommonGradualLaunchLockedPopupVc : public CommonMessagePopup,
                                         public ui::IOpen<CommonGradualLaunchLockedPopupSettings> {
public:
    static void Describe(auto& fields) {
        using Self = CommonGradualLaunchLockedPopupVc;
        fields.template Class<Self, CommonMessagePopup>();
        fields("ok", &Self::_buttonOk);
        fields("buttonShadow", &Self::_buttonShadowImage);
        fields("background", &Self::_backgroundController);
        fields("locker", &Self::_lockerRt);
        fields("sliderBlock", &Self::_sliderBlock);
        fields("slider", &Self::_slider);
    }

    std::string ScreenId() const override { return ScreenIdOr("g_locked_popup"); }
    void Open(CommonGradualLaunchLockedPopupSettings settings) override;

protected:
    const CommonGradualLaunchLockedPopupSettings& Common() const override { return _settings; }
    std::vector<Choice> Choices() const override;
    void LayOut(std::optional<float> contentHeight) override;
    virtual void ShowBackground();

private:
    Ref<Button> _buttonOk;
    Ref<Image> _buttonShadowImage;
    Ref<CommonEventsPopupBackgroundController> _backgroundController;
    Ref<Rectangle> _lockerRt;
    Ref<ui::TextPill> _sliderBlock;  // the slider and its text
    Ref<ui::FillBar> _slider;
    CommonGradualLaunchLockedPopupSettings _settings;
};

}  // namespace vellicor::events
