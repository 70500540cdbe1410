/*
 * Achievements whose values follow the number of awards, the days of login and the minutes of
 * play, each kept current by events of the awards manager or the clock.
 */
#include "liveops/awards/achievements/AchievementKinds.h"

#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/achievements/AchievementsClock.h"

namespace vellicor::awards {

AwardsAchievement::AwardsAchievement(std::vector<std::string> achievementIds, Ref<AwardsManager> awards,
                                     bool countsCups)
    : CommonAchievement(std::move(achievementIds)) {
    // Tabs() needs an initialised manager, because the first count is taken at once. This recount
    // may also lower the value.
    auto recount = [this, awards, countsCups] { SetValue(static_cast<float>(Count(*awards, countsCups))); };
    recount();
    awards->AwardsCountChanged.AddCall(this, recount);
    // A new award counts only once the catalogue has told its type, which is usually after its claim.
    awards->OnCatalogUpdated.AddCall(this, [this, awards, countsCups](bool) {
        // A refreshed catalogue can only raise the value.
        if (const auto count = static_cast<float>(Count(*awards, countsCups)); count > CurrentValue()) SetValue(count);
    });
}

// Comparing the two flags selects cups when countsCups is true and all other types when it is
// false.
int AwardsAchievement::Count(const AwardsManager& awards, bool countsCups) {
    return awards.Tabs().GetAwardsCountByType(
        [countsCups](const std::string& type) { return (type == EnumName(AwardBackendType::dc)) == countsCups; });
}

LoginDaysAchievement::LoginDaysAchievement(std::vector<std::string> achievementIds, AchievementsClock& clock)
    : CommonAchievement(std::move(achievementIds)) {
    // The value is 1 before any event; two events make it 3.
    SetValue(1);
    clock.UniqueLoginDaysCountUpdated.AddCall(this, [this] { IncrementValue(1); });
}

PlaytimeMinutesAchievement::PlaytimeMinutesAchievement(std::vector<std::string> achievementIds,
                                                       AchievementsClock& clock)
    : CommonAchievement(std::move(achievementIds)) {
    // The minutes are added, not taken as a total: 5 and then 3 add 8.
    clock.PlayTimeMinutesUpdated.AddCall(this, [this](int minutes) { IncrementValue(minutes); });
}

}  // namespace vellicor::awards
