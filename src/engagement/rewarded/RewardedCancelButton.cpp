/*
 * Handles the button or cross that dismisses the rewarded popup. Show sets the caption and the
 * mode, Subscribe stores the two actions, and a press plays a sound, reports the close and then
 * runs them.
 */
#include "engagement/rewarded/RewardedCancelButton.h"

namespace vellicor::engagement {

void RewardedCancelButton::Show(bool isNoAd, RewardedManager* manager, bool isCross) {
    IsNoAd = isNoAd;
    Manager = manager;
    _isCross = isCross;
    ConfigureText();
    OnShow();
}

void RewardedCancelButton::ConfigureText() {
    if (!_text || _isCross) return;
    const std::string key = IsNoAd ? RewardedLocalizationKeys::CancelButton : Manager->Item().ButtonCancelKey;
    _text->SetText(RewardedManager::GetTextLocalized(key));
}

void RewardedCancelButton::Subscribe(Action onClick, Action onClickCross) {
    _onClick = std::move(onClick);
    _onClickCross = std::move(onClickCross);
    _button->Clicked.Add(this, &RewardedCancelButton::OnClick);
}

void RewardedCancelButton::Unsubscribe() {
    // _onClickCross is kept, because OnClick still needs it after _onClick has unsubscribed the
    // button.
    _onClick = {};
    _button->Clicked.RemoveAll(this);
}

void RewardedCancelButton::OnClick() {
    Manager->InvokeSoundRequested(SoundPlacement::click);
    Manager->SendAnalyticsPopupAction(AnalyticsAction::close);
    // A copy is called, since Unsubscribe empties _onClick while the action is still running.
    Call(Action(_onClick));  // it unsubscribes the button
    if (_isCross) Call(_onClickCross);
}

}  // namespace vellicor::engagement
