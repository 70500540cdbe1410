/*
 * Picks the view that fits the stage and keeps it up to date between ShowLogic and HideLogic.
 * Normally UpdateState asks GetState for the state, and ShowState swaps and fills the view and
 * then raises StateShown. Reconnect and a failed request set a state directly. While a hold lasts,
 * ShowStrip leaves out a board that would move the player up and only notes that it did; the
 * release then asks for the current board. OnInit has to supply the subject before the rest is
 * used.
 */
#include "liveops/events/postcardleaderboards/widget/PostcardsLeaderboardsWidgetContent.h"

#include "core/extensions/TextMask.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsController.h"
#include "liveops/events/ui/popups/CommonEventCorePopupVcBase.h"
#include "ui/cards/JexoBaseWidgetController.h"

namespace vellicor::postcardleaderboards {

using WidgetBody = PostcardsLeaderboardsWidgetContent;

void PostcardsLeaderboardsWidgetFinishedStateView::Show(const RaceLooks& looks, PlaceAndMedal result) {
    const events::EventTexts& texts = looks.Ev->Texts();
    events::ShowEventText(*_descriptionText,
                          texts.Fix(FillMask(texts.Own("widget_completed_text", texts.Mask), result.Place)));
    _crown->Show({static_cast<uint16_t>(result.Medal), result.Place, looks.CrownsScriptable});
}

// ---- Coming and going ----

bool WidgetBody::OnInit(std::shared_ptr<ui::cards::JexoAbstractWidgetContentData> data) {
    const auto own = std::dynamic_pointer_cast<PostcardsLeaderboardsWidgetContentData>(data);
    if (own) _subject = own->Subject;
    return _isInitialized = own != nullptr;
}

void WidgetBody::ShowLogic() {
    // A second show without a hide in between refreshes the view but doesn't subscribe again.
    if (!std::exchange(_isShown, true)) {
        _subject.Ev().BackendController().TournamentUpdated.Add(this, &WidgetBody::UpdateValues);
        _subject.Ev().Type().BackendController().RequestAttemptFailed.Add(this, &WidgetBody::OnRequestAttemptFailed);
        _subject.Ev().EventTerminated.Add(this, &WidgetBody::OnHide);
    }
    UpdateState();
}

void WidgetBody::HideLogic() {
    if (!std::exchange(_isShown, false)) return;
    // A board that was skipped needn't be drawn now, as the next ShowLogic asks for the current
    // one.
    DropRankUpdatesHold();
    // Completed rather than cut off, so that the cards rest in their final places when the strip
    // is shown again.
    if (Strip()) Strip()->CompleteMove();
    _subject.Ev().BackendController().TournamentUpdated.RemoveAll(this);
    _subject.Ev().Type().BackendController().RequestAttemptFailed.RemoveAll(this);
    _subject.Ev().EventTerminated.RemoveAll(this);
}

float WidgetBody::GetContentHeight() const {
    // Strip() isn't null here: ShowState creates the view before it sets the state.
    return _currentState == WidgetState::GeneralState ? Strip()->GetPreferredHeight() : _contentHeight;
}

// ---- States ----

WidgetState WidgetBody::GetState() const {
    using enum WidgetState;
    const PostcardsLeaderboardsEvent& race = _subject.Ev();
    // This test and the next come before the one for the connection, so a stage still ahead or one
    // with a claimed medal is shown offline too. With a current index of 1, stage 2 hasn't
    // started.
    if (race.Progress().CurrentStageIndex() < _subject.Stage) return NotStartedState;
    if (race.Progress().GetClaimedMedal(_subject.Stage)) return FinishedState;
    if (!SubBackendController::IsInternetConnection()) return NoInternetState;
    // In a maintenance the board is shown even while an update is awaited. Otherwise an awaited
    // update turns GeneralState into ConnectionState, and if it is still awaited at the next look,
    // that into NoInternetState.
    if (!race.BackendController().WaitingForUpdate() || _subject.IsOnMaintenance()) return GeneralState;
    // A result that was under way at the last look as well has probably been lost.
    return _currentState == None || _currentState == ConnectionState ? NoInternetState : ConnectionState;
}

void WidgetBody::ShowState(WidgetState state) {
    const bool isNew = state != _currentState;
    // None has no view, and ViewOf would make one for it from the finished template.
    if (isNew && _currentState != WidgetState::None) ViewOf(_currentState).SetActive(false);
    Node& view = ViewOf(state);
    // Set before the strip is filled and the event goes out, as listeners read CurrentState and
    // the height that depends on it.
    _currentState = state;
    view.SetActive(true);
    if (state == WidgetState::GeneralState) ShowStrip(isNew);
    if (state == WidgetState::FinishedState) {
        Ref(view.Get<PostcardsLeaderboardsWidgetFinishedStateView>())->Show(_subject.Looks, FinalResult());
    }
    // Raised even if the state is the same, since the note may have changed the height. The
    // analytics count a change of state only.
    StateShown(state);
    if (isNew) ReportState();
}

Node& WidgetBody::ViewOf(WidgetState state) {
    using enum WidgetState;
    // The reference points into the map, whose elements stay in place, so Strip() can find the new
    // view as soon as it is assigned below. Until then the entry is null, which Strip() allows
    // for.
    Ref<Node>& view = _views[state];
    if (view) return *view;
    const PostcardsLeaderboardsWidgetSettingsScriptable& templates = *_subject.Settings;
    const std::shared_ptr<Template>& prefab = state == NotStartedState   ? templates.NotStartedState
                                              : state == NoInternetState ? templates.NotInternetState
                                              : state == ConnectionState ? templates.ConnectionState
                                              : state == GeneralState    ? templates.GeneralState
                                                                         : templates.FinishedState;
    view = Ref(prefab.get())->Instantiate(GetNode());
    _subject.Looks.Bind(*view);
    if (state == GeneralState) Ref(Strip())->Init(_subject.Looks);
    return *view;
}

PostcardsLeaderboardsWidgetGeneralStateView* WidgetBody::Strip() const {
    const auto found = _views.find(WidgetState::GeneralState);
    return found != _views.end() && found->second ? found->second->Get<PostcardsLeaderboardsWidgetGeneralStateView>()
                                                  : nullptr;
}

void WidgetBody::ShowStrip(bool isNew) {
    const LeaderboardData board = _subject.Ev().BackendController().GetBoardToShow(_subject.Stage);
    // Only a rise in rank waits, and only on a strip that is already up; one that has just
    // appeared is filled at once. The skipped board isn't kept, because the release fetches a
    // newer one.
    if (!isNew && _hold && Strip()->WouldMovePlayerUp(board)) {
        _rankUpdateSkipped = true;
    } else {
        Strip()->UpdateLayout(board, _subject.ShowsMaintenanceNote());
    }
}

// The medal that was worked out in a maintenance stands until the server names one.
PlaceAndMedal WidgetBody::FinalResult() const {
    const auto& sent =
        _subject.Ev().BackendController().GetLeaderboardByStage(_subject.Stage).LeaderboardResponse.Leaderboard;
    if (sent.Medal != MedalSubType::None) return {sent.Place, sent.Medal};
    // There is a value here: GetState answers FinishedState only for a stage whose medal is
    // claimed.
    return _subject.Ev().Progress().GetClaimedMedal(_subject.Stage).value();
}

void WidgetBody::ReportState() const {
    const bool isStrip = _currentState == WidgetState::GeneralState;
    // Only the win screen is counted, and there only the strip and the missing connection.
    if (_subject.Placement != WidgetPlacement::win || (!isStrip && _currentState != WidgetState::NoInternetState))
        return;
    _subject.Ev().Analytics().WidgetShow(isStrip ? "progress" : "no_internet",
                                         WidgetController->Data->AnalyticsData->WidgetPosition);
}

// ---- The server ----

void WidgetBody::UpdateValues() {
    // ShowLogic doesn't pass through this test, so a stage that has started in the meantime
    // appears at the next show.
    const bool isSettled = _currentState == WidgetState::NotStartedState || _currentState == WidgetState::FinishedState;
    if (_isShown && !isSettled) UpdateState();
}

void WidgetBody::Reconnect() {
    // Comes before the request, because OnRequestAttemptFailed acts in this state only and would
    // otherwise miss a failure that is reported at once.
    ShowState(WidgetState::ConnectionState);
    const auto onAnswer = [this](bool isAnswered) {
        if (isAnswered) UpdateValues();
    };
    _subject.Ev().BackendController().RequestTournamentInfo(_subject.Stage, RequestReason::click,
                                                            WhileAlive(this, onAnswer));
}

void WidgetBody::OnRequestAttemptFailed(uint32_t eventId) {
    // The signal comes from the controller of the event's type, so the id has to be compared.
    if (eventId != _subject.Ev().EventId() || _currentState != WidgetState::ConnectionState) return;
    ShowState(_subject.IsOnMaintenance() ? WidgetState::GeneralState : WidgetState::NoInternetState);
}

// ---- Purchases ----

void WidgetBody::HoldRankUpdates() {
    if (!_isShown) return;
    // Another call starts the 15 seconds anew. The mark of a skipped board stays, so that board is
    // still made up for at the release.
    SafeKill(_hold);
    _hold = Tween::Call(MaxRankHoldSeconds, this, &WidgetBody::ReleaseRankUpdates)->SetUnscaled();
}

void WidgetBody::ReleaseRankUpdates() {
    // Read first, since dropping the hold clears it.
    const bool hasSkipped = _rankUpdateSkipped;
    DropRankUpdatesHold();
    if (hasSkipped) UpdateState();
}

void WidgetBody::DropRankUpdatesHold() {
    SafeKill(std::exchange(_hold, nullptr));
    _rankUpdateSkipped = false;
}

void WidgetBody::DoAnimation(const LeaderboardData& board) {
    // The hold ends even if the widget is hidden and the board goes unused.
    DropRankUpdatesHold();
    if (!_isShown) return;
    // Once the player has completed the stage, the state is worked out again instead of a move, so
    // the finished view can take over.
    if (board.Player() && board.Player()->IsCompleted) return UpdateState();
    if (_currentState == WidgetState::GeneralState) Strip()->DoMoveAnimation(board);
}

}  // namespace vellicor::postcardleaderboards
