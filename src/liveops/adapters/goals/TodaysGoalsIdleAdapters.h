/*
 * Fulfils the goals' interfaces for rewards and interface requests with as little as possible.
 * Only the current screen's id is really looked up; the other methods do nothing or answer zero or
 * no.
 */
#pragma once

#include "core/di/ProjectContext.h"
#include "liveops/goals/TodaysGoalsHost.h"
#include "ui/windows/core/WindowsManager.h"

// This game rewards the goals with the secret level alone, and shows no banner of theirs during a level.
namespace vellicor::adapters {

class TodaysGoalsRewardsAdapter : public Object, public goals::ITodaysGoalsRewardsAdapter {
public:
    // Gives an empty id while there is no windows manager or no window is open.
    std::string GetCurrentScreenId() override {
        const auto windows = ProjectContext::TryGetInstance<ui::WindowsManager>();
        return windows && windows->GetTop() ? windows->GetTop()->ScreenId() : "";
    }

    void RequestOpenRewardPopup(const std::shared_ptr<goals::TodaysGoalsRewardPopupData>&) override {}
    int GetMultiplier() override { return 0; }
    // Refusing each item matches the empty CollectRewards, which would hand out nothing.
    bool CanItemBeShown(const std::string&) override { return false; }
    bool CanItemBeMultiplied(const std::string&) override { return false; }
    void CollectRewards(const std::vector<goals::InGameRewardItem>&, int) override {}
    void ShowMultiplyAd(const std::string&) override {}
    void ShowMultiplyAllAd() override {}
};

class TodaysGoalsUiAdapter : public Object, public goals::ITodaysGoalsUiAdapter {
public:
    void RequestShowGameBanner() override {}
};

}  // namespace vellicor::adapters
