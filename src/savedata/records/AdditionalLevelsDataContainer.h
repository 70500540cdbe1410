#pragma once

#include <algorithm>
#include <map>

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// A bonus level that was issued into the gallery.
struct AdditionalLevelData {
    int IndexInScroll = 0;
    int OrvilId = 0;

    static void Describe(auto& fields) {
        fields.template Class<AdditionalLevelData>(ClassId(19));
        fields("IndexInScroll", &AdditionalLevelData::IndexInScroll, At(1));
        fields("OrvilId", &AdditionalLevelData::OrvilId, At(2));
    }
};

struct AdditionalLevelsDataContainer {
    std::vector<AdditionalLevelData> AdditionalLevelDataModels;  // by their place in the gallery
    std::map<int, uint32_t> LastIssueDateByOrvilId;              // local time
    int TotalCompletedLevelsCount = 0;                           // as the player record had it
    // How many of the gallery's levels are finished in these places. Older versions don't tell.
    int CompletedLevelsCount = Unknown;

    static constexpr int Unknown = -1;

    // Levels were once put at the end, whatever their place.
    void Sort() {
        auto place = &AdditionalLevelData::IndexInScroll;
        if (std::ranges::is_sorted(AdditionalLevelDataModels, {}, place)) return;
        std::ranges::sort(AdditionalLevelDataModels, {}, place);
    }

    static void Describe(auto& fields) {
        fields.template Class<AdditionalLevelsDataContainer>(ClassId(18), ContainerId(12));
        fields("AdditionalLevelDataModels", &AdditionalLevelsDataContainer::AdditionalLevelDataModels, At(1));
        fields("LastIssueDateByOrvilId", &AdditionalLevelsDataContainer::LastIssueDateByOrvilId, At(2));
        fields("TotalCompletedLevelsCount", &AdditionalLevelsDataContainer::TotalCompletedLevelsCount, At(3));
        fields("CompletedLevelsCount", &AdditionalLevelsDataContainer::CompletedLevelsCount, At(4));
    }
};

class AdditionalLevelsDataWrapper final : public SaveFile<AdditionalLevelsDataWrapper, AdditionalLevelsDataContainer> {
public:
    static constexpr const char* FileName = "additional_levels_data_v2";

protected:
    void FillNewData(AdditionalLevelsDataContainer& data) override { data.CompletedLevelsCount = 0; }
    void ValidateDataAfterRead(AdditionalLevelsDataContainer& data) override { data.Sort(); }
};

}  // namespace vellicor::savedata
