/*
 * Declares the locked popup of a tournament: the handler registered for it in TournamentsPopUps,
 * the settings that carry its data, the component for the bundle's picture and the window itself.
 * The window gets its data through Open, which takes the settings by value and so has a copy of
 * its own. Two Describe functions pair member names with the strings they are registered under.
 */
#pragma once

#include "engine/assets/Template.h"
#include "engine/ui/Button.h"
#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/popups/TournamentsPopupSettings.h"
#include "liveops/tournaments/ui/TournamentsTimer.h"
#include "ui/controls/FillBar.h"
#include "ui/windows/core/AbstractWindowViewController.h"
#include "ui/windows/popups/PopupStack.h"

namespace vellicor::tournaments {

class GradualLockedPopUpHandler : public PopUpTypeHandlerBase {
public:
    using PopUpTypeHandlerBase::PopUpTypeHandlerBase;
    bool ProceedPopUp(const std::shared_ptr<TournamentEvent>& currentEvent, Action onClosed) override;
};

// Adds the player's progress to the common popup settings. SliderValue is a field of its own, so
// changing the two counts does not move the slider.
struct GradualLaunchLockedPopupSettings : TournamentsPopupSettings {
    std::string TextKey;  // its text takes the target
    // Both are unsigned: with a target of 5 and an actual value of 7, TargetValue - ActualValue
    // wraps to 4294967294, so compare before subtracting.
    uint32_t TargetValue = 0, ActualValue = 0;
    float SliderValue = 0;
    std::shared_ptr<Template> PopupContentTemplate;
    Action OnOpen;
};

// The picture that a bundle puts at the top of the locked popup.
class TournamentsGradualLaunchLockedPopupContent : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsGradualLaunchLockedPopupContent, Component>();
        fields("height", &TournamentsGradualLaunchLockedPopupContent::_height);
    }

    // Despite its name it shows nothing and changes nothing; it just returns the registered
    // height, which is 0 if none was given.
    float ShowAndGetHeight() const { return _height; }

private:
    float _height = 0;
};

// Tells the player what is still missing before the tournament opens for them.
class TournamentsGradualLaunchLockedPopupVc : public ui::AbstractWindowViewController,
                                              public ui::IOpen<GradualLaunchLockedPopupSettings> {
public:
    static void Describe(auto& fields) {
        using Self = TournamentsGradualLaunchLockedPopupVc;
        // _content and _settings are left out of this list because they are filled while the
        // program runs.
        fields.template Class<Self, ui::AbstractWindowViewController>();
        fields("stack", &Self::_stack);
        fields("contentHolder", &Self::_contentHolder);
        fields("locker", &Self::_lockerRt);
        fields("title", &Self::_title);
        fields("text", &Self::_text);
        fields("sliderBlock", &Self::_sliderBlock);
        fields("slider", &Self::_slider);
        fields("timer", &Self::_timer);
        fields("buttonOk", &Self::_buttonOk);
    }

    std::string ScreenId() const override { return Constants::Screens::GradualLocked; }
    void Open(GradualLaunchLockedPopupSettings settings) override;

private:
    void OnInit() override;
    void ShowLogic(Action onComplete) override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void AfterHide() override;

    void ShowTexts();
    void OnOkButtonPressed();

    Ref<ui::PopupStack> _stack;
    Ref<Rectangle> _contentHolder, _lockerRt;
    Ref<Text> _title, _text;
    Ref<ui::TextPill> _sliderBlock;  // the slider and its text
    Ref<ui::FillBar> _slider;
    Ref<TournamentsTimer> _timer;
    Ref<Button> _buttonOk;

    Ref<TournamentsGradualLaunchLockedPopupContent> _content;  // it is made at the first showing
    GradualLaunchLockedPopupSettings _settings;
};

}  // namespace vellicor::tournaments
