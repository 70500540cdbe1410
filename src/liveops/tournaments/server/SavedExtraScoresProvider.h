#pragma once

#include "liveops/tournaments/records/TournamentsFiles.h"

namespace vellicor::tournaments {

class TimeStampController;

// Keeps the points of rewarded boosts until the server has confirmed them. Only the entries of the user who is logged
// in are sent and counted; those of others wait for their return.
class SavedExtraScoresProvider : public Object {
public:
    using ExtraScores = std::vector<std::shared_ptr<TournamentsRequestExtraScoreData>>;

    SavedExtraScoresProvider(storage::LocalStorage& storage, Ref<TimeStampController> timeStampController);
    void SetUser(std::string token) { _token = std::move(token); }

    void SaveExtraScore(int score, int originalScore);  // ignores a negative score
    bool HasSavedExtraScores() const { return !Queue().empty(); }
    int GetSummaryScore() const;  // with the entries that a request is carrying

    ExtraScores GetScores();  // those that the next request should carry
    void AddToPending(const ExtraScores& extraScores);
    void RemoveFromPending(bool success, const ExtraScores& extraScores);
    void TryApplyServerTimestamp();
    bool HasScoresWithoutServerTime() const;  // which therefore can't be sent yet

private:
    ExtraScores& Queue() const { return _dataWrapper->Data()->ExtraScores; }
    ExtraScoreNote NoteOf(const TournamentsRequestExtraScoreData& entry) const;
    int64_t FreeTime(int64_t time) const;
    void Write();

    std::shared_ptr<TournamentsSavedExtraScoresDataWrapper> _dataWrapper;
    std::shared_ptr<ExtraScoreNotesDataWrapper> _notes;
    Ref<TimeStampController> _timeStampController;
    ExtraScores _pendingForResponse;
    std::string _token;
};

}  // namespace vellicor::tournaments
