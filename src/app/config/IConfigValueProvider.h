#pragma once

#include "app/config/DefaultValueProvider.h"
#include "engine/Event.h"

namespace vellicor::app {

// Reads the game's tunable values: those of the current source, or else the defaults. The game's implementation is
// VellicorAbController; this base returns the defaults.
//
//     int force = abController.GetConfigValue<int>(ConfigValue::magnet_force);
//     auto params = abController.GetValidatedConfigValue<SoftHintConfigParams>(ConfigValue::soft_hint);
//
// Reading a key as another type than it has throws std::logic_error.
class IConfigValueProvider {
public:
    virtual ~IConfigValueProvider() = default;

    Event<> ConfigUpdated;  // values may have changed: read them again

    // An object of the source replaces the default as a whole.
    template <class T>
    T GetConfigValue(ConfigValue key) {
        T defaultValue = GetDefaultValue<T>(key), value{};
        return TryGetValue(key, value) ? value : defaultValue;
    }
    template <class T>
    T GetDefaultValue(ConfigValue key) {
        return Defaults().GetDefaultValue<T>(key);
    }
    // The source's object needs to hold only the fields that differ from the default. `T::Validate(defaults)` then
    // corrects the fields that are out of range.
    template <class T>
    T GetValidatedConfigValue(ConfigValue key) {
        T defaults = GetDefaultValue<T>(key), value{};
        if (!TryGetMergedValue(key, value)) value = defaults;
        value.Validate(defaults);
        return value;
    }

    // These return false if the source has no value for the key.
    template <class T>
    bool TryGetValue(ConfigValue key, T& value) {
        return Read(key, TypeOf<T>(), &value);
    }
    template <class T>
    bool TryGetMergedValue(ConfigValue key, T& value) {
        const T defaults = GetDefaultValue<T>(key);
        return ReadMerged(key, TypeOf<T>(), &defaults, &value);
    }

protected:
    virtual const DefaultValueProvider& Defaults() {
        static const DefaultValueProvider defaults(ConfigPlatform::Android, {});
        return defaults;
    }
    virtual bool Read(ConfigValue key, const ValueType& type, void* value) { return false; }
    virtual bool ReadMerged(ConfigValue key, const ValueType& type, const void* defaultValue, void* value) {
        return false;
    }
};

}  // namespace vellicor::app
