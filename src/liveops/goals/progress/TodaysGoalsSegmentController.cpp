/*
 * Picks the player's segment from recent activity and the day's goals from the balance's sequence;
 * the segment supplies the targets. Nothing is picked until LoadData() has read a balance, and
 * from then on a change of date runs DateChanged(). The segment's index and date live in the data
 * controller's record. The goals and the count of segment changes live in the segment record,
 * whose goals TodaysGoalsDataController may also replace when the day changes.
 */
#include "liveops/goals/progress/TodaysGoalsSegmentController.h"

#include <cmath>

#include "core/time/WrongClock.h"
#include "engine/Random.h"
#include "liveops/goals/Constants.h"
#include "liveops/goals/TodaysGoalsTimeController.h"
#include "liveops/goals/content/TodaysGoalsResourcesManager.h"
#include "liveops/goals/progress/TodaysGoalsDataController.h"
#include "liveops/goals/records/TodaysGoalsFiles.h"

namespace vellicor::goals {

namespace {

constexpr int64_t SecondsPerWeek = 7 * TodaysGoalsTimeController::SecondsPerDay;

void MigrateSegmentData(TodaysGoalsSegmentDataModel& record, IDataProvider& preferences) {
    record.RecalculationSegmentCount = preferences.GetValue<int>("TodaysGoalsSegmentController.RecalculationCount");
    record.SavedSegment = preferences.GetValue<TodaysGoalsActualTasks>("TodaysGoalsSegmentController.Data");
}

}  // namespace

TodaysGoalsSegmentController::TodaysGoalsSegmentController(const TodaysGoalsInitializationData& host,
                                                           Ref<TodaysGoalsTimeController> timeController,
                                                           Ref<TodaysGoalsDataController> dataController,
                                                           Ref<TodaysGoalsResourcesManager> resourcesManager)
    : _checker(host.Checker),
      _timeController(std::move(timeController)),
      _dataController(std::move(dataController)),
      _resourcesManager(std::move(resourcesManager)),
      _dataProvider(TodaysGoalsSegmentDataWrapper::GetOrCreate(host)) {
    _dataProvider->MigrateOnce(MigrateSegmentData, host.MigrationDataProvider.Get());
}

void TodaysGoalsSegmentController::Initialize() {
    // Subscribed first: a successful LoadData() removes the subscription, and a failed one needs
    // it to hear of the package that is fetched again.
    _resourcesManager->BalanceLoaded.Add(this, &TodaysGoalsSegmentController::LoadData);
    if (_resourcesManager->IsBalancePackageExist()) LoadData();
}

// A run keeps the first balance that it can read.
void TodaysGoalsSegmentController::LoadData() {
    auto content = TodaysGoalsBalanceContent::Load(*_resourcesManager);
    if (!content) return _resourcesManager->DiscardBalancePackage();
    _content = std::move(*content);
    _resourcesManager->BalanceLoaded.Remove(this, &TodaysGoalsSegmentController::LoadData);
    _timeController->DateChanged.Add(this, &TodaysGoalsSegmentController::DateChanged);
    // Set before DateChanged(), which returns at once without it. OnInitialized comes last, so
    // listeners find the segment and the goals already chosen.
    _isInitialized = true;
    DateChanged();
    OnInitialized();
}

void TodaysGoalsSegmentController::DateChanged() {
    if (!_isInitialized) return;
    // The segment goes first. Once playable goals are saved for today, HasGoalsOfToday() keeps the
    // segment as it is, so the other order would stop it from moving.
    SelectActualSegment();
    SelectActualGoals();
}

void TodaysGoalsSegmentController::SyncActualTasks(const TodaysGoalsActualTasks& tasksForSync) {
    // Goals that are not today's, or that have no target here, are replaced by DateChanged().
    // Before a balance is read they are just saved, and LoadData() has them checked later.
    SaveActualTasks(tasksForSync);
    DateChanged();
}

const TodaysGoalsActualTasks& TodaysGoalsSegmentController::ActualGoals() const {
    return _dataProvider->Data()->SavedSegment;
}

int TodaysGoalsSegmentController::ActualSegmentIndex() const {
    // The stored index may not fit this balance: 4 with three segments gives -1, and
    // SelectActualSegment() then starts again from the default.
    const int index = _isInitialized ? _dataController->Data().ActualSegmentIndex : -1;
    return index >= 0 && index < std::ssize(_content.Segments) ? index : -1;
}

const TodaysGoalsSegment* TodaysGoalsSegmentController::ActualSegment() const {
    const int index = ActualSegmentIndex();
    return index < 0 ? nullptr : &_content.Segments[index];
}

std::optional<int> TodaysGoalsSegmentController::TargetOf(const std::string& goalId, int segmentIndex) const {
    if (segmentIndex < 0 || segmentIndex >= std::ssize(_content.Segments)) return std::nullopt;
    const int* target = _content.Segments[segmentIndex].Tasks.Find(goalId);
    return target ? std::optional(*target) : std::nullopt;
}

int TodaysGoalsSegmentController::RecalculationCountKey() const {
    return _dataProvider->Data()->RecalculationSegmentCount;
}

// ---- The segment ----

// A player rises to the fitting segment at once, but falls only one segment at a time. Today's goals keep theirs, or
// those that are reached would open again with higher targets.
void TodaysGoalsSegmentController::SelectActualSegment() {
    const int actual = ActualSegmentIndex();
    if (actual < 0) {
        const auto byDefault = std::ranges::find_if(_content.Segments, &TodaysGoalsSegment::IsDefault);
        if (byDefault != _content.Segments.end())
            ChangeSegment(static_cast<int>(byDefault - _content.Segments.begin()));
        return;
    }
    const TodaysGoalsData& data = _dataController->Data();
    const int64_t today = _timeController->TodayBinary();
    if (data.CalculateSegmentDate == today || HasGoalsOfToday() || IsClockBehind(today)) return;
    const int fitting = today - data.ModuleInstallDate <= SecondsPerWeek ? GetSegmentForFirstWeek() : GetSegment();
    // From segment 4 with 1 fitting, max(1, 3) gives 3; from 1 with 4 fitting, max(4, 0) gives 4.
    if (fitting != actual) ChangeSegment(std::max(fitting, actual - 1));
}

void TodaysGoalsSegmentController::ChangeSegment(int index) {
    // Read before it is overwritten. With -1 this is a first choice, which isn't counted as a
    // recalculation. Analytics counts segments from 1, so index 0 is sent as "1".
    const int old = ActualSegmentIndex();
    _dataController->Data().ActualSegmentIndex = index;
    // The date moves only with a change, so GetSegment() counts its week from the last one.
    _dataController->Data().CalculateSegmentDate = _timeController->TodayBinary();
    _dataController->SaveData();
    if (old >= 0) {
        ++_dataProvider->Data()->RecalculationSegmentCount;
        _dataProvider->Write();
    }
    TodaysGoalsAnalytics::SendSegmentGet(std::to_string(index + 1), old < 0 ? "" : std::to_string(old + 1),
                                         RecalculationCountKey());
}

// Today's levels count, but today is not one of the days by which they are divided.
int TodaysGoalsSegmentController::GetSegmentForFirstWeek() const {
    int levels = 0, days = 0;
    for (const auto& [day, activity] : _dataController->Data().ActivityDictionary) {
        levels += activity;
        ++days;
    }
    // Twelve levels on today and two earlier days give 12 / 2 = 6. With today alone, the 0 is
    // raised to 1 by SegmentForActivity().
    return SegmentForActivity(levels, days - 1);
}

// After the first week a segment is kept for a week at least.
int TodaysGoalsSegmentController::GetSegment() const {
    const TodaysGoalsData& data = _dataController->Data();
    const int64_t today = _timeController->TodayBinary();
    if (today - data.CalculateSegmentDate < SecondsPerWeek) return ActualSegmentIndex();
    int levels = 0, days = 0;
    for (const auto& [day, activity] : data.ActivityDictionary) {
        // The window is the seven days before today, the earliest included. A day on record with
        // no levels still counts and lowers the average.
        if (day < today - SecondsPerWeek || day >= today) continue;
        levels += activity;
        ++days;
    }
    return SegmentForActivity(levels, days);
}

int TodaysGoalsSegmentController::SegmentForActivity(int levels, int days) const {
    // Seven levels in two days are 3.5, rounded up to 4. With MinActivity 0, 3 and 6 the search
    // from the top then stops at index 1. It expects MinActivity to rise with the index, and takes
    // the first segment when none fits.
    const double totalActivity = std::ceil(static_cast<double>(levels) / std::max(days, 1));
    int index = static_cast<int>(_content.Segments.size()) - 1;
    while (index > 0 && _content.Segments[index].MinActivity > totalActivity) --index;
    return index;
}

// ---- The goals ----

void TodaysGoalsSegmentController::SelectActualGoals() {
    // An empty result is saved with today's date, too, but isn't playable, so the next
    // DateChanged() tries again.
    if (!HasGoalsOfToday()) SaveActualTasks({_timeController->TodayBinary(), TasksOfToday()});
}

bool TodaysGoalsSegmentController::HasGoalsOfToday() const {
    return ActualGoals().Date == _timeController->TodayBinary() && ArePlayable(ActualGoals().Tasks);
}

bool TodaysGoalsSegmentController::ArePlayable(const std::vector<TodaysGoalsTask>& tasks) const {
    return tasks.size() == Constants::GoalsPerDay &&
           std::ranges::all_of(tasks, [this](const TodaysGoalsTask& task) { return TargetOf(task.Id).has_value(); });
}

std::vector<TodaysGoalsTask> TodaysGoalsSegmentController::TasksOfToday() {
    // With n goals a day, day 1 takes entries 0 to n - 1 and day 2 takes n to 2n - 1. A sequence
    // that is too short gives fewer tasks, which ArePlayable() turns down.
    const size_t end = _timeController->Today().Day() * Constants::GoalsPerDay;
    std::vector<TodaysGoalsTask> tasks;
    for (size_t index = end - Constants::GoalsPerDay; index < std::min(end, _content.Sequence.size()); ++index) {
        const TodaysGoalsTask& task = _content.Sequence[index];
        // The main goal stays when none of its alternatives is available.
        tasks.push_back(task.HasAlt && !IsGoalAvailable(task.Id) ? SelectAltTaskFor(task).value_or(task) : task);
    }
    if (ArePlayable(tasks)) return tasks;

    // A goal without a target would count as reached, and a day without goals as won.
    if (std::exchange(_reportedDay, _timeController->TodayBinary()) != _timeController->TodayBinary()) {
        using enum TodaysGoalsAnalytics::ContentType;
        // Too few tasks means that the sequence is short; a full set fails only for want of a
        // target, with or without a segment.
        if (tasks.size() < Constants::GoalsPerDay) {
            TodaysGoalsAnalytics::SendExceptionPackageNoData(sequence, "The sequence ends before today");
        } else {
            TodaysGoalsAnalytics::SendExceptionPackageNoData(
                balance, ActualSegment() ? "A goal of today has no target" : "No segment is the default");
        }
    }
    return {};
}

bool TodaysGoalsSegmentController::IsGoalAvailable(const std::string& id) const {
    const std::optional<int> target = TargetOf(id);
    return target && _checker->IsGoalAvailable(id, *target);
}

std::optional<TodaysGoalsTask> TodaysGoalsSegmentController::SelectAltTaskFor(const TodaysGoalsTask& mainTask) const {
    // A copy to draw from at random. Each refused candidate is removed, so the search ends after
    // at most as many tries as there are alternatives.
    std::vector<std::string> candidates = mainTask.Alt;
    while (!candidates.empty()) {
        const auto candidate = candidates.begin() + App().GetRandom().Range(0, static_cast<int>(candidates.size()));
        if (IsGoalAvailable(*candidate)) return TodaysGoalsTask{.Id = *candidate, .IsAlt = true};
        candidates.erase(candidate);
    }
    return std::nullopt;
}

void TodaysGoalsSegmentController::SaveActualTasks(TodaysGoalsActualTasks tasks) {
    _dataProvider->Data()->SavedSegment = std::move(tasks);
    _dataProvider->Write();
}

}  // namespace vellicor::goals
