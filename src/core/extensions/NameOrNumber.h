#pragma once

#include <string>

#include "engine/EnumNames.h"

namespace vellicor::core {

// The name of a value that comes from outside and may be no member of its enumeration: then its number. EnumName throws
// for a number beyond the ones that it knows.
template <class E>
std::string NameOrNumber(E value) {
    const std::string* name = EnumTableOf<E>().NameOf(static_cast<long long>(value));
    return name ? *name : std::to_string(static_cast<std::underlying_type_t<E>>(value));
}

}  // namespace vellicor::core
