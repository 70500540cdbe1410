/*
 * Runs one opening of the collect screen, from the choice of buttons through the show, the collect
 * tap and the boost to the flight of the badges to their chips. Derived strategies fill in the
 * hooks, while the steps here keep their progress in the shared session: its stage decides what a
 * tap may do, and its liveness decides whether a late callback may still touch the screen. Screen
 * animations go through one sequence slot, and starting the next one through BeginSequence kills
 * the one before. Initialize has to come first, because the layout, show and subscription steps
 * use the buttons chosen there.
 */
#include "ui/cards/collect/CollectStrategy.h"

#include "engine/Application.h"
#include "engine/assets/Template.h"
#include "ui/cards/CardTools.h"
#include "ui/cards/Constants.h"
#include "ui/cards/collect/JexoWalletsWidgetModifierAnimation.h"
#include "ui/cards/wallets/WalletTools.h"

namespace vellicor::ui::cards {

using namespace AnimationConstants;

namespace {

struct ModifiedBadge {
    Ref<JexoRewardBadgeBehaviour> Badge;
    JexoWalletModifierData Modifier;
};

// Pairs each badge with the non-zero modifiers of the given id. A badge with two such modifiers is
// listed twice, and an empty result means that the modifier changes nothing on this screen.
std::vector<ModifiedBadge> BadgesModifiedBy(const JexoId& modifierId, const RewardBadges& badges) {
    std::vector<ModifiedBadge> found;
    for (const auto& badge : badges) {
        for (const JexoWalletModifierData& modifier : badge->Data->ModifiersData) {
            if (modifier.JexoId == modifierId && modifier.Amount != 0) found.push_back({badge, modifier});
        }
    }
    return found;
}

}  // namespace

// Widget and RewardBadgeInstances are references reached through Session, so Session has to stay
// declared before them in the class. As a reference, the badge list also follows removals made
// during the opening.
CollectStrategy::CollectStrategy(std::shared_ptr<CollectSession> session)
    : Session(std::move(session)), Widget(*Session->Data.Data), RewardBadgeInstances(Session->Badges) {}

// One wallet that has an earning and can be boosted is enough, provided there is a rewarded
// manager and ads are not switched off. An empty wallet list gives false.
bool CollectStrategy::GetAsdAvailability(const JexoWalletsWidgetData& data) {
    auto canBeBoosted = [](const JexoWalletDataPair& pair) {
        return pair.Data->HasEarning() && pair.Data->CanBeBoosted();
    };
    return data.RewardedData.RewardedManager && !data.RewardedData.NoAds &&
           std::ranges::any_of(data.WalletsData, canBeBoosted);
}

void CollectStrategy::Initialize() {
    UpdateAdsAvailability();
    // HasOffer keeps the answer from the opening. A later UpdateAdsAvailability changes only
    // _isAdsEnable, so boosting the last wallet does not turn this into an opening without an
    // offer.
    Session->HasOffer = _isAdsEnable;
}

Action CollectStrategy::WhileLive(Action action) const {
    // The test is made when the callback runs, not when it is wrapped, so a callback created on an
    // open screen does nothing after that opening has ended.
    return [self = Ref(this), action = std::move(action)] {
        if (self && self->Session->IsLive()) action();
    };
}

// ---- Buttons ----

void CollectStrategy::SetButtonsContent(bool needAdsButton) {
    // The old set loses its handlers and is hidden before the pointer moves on. The new set gets
    // no handlers here; that is left to OnSubscribe.
    if (ButtonsContent) {
        ButtonsContent->Unsubscribe();
        ButtonsContent->GetNode()->SetActive(false);
    }
    if (needAdsButton) {
        ButtonsContent = View().ButtonsContentTwoButtons;
    } else {
        ButtonsContent = View().ButtonsContentOneButton;
    }
    ButtonsContent->CollectButtonShowDelay = Widget.AnimationSettings.CollectButtonShowDelay;
    ButtonsContent->GetNode()->SetActive(true);
    SetButtonLayout();
}

void CollectStrategy::SetButtonLayout() {
    View().ItemsRectTransform->SetOffsetMin(ItemsOffset(View().GetLayoutSettings()));
    // The button takes its maximum width unless the padding on both sides leaves less. With a
    // maximum of 400 and a padding of 40, a content width of 600 leaves 520 and gives 400, while a
    // width of 400 gives 320.
    float room = ButtonsContent->GetRectangle()->Size().x - 2 * View().ButtonPadding;
    ButtonsContent->SetButtonsWidth(std::min(View().ButtonMaxSize, room));
}

void CollectStrategy::RestoreButtonsState() {
    ButtonsContent->SetAlpha(1);
    View().Background->SetAlpha(1);
}

void CollectStrategy::OnSubscribe() {
    ButtonsContent->Subscribe(WhileAlive(this, &CollectStrategy::OnCollectClick),
                              WhileAlive(this, &CollectStrategy::OnRewardedClick));
}

void CollectStrategy::OnUnsubscribe() {
    // ButtonsContent is null until a set has been chosen, so unsubscribing before that has to be
    // harmless.
    if (ButtonsContent) ButtonsContent->Unsubscribe();
}

void CollectStrategy::OnCollectClick() {
    // A tap during a boost closes nothing. It is remembered only if the boost has already been
    // credited, and EndBoost then plays it back; a tap while the ad is still pending is dropped.
    if (Session->Now == Stage::Boosting) {
        Session->CollectsAfterBoost = Session->IsBoosted;
        return;
    }
    Screen().CloseWindow();
    Call(Widget.ClickSound);
    // The loop walks a copy, because the session's list shrinks when a wallet is removed and a
    // removal during a report would upset the iteration.
    for (const auto& badge : RewardBadges(RewardBadgeInstances)) {
        if (badge) badge->Data->Report(&JexoWalletAnalyticsData::ClickOnCollect);
    }
    JexoWidgetAnalytics::WidgetAction(
        JexoWidgetAnalytics::ActionType::claim,
        Session->IsBoosted ? AnalyticsBoosterType() : JexoWidgetAnalytics::BoosterType::default_,
        Session->IsBoosted ? RewardedMultiplier : 0);
}

// ---- Boosting ----

void CollectStrategy::ReportBoost(JexoWidgetAnalytics::PaymentType source) const {
    JexoWidgetAnalytics::WidgetAction(JexoWidgetAnalytics::ActionType::boost, AnalyticsBoosterType(),
                                      RewardedMultiplier, source);
}

void CollectStrategy::RequestAd(std::function<void(RewardedState)> callback) {
    enum class Stage { Waiting, Granted, Over };
    // The stage sits behind a shared pointer so that copies of the handler share one progress. It
    // only moves forward: a repeated CompletedAd, or one after the end, finds the stage past
    // Waiting and is dropped, and an Error following FinallyDone is dropped as well.
    auto onState = [stage = std::make_shared<Stage>(), callback = std::move(callback)](
                       RewardedState state, int, const IFallbackData*, const RewardedAdditionalData*) {
        bool isEnd = state == RewardedState::FinallyDone || state == RewardedState::Error;
        if (state == RewardedState::CompletedAd && *stage == Stage::Waiting) {
            *stage = Stage::Granted;
            callback(RewardedState::CompletedAd);
        } else if (isEnd && *stage != Stage::Over) {
            *stage = Stage::Over;
            callback(RewardedState::FinallyDone);
        }
    };
    const JexoWalletWidgetRewardedData& rewarded = Widget.RewardedData;
    rewarded.RewardedManager->GetReward(rewarded.RewardedKey, onState, Widget.IsOverrideSorting,
                                        Widget.SortingIndex + 1, nullptr);
}

void CollectStrategy::Credit(JexoRewardBadgeBehaviour& badge) {
    std::shared_ptr<JexoWalletData> wallet = badge.Data;  // the module may remove the badge inside its callback
    Session->IsBoosted = true;
    wallet->OnWalletCollectReward(RewardedMultiplier);
    wallet->IsRewardedClosed = true;
    wallet->Report(&JexoWalletAnalyticsData::RewardCompleted);
}

void CollectStrategy::EndBoost() {
    // Boosting has to end first, or OnCollectClick would take the replayed tap for a new one and
    // merely store it again. The exchange clears the flag before the call, so one tap collects
    // once.
    Session->EndBoosting();
    if (std::exchange(Session->CollectsAfterBoost, false)) OnCollectClick();
}

// ---- Sequences ----

Sequence& CollectStrategy::BeginSequence() {
    // The slot is emptied before the kill, so kill callbacks that look at _sequence or stop the
    // animations do not meet the dying sequence again.
    SafeKill(std::exchange(_sequence, nullptr));
    _sequence = MakeTaggedSequence(&View());
    return *_sequence;
}

Sequence& CollectStrategy::BeginSkippableSequence(Action onEnd) {
    Sequence& sequence = BeginSequence();
    // This has to follow BeginSequence: killing an earlier skippable sequence withdraws the
    // permission, which would undo a grant made before it.
    Screen().AllowForceQuit(true);
    sequence.OnKill(WhileLive([this, onEnd = std::move(onEnd)] {
        Screen().AllowForceQuit(false);
        Call(onEnd);
    }));
    return sequence;
}

void CollectStrategy::StopAnimations() {
    SafeKill(std::exchange(_sequence, nullptr));
}

// ---- Coming ----

void CollectStrategy::PlayShow(Action onShow, Action onComplete) {
    Call(onShow);
    View().Background->SetAlpha(0);
    ButtonsContent->SetAlpha(0);
    Sequence& show = BeginSequence();
    show.AppendCallback(WhileLive([this] { Screen().HideWinScreenButtons(); }))
        ->Append(FadeSequence(View().Background, 1, CollectScreenBackgroundFadeInDuration,
                              CollectScreenBackgroundFadeInEase));
    BuildShow(show);
    // The lambda shares ownership of the strategy, so it outlives the window if need be.
    // OnShowEnded needs a live screen, but onComplete is called either way because the controller
    // waits for it.
    auto end = [self = Shared(this), onComplete](bool wasCutShort) {
        if (self->Session->IsLive()) self->OnShowEnded(wasCutShort);
        Call(onComplete);
    };
    OnEnd(show, std::bind(end, false), std::bind(end, true));
    // The kill comes after OnEnd has attached its handlers, so a skipped show still reports its
    // end, as one that was cut short.
    if (SkipsShowInScreencast() && App().Shared<UiWidgetsScreencast>().IsScreencast) show.Kill();
}

Sequence::Pointer CollectStrategy::ShowBadgesSequence(bool needShowAdsBadge) const {
    auto sequence = Sequence::Make();
    float time = CollectScreenScaleDelay;
    for (const auto& badge : RewardBadgeInstances) {
        // Starts are staggered, so the third badge begins two step delays after the first.
        // ShowItemSequence also hides its badge right here, while the sequence is being built, so
        // badges waiting for their turn are not seen.
        sequence->Insert(time, badge->ShowItemSequence(needShowAdsBadge));
        time += CollectScreenScaleStepDelay;
    }
    return sequence;
}

bool CollectStrategy::HasModifierAnimations() const {
    return std::ranges::any_of(Widget.ModifierAnimationsData, [&](const auto& animation) {
        return !BadgesModifiedBy(animation.Data.JexoId, RewardBadgeInstances).empty();
    });
}

void CollectStrategy::TryAddModifierAnimations(Sequence& sequence) {
    for (const auto& animation : Widget.ModifierAnimationsData) AddModifierAnimation(sequence, animation);
}

void CollectStrategy::AddModifierAnimation(Sequence& sequence,
                                           const JexoWalletsWidgetModifierAnimationDataPair& animation) {
    std::vector<ModifiedBadge> modified = BadgesModifiedBy(animation.Data.JexoId, RewardBadgeInstances);
    // Leaving before the overlay is created keeps modules that raise no badge from adding an empty
    // one to the view.
    if (modified.empty()) return;
    Node* overlay = View().AddOverlay(*Ref<Template>(animation.Prefab));
    Ref player = overlay->Get<JexoWalletsWidgetModifierAnimation>();
    player->Init(animation.Data);
    Sequence::Pointer played = player->GetAnimation();
    if (!played) return;
    sequence.Append(played->OnKill(overlay, [overlay] { overlay->SetActive(false); }));
    // Taken after the append, this is the moment when the module's animation ends, and all badges
    // it raises start counting there together.
    float end = sequence.Duration();
    for (const auto& [badge, modifier] : modified) {
        // The sum is made in double so that it cannot overflow before the clamp.
        // ChangeAmountSequence stores the new Amount at once, so modules add up while the sequence
        // is built: 100 with +50 and then +30 becomes 150 and then 180.
        int raised = ClampAmount(static_cast<double>(badge->Amount) + modifier.Amount);
        sequence.Insert(end, badge->ChangeAmountSequence(raised, modifier.JexoId));
    }
    Screen().UpdateAdditionalAmountForChips();
}

// ---- Leaving ----

void CollectStrategy::PlayHide(Action onHide, Action onComplete) {
    // The stage changes before BeginSequence kills the running animation, so its kill callbacks
    // already find the screen leaving. EndBoosting keeps this stage too, as it resets only
    // Boosting.
    Session->Now = Stage::Leaving;
    Action finish = [onHide, onComplete] {
        Call(onHide);
        Call(onComplete);
    };
    Sequence& rise = BeginSequence();
    rise.Append(MoveBadgesSequence());
    auto collect = [self = Shared(this)] {
        if (self->Widget.SkipIt) self->Widget.SkipIt->PlayCollectAnimation();
    };
    auto fly = [self = Shared(this), collect, finish] {
        collect();
        self->Session->IsLive() ? self->MoveToTargetSequence(finish) : finish();
    };
    // A turn of the screen or a wallet that ends leaves out the flight, but the player has collected all the same.
    auto skipFlight = [self = Shared(this), collect, finish] {
        if (self->Session->IsLive()) collect();
        finish();
    };
    OnEnd(rise, fly, skipFlight);
}

// The rows rise until they stand above the wallets card, as far as the items area allows. They never sink.
float CollectStrategy::RiseDistance() const {
    // Without a wallets card there is nothing to clear, so the rows stay where they are.
    const Ref<Rectangle>& widget = Session->Data.WidgetRect;
    if (!widget) return 0;
    const Layout& layout = View().GetLayoutSettings();
    const Rectangle& area = *View().ItemsRectTransform;
    // The card and the rows may have different parents, so their heights are compared in the items
    // area's own space, by way of world space.
    auto heightInArea = [&](const Rectangle& rect, float y) {
        return area.GetNode()->ToLocal(rect.GetNode()->ToWorld({0, y})).y;
    };
    const Rectangle& rows = *View().ItemsParent;
    float offset = Session->Rows.Count() < 2 ? layout.OneRowOffset : layout.FewRowOffset;
    float bottom =
        std::min(heightInArea(*widget, widget->Local().MaxY()) + offset, area.Local().MaxY() - rows.Size().y);
    // With the card's top at 500, an offset of 40, the area's top at 700 and rows 200 high, the
    // bottom is the smaller of 540 and 500. Rows now at 120 rise by 380; rows at 550 would get -50
    // and stay put.
    return std::max(0.f, bottom - heightInArea(rows, rows.Local().y));
}

Sequence::Pointer CollectStrategy::MoveBadgesSequence() {
    constexpr float Duration = CollectScreenMoveUpDuration;
    auto sequence = Sequence::Make()
                        ->AppendInterval(CollectScreenMoveUpDelay)
                        ->AppendCallback(WhileLive([this] { Screen().ShowWinScreenButtons(); }))
                        ->Append(Tween::AnchoredYTo(View().ItemsParent, RiseDistance(), Duration)
                                     ->SetRelative()
                                     ->SetEase(CollectScreenMoveUpEase))
                        ->Join(Tween::FadeTo(View().Background, 0, Duration)->SetEase(CollectScreenMoveUpEase))
                        ->Join(ButtonsContent->HideSequence(Duration))
                        ->Join(View().RewardedMultiplierSelector->HideSequence(Duration))
                        ->OnUpdate(Session->Data.UpdateRowsLayout);
    for (const auto& badge : RewardBadgeInstances) {
        // Switched off while the sequence is built, so no badge can be tapped for a boost once the
        // way out has begun.
        badge->SetButtonInteractable(false);
        sequence->Join(badge->MoveUpSequence());
    }
    return sequence;
}

// The last row leaves first. All chips count up together, when the last badge has landed.
void CollectStrategy::MoveToTargetSequence(Action onComplete) {
    // No kill is needed here, since this runs when the rise has completed. Hanging onComplete on
    // the kill lets the hide finish even if the flight is cut short.
    _sequence = MakeTaggedSequence(&View())->OnUpdate(Session->Data.UpdateRowsLayout)->OnKill(std::move(onComplete));
    int count = static_cast<int>(RewardBadgeInstances.size());
    int perRow = Session->Rows.PerRow(), lastRow = Session->Rows.Count() - 1;
    auto departure = [&](int row, int column) {
        return CollectScreenMoveToChipsInterval * static_cast<float>(column + perRow * (lastRow - row));
    };
    // The first row leaves last, so its last badge closes the flight. With 3 per row and 5 badges,
    // the second row leaves at 0 and 1 intervals, the first at 3, 4 and 5, and this is 5.
    float lastDeparture = departure(0, std::min(perRow, count) - 1);
    for (int i = 0; i < count; ++i) {
        JexoRewardBadgeBehaviour& badge = *RewardBadgeInstances[i];
        JexoWalletChipsBehaviour* chip = Session->Data.ChipOf(*badge.Data);
        float start = departure(i / perRow, i % perRow);
        if (chip) {
            Sequence::Pointer flight = badge.MoveToTargetSequence(*chip);
            _sequence->Insert(start, flight);
            if (chip->MustGrow()) _sequence->Insert(start, chip->UpdateSizeSequence(flight->Duration()));
            _sequence->Insert(lastDeparture + flight->Duration(), chip->AddAmountSequence());
        }
        // A badge without a chip fades where it stands. One whose wallet is hidden fades too, even
        // while it flies to a chip.
        if (!chip || badge.Data->IsHidden) _sequence->Insert(start, badge.GetHideSequence());
    }
}

}  // namespace vellicor::ui::cards
