#pragma once

#include "engagement/rewarded/RewardedAdButton.h"

namespace vellicor::watersort {

// The button of the offer for players without adverts. It accepts the offer without any video.
class WaterSortRewardedAdButton : public engagement::RewardedAdButtonBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<WaterSortRewardedAdButton, RewardedAdButtonBase>();
        fields("button", &WaterSortRewardedAdButton::_button);
    }

    void Subscribe(Action /*onAdClicked*/, Action onTryUsed) override {
        Unsubscribe();
        _onClickCallback = std::move(onTryUsed);
        _button->Clicked.Add(this, &WaterSortRewardedAdButton::AutomaticClick);
    }
    void Unsubscribe() override {
        _onClickCallback = {};
        _button->Clicked.RemoveAll(this);
    }
    void AutomaticClick() override { Call(Action(_onClickCallback)); }  // the callback may unsubscribe
    void Lock() override { _button->SetInteractable(false); }
    void UnlockAndSetActual() override { _button->SetInteractable(true); }
    void Abort() override {}
    void LockAndSetStub() override {}

private:
    void ConfigureButton() override {}

    Ref<Button> _button;
    Action _onClickCallback;
};

}  // namespace vellicor::watersort
