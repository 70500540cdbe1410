/*
 * Describes the save record of boosters: one count by type for the player, and a list of usage
 * counts by level. The models are plain data, so whoever fills BoostersUsageData has to see to it
 * that a LevelId has one entry.
 */
#pragma once

#include <map>

#include "savedata/player/SaveFile.h"
#include "savedata/records/BoosterType.h"

namespace vellicor::savedata {

using BoosterCounts = std::map<BoosterType, int>;

// How often each booster was used in one level.
struct BoostersUsageDataModel {
    int LevelId = 0;
    // A type may be missing here, and reading it with operator[] would add it with 0; find
    // doesn't.
    BoosterCounts BoostersUsageCount;

    static void Describe(auto& fields) {
        fields.template Class<BoostersUsageDataModel>(ClassId(14));
        fields("LevelId", &BoostersUsageDataModel::LevelId, At(1));
        fields("BoostersUsageCount", &BoostersUsageDataModel::BoostersUsageCount, At(2));
    }
};

struct BoostersDataContainer {
    BoosterCounts BoostersCount;
    int TotalCompletedLevelsCount = 0;  // as the player record had it
    std::vector<BoostersUsageDataModel> BoostersUsageData;

    static void Describe(auto& fields) {
        fields.template Class<BoostersDataContainer>(ClassId(13), ContainerId(9));
        fields("BoostersCount", &BoostersDataContainer::BoostersCount, At(1));
        fields("TotalCompletedLevelsCount", &BoostersDataContainer::TotalCompletedLevelsCount, At(3));
        fields("BoostersUsageData", &BoostersDataContainer::BoostersUsageData, At(4));
    }
};

// Without FillNewData, a new record starts with empty counts and 0 levels.
class BoostersDataWrapper final : public SaveFile<BoostersDataWrapper, BoostersDataContainer> {
public:
    static constexpr const char* FileName = "boosters_data";
};

}  // namespace vellicor::savedata
