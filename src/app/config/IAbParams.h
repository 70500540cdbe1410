#pragma once

#include "app/config/DefaultValueProvider.h"
#include "engine/Event.h"

namespace vellicor::platform {
class IConfigController;
}

namespace vellicor::app {

// Tunable values as the developer tools keep them; ConfigValueExtensions reads these texts.
using ConfigTexts = std::map<ConfigValue, std::string>;

// A source of tunable values: the remote configuration, or the overrides that the developer tools put in its place.
class IAbParams : public Object {
public:
    Event<> ConfigUpdated;  // values may have changed: read them again

    virtual void Initialize() = 0;
    // Returns the texts of an override source, and null for any other.
    virtual ConfigTexts* ConfigParams() { return nullptr; }
    virtual const DefaultValueProvider& Defaults() const = 0;
    // Returns false and leaves `value` alone if the source has no value for the key.
    virtual bool Read(ConfigValue key, const ValueType& type, void* value) = 0;
    // The same, but lays the source's object over the fields of a default one.
    virtual bool ReadMerged(ConfigValue key, const ValueType& type, const void* defaultValue, void* value) = 0;
};

// The remote configuration as a source.
class ConfigAbParams : public IAbParams {
public:
    explicit ConfigAbParams(DefaultValueProvider defaults) : _defaults(std::move(defaults)) {}

    void Initialize() override;  // only the first call acts
    const DefaultValueProvider& Defaults() const override { return _defaults; }
    bool Read(ConfigValue key, const ValueType& type, void* value) override;
    bool ReadMerged(ConfigValue key, const ValueType& type, const void* defaultValue, void* value) override;

private:
    void OnConfigUpdated() { ConfigUpdated(); }

    DefaultValueProvider _defaults;
    Ref<platform::IConfigController> _config;
};

// The developer tools' store of overrides. Without the tools there is nothing to restore.
class IAbParamsOverrider : public Object {
public:
    virtual bool TryRestorePreviousState(const std::shared_ptr<IAbParams>& defaultAbParams,
                                         std::shared_ptr<IAbParams>& restored) {
        return false;
    }
};

}  // namespace vellicor::app
