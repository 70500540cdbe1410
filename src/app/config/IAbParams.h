#pragma once

#include "app/config/ConfigValue.h"
#include "engine/Describe.h"
#include "engine/Event.h"

namespace vellicor::platform {
class IConfigController;
}

namespace vellicor::app {

// Where the tunable values come from: the remote configuration, or whatever the developer tools put in its place.
class IAbParams : public Object {
public:
    Event<> ConfigUpdated;  // values may have changed: read again
    virtual void Initialize() = 0;
    // False when the source has no value; `value` then stays.
    virtual bool Read(ConfigValue key, const ValueType& type, void* value) = 0;
    // The source's object over the members of a default one.
    virtual bool ReadMerged(ConfigValue key, const ValueType& type, const void* defaultValue, void* value) = 0;
};

// The remote configuration.
class ConfigAbParams : public IAbParams {
public:
    static std::shared_ptr<ConfigAbParams> Make() {
        auto source = std::make_shared<ConfigAbParams>();
        source->Initialize();
        return source;
    }
    void Initialize() override;  // only once
    bool Read(ConfigValue key, const ValueType& type, void* value) override;
    bool ReadMerged(ConfigValue key, const ValueType& type, const void* defaultValue, void* value) override;

private:
    void OnConfigUpdated() { ConfigUpdated(); }

    Ref<platform::IConfigController> _config;
};

}  // namespace vellicor::app
