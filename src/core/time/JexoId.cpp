/*
 * Compares, hashes and prints ids of up to four numbers. Equality and hash both take from DepthOf
 * how many numbers count, so ids that are exactly equal have the same hash, as hashed containers
 * need.
 */
#include "core/time/JexoId.h"

#include <algorithm>

namespace vellicor::core {

namespace {

// An id that was filled without its key type counts with all its numbers.
int DepthOf(JexoIdKeyType type) {
    int depth = static_cast<int>(type);
    return depth >= 1 && depth <= 3 ? depth : 4;
}

}  // namespace

JexoId::JexoId(uint32_t systemId, uint32_t subsystemId, uint32_t itemId, uint32_t partId)
    : SystemId(systemId), SubsystemId(subsystemId), ItemId(itemId), PartId(partId) {
    // Looks from the deepest number upwards, so (7, 0, 5) becomes Triple although its subsystem is
    // 0, and (7) becomes Single.
    KeyType = partId        ? JexoIdKeyType::Quad
              : itemId      ? JexoIdKeyType::Triple
              : subsystemId ? JexoIdKeyType::Double
                            : JexoIdKeyType::Single;
}

bool JexoId::EqualsJexoId(const JexoId& other, bool exact) const {
    if (exact && KeyType != other.KeyType) return false;
    if (SystemId != other.SystemId) return false;
    auto same = [exact](uint32_t a, uint32_t b) { return a == b || (!exact && (a == 0 || b == 0)); };
    // Loosely, 7.1 as Double matches 7.1.3 as Triple, as only two numbers are compared. Exactly,
    // the differing key types have already ruled it out.
    int depth = DepthOf(std::min(KeyType, other.KeyType));
    return (depth < 2 || same(SubsystemId, other.SubsystemId)) && (depth < 3 || same(ItemId, other.ItemId)) &&
           (depth < 4 || same(PartId, other.PartId));
}

size_t JexoId::GetHashCode() const {
    const uint32_t numbers[] = {SystemId, SubsystemId, ItemId, PartId};
    // Ids that match only loosely can hash differently, so a hashed lookup can't replace a walk
    // with EqualsJexoId.
    size_t hash = static_cast<size_t>(KeyType);
    for (int i = 0; i < DepthOf(KeyType); ++i) hash = hash * 1'000'003 + numbers[i];
    return hash;
}

std::string JexoId::ToStringDotted() const {
    return std::to_string(SystemId) + "." + std::to_string(SubsystemId) + "." + std::to_string(ItemId) + "." +
           std::to_string(PartId);
}

}  // namespace vellicor::core
