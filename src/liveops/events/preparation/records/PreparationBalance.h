#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "liveops/events/kit/lasting/LastingRecords.h"

// What a preparation's package of levels says: how much progress it needs, and what each step does to the scene. A unit
// of progress is a level, a point or a coin, by the mode.
namespace vellicor::preparation {

using events::LevelsMode;
using ItemIds = std::vector<uint32_t>;

enum class FinishEventMode : uint8_t {
    Default,  // a win ends the event too
    ByTime,
};

struct EventBalance {
    events::LevelsMode LevelsMode = events::LevelsMode::Default;
    preparation::FinishEventMode FinishEventMode = preparation::FinishEventMode::Default;
    uint8_t ParallelAnimations = 0;

    bool IsParallelAnimation() const { return ParallelAnimations == 1; }  // of the gifts of several new steps
    bool IsDataValid(std::string& error) const;

    static void Describe(auto& fields) {
        fields.template Class<EventBalance>(ClassId(10), ContainerId(10));
        fields("levelsMode", &EventBalance::LevelsMode, At(2));
        fields("finishEventMode", &EventBalance::FinishEventMode, At(3));
        fields("parallelAnimations", &EventBalance::ParallelAnimations, At(5));
    }
};

// What a reward does to the scene.
struct ItemChanges {
    ItemIds HideItemIds, ShowItemIds;
    ItemIds FinalHideItemIds;  // the screen hides these last

    bool HasReward() const { return !HideItemIds.empty() || !ShowItemIds.empty() || !FinalHideItemIds.empty(); }
};

struct LevelBalance : ItemChanges {
    std::string LevelId;  // in the package's catalogue; the levels of the main game need none
    uint32_t Difficulty = 0;

    static void Describe(auto& fields) {
        fields.template Class<LevelBalance>(ClassId(12));
        fields("levelId", &LevelBalance::LevelId, At(1));
        fields("difficulty", &LevelBalance::Difficulty, At(2));
        fields("hideItemIds", &LevelBalance::HideItemIds, At(3), Array);
        fields("showItemIds", &LevelBalance::ShowItemIds, At(4), Array);
        fields("finalHideItemIds", &LevelBalance::FinalHideItemIds, At(5), Array);
    }
};

struct StepBalance : ItemChanges {
    uint32_t Points = 0;  // the units that it takes

    static void Describe(auto& fields) {
        fields.template Class<StepBalance>(ClassId(13));
        fields("hideItemIds", &StepBalance::HideItemIds, At(1), Array);
        fields("showItemIds", &StepBalance::ShowItemIds, At(2), Array);
        fields("finalHideItemIds", &StepBalance::FinalHideItemIds, At(3), Array);
        fields("points", &StepBalance::Points, At(4));
    }
};

struct BalancePaymentItem {
    int32_t Mode = 0, Difficulty = 0;
    uint32_t Value = 0;

    static void Describe(auto& fields) {
        fields.template Class<BalancePaymentItem>(ClassId(14));
        fields("Mode", &BalancePaymentItem::Mode, At(1));
        fields("Difficulty", &BalancePaymentItem::Difficulty, At(2));
        fields("Value", &BalancePaymentItem::Value, At(3));
    }
};

struct BalanceMeta {
    uint32_t CurrencyStartValue = 0;

    static void Describe(auto& fields) {
        fields.template Class<BalanceMeta>(ClassId(15));
        fields("currencyStartValue", &BalanceMeta::CurrencyStartValue, At(1));
    }
};

// A reward is earned when the progress passes the last unit of its range.
struct RewardInfo : ItemChanges {
    int Index = 0;
    int EventProgressFrom = 0, EventProgressTo = 0;  // both belong to it

    int Size() const { return EventProgressTo - EventProgressFrom + 1; }
};

struct SegmentBalance {
    ItemIds GivenStartItemIds;
    std::vector<LevelBalance> Levels;  // for the modes Default and AnyLevel; one without items adds to the next reward
    std::vector<StepBalance> Steps;    // for ScorePoints and Currency
    std::vector<BalancePaymentItem> Payments;
    std::optional<BalanceMeta> Meta;

    // Prepare fills these. They are not stored.
    std::vector<RewardInfo> RewardsInfo;
    ItemIds StartItemIds;  // the given ones, and those that a reward hides before any has shown them

    // A segment that is valid for a mode has at least one reward in it.
    bool IsDataValid(const std::vector<LevelsMode>& modes, std::string& error) const;
    bool IsDataValid(const std::set<uint32_t>& knownItemIds, std::string& error) const;  // of items and lighting
    void Prepare(LevelsMode mode);

    int GetLevelIndexById(const std::string& levelId) const;  // or -1
    // Returns the reward that this progress works towards; beyond all of them, the last. Null if there are none.
    const RewardInfo* GetRewardInfo(int64_t eventProgress) const;
    // Returns the rewards that are earned on the way from one progress to another.
    std::vector<RewardInfo> GetRewardsInfo(int64_t from, int64_t to) const;
    int LastProgress() const { return RewardsInfo.empty() ? 0 : std::max(RewardsInfo.back().EventProgressTo, 0); }

    static void Describe(auto& fields) {
        fields.template Class<SegmentBalance>(ClassId(11), ContainerId(11));
        fields("startItemIds", &SegmentBalance::GivenStartItemIds, At(1), Array);
        fields("levels", &SegmentBalance::Levels, At(2), Array);
        fields("steps", &SegmentBalance::Steps, At(3), Array);
        fields("payments", &SegmentBalance::Payments, At(4), Array);
        fields("meta", &SegmentBalance::Meta, At(5));
    }
};

}  // namespace vellicor::preparation
