#pragma once

#include "liveops/events/kit/EventMeta.h"
#include "liveops/events/kit/EventTypeInfo.h"

// Types of event that exist only in these tests. Together they use every option of the kit.
namespace vellicor::events {

TimedTypeInfo SampleCards();  // synced between devices, with a cross check
TimedTypeInfo SampleRace();   // is never locked, and has no promo popup
TimedTypeInfo SampleMoves();  // the rules of water sort
TimedTypeInfo SampleTeam();   // like water sort, but it can't be won late
TimedTypeInfo SampleMap();    // its finish popup retires it
TimedTypeInfo SampleBook();   // these two only differ from the others in what doesn't depend on an event's states
TimedTypeInfo SampleHoliday();

inline constexpr FlagBits SampleFlagBits{
    .Terminated = 3, .BalanceApplied = 7, .LastChanceUsed = 4, .PromoPopupShown = 23, .Gradual = 24, .Sync = 5};

struct SamplePackagesData : EventPackagesData {
    static void Describe(auto& fields) {
        fields.template Class<SamplePackagesData>(ClassId(13));
        DescribeLists(fields);
    }
};

struct SampleMeta : EventMetaOf<SamplePackagesData, SampleFlagBits> {
    std::vector<MasterConfigEventAvatar> Avatars;

    void Adopt(const MasterConfigEvent& config) override { Avatars = config.Avatars; }

    static void Describe(auto& fields) {
        fields.template Class<SampleMeta>(ClassId(12));
        DescribePackages(fields);
        fields("Avatars", &SampleMeta::Avatars, At(11), Array);
        DescribeFields(fields);
    }
};

struct SampleCommonData : CommonDataOf<SampleMeta> {
    bool IsMigrated = false;

    static void Describe(auto& fields) {
        fields.template Class<SampleCommonData>(ClassId(10), ContainerId(2));
        DescribeFields(fields);
        fields("IsMigrated", &SampleCommonData::IsMigrated, At(5));
    }
};

struct SampleFinishData : FinishDataOf<SampleMeta> {
    static void Describe(auto& fields) {
        fields.template Class<SampleFinishData>(ClassId(11), ContainerId(3));
        DescribeFields(fields);
    }
};

struct SampleProgress {
    uint32_t Balance = 0, Earned = 0, Onboarding = 0;
    ShownValues Shown;

    static void Describe(auto& fields) {
        fields.template Class<SampleProgress>(ClassId(14), ContainerId(4));
        fields("Balance", &SampleProgress::Balance, At(1));
        fields("Earned", &SampleProgress::Earned, At(2));
        fields("Onboarding", &SampleProgress::Onboarding, At(3));
        fields("Shown", &SampleProgress::Shown, At(4));
    }
};

}  // namespace vellicor::events
