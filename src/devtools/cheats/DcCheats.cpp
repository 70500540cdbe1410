/*
 * Reports days of the daily challenge as completed, one call to the app state sender per day. Both
 * entry points fetch the wrapper from the project context and give up while its controller is not
 * initialized. They differ in how they choose months, and hand each one to CompleteDcMonth.
 */
#include "devtools/cheats/DcCheats.h"

#include "core/di/ProjectContext.h"
#include "liveops/adapters/daily/DailyChallengeAppStateSender.h"
#include "liveops/adapters/daily/DailyChallengeHelper.h"
#include "liveops/adapters/daily/DailyChallengeWrapper.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/data/DailyChallengeCalendarDataController.h"
#include "liveops/daily/data/DailyChallengeRecords.h"

namespace vellicor::devtools {

void DcCheats::CompleteAllDc() {
    const auto wrapper = ProjectContext::GetInstance<adapters::DailyChallengeWrapper>();
    daily::DailyChallengeController& controller = *wrapper->Controller;
    if (!controller.IsInitialized()) return;
    // These flags are set before the first day is reported, so whatever handles a report finds
    // them set already.
    for (const auto& [key, record] : controller.Data().Months) record->IsAwardReceived = true;
    for (const auto& [month, completedDays] : controller.GetAllAvailableMonthsDates()) {
        CompleteDcMonth(month, controller, *wrapper->AppStateSender);
    }
}

void DcCheats::CompleteSelectedDcMonth() {
    const auto wrapper = ProjectContext::GetInstance<adapters::DailyChallengeWrapper>();
    daily::DailyChallengeController& controller = *wrapper->Controller;
    if (!controller.IsInitialized()) return;
    const daily::DailyChallengeCalendarDataController& calendar = controller.CalendarDataController();
    // A negative index stands for no opening month, and must not reach GetMonthByIndex.
    if (calendar.OpeningMonthIndex < 0) return;
    CompleteDcMonth(calendar.GetMonthByIndex(calendar.OpeningMonthIndex)->MonthDate, controller,
                    *wrapper->AppStateSender);
}

void DcCheats::CompleteDcMonth(const DateTime& month, daily::DailyChallengeController& controller,
                               adapters::DailyChallengeAppStateSender& appStateSender) {
    // The record's key is built from the first of the month, so 17 May, 14:30 finds the record of
    // May.
    const DateTime first(month.Year(), month.Month(), 1);
    const auto* record = controller.Data().Months.Find(adapters::DailyChallengeHelper::GetMonthKey(first));
    // A month without a record counts 0 days, so nothing is reported for it.
    const int days = record ? (*record)->Length() : 0;
    for (int day = 1; day <= days; ++day) appStateSender.OnLevelCompleted({first.Year(), first.Month(), day}, 1);
}

}  // namespace vellicor::devtools
