/*
 * Decides which win screen widgets a postcard event gets and fills its progress card. The Feature
 * class answers whether the card and the wallet may show, picks the setup mode and handles taps
 * and reports, and the content class writes the texts and the bar. Much depends on whether the
 * event runs through progress: without it there is neither a wallet nor a progress card.
 */
#include "liveops/events/postcard/ui/PostcardWinScreenWidgets.h"

#include "core/extensions/TextMask.h"
#include "liveops/events/postcard/PostcardEvent.h"
#include "ui/cards/JexoBaseWidgetController.h"
#include "ui/controls/Curves.h"

namespace vellicor::postcard {

namespace {

const PostcardEvent& AsPostcard(const events::KitEvent& event) {
    return event.As<PostcardEvent>();
}

bool IsLaunched(const events::KitEvent& event) {
    return !event.IsTerminated() && event.IsCanShowFullUi() && event.HasStarted();
}

}  // namespace

// ---- Which event gets what ----

bool PostcardFeatureWinScreenWidgets::MayShowCard(events::KitEvent& event) const {
    const events::GradualGate& gate = event.Gradual();
    // Once the banner has been shown the card stays allowed, even if the gate's conditions no
    // longer hold.
    return IsLaunched(event) &&
           (gate.MeetsBannerCondition() || gate.IsPassed() || event.HasFlag(events::EventFlag::BannerShown));
}

bool PostcardFeatureWinScreenWidgets::MayShowWallet(events::KitEvent& event) const {
    // The wallet waits until the unlocking animation has been shown. An event without conditions
    // never looks locked.
    const bool looksLocked =
        event.Gradual().HasConditions() && !event.HasFlag(events::EventFlag::GradualAnimationShown);
    // Finished but not complete means that the event ended without a win; a finished event that
    // was won may still show its wallet.
    const bool isLost = event.IsFinished() && !AsPostcard(event).IsComplete();
    return IsLaunched(event) && event.Gradual().MeetsBannerCondition() && AsPostcard(event).IsThroughProgress() &&
           !looksLocked && !isLost;
}

bool PostcardFeatureWinScreenWidgets::HasWalletProgress(events::KitEvent& event) const {
    // Either keys spent earlier or a last income is enough, so a player who has spent everything
    // still counts as having progress.
    return AsPostcard(event).Progress().Data().CurrencySpentTotal != 0 || event.Wallet().LastIncome() != 0;
}

int PostcardFeatureWinScreenWidgets::SetupMode(const events::KitEvent& event) const {
    constexpr int OwnLevels = 0, Keys = 1, UniversalLevels = 2;
    // Tested first, so a universal event that runs through progress gets Keys, 1, and not
    // UniversalLevels, 2.
    if (AsPostcard(event).IsThroughProgress()) return Keys;
    return AsPostcard(event).IsEventUniversal() ? UniversalLevels : OwnLevels;
}

ui::cards::JexoWidgetContentDataPair PostcardFeatureWinScreenWidgets::ProgressCard(events::KitEvent& event) {
    if (!AsPostcard(event).IsThroughProgress()) return {};
    ui::cards::JexoWidgetContentDataPair card = WinScreenWidgets::ProgressCard(event);
    // The static cast is unchecked: it relies on the base giving a card whose Data is set and is
    // an EventCardContentData. Only the lock's part may be missing.
    const auto& lock = static_cast<events::EventCardContentData&>(*card.Data).LockedStateContentData;
    if (lock && lock->LockedStateData) lock->LockedStateData->AnimateToPromoState = false;
    return card;
}

void PostcardFeatureWinScreenWidgets::OnTap(events::KitEvent& event) {
    // A finished event that runs through progress leads to the start screen; all other taps keep
    // the base's handling.
    if (event.IsFinished() && AsPostcard(event).IsThroughProgress()) return _screens.OpenStartScreen();
    WinScreenWidgets::OnTap(event);
}

void PostcardFeatureWinScreenWidgets::ReportShow(events::KitEvent& event, const events::WidgetReport& report) {
    AsPostcard(event).Analytics().WidgetShow(report.Type, report.Position, report.Amount, report.IsRewarded);
}

void PostcardFeatureWinScreenWidgets::ReportAction(events::KitEvent& event, const events::AnalyticsWord& action,
                                                   const events::WidgetReport& report) {
    AsPostcard(event).Analytics().WidgetAction(action, report.Type, report.Position, report.Amount, report.IsRewarded);
}

// ---- The progress card ----

void PostcardWinScreenWidgetContent::UpdateState(events::KitEvent& event) {
    const events::StageProgress& progress = AsPostcard(event).Progress();
    const uint32_t stage = progress.CurrentStageIndex();
    const uint32_t completed = progress.CurrentStageCompletedCounter(), target = progress.LevelsByStages(stage);
    const events::EventTexts& texts = event.Texts();
    // The stage index starts at zero and the title counts from one, so index 0 of 5 stages is
    // filled in as 1 and 5.
    _titleText->SetText(
        texts.Fix(FillMask(texts.Own("widget_progress_title", texts.Mask), stage + 1, progress.StageCount())));
    _progressText->SetText(texts.Fix(FillMask(texts.Own("widget_progress_text", texts.Mask), completed, target)));
    _progress->Configure(static_cast<int>(completed), static_cast<int>(target));
    // The button is only hidden here and never shown again, so the content relies on it being
    // active to begin with.
    if (progress.IsComplete()) WidgetController->Button->GetNode()->SetActive(false);
}

ui::cards::UnlockStyle PostcardWinScreenWidgetContent::GetUnlockStyle() const {
    return {.Times = ui::cards::UnlockStyle::Timeline::FixedTimes, .Default = ui::Curves::LateDefault};
}

}  // namespace vellicor::postcard
