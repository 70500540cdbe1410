/*
 * Fits the shared postcard screen to this event through its overridden hooks. The state listener
 * is added in OnShowing and removed in HideLogic. The AvatarPromotionShown flag steers the badge:
 * while the promotion is due the badge stays hidden, and OnIntroduced sets the flag and reveals
 * it.
 */
#include "liveops/events/postcard/ui/PostcardEventScreenVc.h"

#include "liveops/events/postcard/PostcardController.h"

namespace vellicor::postcard {

const postcards::PostcardScreenRules& PostcardEventScreenVc::Rules() const {
    static const postcards::PostcardScreenRules rules{
        .WinSound = EnumName(PostcardCommonSoundPlacement::event_postcard_win),
        .CoinSound = EnumName(PostcardCommonSoundPlacement::event_postcard_coin),
        .BuyAction = "open",
        .ReportsGetMore = true,
        .PurchaseLocksNavigation = true,
        .PlaysIfOpenedActive = true,
        .BackKeyWhileWaiting = true,
        .FadesOut = true};
    return rules;
}

std::shared_ptr<events::ILevelPreviewController> PostcardEventScreenVc::LevelPreviewOfHost() const {
    return Own().Postcards().InitializationData().LevelPreviewController;
}

void PostcardEventScreenVc::OnInit() {
    PostcardScreen::OnInit();
    if (_avatarBadge) _avatarBadge->Subscribe(WhileAlive(this, &PostcardEventScreenVc::OnAvatarBadgeClick));
}

void PostcardEventScreenVc::OnShowing() {
    Ev().EventStateChanged.Add(this, &PostcardEventScreenVc::OnEventStateChanged);
    ShowAvatarBadge();
}

void PostcardEventScreenVc::HideLogic(Action onComplete) {
    Ev().EventStateChanged.RemoveAll(this);
    PostcardScreen::HideLogic(std::move(onComplete));
}

void PostcardEventScreenVc::OnEventStateChanged() {
    // Only a timeout gives the last chance, and only in events that don't run through progress;
    // other finish reasons leave IsLastChance untouched.
    if (Ev().Meta().FinishReason == events::FinishReason::Timeout && !Ev().IsThroughProgress()) {
        Progress().IsLastChance = true;
    }
}

// ---- The avatar. The event has no popups for it, so its promotion only brings the badge. ----

bool PostcardEventScreenVc::IsAvatarPromotionDue() const {
    return Ev().IsAvatars() && !Ev().Meta().HasFlag(AvatarPromotionShown);
}

void PostcardEventScreenVc::OnIntroduced() {
    constexpr float PromotionDelay = 0.3f;
    // Both paths must end in GoOn: this one at once, the other after the delay. There the flag has
    // to be set before ShowAvatarBadge, which would otherwise still find the promotion due and
    // hide the badge.
    if (!IsAvatarPromotionDue()) return GoOn();
    SetIntroducing(true);
    Delay(PromotionDelay, [this] {
        Ev().Meta().SetFlag(AvatarPromotionShown);
        Ev().SaveFlags();
        SetIntroducing(false);
        ShowAvatarBadge();
        GoOn();
    });
}

void PostcardEventScreenVc::ShowAvatarBadge() {
    if (!_avatarBadge) return;
    const auto avatar = IsAvatarPromotionDue() ? std::nullopt : Own().Progress().GetCurrentAvatarProgress();
    _avatarBadge->GetNode()->SetActive(avatar.has_value());
    if (avatar) _avatarBadge->Show(avatar->AvatarId, avatar->Progress);
}

void PostcardEventScreenVc::OnAvatarBadgeClick() {
    if (!AcceptsInput()) return;
    TerminateAnimations();
    Ev().Sounds().Click();
    // Needs no null check, because OnInit subscribes this handler only when the badge exists.
    _avatarBadge->DoAnimateClick({});
}

}  // namespace vellicor::postcard
