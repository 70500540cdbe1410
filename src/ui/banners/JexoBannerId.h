#pragma once

#include <cstdint>
#include <string>

#include "core/time/JexoId.h"

namespace vellicor::ui::banners {

// A banner's id in its older form: the first three numbers of a JexoId.
struct JexoBannerId {
    uint32_t SystemId = 0;
    uint32_t SubsystemId = 0;
    uint32_t ItemId = 0;

    static JexoBannerId FromJexoId(const JexoId& id) { return {id.SystemId, id.SubsystemId, id.ItemId}; }
    JexoId ToJexoId() const { return JexoId(SystemId, SubsystemId, ItemId); }

    bool operator==(const JexoBannerId&) const = default;
    std::string ToString() const {
        return "System: " + std::to_string(SystemId) + ", Subsystem: " + std::to_string(SubsystemId) +
               ", Item: " + std::to_string(ItemId);
    }
};

}  // namespace vellicor::ui::banners
