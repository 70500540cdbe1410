#pragma once

#include "engine/Event.h"
#include "liveops/daily/data/DailyChallengeCalendarMonthData.h"

namespace vellicor::presentation {
class LocalizationControllerBase;
}

namespace vellicor::daily {

class DailyChallengeController;
class DailyChallengeDataController;
struct DailyChallengeMonthDataModel;

// The pages of the calendar, from its first month to the current one, and the page on which it opens. It follows the
// progress, the date, the theme and the language.
class DailyChallengeCalendarDataController : public Object {
public:
    using Month = std::shared_ptr<DailyChallengeCalendarMonthData>;

    void Initialize(Ref<DailyChallengeDataController> dataController, DailyChallengeController& controller);

    const std::vector<Month>& GetMonthsData() const { return _monthsDataList; }  // the oldest first
    const Month& GetMonthByIndex(int monthIndex) const { return _monthsDataList.at(monthIndex); }
    int GetCompletedDaysForMonth(const DateTime& month) const;

    void UpdateAllData();                                // replaces every month's record
    void UpdateCurrentMonth(const DateTime& monthDate);  // keeps the month's record, and replaces those of its days

    // These choose the opening month.
    void UpdateSelectedMonth(const DateTime& monthDate);       // this one, unless a level has just been completed
    void UpdatedOpeningMonthIndex();                           // the latest that has something to play
    void SetCalendarSelectedMonth(const DateTime& monthDate);  // this one, and without any animation
    void ResetCalendarSelectedMonth();  // forgets the completed level, and goes on as UpdatedOpeningMonthIndex

    static DayOfWeek GetFirstDayOfWeek(const presentation::LocalizationControllerBase& localization);
    // Returns the first of every month from the earlier date's to the later date's.
    static std::vector<DateTime> MonthsBetween(const DateTime& startDate, const DateTime& endDate);

    int OpeningMonthIndex = -1;
    std::vector<int> MonthIndicesForAnimation;  // the complete months whose cup the player has not been shown
    bool IsLevelCompleted = false;              // by the last report of progress, which was for CurrentLevelDate
    DateTime CurrentLevelDate;

    Event<> CalendarDataChanged;
    Event<> OpeningMonthIndexChanged;

private:
    void OnDateChanged();
    void OnMigrationCompleted();
    void OnLevelComplete(DateTime date, float progress);
    void OnProgressChanged(const DailyChallengeMonthDataModel&, DateTime date);
    void OnUpdateAwardState(const DailyChallengeMonthDataModel&, DateTime date) { UpdateCurrentMonth(date); }

    int IndexOfMonth(const DateTime& date) const;  // returns -1 for a month that the calendar lacks
    void FillMonth(DailyChallengeCalendarMonthData& month);
    void CollectOwedCups();
    void OpenOn(int monthIndex);

    Ref<DailyChallengeDataController> _dataController;
    Ref<presentation::LocalizationControllerBase> _localization;
    std::vector<Month> _monthsDataList;
    std::shared_ptr<DailyChallengeCalendarDayColorConfig> _colorConfig =
        std::make_shared<DailyChallengeCalendarDayColorConfig>();
};

}  // namespace vellicor::daily
