#pragma once

#include "liveops/awards/achievements/EAchievement.h"

// The kinds that count from zero in every run add up over runs, because the registry restores their saved values.
namespace vellicor::awards {

class AchievementsClock;
class AwardsManager;

// Counts accepted awards that the catalogue knows: either the cups, or all the others.
class AwardsAchievement : public CommonAchievement {
public:
    AwardsAchievement(std::vector<std::string> achievementIds, Ref<AwardsManager> awards, bool countsCups);
    static int Count(const AwardsManager& awards, bool countsCups);
};

class DCAchievement final : public AwardsAchievement {
public:
    DCAchievement(std::vector<std::string> achievementIds, Ref<AwardsManager> awards)
        : AwardsAchievement(std::move(achievementIds), std::move(awards), true) {}
    std::string TypeId() const override { return "ach_daily_cups"; }
};

class EventRewardsAchievement final : public AwardsAchievement {
public:
    EventRewardsAchievement(std::vector<std::string> achievementIds, Ref<AwardsManager> awards)
        : AwardsAchievement(std::move(achievementIds), std::move(awards), false) {}
    std::string TypeId() const override { return "ach_event_rewards"; }
};

class LoginDaysAchievement final : public CommonAchievement {
public:
    LoginDaysAchievement(std::vector<std::string> achievementIds, AchievementsClock& clock);
    std::string TypeId() const override { return "ach_login_days"; }
};

class PlaytimeMinutesAchievement final : public CommonAchievement {
public:
    PlaytimeMinutesAchievement(std::vector<std::string> achievementIds, AchievementsClock& clock);
    std::string TypeId() const override { return "ach_playtime_hours"; }  // its steps are minutes all the same
};

class PiecesPlacedAchievement final : public EAchievementBase {
public:
    using EAchievementBase::EAchievementBase;
    std::string TypeId() const override { return "ach_core_actions"; }
};

}  // namespace vellicor::awards
