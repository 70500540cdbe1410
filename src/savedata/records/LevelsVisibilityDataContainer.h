/*
 * Collects the seconds spent on levels, keyed by their place in the gallery, and keeps the
 * resulting segment with its two flags. Times are recorded one level at a time, then counted and
 * summed. The segment is only stored here; the caller computes it and sets the flags.
 */
#pragma once

#include <map>
#include <numeric>

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// How long the player took for the gallery's first levels, and the segment that follows from it.
class LevelsVisibilityDataContainer {
public:
    uint8_t Segment = 0;
    bool IsCompleteCalculating = false;
    bool IsSegmentActivated = false;

    // Tests for the key and not the value, so a level recorded with 0 seconds counts as recorded.
    bool IsRecordedTimeForLevel(int16_t levelScrollIndex) const { return _passedLevelsTime.contains(levelScrollIndex); }
    // A second time for the same level replaces the first. After 60 and 45 seconds for levels 0
    // and 1, setting level 1 to 50 leaves two levels and a total of 110.
    void SetLevelTime(int16_t levelScrollIndex, int seconds) { _passedLevelsTime[levelScrollIndex] = seconds; }
    int RecordedLevelsCount() const { return static_cast<int>(_passedLevelsTime.size()); }
    int GetTotalTime() const {
        return std::accumulate(_passedLevelsTime.begin(), _passedLevelsTime.end(), 0,
                               [](int sum, const auto& entry) { return sum + entry.second; });
    }
    // Leaves Segment and both flags as they are, so the times can be dropped once the segment is
    // known.
    void ClearPassedLevelsTime() { _passedLevelsTime.clear(); }

    static void Describe(auto& fields) {
        fields.template Class<LevelsVisibilityDataContainer>(ClassId(74), ContainerId(46));
        fields("PassedLevelsTime", &LevelsVisibilityDataContainer::_passedLevelsTime, At(0));
        fields("Segment", &LevelsVisibilityDataContainer::Segment, At(1));
        fields("IsCompleteCalculating", &LevelsVisibilityDataContainer::IsCompleteCalculating, At(2));
        fields("IsSegmentActivated", &LevelsVisibilityDataContainer::IsSegmentActivated, At(3));
    }

private:
    std::map<int16_t, int> _passedLevelsTime;
};

class LevelsVisibilityDataWrapper final : public SaveFile<LevelsVisibilityDataWrapper, LevelsVisibilityDataContainer> {
public:
    static constexpr const char* FileName = "levels_visibility_data";
};

}  // namespace vellicor::savedata
