#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/Namespaces.h"

// Provides the names of enumerators, as the compiler spells them. Only the values from -1 to 62 are searched; an
// enumeration with other values specialises EnumFirst or EnumCount. Every value searched costs build time.
namespace vellicor::engine {

template <class E>
inline constexpr int EnumFirst = std::is_signed_v<std::underlying_type_t<E>> ? -1 : 0;
template <class E>
inline constexpr int EnumCount = 64;

struct EnumTable {
    struct Member {
        std::string name;
        long long value;
    };
    std::vector<Member> members;  // in the order of their values

    const std::string* NameOf(long long value) const;
    // Returns the name, or the number if the value has no name. Throws for values from `end` on, which were not searched.
    std::string Name(long long value, long long end) const;
    std::optional<long long> ValueOf(std::string_view name) const;
    static EnumTable Parse(std::string_view spelling, long long first);
};

namespace detail {
template <auto... Values>
constexpr std::string_view Spelling() {
    return __PRETTY_FUNCTION__;
}
template <class E, int... Offsets>
constexpr std::string_view SpellingOf(std::integer_sequence<int, Offsets...>) {
    return Spelling<static_cast<E>(static_cast<std::underlying_type_t<E>>(EnumFirst<E> + Offsets))...>();
}
}  // namespace detail

template <class E>
const EnumTable& EnumTableOf() {
    static const EnumTable table =
        EnumTable::Parse(detail::SpellingOf<E>(std::make_integer_sequence<int, EnumCount<E>>()), EnumFirst<E>);
    return table;
}

// Returns the enumerator's name, or the number if the value has no name.
template <class E>
std::string EnumName(E value) {
    return EnumTableOf<E>().Name(static_cast<long long>(value), EnumFirst<E> + EnumCount<E>);
}

template <class E>
std::optional<E> EnumValue(std::string_view name) {
    std::optional<long long> value = EnumTableOf<E>().ValueOf(name);
    return value ? std::optional<E>(static_cast<E>(*value)) : std::nullopt;
}

template <class E>
std::vector<E> EnumValues() {
    std::vector<E> values;
    for (const EnumTable::Member& member : EnumTableOf<E>().members) values.push_back(static_cast<E>(member.value));
    return values;
}

}  // namespace vellicor::engine
