/*
 * Keeps the player's progress by month, settles where the calendar begins and finds the pack for a
 * date. A report enters through UpdateProgressForDay, which checks the date, stores the value,
 * marks a month that has become complete, saves and informs the listeners. FindMonth only looks a
 * record up, whereas GetProgressForMonth creates or resizes it and saves, so queries that must not
 * add months use the former. Content lookups combine the cached months, the cached files and the
 * backend's catalogue.
 */
#include "liveops/daily/data/DailyChallengeDataController.h"

#include <cmath>

#include "core/time/WrongClock.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeSettings.h"
#include "liveops/daily/content/DailyChallengeCacheManager.h"

namespace vellicor::daily {

void DailyChallengeDataController::Initialize() {
    _dataProvider.MigrateDataTo330();
    _dataProvider.MigrateDataTo341();
}

// ---- Progress ----

const DailyChallengeMonthDataModel* DailyChallengeDataController::FindMonth(const DateTime& date) {
    const auto* month = Data().Months.Find(GetMonthUnixDate(date));
    return month ? month->get() : nullptr;
}

DailyChallengeMonthDataModel& DailyChallengeDataController::GetProgressForMonth(const DateTime& monthDate) {
    if (PrepareMonth(monthDate)) SaveModuleData();
    return *Data().Months[GetMonthUnixDate(monthDate)];
}

bool DailyChallengeDataController::PrepareMonth(const DateTime& date) {
    const uint32_t key = GetMonthUnixDate(date);
    // The lookup inserts an empty entry for an unknown key, which the next line fills, so callers
    // can dereference the record afterwards.
    auto& month = Data().Months[key];
    if (!month) month = std::make_shared<DailyChallengeMonthDataModel>();
    month->Key = key;
    if (std::ssize(month->Days) == DaysInMonthOf(date)) return false;
    // Resizing keeps the progress of the days that remain and gives added days 0.
    month->Days.resize(DaysInMonthOf(date));
    return true;
}

// There are three outcomes. With nothing usable stored and a clock that is behind, the new
// player's month is returned but not stored, so a later call decides afresh. A missing or
// unbelievable value is replaced and saved. Otherwise the stored one stands.
DateTime DailyChallengeDataController::FirstMonth() {
    const int64_t first = Data().FirstMonthDate, now = LocalNowSeconds();
    // What a clock before 2020 has stored holds until it is set right.
    const bool isMissing = first == 0 || (IsLostTime(first) && !IsBeforeThisGame(now));
    // A later one that is behind would give a calendar that begins years too early, for good.
    if (isMissing && !IsLostTime(now) && IsClockBehind(now)) return _settings->FirstMonthOfNewPlayer();
    if (isMissing || !IsBelievable(first, now)) {
        Data().FirstMonthDate = FindFirstMonth();
        // MoveToNowIfWrong stands on the left of the || because it may change InstallDate and has
        // to run even when the first month has changed.
        if (MoveToNowIfWrong(Data().InstallDate) || Data().FirstMonthDate != first) SaveModuleData();
    }
    return Data().FirstMonthDateTime();
}

// The months that were played before the clock was wrong stay on the calendar.
uint32_t DailyChallengeDataController::FindFirstMonth() {
    // The new player's month is the latest possible result, and played months can only move it
    // back. If it is March, a played January gives January, while an untouched January is passed
    // over.
    uint32_t first = ToUnixTimestamp(_settings->FirstMonthOfNewPlayer());
    for (const auto& [key, month] : Data().Months) {
        if (!IsBeforeThisGame(key) && !month->IsUntouched()) first = std::min(first, key);
    }
    return first;
}

void DailyChallengeDataController::PrepareCalendar(const std::vector<DateTime>& months) {
    bool isChanged = false;
    // The |= calls PrepareMonth for every month. A short-circuiting || would stop preparing them
    // after the first change.
    for (const DateTime& month : months) isChanged |= PrepareMonth(month);
    // Walks a copy, because erasing from the map that is being iterated would invalidate the loop.
    for (const auto& [key, month] : MonthRecords(Data().Months)) {
        const bool isShown = std::ranges::count(months, key, GetMonthUnixDate) > 0;
        if (!isShown && month->IsUntouched()) isChanged |= Data().Months.erase(key) > 0;
    }
    if (isChanged) SaveModuleData();
}

float DailyChallengeDataController::GetProgressForDay(const DateTime& day) {
    const DailyChallengeMonthDataModel* month = FindMonth(day);
    return month ? month->ProgressOf(day.Day()) : 0;
}

void DailyChallengeDataController::UpdateProgressForDay(DateTime date, float progress) {
    // The comparison with today, and the calendar's search for the day just solved, both need a
    // date without a time.
    date = date.Date();
    // NaN has to stop here: std::max(NaN, 0) returns NaN, which would then be stored.
    if (date > DailyChallengeTimeManager::Today() || std::isnan(progress)) return;
    // A month before the calendar is still accepted if it has a record. The check must precede
    // GetProgressForMonth, which would create one.
    if (!FindMonth(date) && date < GetMonthDate(FirstMonth())) return;

    DailyChallengeMonthDataModel& month = GetProgressForMonth(date);
    float& stored = month.Days[date.Day() - 1];
    progress = IsComplete(progress) ? 1 : std::max(progress, 0.0f);
    // Changes within Epsilon are dropped without a save or an event, but a step to 1 is taken
    // however small it is.
    if (IsComplete(stored) || (progress < 1 && std::abs(progress - stored) <= Constants::Epsilon)) return;
    stored = progress;

    // The count includes the value just stored, so this check has to follow the assignment. The
    // flag makes CompletedMonth fire once for a month.
    if (!month.IsCompletedMonth && CheckCompletedMonth(date)) {
        month.IsCompletedMonth = true;
        CompletedMonth(date);
    }
    SaveModuleData();
    LevelComplete(date, progress);
    ProgressChanged(month, date);
}

void DailyChallengeDataController::UpdateAwardStateForMonth(const DateTime& date, bool state) {
    // A month without a record is ignored, so an award never creates one.
    if (!FindMonth(date)) return;
    DailyChallengeMonthDataModel& month = GetProgressForMonth(date);
    month.IsAwardReceived = state;
    SaveModuleData();
    UpdateAwardState(month, date);
}

void DailyChallengeDataController::ResetProgressForAllIncompleteDays() {
    bool isAnyReset = false;
    for (const auto& [key, month] : Data().Months) {
        for (float& progress : month->Days) {
            // Only days under way are reset: 0.4 becomes 0, while untouched and complete days
            // stay.
            if (progress <= 0 || IsComplete(progress)) continue;
            progress = 0;
            isAnyReset = true;
        }
    }
    if (!isAnyReset) return;
    SaveModuleData();
    MigrationCompleted();
}

void DailyChallengeDataController::SetModuleData(const DailyChallengeModuleDataModel& data) {
    Data().TakeProgressOf(data);
    SaveModuleData();
    MigrationCompleted();
}

// ---- Counting ----

int DailyChallengeDataController::GetCompletedDaysForMonth(const DateTime& month) {
    const DailyChallengeMonthDataModel* record = FindMonth(month);
    // Counts by subtraction: 31 days with 4 open give 27. A month without a record gives 0.
    return record ? record->Length() - record->OpenDaysUpTo(record->Length()) : 0;
}

bool DailyChallengeDataController::CheckCompletedMonth(const DateTime& month) {
    // Compares with the length of the calendar month, so a record with too few days can't pass as
    // complete.
    return GetCompletedDaysForMonth(month) == DaysInMonthOf(month);
}

OrderedMap<DateTime, int> DailyChallengeDataController::GetAllMonthProgress() {
    OrderedMap<DateTime, int> progress;
    for (const auto& [key, month] : Data().Months) progress[FromUnixTimestamp(key)] = month->CompletedDays();
    return progress;
}

std::vector<DateTime> DailyChallengeDataController::GetCompletedMonthsDates() {
    std::vector<DateTime> dates;
    for (const auto& [key, month] : Data().Months) {
        if (month->IsCompletedMonth) dates.push_back(FromUnixTimestamp(key));
    }
    return dates;
}

int DailyChallengeDataController::GetCompletedCupsCount() {
    // A complete month whose cup has not been received yet is not counted.
    const auto hasCup = [](const auto& entry) { return entry.second->IsAwardReceived; };
    return static_cast<int>(std::ranges::count_if(Data().Months, hasCup));
}

// A month beyond the calendar has a record if it was played while the clock was wrong. Its other days can't be played.
int DailyChallengeDataController::GetAvailableDays() {
    const DateTime today = DailyChallengeTimeManager::Today();
    const uint32_t firstKey = GetMonthUnixDate(FirstMonth()), currentKey = GetMonthUnixDate(today);
    int available = 0;
    for (const auto& [key, month] : Data().Months) {
        // Taking the earlier of the two keys keeps the current month in the count even if the
        // first month lies after it. The current month counts only up to today: on the 10th, with
        // 3 of those days complete, it adds 7.
        if (month->IsCompletedMonth || key < std::min(firstKey, currentKey) || key > currentKey) continue;
        available += month->OpenDaysUpTo(key == currentKey ? today.Day() : month->Length());
    }
    return available;
}

// ---- Content ----

std::optional<DailyChallengeBackendContentModel> DailyChallengeDataController::GetContentByDate(const DateTime& date) {
    const auto* content = CacheManagerData().CachedContent.Find(GetMonthUnixDate(date));
    return content ? std::optional(*content) : std::nullopt;
}

PackFile DailyChallengeDataController::GetFileByDate(const DateTime& date) {
    const auto content = GetContentByDate(date);
    if (!content) return std::nullopt;
    // The entry among the cached files takes precedence over the catalogue's for the same id.
    // Whether the file is on disk is not checked here.
    if (const auto* cached = CacheManagerData().CachedFiles.Find(content->FileId)) return *cached;
    return BackendData().Response.FindFile(content->FileId);
}

PackFile DailyChallengeDataController::GetFileByDateWithRepeatableReplacement(const DateTime& date) {
    const DailyChallengeBackendResponseModel& catalogue = BackendData().Response;
    std::vector<uint32_t> candidates;  // the month's own pack comes first
    if (const auto own = GetContentByDate(date)) candidates.push_back(own->FileId);
    if (catalogue.IsRepeatable) {
        for (const auto& [key, content] : CacheManagerData().CachedContent) {
            // The month's own pack can be listed a second time here, which changes nothing because
            // the first match wins.
            if (FromUnixTimestamp(key).Month() == date.Month()) candidates.push_back(content.FileId);
        }
    }
    // The disk is searched for all candidates before the catalogue. If this March's pack is only
    // in the catalogue but another March's is on disk, the one on disk is used.
    for (uint32_t fileId : candidates) {
        if (PackFile file = FindFileOnDisk(fileId)) return file;
    }
    for (uint32_t fileId : candidates) {
        if (PackFile file = catalogue.FindFile(fileId)) return file;
    }
    return std::nullopt;
}

PackFile DailyChallengeDataController::FindFileOnDisk(uint32_t fileId) {
    const auto* cached = CacheManagerData().CachedFiles.Find(fileId);
    // A cached entry alone is not enough, since the file itself may be gone.
    return cached && DailyChallengeCacheManager::IsFileExists(*cached) ? PackFile(*cached) : std::nullopt;
}

}  // namespace vellicor::daily
