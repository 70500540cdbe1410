#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "liveops/events/core/IEventTypeController.h"
#include "ui/cards/WidgetSelectionHelper.h"

namespace vellicor::core {
class IContext;
}

namespace vellicor::adapters {

// How one type of live event plugs into this game.
struct HostedEventType {
    using Factory = std::function<std::shared_ptr<events::IEventTypeController>(IContext& services)>;

    uint32_t Id = 0;
    Factory Create;                              // null for a type that the game lacks
    std::function<int(IContext&)> Segmentation;  // null puts every player into segment 0
    events::WidgetSetups WidgetSetups;
    std::string NoInternetPlacement;  // of the popup that says that a level can't be had
    int NotificationPriority = 999;
};

// The game's event types. Their order decides whose popup comes first, and the order of their cards and wallets.
class EventTypes : public Object {
public:
    EventTypes();

    std::vector<HostedEventType> Rows;
    const HostedEventType& Of(uint32_t id) const;  // returns the defaults for an unknown id
};

}  // namespace vellicor::adapters
