#pragma once

#include "core/time/ETime.h"
#include "core/time/WrongClock.h"
#include "savedata/records/SoftHintTipDataContainer.h"

namespace vellicor::variants {

// Remembers when the player last used a soft hint, and whether its second stage was ever explained.
class SoftHintTipDataController
    : public savedata::StoredDataController<savedata::SoftHintTipDataContainer, savedata::SoftHintTipDataWrapper> {
public:
    explicit SoftHintTipDataController(savedata::SaveDataStorage& storage) : StoredDataController(storage) {}

    bool ShouldShowStage1Tip(int repeatDays) {
        const DateTime last = Data().LastHintUseDate(), now = ETime::UtcNow();
        if (last == savedata::SoftHintTipDataContainer().LastHintUseDate()) return true;  // the first use
        if (!IsBelievable(last.UnixSeconds(), now.UnixSeconds())) MarkHintUsed();
        return (now - last).TotalDays() >= repeatDays;
    }
    void MarkHintUsed() {
        Data().SetLastHintUseDate(ETime::UtcNow());
        Save();
    }

    bool ShouldShowStage2Tooltip() { return !Data().Stage2TooltipShown; }
    void MarkStage2TooltipShown() {
        Data().Stage2TooltipShown = true;
        Save();
    }
};

}  // namespace vellicor::variants
