/*
 * Picks the banner by device and works out where a new player's calendar begins.
 */
#include "liveops/daily/DailyChallengeSettings.h"

#include "core/screen/ScreenUtils.h"
#include "liveops/daily/DailyChallengeTime.h"

namespace vellicor::daily {

const std::shared_ptr<Template>& DailyChallengeSettings::DcBannerPrefab() const {
    return ScreenUtils::IsTablet() ? DcBannerPrefabTablet : DcBannerPrefabPhone;
}

DateTime DailyChallengeSettings::FirstMonthOfNewPlayer() const {
    // Counts from the moment of the call: 3 in May gives February.
    if (!UseStaticData) return DailyChallengeTimeManager::Now().AddMonths(-MonthBeforeInstallDate);
    // A fixed month still ahead yields today instead.
    return std::min(DateTime(InstallDateYear, InstallDateMonth, 1), DailyChallengeTimeManager::Today());
}

}  // namespace vellicor::daily
