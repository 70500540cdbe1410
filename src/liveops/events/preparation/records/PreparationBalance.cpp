/*
 * Checks a preparation's balance and turns its levels or steps into rewards with ranges of
 * progress. The checks collect their faults in a list before they report. Prepare then lays the
 * ranges end to end from 0 and works out the items of the start. GetRewardInfo, GetRewardsInfo and
 * LastProgress read only these prepared rewards, so they find nothing before Prepare has run.
 */
#include "liveops/events/preparation/records/PreparationBalance.h"

#include <algorithm>

#include "liveops/events/kit/lasting/FaultList.h"

namespace vellicor::preparation {

namespace {

using events::FaultList;

// FinalHideItemIds do not count here, though HasReward counts them.
bool ChangesScene(const ItemChanges& changes) {
    return !changes.HideItemIds.empty() || !changes.ShowItemIds.empty();
}

void CheckLevelsOfScene(const std::vector<LevelBalance>& levels, bool needsIds, FaultList& faults) {
    faults.AddIf(levels.empty(), "levels_null");
    for (size_t i = 0; i < levels.size(); ++i) {
        FaultList own;
        own.AddIf(needsIds && levels[i].LevelId.empty(), "level_id_null");
        // Other levels may lack items, since their progress goes to the next reward. After the
        // last level there is no next one, and its unit would belong to no reward.
        own.AddIf(i + 1 == levels.size() && !ChangesScene(levels[i]), "last_level_no_items");
        faults.AddOfEntry("levels", i, own);
        if (needsIds) faults.AddRepeatedIds(levels, i);
    }
}

void CheckStepsOfScene(const std::vector<StepBalance>& steps, FaultList& faults) {
    for (size_t i = 0; i < steps.size(); ++i) {
        FaultList own;
        own.AddIf(!ChangesScene(steps[i]), "step_no_items");
        // A step of zero points would get an empty range: after a reward that ends at 4 it would
        // run from 5 to 4.
        own.AddIf(steps[i].Points == 0, "step_points_zero");
        faults.AddOfEntry("steps", i, own);
        faults.AddIf(events::IsRestTooBig(steps, i, &StepBalance::Points), "steps_points_sum_too_big");
    }
}

FaultList UnknownItemsOf(const ItemChanges& changes, const std::set<uint32_t>& known) {
    FaultList faults;
    const auto check = [&](const char* name, const ItemIds& ids) {
        // The fault names the list and the place in it, such as show_item_2_id_invalid for the
        // third shown id.
        for (size_t i = 0; i < ids.size(); ++i) faults.AddIf(!known.contains(ids[i]), "{}_item_{}_id_invalid", name, i);
    };
    check("hide", changes.HideItemIds);
    check("show", changes.ShowItemIds);
    check("final_hide", changes.FinalHideItemIds);
    return faults;
}

// Adds a reward that ends before this progress. The end leaves room for the one unit that wins the event.
void AddReward(std::vector<RewardInfo>& rewards, const ItemChanges& changes, int64_t end) {
    // Steps of 5 and 3 points come with the ends 5 and 8, and get the ranges 0 to 4 and 5 to 7.
    // The end is cut in 64 bits before the cast, so the range's last unit stays below INT32_MAX
    // and adding one to it cannot overflow.
    const int from = rewards.empty() ? 0 : rewards.back().EventProgressTo + 1;
    const auto to = static_cast<int>(std::min<int64_t>(end, INT32_MAX) - 1);
    rewards.push_back({changes, static_cast<int>(rewards.size()), from, to});
}

ItemIds StartItemsOf(ItemIds items, const std::vector<RewardInfo>& rewards) {
    std::set<uint32_t> shown(items.begin(), items.end());
    for (const RewardInfo& reward : rewards) {
        for (const ItemIds* hidden : {&reward.HideItemIds, &reward.FinalHideItemIds}) {
            std::ranges::copy_if(*hidden, std::back_inserter(items), [&](uint32_t id) { return !shown.contains(id); });
        }
        // A reward's own shown items are added after its hidden ones are checked, because an item
        // it hides must have been there before. With 1 given, a reward that hides 2 and shows 3,
        // and another that hides 3, the start items are 1 and 2.
        shown.insert(reward.ShowItemIds.begin(), reward.ShowItemIds.end());
    }
    return items;
}

}  // namespace

bool EventBalance::IsDataValid(std::string& error) const {
    FaultList faults;
    faults.AddIf(!events::IsKnown(LevelsMode), "wrong_levels_mode");
    // The value comes from stored data and can lie beyond the last enumerator.
    faults.AddIf(FinishEventMode > FinishEventMode::ByTime, "wrong_finish_event_mode");
    faults.AddIf(ParallelAnimations > 1, "wrong_parallelAnimations");
    return faults.IsClean(error);
}

bool SegmentBalance::IsDataValid(const std::vector<LevelsMode>& modes, std::string& error) const {
    const auto needs = [&](LevelsMode mode) { return std::ranges::count(modes, mode) > 0; };
    FaultList faults;
    faults.AddIf(Levels.empty() && Steps.empty(), "levels_and_steps_null");
    if (needs(LevelsMode::Default) || needs(LevelsMode::AnyLevel)) {
        // Only the mode Default looks for ids in the levels; AnyLevel does without them.
        CheckLevelsOfScene(Levels, needs(LevelsMode::Default), faults);
    }
    faults.AddIf((needs(LevelsMode::ScorePoints) || needs(LevelsMode::Currency)) && Steps.empty(), "steps_null");
    if (needs(LevelsMode::ScorePoints)) CheckStepsOfScene(Steps, faults);
    return faults.IsClean(error);
}

bool SegmentBalance::IsDataValid(const std::set<uint32_t>& knownItemIds, std::string& error) const {
    FaultList faults;
    for (size_t i = 0; i < Levels.size(); ++i) faults.AddOfEntry("levels", i, UnknownItemsOf(Levels[i], knownItemIds));
    for (size_t i = 0; i < Steps.size(); ++i) faults.AddOfEntry("steps", i, UnknownItemsOf(Steps[i], knownItemIds));
    return faults.IsClean(error);
}

void SegmentBalance::Prepare(LevelsMode mode) {
    // Clearing first lets Prepare run again, for another mode too. The given start items stay
    // apart from the computed ones for the same reason. Pointers from GetRewardInfo do not survive
    // this.
    RewardsInfo.clear();
    int64_t end = 0;
    if (mode == LevelsMode::ScorePoints || mode == LevelsMode::Currency) {
        for (const StepBalance& step : Steps) AddReward(RewardsInfo, step, end += step.Points);
    } else {
        for (const LevelBalance& level : Levels) {
            // A level without a reward counts as well. If only the first and third of three levels
            // have items, the ranges are 0 to 0 and 1 to 2.
            ++end;
            if (level.HasReward()) AddReward(RewardsInfo, level, end);
        }
    }
    StartItemIds = StartItemsOf(GivenStartItemIds, RewardsInfo);
}

int SegmentBalance::GetLevelIndexById(const std::string& levelId) const {
    const auto found = std::ranges::find(Levels, levelId, &LevelBalance::LevelId);
    // An empty id gives -1 even where levels have empty ids. Of equal ids the first wins.
    return levelId.empty() || found == Levels.end() ? -1 : static_cast<int>(found - Levels.begin());
}

const RewardInfo* SegmentBalance::GetRewardInfo(int64_t eventProgress) const {
    for (const RewardInfo& reward : RewardsInfo) {
        // The rewards are in ascending order, so the first that fits is the right one. With ranges
        // 0 to 4 and 5 to 7, a progress of 5 gives the second, and so does 20.
        if (reward.EventProgressTo >= eventProgress || &reward == &RewardsInfo.back()) return &reward;
    }
    return nullptr;
}

std::vector<RewardInfo> SegmentBalance::GetRewardsInfo(int64_t from, int64_t to) const {
    std::vector<RewardInfo> earned;
    std::ranges::copy_if(RewardsInfo, std::back_inserter(earned), [&](const RewardInfo& reward) {
        // A reward counts when its last unit lies in the range from `from` up to, but not
        // including, `to`. With rewards ending at 4 and 7, going from 3 to 5 earns the first and
        // from 5 to 8 the second, so calls that follow on from each other do not repeat a reward.
        return reward.EventProgressTo >= from && reward.EventProgressTo < to;
    });
    return earned;
}

}  // namespace vellicor::preparation
