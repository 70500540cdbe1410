#pragma once

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// When the win screen shows its tooltip: at its second showing first.
struct TooltipDataContainer {
    int WinScreenShowCount = 0;
    int TooltipShowCount = 0;
    int NextTooltipShowAt = 0;  // a count of the win screen

    static void Describe(auto& fields) {
        fields.template Class<TooltipDataContainer>(ClassId(35), ContainerId(22));
        fields("WinScreenShowCount", &TooltipDataContainer::WinScreenShowCount, At(0));
        fields("TooltipShowCount", &TooltipDataContainer::TooltipShowCount, At(1));
        fields("NextTooltipShowAt", &TooltipDataContainer::NextTooltipShowAt, At(2));
    }
};

class TooltipDataWrapper final : public SaveFile<TooltipDataWrapper, TooltipDataContainer> {
public:
    static constexpr const char* FileName = "tooltip_data";

protected:
    void FillNewData(TooltipDataContainer& data) override { data.NextTooltipShowAt = 2; }
};

}  // namespace vellicor::savedata
