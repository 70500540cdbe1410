#pragma once

#include <map>
#include <optional>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

#include "app/config/ConfigValue.h"
#include "core/json/JsonValue.h"

namespace vellicor::app {

// What the developer tools offer for a tunable value: one of a set, any other one, or an object.
struct ConfigValueOptions {
    using Value = std::variant<int, std::string>;

    std::vector<Value> Set;        // the first one is the tools' own default
    std::optional<Value> Default;  // of a value that is typed in
    bool IsHidden = false;         // the tools don't offer it

    static const ConfigValueOptions& Of(ConfigValue key);
    // "0", the place in the set; the typed default's text; none for an object.
    static std::optional<std::string> DefaultText(ConfigValue key);
};

// Tunable values as the developer tools keep them: a place in the set, a text, or JSON.
class ConfigOverrides {
public:
    std::map<ConfigValue, std::string> Texts;

    // The default for what isn't there, or isn't of this type.
    template <class T>
    T Get(ConfigValue key, T defaultValue) const {
        auto found = Texts.find(key);
        if (found == Texts.end()) return defaultValue;
        if constexpr (std::is_class_v<T> && !std::is_same_v<T, std::string>) {
            return JsonValue::Parse(found->second).To<T>();
        } else {
            std::optional<ConfigValueOptions::Value> chosen = Chosen(key, found->second);
            T value{};
            if (!chosen) return TryParse(found->second, value) ? value : defaultValue;
            const T* fitting = std::get_if<T>(&*chosen);
            return fitting ? *fitting : defaultValue;
        }
    }

    // Numbers, truth values and texts.
    template <class T>
    static bool TryParse(const std::string& text, T& value) {
        return TryParse(text, &value, TypeOf<T>());
    }

    // A place in a ring of so many; 0 in an empty one.
    static int LoopBy(int value, int count);

private:
    static bool TryParse(const std::string& text, void* value, const ValueType& type);
    static std::optional<ConfigValueOptions::Value> Chosen(ConfigValue key, const std::string& text);
};

}  // namespace vellicor::app
