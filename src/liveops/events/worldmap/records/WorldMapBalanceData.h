#pragma once

#include <string>
#include <vector>

#include "engine/Describe.h"
#include "engine/Namespaces.h"

namespace vellicor::worldmap {

struct WorldMapBalancePoint {
    std::string LevelId;  // in the catalogue of the levels package
    uint32_t Cost = 0;    // in tickets
    std::string NameId;   // becomes a part of text keys

    static void Describe(auto& fields) {
        fields.template Class<WorldMapBalancePoint>(ClassId(102));
        fields("LevelId", &WorldMapBalancePoint::LevelId, At(1));
        fields("Cost", &WorldMapBalancePoint::Cost, At(2));
        fields("NameId", &WorldMapBalancePoint::NameId, At(3));
    }
};

// The map of one segment of players, and what each source of tickets gives them.
struct WorldMapBalanceData {
    static constexpr size_t MostPoints = 100;  // the screen builds a row for each

    uint32_t TicketsPerWin = 0, TicketsPerRewarded = 0;
    uint32_t TicketsSmallPack = 0, TicketsBigPack = 0;  // a pack without tickets is not offered
    std::vector<WorldMapBalancePoint> Points;

    static void Describe(auto& fields) {
        using Self = WorldMapBalanceData;
        fields.template Class<Self>(ClassId(101), ContainerId(100));
        fields("TicketsPerWin", &Self::TicketsPerWin, At(1));
        fields("TicketsPerRewarded", &Self::TicketsPerRewarded, At(2));
        fields("TicketsSmallPack", &Self::TicketsSmallPack, At(3));
        fields("TicketsBigPack", &Self::TicketsBigPack, At(4));
        fields("Points", &Self::Points, At(5), Array);
    }

    // Returns the first rule that it breaks, or an empty text.
    std::string Fault() const;
    // Counts from 1, and returns 0 for a level that is not on the map.
    uint32_t GetPointNumber(const std::string& levelId) const;
};

}  // namespace vellicor::worldmap
