/*
 * Chooses which gradual configuration is in force. Candidates arrive in the order cached,
 * built-in, downloaded, and each passes through Parse and then Apply. Parse reports what it
 * refuses and returns null, and Apply leaves the held configuration alone in that case. The
 * configuration and the package it came from are replaced together, because later reads of other
 * entries use that package.
 */
#include "engagement/gradual/GradualConditionsConfigController.h"

#include "engagement/gradual/GradualConditionsAnalytics.h"
#include "engine/Files.h"
#include "net/brolt/ResourcesProvider.h"
#include "net/kiv/KivOnePassReaders.h"
#include "platform/analytics/ShortText.h"

namespace vellicor::engagement {

using platform::HandledExceptionReason;
using storage::Bytes;

GradualConditionsConfigController::GradualConditionsConfigController(
    std::shared_ptr<GradualConditionsSettings> settings, std::shared_ptr<GradualConditionsSaveDataWrapper> saveData,
    Ref<net::ResourcesProvider> resources, std::shared_ptr<IAdapterGradual> adapter, std::string resourceId)
    : _settings(std::move(settings)),
      _saveData(std::move(saveData)),
      _resources(std::move(resources)),
      _adapter(std::move(adapter)),
      _resourceId(std::move(resourceId)) {}

void GradualConditionsConfigController::Initialize() {
    // The cached copy is tried before the download is requested, so there is something to work
    // with while the network is busy or absent. The built-in one merely fills the gap if the cache
    // gave nothing usable.
    if (const auto cached = ReadCached()) Apply(*cached, _resourceId);
    ApplyDefaultIfNeeded();

    auto onSuccess = [this](const Bytes& package) { Apply(package, _resourceId); };
    auto onFailed = [this] {
        GradualConditionsAnalytics::SendGameHandledException(_resourceId, HandledExceptionReason::download_error, {},
                                                             {});
        ApplyDefaultIfNeeded();
    };
    // The callbacks capture this and may arrive late, so WhileAlive guards them.
    _resources->GetResourceAsBytesArray(
        _resourceId, {.OnSuccess = WhileAlive(this, onSuccess), .OnFailed = WhileAlive(this, onFailed)});
}

std::optional<IndexedConditionSet> GradualConditionsConfigController::TryGetEventCondition(uint32_t index) const {
    if (!_config) return std::nullopt;
    // With 5 sets, index 7 becomes 4, and the result carries that 4 and not the index asked for.
    // The list must hold at least one set, since size() - 1 would wrap around at 0.
    index = std::min(index, static_cast<uint32_t>(_config->EventsConfig.size() - 1));
    return IndexedConditionSet{index, _config->EventsConfig[index]};
}

std::optional<IndexedConditionSet> GradualConditionsConfigController::TryGetNextEventCondition() const {
    // The saved index may come from a longer configuration than the present one. The limit in
    // TryGetEventCondition covers that.
    return _config ? TryGetEventCondition(_saveData->Data()->CurrentConditionsIndex) : std::nullopt;
}

std::optional<Bytes> GradualConditionsConfigController::TryGetBytesFromConfig(const std::string& fileName) {
    // Once a configuration is held, entries come from its own package, so they match it. Before
    // that, as when Initialize was never called, the cached or built-in package is read directly.
    if (_config) return TryGetEntry(_package, fileName);
    const auto cached = ReadCached();
    return TryGetEntry(cached ? *cached : _settings->DefaultConfig(), fileName);
}

std::optional<Bytes> GradualConditionsConfigController::ReadCached() {
    if (!_resources->IsResourceCached(_resourceId)) return std::nullopt;
    const std::string path = _resources->GetResourcePath(_resourceId).value_or("");
    try {
        return ReadWholeFile(path);
    } catch (const std::exception& error) {
        // The end of the path is kept because the file name stands there.
        GradualConditionsAnalytics::SendGameHandledException(platform::EndOfText(path),
                                                             HandledExceptionReason::read_exception, {}, error.what());
        // A failed read looks to the callers like an absent cache, so they fall back to the
        // built-in package.
        return std::nullopt;
    }
}

std::optional<Bytes> GradualConditionsConfigController::TryGetEntry(const Bytes& package,
                                                                    const std::string& name) const {
    Bytes entry;
    net::KivFailMessage failure;
    if (net::OptimizedSingleResourceKivPackageParser::TryGetBytes(package, name, entry, failure)) return entry;
    GradualConditionsAnalytics::SendGameHandledException(_resourceId, HandledExceptionReason::converting_exception, {},
                                                         EnumName(failure.Reason) + failure.Exception);
    return std::nullopt;
}

std::shared_ptr<GradualConditionsMasterConfig> GradualConditionsConfigController::Parse(
    const Bytes& package, const std::string& source) const {
    // The checks go from cheap to specific: the entry must exist, deserialize, pass its own Check
    // and use known conditions. The first failure is reported and ends the parsing.
    const auto entry = TryGetEntry(package, "gradual");
    if (!entry) return nullptr;

    std::shared_ptr<GradualConditionsMasterConfig> config;
    std::string error;
    if (!GradualConditionsSerializer().TryDeserialize(*entry, config, &error)) {
        GradualConditionsAnalytics::SendGameHandledException(source, HandledExceptionReason::converting_exception,
                                                             error, {});
        return nullptr;
    }
    error = config->Check();
    // Check runs first, so the adapter is asked about conditions only in a configuration that is
    // valid in itself. If the adapter is the one to refuse, the reported message is empty.
    if (error.empty() && CountsAllConditions(*config)) return config;
    GradualConditionsAnalytics::SendGameHandledException(source, HandledExceptionReason::invalid_value, {}, error);
    return nullptr;
}

bool GradualConditionsConfigController::CountsAllConditions(const GradualConditionsMasterConfig& config) const {
    for (const auto& set : config.EventsConfig) {
        for (const auto& condition : set.Conditions) {
            // A single unavailable condition in any set refuses the whole configuration, not just
            // that set.
            if (!_adapter->IsConditionAvailable(condition.ConditionId)) return false;
        }
    }
    return true;
}

void GradualConditionsConfigController::Apply(const Bytes& package, const std::string& source) {
    auto config = Parse(package, source);
    // Compares contents, not pointers, so downloading what the cache already held raises no event.
    if (!config || (_config && *_config == *config)) return;
    _config = std::move(config);
    // Both fields are set before the event, so a handler that calls TryGetBytesFromConfig already
    // reads from the new package.
    _package = package;
    OnConfigUpdated();
}

void GradualConditionsConfigController::ApplyDefaultIfNeeded() {
    if (!_config) Apply(_settings->DefaultConfig(), {});
}

}  // namespace vellicor::engagement
