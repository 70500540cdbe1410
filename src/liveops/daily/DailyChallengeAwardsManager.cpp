/*
 * Translates the progress of the daily challenge into claims and values for the awards module. A
 * full pass over the cached content runs after a migration and after each content update, and a
 * change in one month sends just that month. Both routes use the same two helper functions, so a
 * cup is described alike whichever event came first. Content is matched to progress by date, and
 * an award id of 0 means that the month has no cup.
 */
#include "liveops/daily/DailyChallengeAwardsManager.h"

#include "core/time/WrongClock.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/daily/DailyChallengeTime.h"
#include "liveops/daily/content/DailyChallengeResourceManager.h"
#include "liveops/daily/data/DailyChallengeDataController.h"

namespace vellicor::daily {

namespace {

// Synchronisation is asked for only once the month is complete. Until then the claim just makes
// the cup known.
awards::ClaimAwardModel GetClaimAwardModel(const DailyChallengeMonthDataModel& month, uint32_t awardId) {
    return {.AwardId = awardId, .Type = awards::AwardType::Challenge, .IsSyncRequired = month.IsCompletedMonth};
}

// With 12 days solved in a month of 30, the current value is 12 and the required value is 30.
awards::ChallengeAwardValueModel GetAwardValueModel(const DailyChallengeMonthDataModel& month, uint32_t awardId) {
    return {.AwardId = awardId, .CurrentValue = month.CompletedDays(), .RequiredValue = month.Length()};
}

}  // namespace

DailyChallengeAwardsManager::DailyChallengeAwardsManager(Ref<awards::AwardsManager> awardsManager,
                                                         Ref<DailyChallengeDataController> dataController,
                                                         Ref<DailyChallengeResourceManager> resourceManager)
    : _awardsManager(std::move(awardsManager)),
      _dataController(std::move(dataController)),
      _resourceManager(std::move(resourceManager)) {}

// Call this once, after the data controller and the resource manager exist. Nothing is sent here:
// the first claims wait for one of these events.
void DailyChallengeAwardsManager::Initialize() {
    _dataController->MigrationCompleted.Add(this, &DailyChallengeAwardsManager::AddAwardsToAwardModule);
    _dataController->ProgressChanged.Add(this, &DailyChallengeAwardsManager::OnMonthProgressChanged);
    _resourceManager->OnContentUpdated.Add(this, &DailyChallengeAwardsManager::AddAwardsToAwardModule);
}

// Each run sends the whole set again, including cups that an earlier run has claimed.
void DailyChallengeAwardsManager::AddAwardsToAwardModule() {
    if (IsClockBehind()) return;  // the cups of its months would stay on the shelf
    std::vector<awards::ClaimAwardModel> claims;
    std::vector<awards::ChallengeAwardValueModel> values;
    for (const auto& [key, content] : _dataController->CacheManagerData().CachedContent) {
        const auto* month = _dataController->Data().Months.Find(content.Date);
        // Content can be cached for a month that has no progress record, and Find then gives null.
        // Such a month is left out of both lists.
        if (!month || content.AwardId == 0) continue;
        claims.push_back(GetClaimAwardModel(**month, content.AwardId));
        values.push_back(GetAwardValueModel(**month, content.AwardId));
    }
    // The claims go before the values, so that the values refer to cups already claimed. Both
    // lists hold the same awards in the same order.
    _awardsManager->ClaimAwards(claims, true);
    _awardsManager->SetChallengeAwardsValues(values);
}

// The month comes with the event and needs no lookup, but its award id is known only to the
// content. If there is no content yet, nothing is sent, and the pass after the next content update
// picks the month up.
void DailyChallengeAwardsManager::OnMonthProgressChanged(const DailyChallengeMonthDataModel& month, DateTime date) {
    const auto content = _dataController->GetContentByDate(date);
    if (!content || content->AwardId == 0) return;
    _awardsManager->ClaimAward(GetClaimAwardModel(month, content->AwardId));
    _awardsManager->SetChallengeAwardValues(GetAwardValueModel(month, content->AwardId));
}

}  // namespace vellicor::daily
