#pragma once

#include <map>
#include <string>

#include "savedata/records/GameStatsDataContainer.h"

namespace vellicor::savedata {

// Keeps the counters that analytics events report: games begun and completed, completions of each level and displays of
// each screen. Every change is saved at once, and every Increase returns the new count.
class AnalyticParamsController : public StoredDataController<GameStatsDataContainer, GameStatsDataWrapper> {
public:
    explicit AnalyticParamsController(SaveDataStorage& storage) : StoredDataController(storage) {}

    int GetGameOpenings() { return Data().GameNumberOpen; }
    int IncreaseGameOpenings();
    int GetGameCompletes() { return Data().GameNumberComplete; }
    int IncreaseGameCompletes();
    uint8_t GetCompletions(int levelId) { return Data().GetCompletionsByOrvilId(levelId); }
    uint8_t IncreaseCompletions(int levelId);
    int GetWindowOpenings(const std::string& screenId) { return Data().GetWindowNumberOpenCount(GetKey(screenId)); }
    int IncreaseWindowOpenings(const std::string& screenId);
    static std::string GetKey(const std::string& screenId) { return screenId + "_openings_number"; }

    // These take over the counters of older versions.
    void SetGameNumberOpens(int value);
    void SetGameNumberComplete(int value);
    void SetWindowOpenings(const std::map<std::string, int>& countsByKey);
};

}  // namespace vellicor::savedata
