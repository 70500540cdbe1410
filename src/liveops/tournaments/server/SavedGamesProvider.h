#pragma once

#include <map>

#include "liveops/common/MaintenanceState.h"
#include "liveops/tournaments/records/TournamentsFiles.h"

namespace vellicor::tournaments {

class TimeStampController;

// Keeps the results of levels until the server has confirmed them. While a request carries a result, it is pending,
// and no other request takes it.
//
// The server knows a result by its time and score. So a time is moved to the server's clock before the result is sent,
// and never changes once the server may have seen it.
class SavedGamesProvider : public Object {
public:
    using ResultsPerUser = OrderedMap<std::string, SavedGameResults>;

    SavedGamesProvider(storage::LocalStorage& storage, Ref<TimeStampController> timestampController,
                       Ref<liveops::MaintenanceState> maintenanceController);

    bool HasSavedGameResults() const { return !Queue().empty(); }
    void SavePassedLevel(int score, const std::string& token);  // ignores a negative score
    void OverrideEmptyTokensForSavedGameResults(const std::string& token);
    void TryApplyServerTimestamp();
    bool HasGamesWithoutServerTime(const std::string& token) const;  // which therefore can't be sent yet

    // With `checkTimestamp`, results on the device's clock are left out, unless the server is under maintenance.
    ResultsPerUser GetGameResultsToSendPerUser(bool ignorePending, bool checkTimestamp);

    bool IsPending(int64_t resultId) const { return _pendingForResponse.contains(resultId); }
    void AppToPending(const SavedGameResults& results);
    // The status is that of a failed request, or 0 if it had no answer.
    void RemoveFromPending(bool success, const SavedGameResults& results, int64_t statusCode = 0);

private:
    SavedGameResults& Queue() const { return _dataWrapper->Data()->GameResults; }

    std::shared_ptr<TournamentsSavedGameResultsDataWrapper> _dataWrapper;
    Ref<TimeStampController> _timestampController;
    Ref<liveops::MaintenanceState> _maintenanceController;
    std::map<int64_t, SavedGameInfoData> _pendingForResponse;  // by id, as each was before it was sent
};

}  // namespace vellicor::tournaments
