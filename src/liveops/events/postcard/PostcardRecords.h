#pragma once

#include "liveops/events/kit/stages/StageRecords.h"

// Everything that the postcard event reads from its levels package, stores, and puts into the cloud.
namespace vellicor::postcard {

using events::RecordWithId;

// ---- The balance ----

struct PostcardEventBalanceMeta : RecordWithId<PostcardEventBalanceMeta, events::StageBalanceMeta, 2> {};
struct PostcardEventBalanceAward : RecordWithId<PostcardEventBalanceAward, events::StageBalanceAward, 3> {};
struct PostcardEventBalanceReward : RecordWithId<PostcardEventBalanceReward, events::StageBalanceReward, 4> {};
struct PostcardEventBalanceLevel : RecordWithId<PostcardEventBalanceLevel, events::StageBalanceLevel, 6> {};
struct PostcardEventBalanceStage
    : RecordWithId<PostcardEventBalanceStage, events::StageBalanceStageOf<PostcardEventBalanceLevel>, 5> {};
struct PostcardEventBalanceAvatar : RecordWithId<PostcardEventBalanceAvatar, events::StageBalanceAvatar, 7> {};
struct PostcardPaymentItem : RecordWithId<PostcardPaymentItem, events::StagePayment, 9> {};

struct PostcardEventBalanceData
    : events::StageBalanceOf<PostcardEventBalanceMeta, PostcardEventBalanceAward, PostcardEventBalanceReward,
                             PostcardEventBalanceStage, PostcardEventBalanceAvatar, PostcardPaymentItem> {
    static void Describe(auto& fields) {
        fields.template Class<PostcardEventBalanceData>(ClassId(1), ContainerId(1));
        DescribeFields(fields);
    }
};

// ---- The ledger ----

inline constexpr events::FlagBits PostcardFlagBits{
    .Terminated = 3, .BalanceApplied = 7, .LastChanceUsed = 4, .PromoPopupShown = 23, .Gradual = 24, .Sync = 5};
inline constexpr events::OwnFlag AvatarPromotionShown{22};

namespace PostcardCommonFlags {
inline constexpr uint64_t TutorialShown = 1, PromoPopupShown = 2;
}

struct PostcardEventPackagesData : events::EventPackagesData {
    static void Describe(auto& fields) {
        fields.template Class<PostcardEventPackagesData>(ClassId(13));
        DescribeLists(fields);
    }
};

struct PostcardEventMetaData
    : RecordWithId<PostcardEventMetaData, events::StageEventMetaOf<PostcardEventPackagesData, PostcardFlagBits>, 12> {};

struct PostcardCommonData : events::CommonDataOf<PostcardEventMetaData> {
    bool MigrationComplete = false;

    static void Describe(auto& fields) {
        fields.template Class<PostcardCommonData>(ClassId(10), ContainerId(2));
        DescribeFields(fields);
        fields("MigrationComplete", &PostcardCommonData::MigrationComplete, At(5));
    }
};

struct PostcardFinishData : events::FinishDataOf<PostcardEventMetaData> {
    static void Describe(auto& fields) {
        fields.template Class<PostcardFinishData>(ClassId(11), ContainerId(3));
        DescribeFields(fields);
    }
};

// ---- The player's progress in one event ----

struct PostcardLevelProgressData : RecordWithId<PostcardLevelProgressData, events::StageLevelProgress, 22> {};

struct PostcardEventProgressData : events::StageProgressDataOf<PostcardLevelProgressData> {
    static void Describe(auto& fields) {
        fields.template Class<PostcardEventProgressData>(ClassId(21));
        DescribeLevels(fields);
        DescribeKeys(fields, 8);
    }
};

struct PostcardEventData : events::StageEventData {
    PostcardEventProgressData ProgressData;
    uint32_t StagesCount = 0;  // of the last balance; a running event accepts no other number
    events::ShownValues GradualLaunchShownValues;

    static void Describe(auto& fields) {
        using Self = PostcardEventData;
        fields.template Class<Self>(ClassId(20), ContainerId(4));
        fields("Onboarding", &Self::Onboarding, At(1));
        fields("ProgressData", &Self::ProgressData, At(2));
        fields("StagesCount", &Self::StagesCount, At(3));
        fields("GradualLaunchShownValues", &Self::GradualLaunchShownValues, At(4));
        fields("LevelsMode", &Self::LevelsMode, At(5));
    }
};

// ---- The cloud's copy ----

struct PostcardEventMetaBase : RecordWithId<PostcardEventMetaBase, events::EventMetaFields, 14> {};

struct PostcardCurrentEventSyncData {
    uint32_t EventId = 0;
    uint8_t Segment = 0;
    uint32_t StartDate = 0, Duration = 0;
    events::GeneralState GeneralState = events::GeneralState::Idle;
    uint64_t Flags = 0;
    events::FinishReason FinishReason = events::FinishReason::None;
    uint32_t Onboarding = 0;
    bool IsCompleted = false;
    std::vector<PostcardLevelProgressData> LevelsProgress;  // only those that were played or completed
    uint32_t CurrentStageIndex = 0;
    bool HasUnwatchedStep = false;
    uint32_t Currency = 0, LevelsMode = 0;

    bool HasFlag(events::EventFlag flag) const { return (Flags & PostcardFlagBits.Mask(flag)) != 0; }

    static void Describe(auto& fields) {
        using Self = PostcardCurrentEventSyncData;
        fields.template Class<Self>(ClassId(31));
        fields("EventId", &Self::EventId, At(1));
        fields("Segment", &Self::Segment, At(2));
        fields("StartDate", &Self::StartDate, At(3));
        fields("Duration", &Self::Duration, At(4));
        fields("GeneralState", &Self::GeneralState, At(5));
        fields("Flags", &Self::Flags, At(6));
        fields("FinishReason", &Self::FinishReason, At(7));
        fields("Onboarding", &Self::Onboarding, At(8));
        fields("IsCompleted", &Self::IsCompleted, At(9));
        fields("LevelsProgress", &Self::LevelsProgress, At(10));
        fields("CurrentStageIndex", &Self::CurrentStageIndex, At(11));
        fields("HasUnwatchedStep", &Self::HasUnwatchedStep, At(12));
        fields("Currency", &Self::Currency, At(13));
        fields("LevelsMode", &Self::LevelsMode, At(14));
    }
};

struct PostcardSyncData {
    bool TutorialShown = false;
    std::vector<PostcardEventMetaBase> FinishedEvents;
    std::vector<PostcardCurrentEventSyncData> CurrentEvents;

    static void Describe(auto& fields) {
        fields.template Class<PostcardSyncData>(ClassId(30), ContainerId(5));
        fields("TutorialShown", &PostcardSyncData::TutorialShown, At(1));
        fields("FinishedEvents", &PostcardSyncData::FinishedEvents, At(2));
        fields("CurrentEvents", &PostcardSyncData::CurrentEvents, At(3));
    }
};

}  // namespace vellicor::postcard
