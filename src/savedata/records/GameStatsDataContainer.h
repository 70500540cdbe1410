/*
 * Counts opened and completed games, completions by level and window openings by key, all in one
 * save record. Levels and windows without an entry read as 0, and the getters look them up with
 * find, so that asking never adds an entry to the record.
 */
#pragma once

#include <map>

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// Counters that go with analytics events.
class GameStatsDataContainer {
public:
    int GameNumberOpen = 0;
    int GameNumberComplete = 0;

    uint8_t GetCompletionsByOrvilId(int orvilId) const {
        auto found = _levelCompletions.find(orvilId);
        return found == _levelCompletions.end() ? 0 : found->second;
    }
    // The first completion creates the entry at 0 and raises it to 1. As the count wraps, 260
    // completions read as 4.
    void IncreaseCompletionByOrvilId(int orvilId) { ++_levelCompletions[orvilId]; }  // 255 is followed by 0

    int GetWindowNumberOpenCount(const std::string& key) const {
        auto found = _windowNumberOpen.find(key);
        return found == _windowNumberOpen.end() ? 0 : found->second;
    }
    // Stores the value as given, so a caller that counts openings reads the old one and adds to it
    // first.
    void SetWindowNumberOpenCount(const std::string& key, int value) {
        if (!key.empty()) _windowNumberOpen[key] = value;  // no reader of the record accepts an empty key
    }

    static void Describe(auto& fields) {
        fields.template Class<GameStatsDataContainer>(ClassId(12), ContainerId(8));
        fields("LevelCompletionsCountByOrvilId", &GameStatsDataContainer::_levelCompletions, At(1));
        fields("GameNumberOpen", &GameStatsDataContainer::GameNumberOpen, At(2));
        fields("GameNumberComplete", &GameStatsDataContainer::GameNumberComplete, At(3));
        fields("WindowNumberOpen", &GameStatsDataContainer::_windowNumberOpen, At(4));
    }

private:
    std::map<int, uint8_t> _levelCompletions;
    std::map<std::string, int> _windowNumberOpen;
};

class GameStatsDataWrapper final : public SaveFile<GameStatsDataWrapper, GameStatsDataContainer> {
public:
    static constexpr const char* FileName = "game_stats";
};

}  // namespace vellicor::savedata
