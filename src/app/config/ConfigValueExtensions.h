#pragma once

#include <optional>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

#include "app/config/IAbParams.h"

namespace vellicor::app {

// What the developer tools offer for a tunable value: a set to choose from, an input field, a range, or an object.
struct ConfigValueOptions {
    using Value = std::variant<int, float, std::string>;

    std::vector<Value> Values;          // of a set; the first one is the tools' own default
    std::optional<Value> DefaultValue;  // of an input field or a range
    bool HideInDebug = false;
    std::optional<Value> Min, Max;    // of a range: two integers or two floats
    const ValueType* Type = nullptr;  // of an object

    static ConfigValueOptions Of(ConfigValue key);
    // Returns "0" (an index) for a set, nothing for an object, and otherwise the default as a text.
    std::optional<std::string> GetDefaultValueString() const;
};

// Reads the overrides of the developer tools. Each is a text: an index into the key's set, a plain value, or JSON.
struct ConfigValueExtensions {
    static bool TryGetConfigValueByKey(const ConfigTexts& configParams, ConfigValue key, std::string& text);

    // Returns the default if the key is missing or its text gives no T.
    template <class T>
    static T GetValue(const ConfigTexts& configParams, ConfigValue key, T defaultValue) {
        T value{};
        return Read(configParams, key, TypeOf<T>(), &value) ? value : defaultValue;
    }
    // The same for a type that is known at run time. Throws std::logic_error if an object key is of another class.
    static bool Read(const ConfigTexts& configParams, ConfigValue key, const ValueType& type, void* value);

    // Parses integers, floats and truth values.
    template <class T>
    static bool TryParseValue(const std::string& text, T& value) {
        return std::is_arithmetic_v<T> && TryParse(text, TypeOf<T>(), &value);
    }
    // Wraps a value into 0 … loopValue - 1; returns 0 if loopValue is 0.
    static int LoopBy(int value, int loopValue);
    static std::optional<std::string> GetDefaultValue(ConfigValue key) {
        return ConfigValueOptions::Of(key).GetDefaultValueString();
    }

private:
    static bool TryParse(const std::string& text, const ValueType& type, void* value);
};

}  // namespace vellicor::app
