#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/time/FallbackData.h"
#include "engine/Object.h"

namespace vellicor::engagement {
struct RewardedDynamicContentData;
}

namespace vellicor::ui::cards {

// The steps of a rewarded flow. It always ends with FinallyDone or with Error.
enum class RewardedState {
    SceneLoaded = 0,
    PopupShown = 1,
    ShownAd = 2,
    CompletedAd = 3,  // the reward is granted
    ClosedAd = 4,
    ClosedPopup = 5,
    SceneUnloaded = 6,
    FinallyDone = 7,
    Error = 8
};

struct RewardedAdditionalData {
    bool IsFreeKey = false;
    bool IsFreeAfter = false;  // the reward is granted although no ad could be shown
};

// The count and the additional data come with CompletedAd, the fallback data with Error; otherwise 0 and null.
using RewardCallback = std::function<void(RewardedState state, int count, const IFallbackData* fallbackData,
                                          const RewardedAdditionalData* additionalData)>;

// Grants rewards for watching an ad. The collect screen offers no boost when its data has no manager.
class IRewardedManager {
public:
    virtual ~IRewardedManager() = default;

    // The sorting applies to the popup that the manager may show before the ad.
    virtual void GetReward(const std::string& rewardKey, RewardCallback callback, bool overrideSorting,
                           int sortingOrder, std::shared_ptr<engagement::RewardedDynamicContentData> contentData) = 0;
};

}  // namespace vellicor::ui::cards
