/*
 * Updates the event progress record in memory: seen ranks and scores in two parallel lists, custom
 * values, and calibration totals.
 */
#include "liveops/tournaments/records/TournamentsStoredRecords.h"

#include <algorithm>
#include <stdexcept>

namespace vellicor::tournaments {

void TournamentsEventProgressData::TryPopulateSeen() {
    // Ranks {3, 7} without scores get scores {0, 0}; existing scores stay untouched.
    if (SeenPlayerScores.empty()) SeenPlayerScores.resize(SeenPlayerRanks.size(), 0);
}

void TournamentsEventProgressData::CreateSeenData(size_t count) {
    SeenPlayerRanks.insert(SeenPlayerRanks.end(), count, -1);
    SeenPlayerScores.insert(SeenPlayerScores.end(), count, -1);
}

void TournamentsEventProgressData::ModifySeenData(size_t index, int32_t rank, int32_t score) {
    // The index must exist in both lists, or at() throws std::out_of_range.
    if (rank >= 0) SeenPlayerRanks.at(index) = rank;
    if (score >= 0) SeenPlayerScores.at(index) = score;
}

bool TournamentsEventProgressData::TrySetCustomValue(const std::string& key, const std::string& value) {
    // A missing key differs even from an empty value, so storing "" for the first time returns
    // true.
    if (TryGetCustomValue(key) == value) return false;
    CustomValues[key] = value;
    return true;
}

std::optional<std::string> TournamentsEventProgressData::TryGetCustomValue(const std::string& key) const {
    if (key.empty()) throw std::invalid_argument("key");
    const std::string* value = CustomValues.Find(key);
    return value ? std::optional(*value) : std::nullopt;
}

bool TournamentsEventProgressData::TryAddCalibrationScore(int32_t score) {
    // Only positive scores count, which also keeps the casts to unsigned exact.
    if (score <= 0) return false;
    CalibrationScoreTotal += static_cast<uint32_t>(score);
    CalibrationScoreMax = std::max(CalibrationScoreMax, static_cast<uint32_t>(score));
    return true;
}

}  // namespace vellicor::tournaments
