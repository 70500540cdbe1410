/*
 * Runs one opening of the collect popup from its first layout to the hand-over of the earned
 * amounts. Open creates a session and picks a strategy, OnShow builds and arranges the badges, and
 * the strategy plays the show and hide animations. Closing may be asked for by the strategy, by a
 * tap that skips, or by the removal of the last badge. All ways out meet in EndSession, which acts
 * once per session. Killing an animation can run callbacks that change or close the session, so
 * its state is checked again afterwards.
 */
#include "ui/cards/collect/JexoWalletsCollectScreenController.h"

#include "core/extensions/ComponentExtensions.h"
#include "engine/assets/Template.h"
#include "ui/cards/AnimationConstants.h"
#include "ui/cards/collect/BoostButtonStrategies.h"
#include "ui/cards/collect/CollectOnlyStrategies.h"

namespace vellicor::ui::cards {

using CollectScreen = JexoWalletsCollectScreenController;

namespace {

std::shared_ptr<CollectStrategy> MakeRewardedStrategy(const std::shared_ptr<CollectSession>& session) {
    const JexoWalletsWidgetData& data = *session->Data.Data;
    const auto& multipliers = data.RewardedData.MultipliersSettings;
    // Without an available ad the mode doesn't matter, and the screen only collects.
    if (CollectStrategy::GetAsdAvailability(data)) {
        // A draw needs two wallets and a selector needs values; without them everything is doubled.
        switch (data.RewardedData.Mode) {
            case JexoWalletWidgetRewardedMode::Default:
                return std::make_shared<PerBadgeStrategy>(session);
            case JexoWalletWidgetRewardedMode::DoubleRandom:
                if (data.WalletsData.size() >= 2) {
                    return std::make_shared<DoubleRandomStrategy>(session);
                }
                // With a single wallet there is nothing to draw, so that wallet is doubled.
                return std::make_shared<DoubleAllStrategy>(session);
            case JexoWalletWidgetRewardedMode::MultiplyAll:
                if (multipliers && !multipliers->SelectorSequence.empty()) {
                    return std::make_shared<MultiplyAllStrategy>(session);
                }
                // Reached when the settings are absent or their selector sequence is empty.
                [[fallthrough]];
            case JexoWalletWidgetRewardedMode::DoubleAll:
                return std::make_shared<DoubleAllStrategy>(session);
        }
    }
    return std::make_shared<CollectOnlyStrategy>(session);
}

void FadeHostButtons(const WinScreenButtonsFade& fade) {
    using namespace AnimationConstants;
    if (fade) fade(CollectScreenButtonFadeDuration, CollectScreenWinButtonFadeCurve());
}

}  // namespace

// ---- Opening ----

void CollectScreen::Open(JexoWalletsCollectScreenData data) {
    // An opening that is still unfinished is settled first, while its session and strategy are in
    // place.
    EndSession();
    // The loop walks a copy of the children, so destroying a row can't disturb it.
    for (const Node* rows = _view->ItemsParent->GetNode(); const auto& row : std::vector(rows->Children())) {
        row->Destroy();
    }
    // Each opening gets its own session object, which lets a late callback tell whether it still
    // belongs to the current one.
    _session = std::make_shared<CollectSession>(CollectSession{this, _view, std::move(data)});
    _rewardedStrategy = MakeRewardedStrategy(_session);
    _view->Initialize(Widget(), WhileAlive(this, &CollectScreen::PlayShow), WhileAlive(this, &CollectScreen::PlayHide),
                      WhileAlive(this, &CollectScreen::RectTransformDimensionsChange));
}

void CollectScreen::OnShow(bool playAnimation, Action onComplete) {
    // Back from under a full window, such as the shop, the screen goes on where it was.
    if (_session->IsLaidOut) return AbstractWindowController::OnShow(false, std::move(onComplete));

    // CreateWallets picks the layout by the width of the safe area, so the insets must be applied
    // before it.
    _view->SafeArea()->Apply();
    CreateWallets();
    _rewardedStrategy->Initialize();
    UpdateWidgetsLayout();
    // From here on resizes lead to a new layout, and a later OnShow skips the set-up above.
    _session->IsLaidOut = true;
    _manager->OrientationChanged.Add(this, &CollectScreen::CustomOrientationChanged);
    // During the show, taps reach the content only if they may skip animations; OnSubscribe opens
    // it for an offer.
    _view->ContentGraphicRaycaster->SetRaycasts(Widget().EnableForceAnimationKillLogic);
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
    // A copy keeps the loop valid should a report change the session's badges.
    for (const auto& badge : RewardBadges(_session->Badges)) {
        if (badge) badge->Data->Report(&JexoWalletAnalyticsData::ShowCollectWindow);
    }
}

void CollectScreen::CreateWallets() {
    const JexoWalletsWidgetData& data = Widget();
    Node* parent = _view->ItemsParent->GetNode();
    bool badgesTakeTaps = _rewardedStrategy->IsAdsButtonOnBadgeEnable();
    auto onClick = WhileAlive(_rewardedStrategy, &CollectStrategy::OnRewardedBadgeClick);
    int position = 0;
    for (const JexoWalletDataPair& wallet : data.WalletsData) {
        // A wallet without earnings gets no badge and uses up no position: earnings of 5, 0 and 7
        // give positions 1 and 2 when both shown wallets have analytics.
        if (!wallet.Data->HasEarning()) continue;
        auto* badge = Ref<Template>(wallet.RewardBadgePrefab)->Instantiate<JexoRewardBadgeBehaviour>(parent);
        badge->Initialize(wallet.Data, onClick, data.AmountFormatter, badgesTakeTaps);
        _session->Badges.emplace_back(badge);
        if (const auto& analytics = wallet.Data->AnalyticsData) {
            analytics->WalletScreenPosition = ++position;
            analytics->IsRewardedEnableFromWidget = badgesTakeTaps && wallet.Data->RewardedEnable;
            if (data.AnalyticsData) analytics->GameMode = data.AnalyticsData->GameMode;
        }
    }
    const auto& layout = _view->GetLayoutSettings();
    // The type is kept in the session, and UpdateWidgetsLayout reads it there instead of asking
    // the view again.
    _session->Layout = layout.LayoutType;
    _session->Rows.Resize(static_cast<int>(_session->Badges.size()), {layout.Space, layout.ElementsPerRow},
                          *_view->RowPrefab, parent);
}

void CollectScreen::PlayShow(Action onShow, Action onComplete) {
    _rewardedStrategy->PlayShow(std::move(onShow), std::move(onComplete));
}

// ---- Layout ----

void CollectScreen::UpdateWidgetsLayout() {
    _rewardedStrategy->SetButtonLayout();
    // Badges take on their layout before the rows are arranged, and the resulting height goes to
    // both the parent's rectangle and its layout element.
    for (const auto& badge : _session->Badges) badge->UpdateLayout(_session->Layout);
    float height = _session->Rows.Arrange(_session->Badges);
    _view->ItemsParent->SetHeight(height);
    _view->ContentLayoutElements.ItemsParent->SetPreferredHeight(height);
}

void CollectScreen::RectTransformDimensionsChange() {
    // A resize may arrive before the badges exist or after the session has ended; both are
    // ignored.
    if (_session->IsLaidOut && _session->IsLive()) UpdateWidgetsLayout();
}

void CollectScreen::CustomOrientationChanged(JexoScreenOrientation) {
    KillAnimations();
    // A killed animation may have closed the screen, which leaves nothing to restore or arrange.
    if (!_session->IsOpen()) return;
    _rewardedStrategy->RestoreButtonsState();
    UpdateWidgetsLayout();
}

void CollectScreen::OnWidgetTerminationRequest(const JexoId& id) {
    auto matches = [&](const Ref<JexoRewardBadgeBehaviour>& badge) { return badge->Data->JexoId == id; };
    if (!_session->IsLive() || std::ranges::none_of(_session->Badges, matches)) return;
    // The badges go first: a killed animation may start the next one, which must not count on them.
    RewardBadges removed;
    // The matches are copied out before the erase, which would otherwise drop the references
    // needed to destroy their nodes.
    std::ranges::copy_if(_session->Badges, std::back_inserter(removed), matches);
    std::erase_if(_session->Badges, matches);
    for (const auto& badge : removed) badge->GetNode()->Destroy();
    // The offer is judged on the remaining badges before the kill, so that a follow-up animation
    // starts from the new state.
    _rewardedStrategy->UpdateAdsAvailability();
    KillAnimations();
    if (!_session->IsOpen()) return;
    UpdateWidgetsLayout();
    if (_session->Badges.empty()) CloseWindow();
}

// ---- Input ----

void CollectScreen::OnSubscribe() {
    // Only an offer keeps the screen open for input. Without one, or when a close was asked for
    // too early, it closes by itself.
    if (_session->HasOffer && !_session->ClosesWhenSubscribed) {
        _view->ContentGraphicRaycaster->SetRaycasts(true);
        _rewardedStrategy->OnSubscribe();
    } else {
        // The close waits a frame, so that it doesn't go back through the manager from inside the
        // subscription.
        DelayFrames(_view.Get(), WhileAlive(this, &CollectScreen::CloseWindow), 1);
    }
    _manager->SetOnEscape([] {});  // the back key does nothing here
}

void CollectScreen::OnUnsubscribe() {
    if (_view) _view->ContentGraphicRaycaster->SetRaycasts(true);  // a tap may skip the hide
    if (_manager) _manager->SetOnEscape({});
    _rewardedStrategy->OnUnsubscribe();
}

void CollectScreen::AllowForceQuit(bool allowed) {
    if (!_view) return;
    Event<>& tapped = _view->ForceQuitButton->Clicked;
    // Removing the handler first keeps repeated calls from stacking it, and is all that a call
    // with false does.
    tapped.RemoveAll(this);
    if (allowed && Widget().EnableForceAnimationKillLogic) tapped.Add(this, &CollectScreen::ForceQuit);
}

void CollectScreen::ForceQuit() {
    // The local pointer keeps this session alive and makes the reset below hit the same one, even
    // if a callback opens another.
    const std::shared_ptr<CollectSession> session = _session;
    // A second request that comes in while animations are being killed is dropped.
    if (std::exchange(session->IsForcedToQuit, true)) return;
    KillAnimations();
    if (IsSubscribed() && !session->HasOffer) CloseWindow();  // which skips the hide too
    // The flag holds only during this call, so PlayHide sees it only if the hide starts inside
    // CloseWindow.
    session->IsForcedToQuit = false;
}

void CollectScreen::KillAnimations() {
    // Kill callbacks may remove badges, hence the copy and the null check.
    for (const auto& badge : RewardBadges(_session->Badges)) {
        if (badge) Tween::KillAll(badge->GetNode());
    }
    if (_view) Tween::KillAll(_view->GetNode());
}

// ---- The host ----

void CollectScreen::UpdateAdditionalAmountForChips() {
    for (const auto& badge : _session->Badges) {
        auto* chip = badge ? _session->Data.ChipOf(*badge->Data) : nullptr;
        // The amount is assigned, not added, so running this both before the hide and in
        // EndSession doesn't count it twice.
        if (chip) chip->AdditionalAmount = badge->Amount;
    }
}

void CollectScreen::ShowWinScreenButtons() {
    // Several paths lead here, EndSession among them, but the host's buttons fade in once per
    // session.
    if (std::exchange(_session->HasShownWinScreenButtons, true)) return;
    FadeHostButtons(Widget().ShowWinScreenButtons);
    if (Widget().EnableForceAnimationKillLogic) return;  // a tap skips the flight
    if (_view) _view->LateTap->ListenAfter(AnimationConstants::CollectScreenButtonFadeDuration);
}

void CollectScreen::HideWinScreenButtons() {
    if (_rewardedStrategy->IsAdsEnable()) FadeHostButtons(Widget().HideWinScreenButtons);
}

// ---- Closing ----

// Back closes whatever is on top, so it is only safe while that is this window and no change is under way.
void CollectScreen::CloseWindow() {
    if (!IsStillOpen()) return;
    if (!IsSubscribed()) {
        // OnSubscribe reads this flag and then closes the screen.
        _session->ClosesWhenSubscribed = true;
        return;
    }
    // The chips need their amounts before the hide begins.
    UpdateAdditionalAmountForChips();
    _manager->Back();
}

void CollectScreen::OnHide(bool playAnimation, Action onComplete) {
    // The badges fly only when the screen really closes, not when a full window covers it.
    AbstractWindowController::OnHide(playAnimation && !IsStillOpen(), std::move(onComplete));
}

void CollectScreen::PlayHide(Action onHide, Action onComplete) {
    Action finish = [screen = Ref(this), session = _session, onComplete = std::move(onComplete)] {
        // If the screen was opened again meanwhile, an old hide must not end the new session; its
        // own completion still runs.
        if (screen && screen->_session == session) screen->EndSession();
        Call(onComplete);
    };
    // After a forced quit without an offer there is no flight, and both callbacks run at once.
    if (_session->IsForcedToQuit && !_session->HasOffer) {
        Call(onHide);
        return finish();
    }
    _rewardedStrategy->PlayHide(std::move(onHide), std::move(finish));
    // The hide can be skipped only when the screen is really leaving, not when another window
    // covers it.
    AllowForceQuit(PlayHideAnimation());
}

void CollectScreen::AfterHide() {
    if (_view) _view->ContentGraphicRaycaster->SetRaycasts(false);
    // Under another window the session is kept, so that OnShow can resume it.
    if (IsStillOpen()) {
        _rewardedStrategy->StopAnimations();
    } else {
        EndSession();
    }
}

// However the screen ends, the host gets its buttons back, the chips get their amounts, and the card is told once.
void CollectScreen::EndSession() {
    // Clearing the screen pointer first makes nested and repeated calls return here, including
    // those set off by stopping the animations below.
    if (!std::exchange(_session->Screen, nullptr)) return;
    if (_manager) _manager->OrientationChanged.Remove(this, &CollectScreen::CustomOrientationChanged);
    AllowForceQuit(false);
    _rewardedStrategy->StopAnimations();
    ShowWinScreenButtons();
    UpdateAdditionalAmountForChips();
    if (_view) _view->LateTap->Deliver(_manager);
    // The callback is taken out of the data before it runs, so it can't be called again from
    // within.
    Call(std::exchange(_session->Data.OnAnimationComplete, {}));
}

}  // namespace vellicor::ui::cards
