#pragma once

#include <cstdint>
#include <string>

#include "engine/Namespaces.h"
#include "engine/Object.h"

namespace vellicor::worldmap {

enum class WorldMapTicketsOfferKind { Video, SmallPack, BigPack };

// One way to get more tickets.
struct WorldMapTicketsOffer {
    WorldMapTicketsOfferKind Kind = WorldMapTicketsOfferKind::Video;
    std::string ProductId;  // of a pack
    uint32_t Tickets = 0;
    Action OnClick;

    bool IsRewarded() const { return Kind == WorldMapTicketsOfferKind::Video; }
};

}  // namespace vellicor::worldmap
