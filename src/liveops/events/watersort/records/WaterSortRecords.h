/*
 * Adapts the kit's event records to water sort: each struct adds only a Describe, which sets its
 * ids and leaves the field lists to its base. They build on one another: the packages record is a
 * parameter of the meta record, and the meta record of both the common and the finish record, so a
 * change to the meta reaches both.
 */
#pragma once

#include "liveops/events/kit/EventMeta.h"

// What water sort stores about its events, apart from the player's progress in each.
namespace vellicor::watersort {

inline constexpr events::FlagBits WaterSortFlagBits{
    .Terminated = 4, .BalanceApplied = 3, .LastChanceUsed = 6, .PromoPopupShown = 26, .Gradual = 23};

// The flags of the common record.
namespace WaterSortCommonFlags {
// PromoPopupShown is 2 here but 26 in WaterSortFlagBits, so the numbers of the two sets must not
// be mixed.
inline constexpr uint64_t TutorialShown = 1, PromoPopupShown = 2;
}

struct WaterSortEventPackagesDataModel : events::EventPackagesData {
    static void Describe(auto& fields) {
        fields.template Class<WaterSortEventPackagesDataModel>(ClassId(203));
        DescribeLists(fields);
    }
};

struct WaterSortEventMetaDataModel : events::EventMetaOf<WaterSortEventPackagesDataModel, WaterSortFlagBits> {
    static void Describe(auto& fields) {
        fields.template Class<WaterSortEventMetaDataModel>(ClassId(204));
        DescribeFields(fields);
        DescribePackages(fields);
    }
};

struct WaterSortCommonData : events::CommonDataOf<WaterSortEventMetaDataModel> {
    static void Describe(auto& fields) {
        fields.template Class<WaterSortCommonData>(ClassId(208), ContainerId(207));
        DescribeFields(fields);
    }
};

struct WaterSortFinishDataModel : events::FinishDataOf<WaterSortEventMetaDataModel> {
    static void Describe(auto& fields) {
        fields.template Class<WaterSortFinishDataModel>(ClassId(206), ContainerId(205));
        DescribeFields(fields);
    }
};

}  // namespace vellicor::watersort
