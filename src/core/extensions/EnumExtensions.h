#pragma once

#include <cstdint>
#include <stdexcept>
#include <string_view>

#include "core/extensions/TextExtensions.h"
#include "engine/EnumNames.h"

// Enumerations as sets of bits, and by their names.
namespace vellicor::core {

// Whether the two have any bit in common.
template <class E>
bool HasFlag(E e, E flag) {
    return (static_cast<int64_t>(e) & static_cast<int64_t>(flag)) != 0;
}

// The set ones among the lowest bits.
template <class Number>
uint8_t CountBits(Number value, uint8_t significantBits) {
    if (significantBits > sizeof value * 8) throw std::invalid_argument("the value has fewer bits");
    uint8_t count = 0;
    for (int bit = 0; bit < significantBits; ++bit) count += static_cast<uint8_t>(value >> bit & 1);
    return count;
}

// Calls for every declared value that has a bit in common with `e`, in the order of their numbers.
template <class E, class Action>
void DoForAllFlags(E e, Action action) {
    for (E value : EnumValues<E>()) {
        if (HasFlag(e, value)) action(value);
    }
}

// The member of this very name; throws std::invalid_argument without one.
template <class E>
E ParseToEnum(std::string_view name) {
    std::optional<E> value = EnumValue<E>(name);
    if (!value) throw std::invalid_argument("no value is named " + std::string(name));
    return *value;
}

// Whatever the case of its letters; false, and the value 0, without one.
template <class E>
bool TryParseToEnum(std::string_view name, E& value) {
    std::string wanted = ToLowerInvariant(name);
    for (const EnumTable::Member& member : EnumTableOf<E>().members) {
        if (ToLowerInvariant(member.name) != wanted) continue;
        value = static_cast<E>(member.value);
        return true;
    }
    value = E{};
    return false;
}

}  // namespace vellicor::core
