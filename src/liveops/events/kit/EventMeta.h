#pragma once

#include <memory>
#include <string>
#include <vector>

#include "liveops/events/core/records/MasterConfig.h"
#include "liveops/events/kit/EventFlag.h"

// The records of a timed type that don't depend on its game. The types store the same fields under class ids of their
// own, so each derives four small records from these; watersort/records/WaterSortRecords.h is the example.
namespace vellicor::events {

enum class GeneralState : uint8_t { Idle, Active, Finished };
enum class FinishReason : uint8_t { None, Timeout, Complete, Backend };

// The numbers of the bits in which the types differ. The other flags have the same bits in all of them.
struct FlagBits {
    static constexpr int None = -1;

    int Terminated = None, BalanceApplied = None, LastChanceUsed = None, PromoPopupShown = None;
    int Gradual = None;  // the first of three: conditions passed, animation shown, banner animation shown
    int Sync = None;     // the first of two: appeared, conditions passed

    uint64_t Mask(EventFlag flag) const;  // 0 for a flag that the type lacks
};

// A flag that only one type knows.
struct OwnFlag {
    int Bit;
};

struct EventPackagesData {
    EventPackageList Current;  // one of each package type
    EventPackageList Update;   // newer versions, which replace them at the next start

protected:
    static void DescribeLists(auto& fields) {
        fields("Current", &EventPackagesData::Current, At(1), Array);
        fields("Update", &EventPackagesData::Update, At(2));
    }
};

// What identifies an event and where it stands. Times are seconds since 1970 on the device's own clock.
struct EventMetaFields {
    uint32_t EventId = 0;
    uint32_t StartDate = 0;  // set when the start conditions are reached
    uint32_t Duration = 0;
    events::GeneralState GeneralState = events::GeneralState::Idle;
    uint64_t Flags = 0;
    events::FinishReason FinishReason = events::FinishReason::None;
    uint32_t MarkedFinishedDate = 0;  // when it left the configuration
    std::string AnalyticsId;
    uint8_t Segment = 0;

    uint32_t FinishDate() const { return StartDate + std::min(Duration, UINT32_MAX - StartDate); }
    // Takes the start of another device's copy if it is the earlier one. The duration is for this device's configuration.
    void JoinDates(const EventMetaFields& copy);
    // Whether another device's copy says that the event is over. A timeout counts only once the time has run out here,
    // too: that device's clock may have been ahead.
    bool IsEndedBy(const EventMetaFields& copy) const;

    static void DescribeFields(auto& fields) {
        fields("EventId", &EventMetaFields::EventId, At(1));
        fields("StartDate", &EventMetaFields::StartDate, At(2));
        fields("Duration", &EventMetaFields::Duration, At(3));
        fields("GeneralState", &EventMetaFields::GeneralState, At(4));
        fields("Flags", &EventMetaFields::Flags, At(5));
        fields("FinishReason", &EventMetaFields::FinishReason, At(6));
        fields("MarkedFinishedDate", &EventMetaFields::MarkedFinishedDate, At(7));
        fields("AnalyticsId", &EventMetaFields::AnalyticsId, At(8));
        fields("Segment", &EventMetaFields::Segment, At(9));
    }
};

// The record of one event as the kit sees it. A list of the ledger and the running event share it.
struct EventMeta : EventMetaFields {
    virtual ~EventMeta() = default;
    virtual const FlagBits& Bits() const = 0;
    virtual EventPackagesData& Packages() = 0;
    // Is called whenever an event is created over this record. A type may copy more of the configuration here.
    virtual void Adopt(const MasterConfigEvent& config) {}

    bool HasFlag(EventFlag flag) const { return (Flags & Bits().Mask(flag)) != 0; }
    void SetFlag(EventFlag flag) { Flags |= Bits().Mask(flag); }
    void ClearFlag(EventFlag flag) { Flags &= ~Bits().Mask(flag); }
    bool HasFlag(OwnFlag flag) const { return (Flags >> flag.Bit & 1) != 0; }
    void SetFlag(OwnFlag flag) { Flags |= uint64_t{1} << flag.Bit; }

    // Whether it was only withdrawn. It goes on where it was if the configuration lists it again in time.
    bool MayComeBack() const;
    void TransformToFinished(bool isRemovedFromConfig);
    void TransformToActual();
};

template <class PackagesRecord, const FlagBits& TypeBits>
struct EventMetaOf : EventMeta {
    PackagesRecord PackagesData;

    const FlagBits& Bits() const final { return TypeBits; }
    EventPackagesData& Packages() final { return PackagesData; }

protected:
    static void DescribePackages(auto& fields) { fields("PackagesData", &EventMetaOf::PackagesData, At(10)); }
};

template <class Meta>
struct CommonDataOf {
    std::string Version;                                  // of the module that last opened the record
    std::vector<std::shared_ptr<Meta>> CachedEvents;      // those that may run
    std::vector<std::shared_ptr<Meta>> PreRemovedEvents;  // those that are cleared away at the next start
    uint64_t Flags = 0;

protected:
    static void DescribeFields(auto& fields) {
        fields("Version", &CommonDataOf::Version, At(1));
        fields("CachedEvents", &CommonDataOf::CachedEvents, At(2));
        fields("PreRemovedEvents", &CommonDataOf::PreRemovedEvents, At(3));
        fields("Flags", &CommonDataOf::Flags, At(4));
    }
};

template <class Meta>
struct FinishDataOf {
    using MetaRecord = Meta;
    std::vector<std::shared_ptr<Meta>> FinishedEvents;

protected:
    static void DescribeFields(auto& fields) { fields("FinishedEvents", &FinishDataOf::FinishedEvents, At(1)); }
};

}  // namespace vellicor::events
