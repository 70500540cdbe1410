/*
 * Turns the stored progress into the month and day records of the calendar, and chooses the page
 * on which it opens. A change of date, theme or language, or a migration, rebuilds all months,
 * while a report of progress refills one; both then choose the opening month and raise
 * CalendarDataChanged. A change of award state only refills its month. OnLevelComplete leaves the
 * last report in CurrentLevelDate and IsLevelCompleted for the refill to read, so LevelComplete
 * has to be raised before ProgressChanged.
 */
#include "liveops/daily/data/DailyChallengeCalendarDataController.h"

#include "core/time/Calendars.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/data/DailyChallengeDataController.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/themes/ThemeManager.h"

namespace vellicor::daily {

void DailyChallengeCalendarDataController::Initialize(Ref<DailyChallengeDataController> dataController,
                                                      DailyChallengeController& controller) {
    using Self = DailyChallengeCalendarDataController;
    _dataController = std::move(dataController);
    _localization = controller.InitializationData().LocalizationController;
    _dataController->ProgressChanged.Add(this, &Self::OnProgressChanged);
    _dataController->MigrationCompleted.Add(this, &Self::OnMigrationCompleted);
    _dataController->UpdateAwardState.Add(this, &Self::OnUpdateAwardState);
    _dataController->LevelComplete.Add(this, &Self::OnLevelComplete);
    controller.OnDateChanged.Add(this, &Self::OnDateChanged);
    presentation::ThemeManager::OnThemeChanged().Add(this, &Self::OnDateChanged);
    _localization->OnLanguageChange.Add(this, &Self::OnDateChanged);

    _colorConfig->UpdateColors();
    // Filling a month needs _localization for the start of the week, and the selection below looks
    // its month up in the finished list, so this order matters.
    UpdateAllData();
    UpdateSelectedMonth(DailyChallengeTimeManager::Today());
}

int DailyChallengeCalendarDataController::GetCompletedDaysForMonth(const DateTime& month) const {
    return _dataController->GetCompletedDaysForMonth(month);
}

DayOfWeek DailyChallengeCalendarDataController::GetFirstDayOfWeek(
    const presentation::LocalizationControllerBase& localization) {
    return localization.IsArabic() ? DayOfWeek::Sunday : DeviceFirstDayOfWeek();
}

std::vector<DateTime> DailyChallengeCalendarDataController::MonthsBetween(const DateTime& startDate,
                                                                          const DateTime& endDate) {
    // The dates may come in either order: 5 March and 20 January give the first of January,
    // February and March.
    const auto [earlier, later] = std::minmax(startDate, endDate);
    std::vector<DateTime> months;
    // Steps from the first of the month so that the last month is not lost. From 20 January to 5
    // March, steps from the 20th would end with 20 February.
    for (DateTime month = GetMonthDate(earlier); month <= later; month = month.AddMonths(1)) months.push_back(month);
    return months;
}

// ---- The months ----

void DailyChallengeCalendarDataController::UpdateAllData() {
    _monthsDataList.clear();
    const std::vector<DateTime> months =
        MonthsBetween(_dataController->FirstMonth(), DailyChallengeTimeManager::Today());
    // Creates the missing records together, with at most one save. Without it, GetProgressForMonth
    // could save once for each month in the loop below.
    _dataController->PrepareCalendar(months);
    for (const DateTime& month : months) UpdateCurrentMonth(month);
}

void DailyChallengeCalendarDataController::UpdateCurrentMonth(const DateTime& monthDate) {
    // A listed month is refilled in place, so its index stays the same and whoever holds the
    // shared record sees the new values.
    if (const int index = IndexOfMonth(monthDate); index >= 0) return FillMonth(*_monthsDataList[index]);
    const auto month = std::make_shared<DailyChallengeCalendarMonthData>();
    month->MonthDate = GetMonthDate(monthDate);
    month->MonthDateUnix = GetMonthUnixDate(monthDate);
    month->ColorConfig = _colorConfig;
    FillMonth(*month);
    // The new month goes in before the first later one. UpdatedOpeningMonthIndex relies on this
    // date order when it searches from the end.
    const auto place =
        std::ranges::upper_bound(_monthsDataList, month->MonthDate, {}, &DailyChallengeCalendarMonthData::MonthDate);
    _monthsDataList.insert(place, month);
}

void DailyChallengeCalendarDataController::FillMonth(DailyChallengeCalendarMonthData& month) {
    const DailyChallengeMonthDataModel& record = _dataController->GetProgressForMonth(month.MonthDate);
    month.Days.clear();
    for (float progress : record.Days) {
        const auto day = std::make_shared<DailyChallengeCalendarDayData>();
        // The size is the number of days added so far, so the first day gets offset 0 and the 31st
        // gets offset 30.
        day->Date = month.MonthDate.AddDays(static_cast<double>(month.Days.size()));
        day->MonthDate = month.MonthDate;
        day->Progress = progress;
        // The dates must match exactly. They can because UpdateProgressForDay cuts off the time of
        // day before it reports a level.
        day->IgnoreProgressForAnimation = IsLevelCompleted && day->Date == CurrentLevelDate;
        day->ColorConfig = _colorConfig;
        month.Days.push_back(day);
    }

    const DateTime today = DailyChallengeTimeManager::Today();
    // The current month counts as caught up when no day up to today is open: on the 10th, days 1
    // to 10 must be complete. Another month has to be complete as a whole.
    const bool isCaughtUp = month.MonthDate == GetMonthDate(today) && record.OpenDaysUpTo(today.Day()) == 0;
    month.IsAwardReceived = record.IsAwardReceived;
    month.IsCompletedMonth = record.IsCompletedMonth;
    month.IsCompletedAllAvailableDays = record.IsCompletedMonth || isCaughtUp;
    const int weekStart = static_cast<int>(GetFirstDayOfWeek(*_localization));
    // Adding 7 keeps the remainder from being negative. If the month begins on day 0 and the week
    // on day 1, (0 - 1 + 7) % 7 gives 6 empty cells.
    month.FirstDayOfWeek = (static_cast<int>(month.MonthDate.DayOfWeek()) - weekStart + 7) % 7;
}

int DailyChallengeCalendarDataController::IndexOfMonth(const DateTime& date) const {
    const auto found =
        std::ranges::find(_monthsDataList, GetMonthDate(date), &DailyChallengeCalendarMonthData::MonthDate);
    return found == _monthsDataList.end() ? -1 : static_cast<int>(found - _monthsDataList.begin());
}

// ---- The opening month ----

void DailyChallengeCalendarDataController::UpdateSelectedMonth(const DateTime& monthDate) {
    CollectOwedCups();
    // A level just completed takes precedence over the requested month. The index is -1 if the
    // calendar lacks the month.
    OpenOn(IndexOfMonth(IsLevelCompleted ? CurrentLevelDate : monthDate));
}

void DailyChallengeCalendarDataController::UpdatedOpeningMonthIndex() {
    const int last = static_cast<int>(_monthsDataList.size()) - 1;
    // Walks back from the latest month past those with nothing left to play. If none is left, the
    // latest opens; an empty list gives -1.
    int index = last;
    while (index >= 0 && _monthsDataList[index]->IsCompletedAllAvailableDays) --index;
    CollectOwedCups();
    OpenOn(index >= 0 ? index : last);
}

void DailyChallengeCalendarDataController::SetCalendarSelectedMonth(const DateTime& monthDate) {
    IsLevelCompleted = false;
    MonthIndicesForAnimation.clear();
    const int index = IndexOfMonth(monthDate);
    OpenOn(index >= 0 ? index : static_cast<int>(_monthsDataList.size()) - 1);
}

void DailyChallengeCalendarDataController::ResetCalendarSelectedMonth() {
    // Has to run before CurrentLevelDate is cleared, since that date finds the day whose real
    // progress may now be shown. The date can also be one that the calendar lacks, hence the
    // check.
    if (const int index = IndexOfMonth(CurrentLevelDate); index >= 0) {
        _monthsDataList[index]->Days.at(CurrentLevelDate.Day() - 1)->IgnoreProgressForAnimation = false;
    }
    IsLevelCompleted = false;
    CurrentLevelDate = DateTime::MinValue();
    UpdatedOpeningMonthIndex();
}

void DailyChallengeCalendarDataController::CollectOwedCups() {
    // The indices are collected afresh before OpenOn raises its event, so listeners find a list
    // that fits the current months.
    MonthIndicesForAnimation.clear();
    for (int index = 0; index < std::ssize(_monthsDataList); ++index) {
        const Month& month = _monthsDataList[index];
        if (month->IsCompletedMonth && !month->IsAwardReceived) MonthIndicesForAnimation.push_back(index);
    }
}

void DailyChallengeCalendarDataController::OpenOn(int monthIndex) {
    OpeningMonthIndex = monthIndex;
    OpeningMonthIndexChanged();
}

// ---- Events ----

void DailyChallengeCalendarDataController::OnDateChanged() {
    // The records share this one config, so new colours reach the days that exist already.
    _colorConfig->UpdateColors();
    OnMigrationCompleted();
}

void DailyChallengeCalendarDataController::OnMigrationCompleted() {
    UpdateAllData();
    // A clock that is set back can take the month of the level just completed off the calendar.
    if (IndexOfMonth(CurrentLevelDate) < 0) IsLevelCompleted = false;
    UpdateSelectedMonth(DailyChallengeTimeManager::Today());
    CalendarDataChanged();
}

void DailyChallengeCalendarDataController::OnLevelComplete(DateTime date, float progress) {
    CurrentLevelDate = date;
    // Partial progress is reported too, and it clears the flag that an earlier completed level has
    // set.
    IsLevelCompleted = IsComplete(progress);
}

void DailyChallengeCalendarDataController::OnProgressChanged(const DailyChallengeMonthDataModel&, DateTime date) {
    UpdateCurrentMonth(date);
    UpdateSelectedMonth(date);
    CalendarDataChanged();
}

}  // namespace vellicor::daily
