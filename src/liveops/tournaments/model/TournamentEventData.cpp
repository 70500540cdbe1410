/*
 * Keeps the saved progress of one tournament in step with what the player sees and does. The
 * constructor opens the record, drops one that belongs to another tournament and shares the rest
 * with the setters, which change it in memory and then write it through OnProgressChanged. After
 * DeleteProgress the wrapper is null, so reads and changes go on in memory and nothing reaches the
 * disk.
 */
#include "liveops/tournaments/model/TournamentEventData.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/model/TournamentEvent.h"

namespace vellicor::tournaments {

TournamentEventData::TournamentEventData(const TournamentEvent& currentEvent, TournamentsController& controller)
    : _currentEvent(currentEvent) {
    const auto fromLegacy = [controller = Ref(&controller)](const std::string& id) {
        return controller ? controller->GetProgressDataFromLegacy(id) : nullptr;
    };
    _progressDataWrapper =
        TournamentsEventProgressDataWrapper::Create(*controller.Data.LocalStorage, currentEvent.Id, fromLegacy);
    // The record is shared out only after this check, so progress of another tournament isn't
    // taken over. The id set below lets the record pass the check at the next start, once it has
    // been written.
    if (_progressDataWrapper->Data()->TournamentId != currentEvent.Id) _progressDataWrapper->Delete();
    _progress = _progressDataWrapper->Data();
    _progress->TournamentId = currentEvent.Id;
    _progress->TryPopulateSeen();
}

void TournamentEventData::OnProgressChanged() {
    if (_progressDataWrapper) _progressDataWrapper->Write();
}

void TournamentEventData::DeleteProgress() {
    if (const auto file = std::exchange(_progressDataWrapper, nullptr)) file->Delete();
}

bool TournamentEventData::TrySetCustomValue(const std::string& key, const std::string& value) {
    if (!_progress->TrySetCustomValue(key, value)) return false;
    OnProgressChanged();
    return true;
}

std::optional<std::string> TournamentEventData::TryGetCustomValue(const std::string& key) const {
    return _progress->TryGetCustomValue(key);
}

bool TournamentEventData::NeedShowCalibration() const {
    // Any non-empty text means that the popup is due; SetNeedShowCalibration stores the
    // tournament's id for that.
    return !TryGetCustomValue(Keys::NeedShowCalibration).value_or("").empty();
}

void TournamentEventData::SetNeedShowCalibration(bool isNeeded) {
    TrySetCustomValue(Keys::NeedShowCalibration, isNeeded ? _currentEvent.Id : "");
}

void TournamentEventData::SetWasCalibrationShown(bool wasShown) {
    // The exchange stores the new value and returns the old one, so setting true twice writes the
    // file once.
    if (std::exchange(_progress->WasCalibrationFinishedPopupShown, wasShown) != wasShown) OnProgressChanged();
}

void TournamentEventData::SetVisitedTournamentScreen(bool isVisited) {
    if (std::exchange(_progress->VisitedTournamentScreen, isVisited) != isVisited) OnProgressChanged();
}

void TournamentEventData::SetVisitedLeaderboards(bool isVisited) {
    if (std::exchange(_progress->VisitedLeaderboards, isVisited) == isVisited) return;
    EnsureSeenData();
    OnProgressChanged();
}

void TournamentEventData::SetSeen(int index, int rank, int score) {
    EnsureSeenData();
    _progress->ModifySeenData(static_cast<size_t>(index), rank, score);
    OnProgressChanged();
}

// An old or damaged record may have fewer entries than there are leaderboards.
void TournamentEventData::EnsureSeenData() {
    // The lists only grow. With two leaderboards, a saved {4} becomes {4, -1}, while a list of
    // three entries keeps all three.
    for (std::vector<int32_t>* seen : {&_progress->SeenPlayerRanks, &_progress->SeenPlayerScores}) {
        seen->resize(std::max(seen->size(), _currentEvent.Leaderboards.size()), -1);
    }
}

void TournamentEventData::AddCalibrationScore(int score) {
    if (_progress->TryAddCalibrationScore(score)) OnProgressChanged();
}

}  // namespace vellicor::tournaments
