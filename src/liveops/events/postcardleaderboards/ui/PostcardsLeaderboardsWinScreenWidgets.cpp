/*
 * Decides whether a race appears on the win screen and builds its cards. MakeCard returns either
 * the progress card, which wraps the leaderboard widget, or the promo card, which the base builds
 * and this code fills with the race's texts and art. A null card means that a needed asset is
 * missing or the type isn't handled. SetupWidgetLogic has to run before the progress card is made,
 * because it sets the flag for the themed button.
 */
#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsWinScreenWidgets.h"

#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsUi.h"
#include "liveops/events/postcardleaderboards/widget/PostcardsLeaderboardsWidget.h"

namespace vellicor::postcardleaderboards {

using events::KitEvent;
using RaceWidgets = PostcardsLeaderboardsFeatureWinScreenWidgets;

namespace {

PostcardsLeaderboardsEvent& AsRace(KitEvent& event) {
    return event.As<PostcardsLeaderboardsEvent>();
}

}  // namespace

// ---- Which event gets what ----

void RaceWidgets::SetupWidgetLogic(const events::WidgetSetups& setups) {
    WinScreenWidgets::SetupWidgetLogic(setups);
    // The first setup alone decides. An empty list gives false, which also clears the flag from an
    // earlier call.
    _followsOwnLevels =
        !setups.empty() && setups.front().WidgetProviderMode == ui::cards::WidgetProviderMode::CheckGameMode;
}

bool RaceWidgets::MayShowCard(KitEvent& event) const {
    // A last chance keeps the card although the event is no longer in play, provided it isn't
    // terminated and may show its full UI. The wallet has no such exception.
    const bool hasLastChance =
        event.IsCanShowFullUi() && !event.IsTerminated() && AsRace(event).Progress().IsLastChance;
    return IsInPlay(event) || hasLastChance;
}

bool RaceWidgets::MayShowWallet(KitEvent& event) const {
    return IsInPlay(event) && AsRace(event).IsThroughProgress();
}

bool RaceWidgets::HasProgress(KitEvent& event) const {
    constexpr uint16_t FirstLevelStarted = 4;
    // Steps 0 to 3 count as no progress; 4 and above do.
    return event.Onboarding().Step() >= FirstLevelStarted;
}

bool RaceWidgets::HasWalletProgress(KitEvent& event) const {
    // Either is enough: with nothing spent yet, a last income of 3 still counts as progress.
    return AsRace(event).Progress().Data().CurrencySpentTotal != 0 || event.Wallet().LastIncome() != 0;
}

// ---- The cards ----

RaceWidgets::Card RaceWidgets::MakeCard(KitEvent& event, WidgetType type) {
    if (type == WidgetType::Progress) return GetProgressWidget(event);
    return type == WidgetType::Promo ? GetPromoWidget(event) : nullptr;
}

RaceWidgets::Card RaceWidgets::GetProgressWidget(KitEvent& event) const {
    PostcardsLeaderboardsEvent& race = AsRace(event);
    const events::StageProgress& progress = race.Progress();
    // Right after a stage is finished, the card should show that stage's leaderboard and not the
    // new one. With a current index of 2 and an unwatched award, the stage is 2 - 1 = 1. The test
    // for an index above 0 keeps the subtraction from going below the first stage, and a complete
    // race uses its index as it is.
    const bool hasJustFinished =
        progress.Unwatched().Award && !progress.IsComplete() && progress.CurrentStageIndex() > 0;
    const WidgetSubject subject{.Looks = {Shared(&race), PostcardsLeaderboardsUi::CrownsOf(race)},
                                .Settings = PostcardsLeaderboardsUi::WidgetSettingsOf(race),
                                .Stage = progress.CurrentStageIndex() - hasJustFinished,
                                .Placement = WidgetPlacement::win,
                                .IsFromWinScreen = true,
                                .HasThemedButton = _followsOwnLevels};
    // The widget can't be built without its crowns, its settings and the win screen template, so
    // the lack of one means no card.
    if (!subject.Looks.CrownsScriptable || !subject.Settings || !subject.Settings->WidgetWinScreen) return nullptr;
    return std::make_shared<ui::cards::JexoWidgetDataPair>(ui::cards::JexoWidgetDataPair{
        subject.Settings->WidgetWinScreen, std::make_shared<PostcardsLeaderboardsWidgetData>(subject)});
}

RaceWidgets::Card RaceWidgets::GetPromoWidget(KitEvent& event) {
    // The base is named explicitly: a plain call to MakeCard would come back to this method
    // without end.
    const Card card = WinScreenWidgets::MakeCard(event, WidgetType::Promo);
    const auto art = _screens.Resource<PostcardsLeaderboardsWinScreenPromoWidgetScriptableData>(
        event, &events::EventUiPaths::PromoArt);
    if (!card || !art) return nullptr;

    constexpr events::TextOptions Unswapped{.Swap = false};
    // These casts aren't checked at run time. They rely on the base making a promo card with
    // exactly these data types, so a change there must be matched here.
    auto& data = static_cast<ui::cards::JexoBaseWidgetData&>(*card->Data);
    auto& promo = static_cast<ui::cards::JexoPromoWidgetContentData&>(*data.ContentData.Data);
    promo.Title = event.Texts().Own("title", Unswapped);
    promo.Text = event.Texts().Own("promo_widget_text", Unswapped);
    data.ButtonData->Text = event.Texts().Own("promo_widget_button", Unswapped);
    // The base's picture stays unless the language is Arabic and the art has a picture for it. The
    // scale flag below is copied for every language.
    if (event.Texts().IsArabic() && art->SpriteRtl) promo.Sprite = art->SpriteRtl;
    promo.ImageScaleForRtl = art->ImageScaleForRtl;
    return card;
}

void RaceWidgets::OnTap(KitEvent& event) {
    // A finished event leads to the start screen; otherwise the base handles the tap.
    event.IsFinished() ? _screens.OpenStartScreen() : WinScreenWidgets::OnTap(event);
}

void RaceWidgets::ReportShow(KitEvent& event, const events::WidgetReport& report) {
    AsRace(event).Analytics().WidgetShow(report.Type, report.Position, report.Amount, report.IsRewarded);
}

void RaceWidgets::ReportAction(KitEvent& event, const events::AnalyticsWord& action,
                               const events::WidgetReport& report) {
    AsRace(event).Analytics().WidgetAction(action, report.Type, report.Position, report.Amount, report.IsRewarded);
}

}  // namespace vellicor::postcardleaderboards
