#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "liveops/events/core/records/EventRecords.h"
#include "liveops/events/kit/EventMeta.h"

// The records of a type whose events are stages of levels. Two types store these fields under class ids of their own,
// so each derives its records from them; postcard/PostcardRecords.h is the example.
namespace vellicor::events {

// Gives shared fields the class id of one type: struct Level : RecordWithId<Level, StageBalanceLevel, 6> {};
template <class Record, class Fields, int Id>
struct RecordWithId : Fields {
    static void Describe(auto& fields) {
        fields.template Class<Record>(ClassId(Id));
        Fields::DescribeFields(fields);
    }
};

// In this levels mode keys buy the levels. In any other the player plays them.
inline constexpr uint32_t ThroughProgressMode = 1;

// ---- The balance. A "Level" in it is a number of completed levels, counted over all stages. ----

struct StageBalanceMeta {
    bool IsUniversal = false, IsPreview = false;
    uint32_t LevelsMode = 0;
    uint32_t KeysPerRewarded = 0, InitialKeysValue = 0;

    static void DescribeFields(auto& fields) {
        fields("IsUniversal", &StageBalanceMeta::IsUniversal, At(1));
        fields("IsPreview", &StageBalanceMeta::IsPreview, At(2));
        fields("LevelsMode", &StageBalanceMeta::LevelsMode, At(3));
        fields("KeysPerRewarded", &StageBalanceMeta::KeysPerRewarded, At(4));
        fields("InitialKeysValue", &StageBalanceMeta::InitialKeysValue, At(5));
    }
};

struct StageBalanceAward {
    uint32_t AwardValue = 0;  // selects the configured award with this Value
    uint32_t Level = 0;

    static void DescribeFields(auto& fields) {
        fields("AwardValue", &StageBalanceAward::AwardValue, At(1));
        fields("Level", &StageBalanceAward::Level, At(2));
    }
};

struct StageBalanceReward {
    uint8_t RewardType = 0;  // an EventsRewardType
    uint32_t Level = 0, Amount = 0;

    EventsReward ToReward() const { return {static_cast<EventsRewardType>(RewardType), Amount}; }

    static void DescribeFields(auto& fields) {
        fields("RewardType", &StageBalanceReward::RewardType, At(1));
        fields("Level", &StageBalanceReward::Level, At(2));
        fields("Amount", &StageBalanceReward::Amount, At(3));
    }
};

struct StageBalanceLevel {
    std::string LevelId;
    uint32_t Difficulty = 0;
    uint32_t Meta = 0;          // for the game's preview of the level
    uint32_t BackgroundId = 0;  // of its cell
    uint32_t Unlock = 0;        // its price in keys

    static void DescribeFields(auto& fields) {
        fields("LevelId", &StageBalanceLevel::LevelId, At(1));
        fields("Difficulty", &StageBalanceLevel::Difficulty, At(2));
        fields("Meta", &StageBalanceLevel::Meta, At(3));
        fields("BackgroundId", &StageBalanceLevel::BackgroundId, At(4));
        fields("Unlock", &StageBalanceLevel::Unlock, At(5));
    }
};

template <class LevelRecord>
struct StageBalanceStageOf {
    std::vector<LevelRecord> Levels;

    static void DescribeFields(auto& fields) { fields("Levels", &StageBalanceStageOf::Levels, At(1), Array); }
};
using StageBalanceStage = StageBalanceStageOf<StageBalanceLevel>;

struct StageBalanceAvatar {
    uint32_t AvatarValue = 0;  // selects the configured avatar with this Value
    uint32_t Level = 0;

    static void DescribeFields(auto& fields) {
        fields("AvatarValue", &StageBalanceAvatar::AvatarValue, At(1));
        fields("Level", &StageBalanceAvatar::Level, At(2));
    }
};

enum class StageLevelResult : uint8_t { Win, Lose, Tie, None };

// The keys that a level of the main game is worth.
struct StagePayment {
    int32_t Mode = 0, Difficulty = 0;
    uint32_t Value = 0;
    StageLevelResult GameResult = StageLevelResult::Win;  // a type that pays for other results describes it itself

    static void DescribeFields(auto& fields) {
        fields("Mode", &StagePayment::Mode, At(1));
        fields("Difficulty", &StagePayment::Difficulty, At(2));
        fields("Value", &StagePayment::Value, At(3));
    }
};

// What an event is made of, whichever type's record it was read from.
struct StageBalance {
    StageBalanceMeta Meta;
    std::vector<StageBalanceAward> Awards;
    std::vector<StageBalanceReward> Rewards;
    std::vector<StageBalanceStage> Stages;
    std::vector<StageBalanceAvatar> Avatars;
    std::vector<StagePayment> Payments;
};

template <class MetaRecord, class Award, class Reward, class Stage, class Avatar, class Payment>
struct StageBalanceOf {
    MetaRecord Meta;
    std::vector<Award> Awards;
    std::vector<Reward> Rewards;
    std::vector<Stage> Stages;
    std::vector<Avatar> Avatars;
    std::vector<Payment> Payments;

