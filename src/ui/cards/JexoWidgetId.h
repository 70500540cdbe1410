#pragma once

#include <cstdint>
#include <functional>

#include "core/time/JexoId.h"

namespace vellicor::ui::cards {

// Names a card by three numbers. It converts to a JexoId, so everything that takes an id accepts both.
struct JexoWidgetId {
    uint32_t SystemId = 0;
    uint32_t SubsystemId = 0;
    uint32_t ItemId = 0;

    // Drops the part number.
    static JexoWidgetId FromJexoId(const JexoId& id) { return {id.SystemId, id.SubsystemId, id.ItemId}; }
    operator JexoId() const { return JexoId(SystemId, SubsystemId, ItemId); }
    bool operator==(const JexoWidgetId&) const = default;
};

// Modules call these to ask the hosts to remove every card that shows an id.
using WidgetTerminationRequestDelegate = std::function<void(const JexoWidgetId&)>;
using WidgetTerminationRequestByIdDelegate = std::function<void(const JexoId&)>;

}  // namespace vellicor::ui::cards
