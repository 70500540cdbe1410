/*
 * Describes the saved world map as three nested levels: the map's record holds one event, and the
 * event holds a list of level entries. All of it is plain data without methods that interpret it.
 * The container gives both a ClassId and a ContainerId, while the types nested in it give only a
 * ClassId.
 */
#pragma once

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

struct EventProgressItemData {
    int LevelId = 0;
    // Kept as a bare number, like EventState below, so a reader has to bring its own meaning for
    // the values.
    uint8_t Status = 0;

    static void Describe(auto& fields) {
        fields.template Class<EventProgressItemData>(ClassId(61));
        fields("LevelId", &EventProgressItemData::LevelId, At(0));
        fields("Status", &EventProgressItemData::Status, At(1));
    }
};

struct EventData {
    // Both ends of the event are unsigned seconds and default to 0, so an event that was never
    // filled in has equal start and finish.
    uint32_t StartDateTimeUnix = 0;
    uint32_t FinishDateTimeUnix = 0;
    int Currency = 0;
    int Segment = 0;
    // Empty until levels are entered. Entries are found by their LevelId and not by their index,
    // as the list itself guarantees no order.
    std::vector<EventProgressItemData> Progress;
    uint8_t EventState = 0;
    bool HasEarnedCurrencyEver = false;
    bool BannerShownForTheFirstTime = false;

    static void Describe(auto& fields) {
        fields.template Class<EventData>(ClassId(60));
        fields("StartDateTimeUnix", &EventData::StartDateTimeUnix, At(0));
        fields("FinishDateTimeUnix", &EventData::FinishDateTimeUnix, At(1));
        fields("Currency", &EventData::Currency, At(2));
        fields("Segment", &EventData::Segment, At(3));
        fields("Progress", &EventData::Progress, At(4));
        fields("EventState", &EventData::EventState, At(5));
        fields("HasEarnedCurrencyEver", &EventData::HasEarnedCurrencyEver, At(6));
        fields("BannerShownForTheFirstTime", &EventData::BannerShownForTheFirstTime, At(7));
    }
};

// The world map of older versions. It is only read any more, to find out what of it can be cleared away.
struct WorldMapDataContainer {
    bool TutorialShown = false;
    uint32_t EnableDateTimeUnix = 0;
    // Held by value, so there is an event even if none was ever started; its presence proves
    // nothing, and a reader has to look at its fields.
    EventData Event;
    std::string BalanceName;
    bool PromoShown = false;

    static void Describe(auto& fields) {
        fields.template Class<WorldMapDataContainer>(ClassId(59), ContainerId(37));
        fields("TutorialShown", &WorldMapDataContainer::TutorialShown, At(0));
        fields("EnableDateTimeUnix", &WorldMapDataContainer::EnableDateTimeUnix, At(1));
        fields("Event", &WorldMapDataContainer::Event, At(2));
        fields("BalanceName", &WorldMapDataContainer::BalanceName, At(3));
        fields("PromoShown", &WorldMapDataContainer::PromoShown, At(4));
    }
};

class WorldMapDataWrapper final : public SaveFile<WorldMapDataWrapper, WorldMapDataContainer> {
public:
    // The suffix is part of the name under which the data was saved; without it the existing
    // record would not be found.
    static constexpr const char* FileName = "world_map_data_v2";
};

}  // namespace vellicor::savedata
