/*
 * Declares the object through which a host asks whether an event of a sub-module may show its
 * banner and whether it is unlocked, together with the bundle of dependencies it is built from.
 * The same class answers as the gradual controller and as the unlock condition that banners
 * compare by, so both views rest on the same state. The work on single events belongs to the
 * manager held here, which creates and owns one personal controller per sub-module and event.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engagement/gradual/IGradualController.h"
#include "storage/Bytes.h"
#include "ui/banners/BannerComparers.h"

namespace vellicor::net {
class ResourcesProvider;
}
namespace vellicor::platform {
class IConfigController;
}
namespace vellicor::storage {
class LocalStorage;
}

namespace vellicor::engagement {

// These stay incomplete here, which is enough because the header holds them through shared_ptr
// alone.
class GradualConditionsConfigController;
class GradualConditionsPersonalControllersManager;
class GradualConditionsSettings;

struct GradualConditionsInitializationData {
    std::shared_ptr<GradualConditionsSettings> Settings;
    // The personal controllers share this adapter: they read the counts from it and listen to its
    // changes.
    std::shared_ptr<IAdapterGradual> GradualAdapter;
    Ref<storage::LocalStorage> LocalStorage;
    Ref<net::ResourcesProvider> ResourcesProvider;
    Ref<platform::IConfigController> ConfigController;
    std::string ConfigBroltId;  // the remote resource that holds the configuration
    bool IsEnabledByDefault = false;
};

// The entry of the module. Unless the configuration enables it, it reads and writes nothing and locks no event.
class GradualConditionsController : public Object,
                                    public IGradualController,
                                    public ui::banners::IEventUnlockConditions {
public:
    // Throws std::invalid_argument if the data is incomplete.
    explicit GradualConditionsController(GradualConditionsInitializationData data);

    void Initialize();

    bool IsControllerActive() const override;
    Ref<IGradualPersonalController> TryGetGradualPersonalController(uint32_t submoduleId, uint32_t eventId) override;
    bool IsEventUnlockConditionsReached(uint32_t submoduleId, uint32_t eventId) override;
    // An empty optional is a different answer from a file that is present but has no bytes.
    std::optional<storage::Bytes> TryGetBytesFromConfig(const std::string& fileName);

private:
    GradualConditionsInitializationData _data;
    std::shared_ptr<GradualConditionsConfigController> _config;
    // Owns the personal controllers that callers receive as references, so it has to outlive their
    // use.
    std::shared_ptr<GradualConditionsPersonalControllersManager> _manager;
    bool _isEnabled = false;
};

}  // namespace vellicor::engagement
