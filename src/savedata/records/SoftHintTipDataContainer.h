/*
 * Saves when a hint was last used and whether a tooltip was shown. The date is held as unsigned
 * seconds and converted on each access.
 */
#pragma once

#include "core/extensions/DateTimeExtensions.h"
#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

class SoftHintTipDataContainer {
public:
    bool Stage2TooltipShown = false;
    // Because never reads as 1970, a test for a long time since the last hint also holds for a
    // player who has used none.
    DateTime LastHintUseDate() const { return FromUnixTimestamp(_lastHintUseDate); }  // 1970: never
    void SetLastHintUseDate(DateTime date) { _lastHintUseDate = ToUnixTimestamp(date); }

    static void Describe(auto& fields) {
        fields.template Class<SoftHintTipDataContainer>(ClassId(75), ContainerId(47));
        fields("LastHintUseDate", &SoftHintTipDataContainer::_lastHintUseDate, At(0));
        fields("Stage2TooltipShown", &SoftHintTipDataContainer::Stage2TooltipShown, At(1));
    }

private:
    uint32_t _lastHintUseDate = 0;
};

class SoftHintTipDataWrapper final : public SaveFile<SoftHintTipDataWrapper, SoftHintTipDataContainer> {
public:
    static constexpr const char* FileName = "soft_hint_tip_data";
};

}  // namespace vellicor::savedata
