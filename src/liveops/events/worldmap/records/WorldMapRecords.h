#pragma once

#include "liveops/events/kit/EventMeta.h"

// What the world map stores about its events, and the player's progress in each.
namespace vellicor::worldmap {

inline constexpr events::FlagBits WorldMapFlagBits{.Terminated = 4, .BalanceApplied = 3, .PromoPopupShown = 23};

// The flags that only a world map event has.
namespace WorldMapEventFlags {
inline constexpr events::OwnFlag Won{7}, WinPopupShown{22};
}

// The flags of the common record.
namespace WorldMapCommonFlags {
inline constexpr uint64_t PromoPopupShown = 1;
}

struct WorldMapEventPackagesDataModel : events::EventPackagesData {
    static void Describe(auto& fields) {
        fields.template Class<WorldMapEventPackagesDataModel>(ClassId(203));
        DescribeLists(fields);
    }
};

struct WorldMapEventMetaDataModel : events::EventMetaOf<WorldMapEventPackagesDataModel, WorldMapFlagBits> {
    static void Describe(auto& fields) {
        fields.template Class<WorldMapEventMetaDataModel>(ClassId(204));
        DescribeFields(fields);
        DescribePackages(fields);
    }
};

struct WorldMapCommonData : events::CommonDataOf<WorldMapEventMetaDataModel> {
    static void Describe(auto& fields) {
        fields.template Class<WorldMapCommonData>(ClassId(208), ContainerId(207));
        DescribeFields(fields);
    }
};

struct WorldMapFinishDataModel : events::FinishDataOf<WorldMapEventMetaDataModel> {
    static void Describe(auto& fields) {
        fields.template Class<WorldMapFinishDataModel>(ClassId(206), ContainerId(205));
        DescribeFields(fields);
    }
};

// A point is unlocked with tickets, and finished by completing its picture.
enum class PointStatus : uint8_t { Locked, Unlocked, Finished };

struct WorldMapPointProgressDataModel {
    std::string LevelId;
    PointStatus Status = PointStatus::Locked;

    static void Describe(auto& fields) {
        fields.template Class<WorldMapPointProgressDataModel>(ClassId(202));
        fields("LevelId", &WorldMapPointProgressDataModel::LevelId, At(1));
        fields("Status", &WorldMapPointProgressDataModel::Status, At(2));
    }
};

struct WorldMapEventDataModel {
    uint32_t Tickets = 0;
    bool TicketsEarnedEver = false;
    bool TutorialShown = false;
    std::vector<WorldMapPointProgressDataModel> Points;  // in the order of the balance
    uint32_t Onboarding = 0;
    std::vector<std::string> DeliveredOrders;  // of the ticket packs that were credited here

    static void Describe(auto& fields) {
        using Self = WorldMapEventDataModel;
        fields.template Class<Self>(ClassId(201), ContainerId(200));
        fields("Tickets", &Self::Tickets, At(1));
        fields("TicketsEarnedEver", &Self::TicketsEarnedEver, At(2));
        fields("TutorialShown", &Self::TutorialShown, At(3));
        fields("Points", &Self::Points, At(4));
        fields("Onboarding", &Self::Onboarding, At(5));
        fields("DeliveredOrders", &Self::DeliveredOrders, At(6));
    }
};

}  // namespace vellicor::worldmap
