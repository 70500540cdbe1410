/*
 * Hands a special button its manager, and lets the sample button show its price and report a
 * click.
 */
#include "engagement/rewarded/RewardedSpecialButton.h"

#include <fmt/format.h>

namespace vellicor::engagement {

void RewardedSpecialButtonBase::Show(bool isNoAd, RewardedManager* manager) {
    // Both fields are set before OnShow, which already reads Manager.
    IsNoAd = isNoAd;
    Manager = manager;
    OnShow();
}

void RewardedSpecialButtonSample::OnShow() {
    const RewardedItem& item = Manager->Item();
    _text->SetText(fmt::format("Price: {0} for {1}", item.SpecialPrice, item.SpecialCountReward));
}

void RewardedSpecialButtonSample::OnClick() {
    InvokeAnalyticAction();
    InvokeAccepted();
}

}  // namespace vellicor::engagement
