#pragma once

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// The time that a new player spends on the game screen before the first advert.
struct GsFirstInterDataContainer {
    float TimeSpend = 0;  // seconds
    bool CompleteCalculating = false;

    static void Describe(auto& fields) {
        fields.template Class<GsFirstInterDataContainer>(ClassId(44), ContainerId(31));
        fields("TimeSpend", &GsFirstInterDataContainer::TimeSpend, At(0));
        fields("CompleteCalculating", &GsFirstInterDataContainer::CompleteCalculating, At(1));
    }
};

class GsFirstInterDataWrapper final : public SaveFile<GsFirstInterDataWrapper, GsFirstInterDataContainer> {
public:
    static constexpr const char* FileName = "gs_first_inter_data";
};

}  // namespace vellicor::savedata
