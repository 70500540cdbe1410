/*
 * Queues the results of levels on disk and hands them out grouped by their owner's token.
 * GetGameResultsToSendPerUser selects results, AppToPending records them before a request, and
 * RemoveFromPending settles them by its outcome. The lists handed out share their entries with the
 * queue, so a change to an entry's time or flag reaches both.
 */
#include "liveops/tournaments/server/SavedGamesProvider.h"

#include "engine/DateTime.h"
#include "liveops/common/RetryBands.h"
#include "liveops/tournaments/server/TimeStampController.h"

namespace vellicor::tournaments {

namespace {

// Returns whether the time was still on the device's clock.
bool MoveToServerClock(SavedGameInfoData& result, const TimeStampController& clock) {
    // The exchange sets the flag and returns its old value, so a time is converted once. With an
    // offset of 50, 1000 becomes 950; a second pass would wrongly make it 900.
    if (std::exchange(result.HasServerTimeStamp, true)) return false;
    result.GameInfo.Time = clock.ConvertPastTime(result.GameInfo.Time);
    return true;
}

}  // namespace

SavedGamesProvider::SavedGamesProvider(storage::LocalStorage& storage, Ref<TimeStampController> timestampController,
                                       Ref<liveops::MaintenanceState> maintenanceController)
    : _dataWrapper(TournamentsSavedGameResultsDataWrapper::Create(storage)),
      _timestampController(std::move(timestampController)),
      _maintenanceController(std::move(maintenanceController)) {}

void SavedGamesProvider::SavePassedLevel(int score, const std::string& token) {
    if (score < 0) return;
    const auto entry = std::make_shared<TournamentsSavedGameResultData>();
    *entry = {.ResultId = DateTime::UtcNow().Ticks(),
              .Token = token,
              .Result = {{_timestampController->TimeToNote(), score}, _timestampController->HasServerTimeStamp()}};
    // The id comes from the device's clock and can repeat. A new entry then takes the place of the
    // old one, which keeps ids unique for the map of pending results.
    const auto sameId = std::ranges::find(Queue(), entry->ResultId, &TournamentsSavedGameResultData::ResultId);
    (sameId == Queue().end() ? Queue().emplace_back() : *sameId) = entry;
    _dataWrapper->Write();
}

void SavedGamesProvider::OverrideEmptyTokensForSavedGameResults(const std::string& token) {
    bool isChanged = false;
    for (const auto& entry : Queue()) {
        // Results saved while no user was known take the first token that arrives. An empty token
        // changes nothing.
        if (!entry->Token.empty() || token.empty()) continue;
        entry->Token = token;
        isChanged = true;
    }
    if (isChanged) _dataWrapper->Write();
}

void SavedGamesProvider::TryApplyServerTimestamp() {
    if (!_timestampController->HasServerTimeStamp()) return;
    bool isChanged = false;
    // The operator |= doesn't short-circuit, so the remaining entries are still converted after
    // the first change.
    for (const auto& entry : Queue()) isChanged |= MoveToServerClock(entry->Result, *_timestampController);
    if (isChanged) _dataWrapper->Write();
}

SavedGamesProvider::ResultsPerUser SavedGamesProvider::GetGameResultsToSendPerUser(bool ignorePending,
                                                                                   bool checkTimestamp) {
    TryApplyServerTimestamp();
    const bool needsServerTime = checkTimestamp && !_maintenanceController->IsOnMaintenance();
    ResultsPerUser results;
    for (const auto& entry : Queue()) {
        if (!entry->IsValid() || (ignorePending && IsPending(entry->ResultId))) continue;
        // A group is created only when it gets an entry, so no user appears with an empty list.
        // Entries keep the order of the queue.
        if (!needsServerTime || entry->Result.HasServerTimeStamp) results[entry->Token].push_back(entry);
    }
    return results;
}

bool SavedGamesProvider::HasGamesWithoutServerTime(const std::string& token) const {
    // This is false during a maintenance, because GetGameResultsToSendPerUser then lets results
    // out without the server's time.
    return !_maintenanceController->IsOnMaintenance() && std::ranges::any_of(Queue(), [&](const auto& entry) {
        return entry->IsValid() && entry->Token == token && !entry->Result.HasServerTimeStamp;
    });
}

// During a maintenance a result may go out before the server's time is known. Its estimate then becomes final.
void SavedGamesProvider::AppToPending(const SavedGameResults& results) {
    bool isChanged = false;
    for (const auto& entry : results) {
        // The copy must be made before the conversion below, or the time as noted on the device
        // would be lost.
        _pendingForResponse[entry->ResultId] = entry->Result;
        isChanged |= MoveToServerClock(entry->Result, *_timestampController);
    }
    if (isChanged) _dataWrapper->Write();
}

void SavedGamesProvider::RemoveFromPending(bool success, const SavedGameResults& results, int64_t statusCode) {
    // A server that has refused the request has not counted it, so an estimated time may still be corrected.
    const bool isRefused = statusCode >= 400 && !liveops::RetryBands::IsPassingFailure(statusCode);
    bool isChanged = false;
    for (const auto& entry : results) {
        // Extracting ends the pending state whatever the outcome, and still gives access to the
        // copy made before sending.
        const auto pending = _pendingForResponse.extract(entry->ResultId);
        if (success) {
            isChanged |= std::erase(Queue(), entry) > 0;
        } else if (isRefused && pending && !pending.mapped().HasServerTimeStamp) {
            // This brings back the device's time together with its flag, so a later
            // TryApplyServerTimestamp converts from the original value. With status 0 the server
            // may have counted the result, so the estimate stays.
            entry->Result = pending.mapped();
            isChanged = true;
        }
    }
    if (isChanged) _dataWrapper->Write();
}

}  // namespace vellicor::tournaments
