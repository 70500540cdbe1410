#pragma once

#include <string_view>

#include "core/json/JsonValue.h"

namespace vellicor::core {

// A deep copy of what JSON holds of a value: its public fields.
template <class T>
T CopyByJson(const T& value) {
    return JsonValue::From(value).template To<T>();
}

// Nothing in the text gives the default; what doesn't fit throws JsonError.
template <class T>
T ParseJson(std::string_view text) {
    return text.empty() ? T{} : FromJson<T>(text, JsonNames::AnyCase);
}

}  // namespace vellicor::core
