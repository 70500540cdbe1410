#pragma once

#include <optional>

#include "app/config/AbGroupsWrapper.h"
#include "app/config/IAbParams.h"
#include "app/config/IConfigValueProvider.h"
#include "platform/ab/JexoAbController.h"

namespace vellicor::app {

// The player's groups in the A/B tests, and the tunable values of the game. The game starts once the groups are known.
class VellicorAbController : public platform::JexoAbController,
                             public IActualGroupsProvider,
                             public IConfigValueProvider {
public:
    std::vector<std::string> ActualGroups() const override { return JexoAbController::ActualGroups(); }
    ServiceTypes Dependencies() const override;

    // The source of the values. It is the remote configuration until the developer tools replace it.
    const std::shared_ptr<IAbParams>& AbParams() const { return _abParams; }
    // Must be called before the first value is read.
    void InitAbParams() { _abParams->Initialize(); }
    void SetAbParams(std::shared_ptr<IAbParams> source);
    // Goes back to the remote configuration.
    void ResetAbParams();
    // Installs the overrides of the last run, if the developer tools have kept any.
    void AttemptTryRestorePreviousState(const std::shared_ptr<IAbParams>& defaultAbParams);

protected:
    void OnInitialize() override;
    const DefaultValueProvider& Defaults() override { return _abParams->Defaults(); }
    bool Read(ConfigValue key, const ValueType& type, void* value) override {
        return _abParams->Read(key, type, value);
    }
    bool ReadMerged(ConfigValue key, const ValueType& type, const void* defaultValue, void* value) override {
        return _abParams->ReadMerged(key, type, defaultValue, value);
    }

private:
    void OnConfigUpdated() { ConfigUpdated(); }

    std::optional<DefaultValueProvider> _defaultValueProvider;
    std::shared_ptr<IAbParams> _abParams;
};

}  // namespace vellicor::app
