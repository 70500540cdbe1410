/*
 * Keeps a short saved list of level results, the newest at the end, and works out a speed from its
 * tail.
 */
#include "game/hints/PiecesPerMinuteDataController.h"

#include <algorithm>

namespace vellicor::game {

using savedata::PiecesPerMinuteItem;

bool PiecesPerMinuteDataController::HasRecord(int orvilId) {
    auto isOfLevel = [&](const PiecesPerMinuteItem& level) { return level.OrvilId == orvilId; };
    return std::ranges::any_of(Data().Levels, isOfLevel);
}

void PiecesPerMinuteDataController::AddRecord(int orvilId, int16_t pieces, int timeSeconds) {
    auto& levels = Data().Levels;
    // New records go to the end, so the first is the oldest and makes room for the eleventh.
    if (levels.size() >= MaxRecords) levels.erase(levels.begin());
    levels.push_back({orvilId, pieces, timeSeconds});
    Save();
}

float PiecesPerMinuteDataController::GetPiecesPerMinuteValue(int levelsCount) {
    const auto& levels = Data().Levels;
    if (levelsCount <= 0 || levels.size() < static_cast<size_t>(levelsCount)) return 0;
    float pieces = 0, minutes = 0;
    // Totals are divided, not speeds averaged: 60 pieces in 120 s and 60 in 60 s give 120 / 3 =
    // 40, not 45.
    for (auto level = levels.end() - levelsCount; level != levels.end(); ++level) {
        pieces += static_cast<float>(level->Pieces);
        minutes += static_cast<float>(level->TimeSeconds) / 60;
    }
    // Keeps a time of zero from being a divisor.
    return minutes < 0.001f ? 0 : pieces / minutes;
}

void PiecesPerMinuteDataController::ClearAll() {
    Data().Levels.clear();
    Save();
}

}  // namespace vellicor::game
