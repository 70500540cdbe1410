#pragma once

#include "engine/Rectangle.h"

namespace vellicor::engagement {

class RewardedManager;

struct RewardedPopupVcSettings {
    Ref<RewardedManager> Manager;
    int Opening = 0;  // tells this opening from earlier ones that the navigation may bring back
    Action CloseAction, BackAction, ClickCrossAction;
    bool OverrideSorting = false;
    int SortingOrder = 0;
    bool IsTitleEnabled = true;
    std::function<Rectangle*()> MaskTargetGetter;  // what stays clear behind a bottom popup; may return null
};

// Opens and closes the rewarded popup among the game's windows.
class IRewardedUiAdapter {
public:
    virtual ~IRewardedUiAdapter() = default;

    virtual bool OpenPopup(RewardedPopupVcSettings settings) = 0;  // returns false if no window can be opened now
    virtual void PopupClose() = 0;
    virtual void PopupBack() {}
    virtual void PopupCrossClick() {}
    virtual Rectangle* GetMaskTarget() { return nullptr; }
};

}  // namespace vellicor::engagement
