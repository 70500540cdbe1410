#pragma once

#include <string>
#include <vector>

#include "engine/Event.h"

// What today's goals need of the game that hosts them.
namespace vellicor::goals {

struct InGameRewardItem;
struct TodaysGoalsPopupData;
struct TodaysGoalsRewardPopupData;

class ITodaysGoalsAppStateSender {
public:
    virtual ~ITodaysGoalsAppStateSender() = default;

    // These three concern the secret level that RequestLevelStart has opened.
    Event<const std::string& /*levelId*/, float /*progress*/> LevelProgressChanged;
    Event<const std::string& /*levelId*/, int /*seconds*/, const std::string& /*difficulty*/> LevelCompleted;
    Event<const std::string& /*levelId*/, const std::string& /*difficulty*/> LevelStarted;

    Event<const std::string& /*goalId*/, int /*amount*/> EventHandled;  // something that a goal may count has happened
    Event<int /*increment*/> ActivityChanged;
    Event<> SecretLevelTicketsCountChanged;

    virtual int LevelsComplete() = 0;
    virtual void RequestLevelStart(const std::string& levelId, const std::string& packId, float progress) = 0;
    virtual void RequestErrorPopup(const std::shared_ptr<TodaysGoalsPopupData>& popupData) = 0;
    virtual void RequestWhatsNewPopup() = 0;
    virtual std::vector<std::string> GetClientGoalsForDebugMenu() = 0;
    virtual void OnEventHandled(const std::string& id, int value) = 0;  // raises EventHandled
    virtual int SecretLevelsPerDayCount() = 0;
    virtual int GetSecretLevelTicketsCount() = 0;
    virtual int CompletedSecretLevelsCountForToday(float currentProgress) = 0;
    virtual void RequestClickSound() = 0;
};

class ITodaysGoalsChecker {
public:
    virtual ~ITodaysGoalsChecker() = default;

    // Returns whether the game has enough left to play for this target. Only goals with alternatives are checked.
    virtual bool IsGoalAvailable(const std::string& id, int value) = 0;
};

// Serves the banner that shows the goals during a level.
class ITodaysGoalsUiAdapter {
public:
    virtual ~ITodaysGoalsUiAdapter() = default;

    Event<> ShowPendingGameBanner;
    Event<> RestartGameBannerTimer;
    virtual void RequestShowGameBanner() = 0;
};

// Credits rewards that consist of the game's own items.
class ITodaysGoalsRewardsAdapter {
public:
    virtual ~ITodaysGoalsRewardsAdapter() = default;

    Event<> RewardMultiplyAdCompleted;
    Event<> RewardMultiplyAdClosed;  // follows every advert, completed or not

    virtual void RequestOpenRewardPopup(const std::shared_ptr<TodaysGoalsRewardPopupData>& rewardData) = 0;
    virtual std::string GetCurrentScreenId() = 0;
    virtual int GetMultiplier() = 0;  // with 0 or less no advert is offered
    virtual bool CanItemBeShown(const std::string& name) = 0;
    virtual bool CanItemBeMultiplied(const std::string& name) = 0;
    virtual void CollectRewards(const std::vector<InGameRewardItem>& items, int multiplier) = 0;
    virtual void ShowMultiplyAd(const std::string& name) = 0;
    virtual void ShowMultiplyAllAd() = 0;
};

}  // namespace vellicor::goals