    StageBalance ToBalance() const {
        StageBalance balance{Meta};
        balance.Awards.assign(Awards.begin(), Awards.end());
        balance.Rewards.assign(Rewards.begin(), Rewards.end());
        for (const Stage& stage : Stages) balance.Stages.push_back({{stage.Levels.begin(), stage.Levels.end()}});
        balance.Avatars.assign(Avatars.begin(), Avatars.end());
        balance.Payments.assign(Payments.begin(), Payments.end());
        return balance;
    }

protected:
    static void DescribeFields(auto& fields) {
        fields("Meta", &StageBalanceOf::Meta, At(1));
        fields("Awards", &StageBalanceOf::Awards, At(2), Array);
        fields("Rewards", &StageBalanceOf::Rewards, At(3), Array);
        fields("Stages", &StageBalanceOf::Stages, At(4), Array);
        fields("Avatars", &StageBalanceOf::Avatars, At(5), Array);
        fields("Payments", &StageBalanceOf::Payments, At(6), Array);
    }
};

// ---- The player's progress in one event ----

enum class StageLevelState : uint8_t { Locked, Unlocked, Played, Complete };

struct StageLevelProgress {
    uint32_t StageIndex = 0, LocalLevelIndex = 0;
    std::string LevelId;
    float LevelProgress = 0;  // from 0 to 1
    uint32_t Difficulty = 0;
    StageLevelState State = StageLevelState::Locked;
    uint32_t GlobalLevelIndex = 0;
    uint32_t BackgroundId = 0, UnlockPrice = 0;

    bool IsComplete() const { return State == StageLevelState::Complete; }
    uint32_t Price() const { return std::max(UnlockPrice, 1u); }  // no level is free

    static void DescribeFields(auto& fields) {
        using Self = StageLevelProgress;
        fields("StageIndex", &Self::StageIndex, At(1));
        fields("LocalLevelIndex", &Self::LocalLevelIndex, At(2));
        fields("LevelId", &Self::LevelId, At(3));
        fields("LevelProgress", &Self::LevelProgress, At(4));
        fields("Difficulty", &Self::Difficulty, At(5));
        fields("StateValue", &Self::State, At(6));
        fields("GlobalLevelIndex", &Self::GlobalLevelIndex, At(7));
        fields("BackgroundId", &Self::BackgroundId, At(8));
        fields("UnlockPrice", &Self::UnlockPrice, At(9));
    }
};
// The screens share the entries with the record, and so see every change.
using StageLevel = std::shared_ptr<StageLevelProgress>;
using StageLevels = std::vector<StageLevel>;

struct StageProgressData {
    bool IsCompleted = false;
    uint32_t LevelsTotalCached = 0;  // of the balance to which the entries were last fitted; 0 if they never were
    uint32_t CurrentStageCompletedCounter = 0;
    uint32_t CurrentStageIndex = 0;
    uint32_t CompletedLevelGlobalCounter = 0;
    bool HasUnwatchedStep = false;  // the player has not yet seen what the last level brought
    uint32_t Currency = 0, CurrencyEarnedTotal = 0;
    uint32_t CurrencySpent = 0, CurrencySpentTotal = 0;  // are stored, but nothing changes them

    virtual ~StageProgressData() = default;

    // The entries of the levels that were listed or played so far.
    virtual StageLevels Levels() const = 0;
    virtual StageLevel AddLevel(const StageLevelProgress& level) = 0;
    virtual void RemoveLevels(const std::function<bool(const StageLevelProgress&)>& isToGo) = 0;
};

template <class LevelRecord>
struct StageProgressDataOf : StageProgressData {
    std::vector<std::shared_ptr<LevelRecord>> LevelsProgress;

    StageLevels Levels() const final { return {LevelsProgress.begin(), LevelsProgress.end()}; }
    StageLevel AddLevel(const StageLevelProgress& level) final {
        const StageLevel added = LevelsProgress.emplace_back(std::make_shared<LevelRecord>());
        *added = level;
        return added;
    }
    void RemoveLevels(const std::function<bool(const StageLevelProgress&)>& isToGo) final {
        std::erase_if(LevelsProgress, [&](const auto& level) { return isToGo(*level); });
    }

protected:
    using Self = StageProgressDataOf;

    static void DescribeLevels(auto& fields) {  // the fields 1 to 7
        fields("IsCompleted", &Self::IsCompleted, At(1));
        fields("LevelsTotalCached", &Self::LevelsTotalCached, At(2));
        fields("CurrentStageCompletedCounter", &Self::CurrentStageCompletedCounter, At(3));
        fields("CurrentStageIndex", &Self::CurrentStageIndex, At(4));
        fields("CompletedLevelGlobalCounter", &Self::CompletedLevelGlobalCounter, At(5));
        fields("HasUnwatchedStep", &Self::HasUnwatchedStep, At(6));
        fields("LevelsProgress", &Self::LevelsProgress, At(7));
    }
    static void DescribeKeys(auto& fields, int first) {
        fields("Currency", &Self::Currency, At(first));
        fields("CurrencyEarnedTotal", &Self::CurrencyEarnedTotal, At(first + 1));
        fields("CurrencySpent", &Self::CurrencySpent, At(first + 2));
        fields("CurrencySpentTotal", &Self::CurrencySpentTotal, At(first + 3));
    }
};

// The fields that the root of an event's own file has in both types, under different indices.
struct StageEventData {
    uint32_t Onboarding = 0;
    uint32_t LevelsMode = 0;  // of the first balance; later ones don't change it
};

// ---- The record of an event in the ledger ----

template <class PackagesRecord, const FlagBits& TypeBits>
struct StageEventMetaOf : EventMetaOf<PackagesRecord, TypeBits> {
    std::vector<MasterConfigEventAvatar> Avatars;

    // A record without an analytics id is new, or came from another device or an older version of the game.
    void Adopt(const MasterConfigEvent& config) final {
        if (!this->AnalyticsId.empty()) return;
        this->AnalyticsId = config.Meta->AnalyticsId;
        Avatars = config.Avatars;
        if (this->PackagesData.Current.empty()) this->PackagesData.Current = config.Packages;
    }

    static void DescribeFields(auto& fields) {
        StageEventMetaOf::DescribePackages(fields);
        fields("Avatars", &StageEventMetaOf::Avatars, At(11), Array);
        EventMetaFields::DescribeFields(fields);
    }
};

}  // namespace vellicor::events
