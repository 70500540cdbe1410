#pragma once

#include "app/config/DefaultValues.h"
#include "engine/Describe.h"
#include "engine/Event.h"

namespace vellicor::app {

// The tunable values of the game, by the remote configuration or else by default. On its own it answers the defaults.
//
//     OptionalService<IConfigValues>().Get<int>(ConfigValue::magnet_force)
//     OptionalService<IConfigValues>().GetValidated<SoftHintConfigParams>(ConfigValue::soft_hint)
class IConfigValues : public Object {
public:
    Event<> ConfigUpdated;  // read again

    template <class T>
    T Get(ConfigValue key) {
        T value{};
        return Read(key, TypeOf<T>(), &value) ? value : GetDefault<T>(key);
    }
    template <class T>
    T GetDefault(ConfigValue key) {
        return Defaults().Get<T>(key);
    }
    // An object whose remote form needs to hold only what differs. `void Validate(const T& defaults)` puts right what
    // is out of range.
    template <class T>
    T GetValidated(ConfigValue key) {
        T defaults = GetDefault<T>(key);
        T value{};
        if (!ReadMerged(key, TypeOf<T>(), &defaults, &value)) value = defaults;
        value.Validate(defaults);
        return value;
    }

protected:
    virtual const DefaultValues& Defaults() {
        static const DefaultValues defaults(ConfigPlatform::Android, {});
        return defaults;
    }
    virtual bool Read(ConfigValue key, const ValueType& type, void* value) { return false; }
    virtual bool ReadMerged(ConfigValue key, const ValueType& type, const void* defaultValue, void* value) {
        return false;
    }
};

}  // namespace vellicor::app
