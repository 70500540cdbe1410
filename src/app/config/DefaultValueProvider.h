#pragma once

#include <map>
#include <memory>
#include <string>
#include <type_traits>
#include <variant>

#include "app/config/ConfigValue.h"
#include "core/utils/VersionNumber.h"
#include "engine/Describe.h"

namespace vellicor::app {

enum class ConfigPlatform { Android, Ios };

// The default of every tunable value, by platform and by the version that the player installed first.
class DefaultValueProvider {
public:
    struct ObjectValue {
        const ValueType* Type;
        std::shared_ptr<const void> Instance;
    };
    using Value = std::variant<int, std::string, ObjectValue>;

    DefaultValueProvider(ConfigPlatform platform, const VersionNumber& installVersion);

    // Reports a key without a default and returns an empty T. Throws std::logic_error if the key holds another type.
    template <class T>
    T GetDefaultValue(ConfigValue key) const {
        if constexpr (std::is_arithmetic_v<T>) {
            const void* number = Find(key, TypeOf<int>());
            return number ? static_cast<T>(*static_cast<const int*>(number)) : T{};
        } else {
            const void* value = Find(key, TypeOf<T>());
            return value ? *static_cast<const T*>(value) : T{};
        }
    }

    // Returns the class of an object key, or null for a number or a text.
    static const ValueType* ObjectTypeOf(ConfigValue key);
    // The default for a type that is known at run time; null for a key without one.
    const void* Find(ConfigValue key, const ValueType& type) const;

private:
    std::map<ConfigValue, Value> _values;
};

}  // namespace vellicor::app
