/*
 * Keeps one leaderboard widget for a stage, made when the stage's card is first shown and reused
 * until the next Open. Open stores what the widgets have in common, and CreateWidget copies that
 * and adds the stage. The remaining work happens in the overridden hooks: a shown card picks the
 * visible widget, a change of controls subscribes or unsubscribes the widgets, and a purchase
 * holds their rank updates from its start to its end.
 */
#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsEventScreenVc.h"

#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsController.h"

namespace vellicor::postcardleaderboards {

using RaceScreen = PostcardsLeaderboardsEventScreenVc;

const postcards::PostcardScreenRules& RaceScreen::Rules() const {
    static const postcards::PostcardScreenRules rules{
        .WinSound = EnumName(PostcardCommonSoundPlacement::event_postcard_win),
        .CoinSound = EnumName(PostcardCommonSoundPlacement::event_postcards_leaderboards_coin),
        .SavesBatchOnce = true,
        .SinglePurchaseLeadsOn = true,
        .RewardEndsLastChance = true};
    return rules;
}

std::shared_ptr<events::ILevelPreviewController> RaceScreen::LevelPreviewOfHost() const {
    return Race().Type().InitializationData().LevelPreviewController;
}

std::shared_ptr<events::IPostcardLeaderboardAnimationController> RaceScreen::CardAnimationOfHost() const {
    return Race().Type().InitializationData().PostcardLeaderboardAnimation;
}

// ---- Coming and going ----

void RaceScreen::Open(PostcardsLeaderboardsEventScreenSettings settings) {
    // The map is emptied before the first node is destroyed, so WidgetOf can't return a widget of
    // the previous opening while the loop runs.
    for (const auto& [stage, widget] : std::exchange(_widgets, {})) widget->GetNode()->Destroy();
    // Must be filled before OpenWith, because settings is moved from there.
    _subject = {.Looks = {std::static_pointer_cast<PostcardsLeaderboardsEvent>(settings.Ev), settings.CrownsScriptable},
                .Settings = settings.WidgetSettings,
                .Placement = WidgetPlacement::eventscreen,
                .IsFromWinScreen = settings.IsFromWinScreen,
                .HasThemedButton = true};
    OpenWith(std::move(settings));
}

void RaceScreen::OnShowing() {
    const auto onAnswer = [this](bool isAnswered) {
        // Looked up when the answer arrives, not when the request is sent: by then the current
        // stage may have changed, or its card may not have been shown, which leaves the widget
        // null.
        PostcardsLeaderboardsWidget* widget = WidgetOf(Progress().CurrentStageIndex());
        if (isAnswered && widget) widget->Body().UpdateValues();
    };
    Race().BackendController().RequestTournamentInfo(Progress().CurrentStageIndex(), RequestReason::click,
                                                     WhileAlive(this, onAnswer));
}

void RaceScreen::HideLogic(Action onComplete) {
    // The base gets an empty action, so onComplete runs from here, after the widgets have been
    // told to hide.
    PostcardScreen::HideLogic({});
    for (const auto& [stage, widget] : _widgets) widget->Hide();
    Call(onComplete);
}

// ---- The widgets ----

PostcardsLeaderboardsWidget* RaceScreen::WidgetOf(uint32_t stage) const {
    const auto found = _widgets.find(stage);
    return found == _widgets.end() ? nullptr : found->second.Get();
}

PostcardsLeaderboardsWidget* RaceScreen::CreateWidget(uint32_t stage) {
    // A copy, so that the stage written here doesn't leak into the subject of the next widget.
    WidgetSubject subject = _subject;
    subject.Stage = stage;
    auto* widget = Ref(subject.Settings->WidgetEventScreen.get())
                       ->Instantiate<PostcardsLeaderboardsWidget>(Parts().WidgetRoot->GetNode());
    _widgets[stage] = widget;
    widget->GetRectangle()->Stretch();
    widget->Initialize(std::make_shared<PostcardsLeaderboardsWidgetData>(std::move(subject)));
    // A widget made while input is already accepted has missed that OnControlsChanged call, so it
    // subscribes here.
    if (AcceptsInput()) widget->Subscribe();
    return widget;
}

// Widgets of other stages are hidden but stay in the map. If stages 0 and 1 have widgets and card
// 2 is shown, both are hidden and a third is created; going back to card 1 reuses its widget.
void RaceScreen::OnCardShown(uint32_t stage) {
    for (const auto& [other, widget] : _widgets) {
        if (other != stage) widget->Hide();
    }
    (WidgetOf(stage) ? WidgetOf(stage) : CreateWidget(stage))->Show();
}

void RaceScreen::OnControlsChanged(bool acceptsInput) {
    for (const auto& [stage, widget] : _widgets) acceptsInput ? widget->Subscribe() : widget->Unsubscribe();
}

void RaceScreen::OnPurchaseStarting() {
    for (const auto& [stage, widget] : _widgets) widget->Body().HoldRankUpdates();
}

// The widget moves at once to the score that the server may not have confirmed yet.
void RaceScreen::OnPurchaseEnded(const Purchase& purchase, PurchaseEnd how) {
    // A purchase that was cut short still animates if it completed the stage; otherwise a cut
    // leaves the widget without a climb.
    const bool animates = how == PurchaseEnd::Shown || (how == PurchaseEnd::CutShort && purchase.CompletesStage);
    if (PostcardsLeaderboardsWidget* widget = WidgetOf(purchase.Stage); widget && animates) {
        const LeaderboardData known = Race().BackendController().GetLeaderboardData(purchase.Stage);
        widget->Body().DoAnimation(known.WithPlayerScoreOfAtLeast(Race().Progress().GetStageScore(purchase.Stage)));
    }
    // Runs for all widgets, with or without an animation, because OnPurchaseStarting held them
    // all. It comes after DoAnimation, so the climb is started before held updates are let
    // through.
    for (const auto& [stage, widget] : _widgets) widget->Body().ReleaseRankUpdates();
}

}  // namespace vellicor::postcardleaderboards
