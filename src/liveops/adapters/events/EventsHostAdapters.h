/*
 * Implements the interfaces by which the event framework asks the game about levels, rewards, the
 * tutorial, windows and banners, and the one by which the achievement learns which events are
 * running. EventsCoreWrapper creates the framework's adapters and hands them over before it
 * initialises the controller, while the participation adapter is built around the controller
 * itself. News for the framework, such as a new level count or a completed tutorial, is raised
 * through members inherited from its interfaces.
 */
#pragma once

#include <functional>

#include "liveops/awards/achievements/EventParticipateAchievement.h"
#include "liveops/events/core/IntegrationInterfaces.h"

// The game, as the framework of the live events and their achievement see it.

namespace vellicor::app {
class AdsVellicorManager;
}
namespace vellicor::events {
class EventsController;
}
namespace vellicor::savedata {
class PlayerData;
}

namespace vellicor::adapters {

// Level starts and segments go to the functions given at construction, so this class needs to know
// neither the wrapper nor the table of types.
class EventsAdapterLevels : public events::IEventsAdapterLevels {
public:
    using OnLevelStart = std::function<void(const events::EventPlayRequest&)>;
    using SegmentOfType = std::function<int(uint32_t eventTypeId)>;

    EventsAdapterLevels(OnLevelStart onRequestLevelStart, Ref<savedata::PlayerData> playerData, SegmentOfType segment);

    // Reads the count anew and sends it along, already limited to 0 or more.
    void OnTotalCompletedLevelsCountChanged() { CompletedLevelsCountChanged(CompletedLevelsCount()); }

    uint32_t CompletedLevelsCount() override;  // of every type
    // All players share segment 0 here; they are told apart by event type, in
    // GetSegmentationParameter.
    int GetSegment() override { return 0; }
    int GetSegmentationParameter(uint32_t eventTypeId) override { return _segment(eventTypeId); }
    uint32_t GetActiveVariant(uint32_t) override { return 0; }
    void RequestLevelStart(const events::EventPlayRequest& request) override { _onRequestLevelStart(request); }

private:
    OnLevelStart _onRequestLevelStart;
    Ref<savedata::PlayerData> _playerData;
    SegmentOfType _segment;
};

// Events pay in hints only, and offer them only to players who see adverts.
class EventsAdapterRewards : public events::IEventsAdapterRewards {
public:
    EventsAdapterRewards(Ref<app::AdsVellicorManager> ads, Ref<savedata::PlayerData> playerData);

    bool CanShowReward(events::EventsRewardType rewardType) override;
    void ClaimRewards(const std::vector<events::EventsReward>& rewards) override;
    // Accepts every reward; the choice by type is made in CanShowReward and ClaimRewards.
    bool IsRewardSupported(const events::EventsReward&) override { return true; }
    // No record of claims is kept here, so each call of ClaimRewards pays again.
    bool IsRewardClaimed(const events::EventsReward&) override { return false; }
    // The braces give an empty optional, which means that there is no replacement.
    std::optional<events::EventsReward> TryGetAlternativeReward(const events::EventsReward&) override { return {}; }
    bool IsUniqueReward(const events::EventsReward&) override { return false; }

private:
    Ref<app::AdsVellicorManager> _ads;
    Ref<savedata::PlayerData> _playerData;
};

class EventsAdapterTutorial : public events::IEventsAdapterTutorial {
public:
    explicit EventsAdapterTutorial(bool isTutorialCompleted) : _isTutorialCompleted(isTutorialCompleted) {}

    bool IsTutorialCompleted() override { return _isTutorialCompleted; }
    // The flag is set before the event is raised, so a listener that asks IsTutorialCompleted at
    // once gets true. A second call raises the event again.
    void ClientTutorialCompleted() {
        _isTutorialCompleted = true;
        TutorialCompleted();
    }

private:
    bool _isTutorialCompleted;
};

class EventsAdapterUi : public events::IEventsAdapterUi {
public:
    // Can be null when no windows manager is bound, so callers have to check.
    ui::IWindowsManager* GetWindowsManager() override;
    void OpenStartScreen() override;  // leads to the gallery, unless that is on top
    void ReturnToWinScreen() override;
};

class EventsAdapterBannerType : public events::IEventsAdapterBannerType {
public:
    std::string GetBannerType() override { return "library"; }
};

class EventsAdapterParticipation : public awards::IParticipationEvents {
public:
    explicit EventsAdapterParticipation(Ref<events::EventsController> controller);

    bool IsEnabled() const override;
    // Maps each event's id to its finish date in Unix seconds, and has no value until the
    // controller is initialised.
    std::optional<FinishDates> GetRunningEvents() const override;

private:
    Ref<events::EventsController> _controller;
};

}  // namespace vellicor::adapters
