/*
 * Looks up the level of a date in the catalogue that the controller's resources hold for it, and
 * answers questions about progress from the controller's records. Level lookups go through
 * TryGetCatalog, which reads and parses the bytes anew at each call. A missing catalogue travels
 * up as null or false.
 */
#include "liveops/adapters/daily/DailyChallengeHelper.h"

#include "app/common/OptionalService.h"
#include "levels/catalogue/ILevelCatalog.h"
#include "levels/catalogue/PackCatalog.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeTime.h"
#include "liveops/daily/content/DailyChallengeResourcesProvider.h"

namespace vellicor::adapters {

namespace {

levels::CdnCollection ServersOfDailyCatalog(const levels::OrvilRegularCatalogServerData* catalog) {
    return catalog && catalog->CdnData ? catalog->CdnData->CdnCollection : nullptr;
}

}  // namespace

// The time of day is added back to the month's date, so 00:00 and 08:00 on one day give keys that
// lie 28800 seconds apart.
uint32_t DailyChallengeHelper::GetMonthKey(const DateTime& date) {
    return ToUnixTimestamp(daily::GetMonthDate(date) + date.TimeOfDay());
}

std::shared_ptr<levels::OrvilRegularCatalogServerData> DailyChallengeHelper::TryGetCatalog(const DateTime& date) const {
    const auto bytes = _controller->ResourcesProvider().GetResourceBytes(date, levels::CatalogResourceName);
    return levels::ReadPackCatalog(bytes.value_or(storage::Bytes()), "DC Catalog");
}

levels::CdnCollection DailyChallengeHelper::GetCdnCollection(const DateTime& date) const {
    return ServersOfDailyCatalog(TryGetCatalog(date).get());
}

bool DailyChallengeHelper::TryGetLevel(DateTime date, levels::LevelContentMeta& level) {
    const auto catalog = TryGetCatalog(date);
    if (!catalog || !catalog->OrvilContentLevels) return false;
    const std::vector<levels::OrvilLevel>& days = catalog->OrvilContentLevels->Levels;
    // Days count from 1 and the list from 0, so 15 March takes days[14]. With 30 entries, day 31
    // is refused here instead of being read past the end, and `level` stays as it was.
    if (date.Day() > std::ssize(days)) return false;
    level = days[date.Day() - 1].ContentAt(ServersOfDailyCatalog(catalog.get()));
    return true;
}

bool DailyChallengeHelper::GetIsCompletedByDate(DateTime date) {
    return daily::IsComplete(_controller->GetProgressForDay(date));
}

bool DailyChallengeHelper::IsBonusLevelIsDc(int orvilId) {
    levels::LevelContentMeta bonusLevel, dailyLevel;
    uint32_t availableDate = 0;
    // The order of the tests matters: the search fills availableDate, which picks the day for
    // TryGetLevel, and dailyLevel is compared only after it has been filled.
    return app::OptionalService<levels::ILevelCatalog>().SearchBonusByOrvilId(orvilId, bonusLevel, availableDate) &&
           TryGetLevel(FromUnixTimestamp(availableDate), dailyLevel) && dailyLevel.Id == orvilId;
}

int DailyChallengeHelper::GetCompletedLevelsCount() {
    int count = 0;
    for (const auto& [month, completedDays] : _controller->GetAllAvailableMonthsDates()) count += completedDays;
    return count;
}

}  // namespace vellicor::adapters
