#pragma once

#include <optional>
#include <string>

#include "engagement/gradual/GradualConditionsSaveDataWrapper.h"
#include "engagement/gradual/GradualConditionsSettings.h"
#include "engagement/gradual/IGradualController.h"

namespace vellicor::net {
class ResourcesProvider;
}

namespace vellicor::engagement {

struct IndexedConditionSet {
    uint32_t Index = 0;
    GradualConditionsEventCondition Set;
};

// Holds the master configuration: first the cached or the built-in one, then the download. A configuration that is
// broken is reported, and the previous one stays.
class GradualConditionsConfigController : public Object {
public:
    GradualConditionsConfigController(std::shared_ptr<GradualConditionsSettings> settings,
                                      std::shared_ptr<GradualConditionsSaveDataWrapper> saveData,
                                      Ref<net::ResourcesProvider> resources, std::shared_ptr<IAdapterGradual> adapter,
                                      std::string resourceId);

    void Initialize();
    bool IsConfigValid() const { return _config != nullptr; }
    Event<> OnConfigUpdated;  // raised only when the configuration differs

    // An index past the last set gives the last set. Both return nothing while no configuration is held.
    std::optional<IndexedConditionSet> TryGetEventCondition(uint32_t index) const;
    std::optional<IndexedConditionSet> TryGetNextEventCondition() const;

    // Returns another entry of the configuration's package.
    std::optional<storage::Bytes> TryGetBytesFromConfig(const std::string& fileName);

private:
    std::optional<storage::Bytes> ReadCached();
    std::optional<storage::Bytes> TryGetEntry(const storage::Bytes& package, const std::string& name) const;
    std::shared_ptr<GradualConditionsMasterConfig> Parse(const storage::Bytes& package,
                                                         const std::string& source) const;
    bool CountsAllConditions(const GradualConditionsMasterConfig& config) const;
    void Apply(const storage::Bytes& package, const std::string& source);
    void ApplyDefaultIfNeeded();

    std::shared_ptr<GradualConditionsSettings> _settings;
    std::shared_ptr<GradualConditionsSaveDataWrapper> _saveData;
    Ref<net::ResourcesProvider> _resources;
    std::shared_ptr<IAdapterGradual> _adapter;
    std::string _resourceId;
    std::shared_ptr<GradualConditionsMasterConfig> _config;
    storage::Bytes _package;  // that the configuration came from
};

}  // namespace vellicor::engagement
