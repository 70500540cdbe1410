#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/Describe.h"

namespace vellicor::core {

enum class JexoIdKeyType : uint8_t { Single = 1, Double = 2, Triple = 3, Quad = 4 };

// Names a system, or a subsystem, an item or a part within it: four numbers, of which the key type tells how many
// count.
struct JexoId {
    uint32_t SystemId = 0;
    uint32_t SubsystemId = 0;
    uint32_t ItemId = 0;
    uint32_t PartId = 0;
    JexoIdKeyType KeyType{};

    static void Describe(auto& fields) {
        fields.template Class<JexoId>();
        fields("SystemId", &JexoId::SystemId, Public);
        fields("SubsystemId", &JexoId::SubsystemId, Public);
        fields("ItemId", &JexoId::ItemId, Public);
        fields("PartId", &JexoId::PartId, Public);
        fields("KeyType", &JexoId::KeyType, Public);
    }

    JexoId() = default;
    // The deepest number that isn't 0 decides how many count.
    explicit JexoId(uint32_t systemId, uint32_t subsystemId = 0, uint32_t itemId = 0, uint32_t partId = 0);

    // Exactly: of the same depth and with the same numbers. Otherwise the shallower depth is compared, and a 0 below
    // the system stands for any number.
    bool EqualsJexoId(const JexoId& other, bool exact) const;
    bool operator==(const JexoId& other) const { return EqualsJexoId(other, true); }
    size_t GetHashCode() const;
    std::string ToStringDotted() const;  // "7.1.0.0"
};

class IJexoIdProvider {
public:
    virtual ~IJexoIdProvider() = default;
    virtual JexoId GetJexoId() const = 0;
};

// The place of the first matching id in a list, -1 without one.
template <class List>
int IndexOfJexoId(const List& ids, const JexoId& key, bool exact) {
    int index = 0;
    for (const JexoId& id : ids) {
        if (id.EqualsJexoId(key, exact)) return index;
        ++index;
    }
    return -1;
}

template <class List>
bool ContainsJexoId(const List& ids, const JexoId& key, bool exact, JexoId* foundKey = nullptr) {
    int index = IndexOfJexoId(ids, key, exact);
    if (foundKey) *foundKey = index < 0 ? JexoId() : *std::next(std::begin(ids), index);
    return index >= 0;
}

// The same over the keys of a map, in its order.
template <class Map>
bool ContainsKeyJexoId(const Map& map, const JexoId& key, bool exact, JexoId* foundKey = nullptr) {
    if (foundKey) *foundKey = JexoId();
    for (const auto& [id, value] : map) {
        if (!id.EqualsJexoId(key, exact)) continue;
        if (foundKey) *foundKey = id;
        return true;
    }
    return false;
}

}  // namespace vellicor::core

template <>
struct std::hash<vellicor::core::JexoId> {
    size_t operator()(const vellicor::core::JexoId& id) const { return id.GetHashCode(); }
};
