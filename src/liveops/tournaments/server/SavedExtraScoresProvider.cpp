/*
 * Queues extra scores on disk in two files: the entries, and notes that hold each owner's token
 * and whether the time is the server's. GetScores picks what can be sent, AddToPending keeps it
 * out of later picks, and RemoveFromPending drops it from the queue or frees it again. The time is
 * the key that joins an entry to its note, so times must stay unique.
 */
#include "liveops/tournaments/server/SavedExtraScoresProvider.h"

#include <limits>

#include "liveops/tournaments/server/TimeStampController.h"

namespace vellicor::tournaments {

SavedExtraScoresProvider::SavedExtraScoresProvider(storage::LocalStorage& storage,
                                                   Ref<TimeStampController> timeStampController)
    : _dataWrapper(TournamentsSavedExtraScoresDataWrapper::Create(storage)),
      _notes(ExtraScoreNotesDataWrapper::Create(storage)),
      _timeStampController(std::move(timeStampController)) {}

// An entry of a version without notes is taken as it stands.
ExtraScoreNote SavedExtraScoresProvider::NoteOf(const TournamentsRequestExtraScoreData& entry) const {
    const ExtraScoreNote* note = _notes->Data()->Notes.Find(entry.Time);
    // Without a note, an entry counts as the current user's and its time as final, so it can be
    // sent at once.
    return note ? *note : ExtraScoreNote{.Token = _token, .HasServerTimeStamp = true};
}

// An entry is known by its time alone, so two that were earned in one second become neighbours.
int64_t SavedExtraScoresProvider::FreeTime(int64_t time) const {
    while (_notes->Data()->Notes.contains(time)) ++time;
    // If 100 and 101 are taken, 100 becomes 102.
    return time;
}

// The notes go first and still hold those of the previous queue, so a kill between the two files loses none.
void SavedExtraScoresProvider::Write() {
    _notes->Write();
    _dataWrapper->Write();
    auto& notes = _notes->Data()->Notes;
    // The loop runs over a copy, because erasing from the container being iterated could break the
    // iteration. The unused notes go from memory now, and from the file at the next write.
    for (const auto& [time, note] : OrderedMap(notes)) {
        if (std::ranges::count(Queue(), time, &TournamentsRequestExtraScoreData::Time) == 0) notes.erase(time);
    }
}

void SavedExtraScoresProvider::SaveExtraScore(int score, int originalScore) {
    if (score < 0) return;
    const int64_t time = FreeTime(_timeStampController->TimeToNote());
    // The note and the entry must both be in place before Write, which erases notes that no entry
    // uses.
    _notes->Data()->Notes[time] = {_token, _timeStampController->HasServerTimeStamp()};
    Queue().push_back(std::make_shared<TournamentsRequestExtraScoreData>(
        TournamentsRequestExtraScoreData{time, score, originalScore}));
    Write();
}

int SavedExtraScoresProvider::GetSummaryScore() const {
    int64_t sum = 0;
    for (const auto& entry : Queue()) sum += NoteOf(*entry).Token == _token ? entry->Score : 0;
    // The sum is kept in 64 bits, so two entries of 2000000000 give 2147483647 instead of
    // overflowing.
    return static_cast<int>(std::clamp<int64_t>(sum, 0, std::numeric_limits<int>::max()));
}

// The server knows a score by its time, so none goes out before that time is final.
SavedExtraScoresProvider::ExtraScores SavedExtraScoresProvider::GetScores() {
    TryApplyServerTimestamp();
    ExtraScores ready;
    for (const auto& entry : Queue()) {
        // This compares pointers, not contents: the pending list shares its entry objects with the
        // queue.
        const bool isPending = std::ranges::count(_pendingForResponse, entry) > 0;
        const ExtraScoreNote note = NoteOf(*entry);
        if (entry->IsValid() && !isPending && note.Token == _token && note.HasServerTimeStamp) ready.push_back(entry);
    }
    return ready;
}

bool SavedExtraScoresProvider::HasScoresWithoutServerTime() const {
    return std::ranges::any_of(Queue(), [this](const auto& entry) {
        const ExtraScoreNote note = NoteOf(*entry);
        return entry->IsValid() && note.Token == _token && !note.HasServerTimeStamp;
    });
}

void SavedExtraScoresProvider::AddToPending(const ExtraScores& extraScores) {
    _pendingForResponse.insert(_pendingForResponse.end(), extraScores.begin(), extraScores.end());
}

void SavedExtraScoresProvider::RemoveFromPending(bool success, const ExtraScores& extraScores) {
    const auto wasCarried = [&](const auto& entry) { return std::ranges::count(extraScores, entry) > 0; };
    std::erase_if(_pendingForResponse, wasCarried);
    // After a failure the entries stay in the queue, and the next GetScores offers them again.
    if (success && std::erase_if(Queue(), wasCarried) > 0) Write();
}

void SavedExtraScoresProvider::TryApplyServerTimestamp() {
    if (!_timeStampController->HasServerTimeStamp()) return;
    bool isChanged = false;
    for (const auto& entry : Queue()) {
        const ExtraScoreNote note = NoteOf(*entry);
        if (note.HasServerTimeStamp) continue;
        const int64_t time = _timeStampController->ConvertPastTime(entry->Time);
        // An unchanged time must skip FreeTime, which would find the entry's own note and move it
        // on by a second. With the device 50 seconds ahead, 1000 becomes 950, or 951 if 950 is
        // taken.
        if (time != entry->Time) entry->Time = FreeTime(time);
        _notes->Data()->Notes[entry->Time] = {note.Token, true};
        isChanged = true;
    }
    if (isChanged) Write();
}

}  // namespace vellicor::tournaments
