#pragma once

#include "engagement/rewarded/RewardedManager.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"

namespace vellicor::engagement {

// A button of the rewarded popup that grants the reward in another way than by a video.
class RewardedSpecialButtonBase : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<RewardedSpecialButtonBase, Component>(); }

    Event<bool, bool> RequestFromButton;  // whether to lock the ad button, and the cancel button
    Event<> RewardedAccepted;

    virtual void Show(bool isNoAd, RewardedManager* manager);
    virtual void OnSubscribe() = 0;
    virtual void OnUnsubscribe() = 0;
    virtual void SetLockState(bool isLocked) = 0;
    virtual void Cancel() {}

protected:
    virtual void OnShow() = 0;

    void InvokeRequestLock(bool needLockAdsButton, bool needLockCancelButton) {
        RequestFromButton(needLockAdsButton, needLockCancelButton);
    }
    void InvokeAccepted() { RewardedAccepted(); }
    void InvokeAnalyticAction() { Manager->SendAnalyticsPopupAction(AnalyticsAction::custom_button); }

    Ref<RewardedManager> Manager;
    bool IsNoAd = false;
};

// The least that a special button does: it names the item's price and grants the reward, but charges nothing.
class RewardedSpecialButtonSample : public RewardedSpecialButtonBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<RewardedSpecialButtonSample, RewardedSpecialButtonBase>();
        fields("button", &RewardedSpecialButtonSample::_button);
        fields("text", &RewardedSpecialButtonSample::_text);
    }

    void OnSubscribe() override { _button->Clicked.Add(this, &RewardedSpecialButtonSample::OnClick); }
    void OnUnsubscribe() override { _button->Clicked.RemoveAll(this); }
    void SetLockState(bool isLocked) override { _button->SetInteractable(!isLocked); }

protected:
    void OnShow() override;
    virtual void OnClick();

private:
    Ref<Button> _button;
    Ref<Text> _text;
};

}  // namespace vellicor::engagement
