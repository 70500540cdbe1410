#pragma once

#include <algorithm>

#include "engine/Describe.h"

namespace vellicor::savedata {

// How fast a player is: the places of a balance's segments.
enum class Segment : uint8_t { Unsegmented = 0, VerySlow = 1, Slow = 2, Average = 3, Fast = 4, VeryFast = 5 };

struct MagnetGridBalanceItemData {
    float MaxPpm = 0;  // the fastest player of the segment, in pieces per minute
    int MagnetForce = 0;

    static void Describe(auto& fields) {
        fields.template Class<MagnetGridBalanceItemData>(ClassId(56));
        fields("MaxPpm", &MagnetGridBalanceItemData::MaxPpm, At(0));
        fields("MagnetForce", &MagnetGridBalanceItemData::MagnetForce, At(1));
    }
};

// How strongly pieces are drawn to their places, by the player's speed. It comes with the game's content and is of no
// use without segments.
struct MagnetGridBalanceDataContainer {
    std::vector<MagnetGridBalanceItemData> Segments;  // the slowest first

    Segment GetPlayerSegment(float ppm) const {
        auto reaches = [ppm](const MagnetGridBalanceItemData& item) { return ppm <= item.MaxPpm; };
        auto found = std::ranges::find_if(Segments, reaches);
        if (found == Segments.end() && !Segments.empty()) --found;
        return static_cast<Segment>(found - Segments.begin());
    }
    int GetMagnetForceForSegment(Segment segment) const {
        auto index = static_cast<size_t>(segment);
        return Segments.at(index < Segments.size() ? index : 0).MagnetForce;
    }

    static void Describe(auto& fields) {
        fields.template Class<MagnetGridBalanceDataContainer>(ClassId(55), ContainerId(34));
        fields("Segments", &MagnetGridBalanceDataContainer::Segments, At(0));
    }
};

}  // namespace vellicor::savedata
