#pragma once

#include "engagement/rewarded/RewardedManager.h"
#include "engine/Routine.h"
#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"

namespace vellicor::engagement {

enum class RewardedButtonAdState : int32_t { good = 0, good_stub = 1, no_wifi = 2, loading = 3, loading_no_ad = 4 };

// The popup's button that starts the video. An item may bring its own.
class RewardedAdButtonBase : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<RewardedAdButtonBase, Component>(); }

    // `isNoAd`: the popup says that there was no video. `isForceAd`: such a popup presses the button by itself.
    virtual void Show(bool isNoAd, bool isForceAd, RewardedManager* manager);
    virtual void Subscribe(Action onAdClicked, Action onTryUsed) = 0;
    virtual void Unsubscribe() = 0;
    virtual void Abort() = 0;  // stops waiting
    virtual void AutomaticClick() = 0;
    virtual void LockAndSetStub() = 0;
    virtual void Lock() = 0;
    virtual void UnlockAndSetActual() = 0;

protected:
    virtual void ConfigureButton() = 0;

    Ref<RewardedManager> Manager;
    bool IsNoAd = false, IsForceAd = false, IsFree = false;
};

// The standard button. Where no video is ready it waits for one with a countdown, or for the network.
class RewardedAdButton : public RewardedAdButtonBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<RewardedAdButton, RewardedAdButtonBase>();
        fields("button", &RewardedAdButton::_button);
        fields("buttonText", &RewardedAdButton::_buttonText);
        fields("buttonBg", &RewardedAdButton::_buttonBg);
        fields("buttonShadow", &RewardedAdButton::_buttonShadow);
        fields("wifiIcon", &RewardedAdButton::_wifiIcon);
        fields("adsObject", &RewardedAdButton::_adsObject);
        fields("spinnerObject", &RewardedAdButton::_spinnerObject);
        fields("spinnerImage", &RewardedAdButton::_spinnerImage);
        fields("spinnerTimerText", &RewardedAdButton::_spinnerTimerText);
    }

    void Subscribe(Action onAdClicked, Action onTryUsed) override;
    void Unsubscribe() override;
    void Abort() override { _wait.Stop(); }
    void AutomaticClick() override;
    void LockAndSetStub() override;
    void Lock() override;
    void UnlockAndSetActual() override;

protected:
    void ConfigureButton() override;
    virtual void ChooseButtonText();
    virtual void UpdateSpinnerText();
    virtual void SetButtonState(RewardedButtonAdState state);

    int Seconds = 0;  // left to wait for a video

private:
    void OnClick();
    void BeginLoadingWait();
    void BeginNetworkWait();
    Routine WaitForVideo();
    Routine WaitForNetwork();

    Ref<Button> _button;
    Ref<Text> _buttonText, _spinnerTimerText;
    Ref<Image> _buttonBg, _buttonShadow, _wifiIcon, _adsObject, _spinnerImage;
    Ref<Node> _spinnerObject;
    Action _onAdClicked, _onTryUsed;
    RoutineHandle _wait;
};

}  // namespace vellicor::engagement
