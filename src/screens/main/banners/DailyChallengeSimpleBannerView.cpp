/*
 * Writes the current day of the daily challenge into the banner's date text, or does nothing if
 * that text isn't set.
 */
#include "screens/main/banners/DailyChallengeSimpleBannerView.h"

#include "liveops/daily/DailyChallengeTime.h"
#include "liveops/daily/ui/DailyChallengeUiUtils.h"

namespace vellicor::screens {

void DailyChallengeSimpleBannerView::UpdateDateText() {
    if (_dateText) daily::ShowText(*_dateText, daily::DayText(daily::DailyChallengeTimeManager::Today()));
}

}  // namespace vellicor::screens
