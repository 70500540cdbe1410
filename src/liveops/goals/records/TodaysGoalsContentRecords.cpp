/*
 * Checks the contents of balance and level packages, and finds an announced level package by its
 * sequence. Each check returns at the first broken rule and leaves that rule's complaint in the
 * error text; records that hold others pass on the complaint of the inner one.
 */
#include "liveops/goals/records/TodaysGoalsContentRecords.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "core/extensions/ParseWhole.h"

namespace vellicor::goals {

namespace {

// Clears the error when the rule holds, so a later check would wipe an earlier complaint. Callers
// must therefore stop at the first false, as the && chains do.
bool Require(bool holds, std::string& error, std::string complaint) {
    error = holds ? "" : std::move(complaint);
    return holds;
}

// A setting that is absent or no number passes.
bool RequireHours(const TodaysGoalsSettingsModel& settings, const std::string& key, int least, const char* rule,
                  std::string& error) {
    // Starting from the least allowed value is what lets an absent setting pass. With a least of
    // 1, "0" and "25" fail and "24" passes.
    int hours = least;
    if (const std::string* text = settings.Content.Find(key)) ParseWhole(*text, hours);
    return Require(hours >= least && hours <= 24, error,
                   fmt::format("{0} has wrong value: {1}. {0} can be {2} and <= 24", key, hours, rule));
}

}  // namespace

std::string TodaysGoalsBackendContent::ToString() const {
    return fmt::format("{{sequence: {}, url:'{}', updated_atUint:{}}}", Sequence, Url, UpdatedAt);
}

// Returns a copy, which stays valid when the list changes. If a sequence occurs twice, the first
// entry wins.
std::optional<TodaysGoalsBackendContent> TodaysGoalsBackendContentModel::Find(int sequence) const {
    const auto package = std::ranges::find(Content, sequence, &TodaysGoalsBackendContent::Sequence);
    return package == Content.end() ? std::nullopt : std::optional(*package);
}

bool TodaysGoalsSegment::IsValid(std::string& error) const {
    return Require(MinActivity >= 0, error, "MinActivity must be >= 0") &&
           Require(Tasks.size() > 0, error, "Tasks is null or empty");
}

bool TodaysGoalsBalance::IsValid(std::string& error) const {
    if (!Require(!Segments.empty(), error, "No segments found")) return false;
    std::set<int> activities;
    // The segment's own rules are checked before its MinActivity is compared with the earlier
    // ones. Segments at 0, 5 and 5 fail at the third.
    for (const TodaysGoalsSegment& segment : Segments) {
        if (!segment.IsValid(error) || !Require(activities.insert(segment.MinActivity).second, error,
                                                fmt::format("Min activity duplicated: {}", segment.MinActivity))) {
            return false;
        }
    }
    // Exactly one segment must be the default: none fails just as two do.
    const auto defaults = std::ranges::count_if(Segments, &TodaysGoalsSegment::IsDefault);
    return Require(defaults == 1, error, fmt::format("Wrong number of default segments: {}", defaults));
}

bool TodaysGoalsTask::IsValid(std::string& error) const {
    // Alt matters only when HasAlt is set; a filled Alt without the flag passes.
    return Require(!Id.empty(), error, "Task: Id is null or empty") &&
           Require(!HasAlt || !Alt.empty(), error, "Task: Alt is null or empty");
}

bool TodaysGoalsTasks::IsValid(std::string& error) const {
    // Stops at the first bad task, so its complaint isn't cleared by a good one after it.
    return Require(!Tasks.empty(), error, "Tasks is null or empty") &&
           std::ranges::all_of(Tasks, [&](const TodaysGoalsTask& task) { return task.IsValid(error); });
}

bool TodaysGoalsSettingsModel::IsValid(std::string& error) const {
    // The allotted time needs its own check for presence, because RequireHours accepts an absent
    // key. The start time may be left out.
    return Require(Content.size() > 0, error, "Content is null or empty") &&
           Require(Content.contains("tdg_allotted_time"), error, "tdg_allotted_time not in content") &&
           RequireHours(*this, "tdg_allotted_time", 1, "> 0", error) &&
           RequireHours(*this, "tdg_start_time", 0, ">= 0", error);
}

bool TodaysGoalsRewardsContentModel::IsValid(std::string& error) const {
    return Require(!Content.empty(), error, "Content is null or empty");
}

bool TodaysGoalsLevelsPackContentModel::IsValid(std::string& error) const {
    return Require(!Content.empty(), error, "Content is null or empty");
}

}  // namespace vellicor::goals
