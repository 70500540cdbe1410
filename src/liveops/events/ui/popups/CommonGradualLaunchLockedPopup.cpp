/*
 * Fills a popup with a timer, a slider, a text and one button from its stored settings. LayOut
 * sets the contents of the labels before it configures the height of the stack, so that the rows
 * are measured with the texts they will show. The background is themed on the way, if the settings
 * bring themes.
 */
#include "liveops/events/ui/popups/CommonGradualLaunchLockedPopup.h"

namespace vellicor::events {

void CommonGradualLaunchLockedPopupVc::Open(CommonGradualLaunchLockedPopupSettings settings) {
    // The settings must be in place before OpenAs, because Choices and LayOut read them.
    _settings = std::move(settings);
    OpenAs<CommonGradualLaunchLockedPopupVc>();
}

std::vector<CommonMessagePopup::Choice> CommonGradualLaunchLockedPopupVc::Choices() const {
    return {{_buttonOk, ScreenActionType::ok, _settings.OnOkPressed, true}};
}

void CommonGradualLaunchLockedPopupVc::LayOut(std::optional<float> contentHeight) {
    ShowTimer(_settings.TimerSettings);
    _sliderBlock->SetText(_settings.LocalizedSliderText);
    _slider->SetFraction(_settings.SliderValue);
    ShowBackground();
    SetLabel(*_buttonOk, _settings.LocalizedOkButton);
    // Without content its holder gets a height of 0, and the locker comes first to the eye.
    _stack->ConfigureHeight({{_contentHolder, 0, contentHeight.value_or(0)},
                             {_lockerRt},
                             {_title->GetRectangle(), 16},
                             {_text->GetRectangle(), 16},
                             {_sliderBlock->Rect(), 8}},
                            HeightOfOneButton);
}

void CommonGradualLaunchLockedPopupVc::ShowBackground() {
    const auto& themes = _settings.FastThemesAccess;
    // Without themes, the background and the button's shadow are left as they are.
    if (!themes) return;
    _backgroundController->Initialize(_settings.Background, *themes);
    // The shadow is recoloured only if the themes know its key.
    if (const auto shadow = themes->FindColor(_settings.ButtonShadowThemeKey)) _buttonShadowImage->SetColor(*shadow);
}

}  // namespace vellicor::events
