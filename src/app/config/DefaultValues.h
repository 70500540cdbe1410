#pragma once

#include <map>
#include <string>
#include <type_traits>
#include <variant>

#include "app/config/ConfigValue.h"
#include "app/config/VersionNumber.h"

namespace vellicor::app {

enum class ConfigPlatform { Android, Ios };

// What holds where the remote configuration has no value: numbers and texts by platform, some of them by the version
// that the player installed first. A value that is an object knows its own defaults:
//
//     struct SoftHintConfigParams {
//         static SoftHintConfigParams Android();
//         static SoftHintConfigParams Ios();  // or by the version that the player installed first
class DefaultValues {
public:
    DefaultValues(ConfigPlatform platform, const VersionNumber& installVersion);

    // A key without a default is reported, and answers zero, false or empty.
    template <class T>
    T Get(ConfigValue key) const {
        if constexpr (requires { T::Android(); }) {
            if (_platform == ConfigPlatform::Android) return T::Android();
            if constexpr (requires { T::Ios(_installVersion); })
                return T::Ios(_installVersion);
            else
                return T::Ios();
        } else if constexpr (std::is_arithmetic_v<T>) {
            return static_cast<T>(Number(key));
        } else {
            return Text(key);
        }
    }

private:
    using Value = std::variant<int, std::string>;
    const Value* Find(ConfigValue key) const;
    int Number(ConfigValue key) const;
    std::string Text(ConfigValue key) const;

    ConfigPlatform _platform;
    VersionNumber _installVersion;
    std::map<ConfigValue, Value> _values;
};

}  // namespace vellicor::app
