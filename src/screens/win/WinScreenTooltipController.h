#pragma once

#include "savedata/records/TooltipDataContainer.h"
#include "screens/common/Tooltip.h"

namespace vellicor::screens {

// The tooltip's counters. Every change is saved at once.
class WinScreenTooltipDataController
    : public savedata::StoredDataController<savedata::TooltipDataContainer, savedata::TooltipDataWrapper> {
public:
    explicit WinScreenTooltipDataController(savedata::SaveDataStorage& storage) : StoredDataController(storage) {}

    int WinScreenShowCount() { return Data().WinScreenShowCount; }
    int TooltipShowCount() { return Data().TooltipShowCount; }
    int NextTooltipShowAt() { return Data().NextTooltipShowAt; }
    void SetWinScreenShowCount(int count) { Set(Data().WinScreenShowCount, count); }
    void SetTooltipShowCount(int count) { Set(Data().TooltipShowCount, count); }
    void SetNextTooltipShowAt(int count) { Set(Data().NextTooltipShowAt, count); }

private:
    void Set(int& counter, int value) {
        counter = value;
        Save();
    }
};

// Decides when the win screen tells the player that the picture can be enlarged: at its second showing, then after 10
// more, 20 more, and so on.
class WinScreenTooltipController : public Object {
public:
    WinScreenTooltipController(Tooltip& tooltip, savedata::SaveDataStorage& storage)
        : _tooltip(&tooltip), _data(storage) {}

    void RegisterWinScreenShow() { _data.SetWinScreenShowCount(_data.WinScreenShowCount() + 1); }
    void TryToShowTooltip();
    // The player has enlarged the picture, which postpones the second tooltip.
    void RegisterShowPreview();
    void Hide() { _tooltip->HideTooltip(); }

private:
    void Reschedule();

    Ref<Tooltip> _tooltip;
    WinScreenTooltipDataController _data;
};

}  // namespace vellicor::screens
