#pragma once

#include "liveops/events/kit/EventMeta.h"

// What the team goal stores about its events, apart from the team's progress in each.
namespace vellicor::teamgoal {

inline constexpr events::FlagBits TeamGoalFlagBits{
    .Terminated = 4, .BalanceApplied = 3, .LastChanceUsed = 6, .PromoPopupShown = 26, .Gradual = 23};

// The flags of the common record.
namespace TeamGoalCommonFlags {
inline constexpr uint64_t TutorialShown = 1, PromoPopupShown = 2;
}

struct TeamGoalEventPackagesDataModel : events::EventPackagesData {
    static void Describe(auto& fields) {
        fields.template Class<TeamGoalEventPackagesDataModel>(ClassId(203));
        DescribeLists(fields);
    }
};

struct TeamGoalEventMetaDataModel : events::EventMetaOf<TeamGoalEventPackagesDataModel, TeamGoalFlagBits> {
    bool WithTeam = true;  // the first balance decides this for good

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalEventMetaDataModel>(ClassId(204));
        DescribeFields(fields);
        DescribePackages(fields);
        fields("WithTeam", &TeamGoalEventMetaDataModel::WithTeam, At(11));
    }
};

struct TeamGoalCommonData : events::CommonDataOf<TeamGoalEventMetaDataModel> {
    static void Describe(auto& fields) {
        fields.template Class<TeamGoalCommonData>(ClassId(208), ContainerId(207));
        DescribeFields(fields);
    }
};

struct TeamGoalFinishDataModel : events::FinishDataOf<TeamGoalEventMetaDataModel> {
    static void Describe(auto& fields) {
        fields.template Class<TeamGoalFinishDataModel>(ClassId(206), ContainerId(205));
        DescribeFields(fields);
    }
};

}  // namespace vellicor::teamgoal
