#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/Event.h"
#include "liveops/events/core/records/EventRecords.h"

// All that the framework knows of the game that hosts it.

namespace vellicor::ui {
class IWindowsManager;
}

namespace vellicor::events {

class IEventsAdapterUi : public Object {
public:
    virtual ui::IWindowsManager* GetWindowsManager() = 0;  // each scene has its own; null between scenes
    virtual void OpenStartScreen() = 0;                    // the screen with the banners
    virtual void ReturnToWinScreen() = 0;
};

class IEventsAdapterLevels : public Object {
public:
    Event<uint32_t> CompletedLevelsCountChanged;
    Event<> ActiveVariantsChanged;

    virtual uint32_t CompletedLevelsCount() = 0;
    virtual int GetSegment() = 0;
    virtual int GetSegmentationParameter(uint32_t eventTypeId) = 0;
    virtual uint32_t GetActiveVariant(uint32_t eventTypeId) = 0;
    virtual void RequestLevelStart(const EventPlayRequest& request) = 0;
};

class IEventsAdapterTutorial : public Object {
public:
    Event<> TutorialCompleted;

    virtual bool IsTutorialCompleted() = 0;
};

class IEventsAdapterRewards : public Object {
public:
    virtual bool CanShowReward(EventsRewardType rewardType) = 0;
    virtual void ClaimRewards(const std::vector<EventsReward>& rewards) = 0;
    virtual bool IsRewardSupported(const EventsReward& reward) = 0;
    virtual bool IsRewardClaimed(const EventsReward& reward) = 0;  // for a unique reward
    virtual std::optional<EventsReward> TryGetAlternativeReward(const EventsReward& reward) = 0;
    virtual bool IsUniqueReward(const EventsReward& reward) = 0;

    void ClaimReward(const EventsReward& reward) { ClaimRewards({reward}); }
};

class IEventsAdapterBannerType : public Object {
public:
    virtual std::string GetBannerType() = 0;  // the layout of the game's banners; may be empty
};

}  // namespace vellicor::events
