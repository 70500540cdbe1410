#pragma once

#include "engine/Event.h"
#include "liveops/daily/data/DailyChallengeDataProvider.h"

namespace vellicor::daily {

// The player's progress by day and month, and which content belongs to a date. Wherever a month is meant, any date in
// it will do.
class DailyChallengeDataController : public Object {
public:
    DailyChallengeDataController(std::shared_ptr<DailyChallengeSettings> settings, storage::LocalStorage& localStorage)
        : _settings(settings), _dataProvider(localStorage, std::move(settings)) {}
    void Initialize();

    // ---- Progress ----

    // Puts the month on the calendar: it creates the record, or gives it the month's length, if need be.
    DailyChallengeMonthDataModel& GetProgressForMonth(const DateTime& monthDate);
    // Returns a moment in the calendar's first month. One that a wrong clock has left becomes that of a new player, or
    // an earlier one that has been played.
    DateTime FirstMonth();
    // Makes the records of the months that the calendar shows, and drops those of others without any progress.
    void PrepareCalendar(const std::vector<DateTime>& months);
    float GetProgressForDay(const DateTime& day);
    // Ignores a complete day, a day after today and a day before the calendar. Progress may fall.
    void UpdateProgressForDay(DateTime date, float progress);
    void UpdateAwardStateForMonth(const DateTime& date, bool state);
    void ResetProgressForAllIncompleteDays();
    void SetModuleData(const DailyChallengeModuleDataModel& data);

    int GetCompletedDaysForMonth(const DateTime& month);
    bool CheckCompletedMonth(const DateTime& month);
    OrderedMap<DateTime, int> GetAllMonthProgress();  // the number of complete days by the first of each month
    std::vector<DateTime> GetCompletedMonthsDates();
    int GetCompletedCupsCount();
    int GetAvailableDays();  // that can be played and are not complete

    // A report raises the first three in this order; the record is saved after the first.
    Event<DateTime> CompletedMonth;
    Event<DateTime, float> LevelComplete;  // raised for any progress, not only for 1
    Event<const DailyChallengeMonthDataModel&, DateTime> ProgressChanged;
    Event<const DailyChallengeMonthDataModel&, DateTime> UpdateAwardState;
    Event<> MigrationCompleted;  // any month may have changed

    // ---- Content ----

    std::optional<DailyChallengeBackendContentModel> GetContentByDate(const DateTime& date);
    PackFile GetFileByDate(const DateTime& date);
    // If the catalogue is repeatable, a month whose pack is missing borrows that of the same month in another year.
    PackFile GetFileByDateWithRepeatableReplacement(const DateTime& date);

    // ---- The records ----

    DailyChallengeModuleDataModel& Data() { return *_dataProvider.ModuleDataWrapper->Data(); }
    DailyChallengeBackendDataModel& BackendData() { return *_dataProvider.BackendDataWrapper->Data(); }
    DailyChallengeCacheManagerDataModel& CacheManagerData() { return *_dataProvider.CacheManagerDataWrapper->Data(); }
    void SaveModuleData() { _dataProvider.ModuleDataWrapper->Write(); }
    void SaveBackendData() { _dataProvider.BackendDataWrapper->Write(); }
    void SaveCacheManagerData() { _dataProvider.CacheManagerDataWrapper->Write(); }

private:
    const DailyChallengeMonthDataModel* FindMonth(const DateTime& date);
    uint32_t FindFirstMonth();
    bool PrepareMonth(const DateTime& date);  // returns whether the record has changed
    PackFile FindFileOnDisk(uint32_t fileId);

    std::shared_ptr<DailyChallengeSettings> _settings;
    DailyChallengeDataProvider _dataProvider;
};

}  // namespace vellicor::daily
