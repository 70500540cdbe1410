#pragma once

#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/DateTime.h"
#include "engine/Describe.h"
#include "platform/analytics/TextOrNone.h"

// How the values of event parameters are written as JSON: booleans and numbers bare, everything else in quotes, null
// as an empty text. Numbers and dates never follow the machine's locale.
namespace vellicor::platform {

void WriteEventText(std::string& json, std::string_view text);  // quoted and escaped
void WriteEventNumber(std::string& json, double value, int significantDigits);

template <class T>
void WriteEventValue(std::string& json, const T& value) {
    if constexpr (std::is_same_v<T, bool>) {
        json += value ? "true" : "false";
    } else if constexpr (std::is_same_v<T, char>) {
        WriteEventText(json, std::string_view(&value, 1));
    } else if constexpr (std::is_integral_v<T>) {
        json += std::to_string(value);
    } else if constexpr (std::is_floating_point_v<T>) {
        WriteEventNumber(json, value, std::is_same_v<T, float> ? 7 : 15);
    } else if constexpr (std::is_enum_v<T>) {
        WriteEventText(json, EnumName(value));
    } else if constexpr (std::is_same_v<T, DateTime>) {
        WriteEventText(json, value.ToText());
    } else if constexpr (std::is_convertible_v<const T&, TextOrNone>) {
        TextOrNone text = value;
        WriteEventText(json, text ? *text : std::string_view());
    } else if constexpr (engine::detail::IsOptional<T>) {
        value ? WriteEventValue(json, *value) : WriteEventText(json, {});
    } else if constexpr (engine::detail::HasTextForm<T>) {
        WriteEventText(json, TextForm<T>::Print(value));
    } else {
        WriteEventText(json, value.ToString());
    }
}

// One value of an event that is sent as a whole, already in its written form.
class EventValue {
public:
    template <class T>
        requires(!std::same_as<std::remove_cvref_t<T>, EventValue>)
    EventValue(const T& value) {
        WriteEventValue(_json, value);
    }

    const std::string& Json() const { return _json; }

private:
    std::string _json;
};

}  // namespace vellicor::platform
