/*
 * Changes the analytics counters in the shared record and saves after each change. The Increase
 * methods for games go through the setters that also take over older counters, then read the new
 * count back from the record.
 */
#include "savedata/player/AnalyticParamsController.h"

namespace vellicor::savedata {

int AnalyticParamsController::IncreaseGameOpenings() {
    SetGameNumberOpens(GetGameOpenings() + 1);
    return GetGameOpenings();
}

int AnalyticParamsController::IncreaseGameCompletes() {
    SetGameNumberComplete(GetGameCompletes() + 1);
    return GetGameCompletes();
}

uint8_t AnalyticParamsController::IncreaseCompletions(int levelId) {
    Data().IncreaseCompletionByOrvilId(levelId);
    Save();
    return GetCompletions(levelId);
}

int AnalyticParamsController::IncreaseWindowOpenings(const std::string& screenId) {
    const int count = GetWindowOpenings(screenId) + 1;
    // The setter expects finished keys, so the id passes through GetKey first: "shop" is stored as
    // "shop_openings_number".
    SetWindowOpenings({{GetKey(screenId), count}});
    return count;
}

void AnalyticParamsController::SetGameNumberOpens(int value) {
    Data().GameNumberOpen = value;
    Save();
}

void AnalyticParamsController::SetGameNumberComplete(int value) {
    Data().GameNumberComplete = value;
    Save();
}

void AnalyticParamsController::SetWindowOpenings(const std::map<std::string, int>& countsByKey) {
    for (const auto& [key, count] : countsByKey) Data().SetWindowNumberOpenCount(key, count);
    // One save covers the whole map.
    Save();
}

}  // namespace vellicor::savedata
