/*
 * Serves tunable values from an exchangeable source, next to defaults that stay the same. Reads go
 * straight to the current source, and its updates are passed on as this object's own, so listeners
 * needn't subscribe again after an exchange.
 */
#pragma once

#include "app/config/IAbParams.h"
#include "app/config/IConfigValues.h"

namespace vellicor::app {

// The game's tunable values, of a source that may be exchanged at run time.
class ConfigValues : public IConfigValues {
public:
    ConfigValues(DefaultValues defaults, std::shared_ptr<IAbParams> source) : _defaults(std::move(defaults)) {
        SetAbParams(std::move(source));
    }

    // Don't keep the reference beyond SetAbParams, which gives up this object's share in the old
    // source.
    IAbParams& AbParams() { return *_abParams; }
    void SetAbParams(std::shared_ptr<IAbParams> source);
    void ResetAbParams() { SetAbParams(ConfigAbParams::Make()); }  // the remote configuration again

protected:
    const DefaultValues& Defaults() override { return _defaults; }
    bool Read(ConfigValue key, const ValueType& type, void* value) override {
        return _abParams->Read(key, type, value);
    }
    bool ReadMerged(ConfigValue key, const ValueType& type, const void* defaultValue, void* value) override {
        return _abParams->ReadMerged(key, type, defaultValue, value);
    }

private:
    void OnConfigUpdated() { ConfigUpdated(); }

    DefaultValues _defaults;
    std::shared_ptr<IAbParams> _abParams;
};

}  // namespace vellicor::app
