#pragma once

#include "core/di/ProjectContext.h"
#include "engagement/rewarded/RewardedPopupVc.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::app {

// Puts the rewarded popup among the windows of the current scene.
class RewardedUiAdapter : public engagement::IRewardedUiAdapter {
public:
    bool OpenPopup(engagement::RewardedPopupVcSettings settings) override {
        const Ref<ui::WindowsManager> windows = ProjectContext::TryGetInstance<ui::WindowsManager>();
        // Between two scenes there is no window to stand over.
        return windows && windows->GetTop() && windows->Open<engagement::RewardedPopupVc>(std::move(settings), true);
    }
    void PopupClose() override {
        ProjectContext::GetInstance<ui::WindowsManager>()->Close<engagement::RewardedPopupVc>(true);
    }
};

}  // namespace vellicor::app
