/*
 * Keeps three things in step: the configuration in memory, its file, and the tag and pruned ids
 * held in _coreData. At the start of a session it sends the tag along, and the reply either
 * confirms the held configuration, replaces it through Accept, or is reported as an error.
 * Listeners are reached only through Publish. SetCoreData must come before the cache is read or a
 * request is made, since only IsPruned copes without it.
 */
#include "liveops/events/core/delivery/SubControllerMasterConfig.h"

#include <fmt/format.h>

#include "liveops/events/core/EventsCoreAnalytics.h"
#include "liveops/events/core/delivery/EventsCoreDataController.h"
#include "liveops/events/core/delivery/PathFilesUtils.h"
#include "liveops/events/core/delivery/SubControllerNetwork.h"
#include "platform/app/IJexoAppController.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::events {

namespace {

constexpr int NotModified = 304;

void ReportAboutConfigFile(ExceptionReason reason, const std::string& subject, const std::string& message) {
    EventsCoreAnalytics::GameHandledExceptionInternal(SubControllerMasterConfig::FileName, reason, subject, message);
}

// A missing file is normal and gives null without a report; a file that can't be read or parsed
// gives null with one.
std::shared_ptr<MasterConfig> TryReadCachedMasterConfig() {
    const PathFilesUtils files = PathFilesUtils::Downloadable();
    if (!files.IsFileExists(SubControllerMasterConfig::FileName)) return nullptr;
    std::string error;
    std::shared_ptr<MasterConfig> config;
    const std::optional<storage::Bytes> bytes = files.TryGetFileBytes(SubControllerMasterConfig::FileName, &error);
    if (bytes && storage::JexoSerializer::TryDeserialize(*bytes, config, &error)) return config;
    // `bytes` shows which step has failed: if it is empty the read did, otherwise the parsing.
    ReportAboutConfigFile(bytes ? ExceptionReason::parse_error : ExceptionReason::read_exception, "cached_config",
                          error);
    return nullptr;
}

}  // namespace

SubControllerMasterConfig::SubControllerMasterConfig(Ref<SubControllerNetwork> network)
    : _network(std::move(network)) {}

bool SubControllerMasterConfig::IsPruned(uint32_t eventTypeId) const {
    return _coreData && _coreData->IsPruned(eventTypeId);
}

// ---- The cache ----

void SubControllerMasterConfig::RemoveCachedMasterConfig() {
    PathFilesUtils::Downloadable().TryRemoveFile(FileName);
    _masterConfig = nullptr;
    // A tag that outlived its file would bring a "not modified" reply with nothing to fall back
    // on.
    DropCoreDataCacheState();
}

void SubControllerMasterConfig::ReadCachedMasterConfig() {
    _masterConfig = TryReadCachedMasterConfig();
    if (!_masterConfig) DropCoreDataCacheState();
}

void SubControllerMasterConfig::RequestCachedMasterConfig() {
    if (!_masterConfig) return;
    try {
        Publish(true, false);
    } catch (const std::exception& error) {
        // A cached copy that a type can't take must not stop every start; the service may have a better one.
        ReportAboutConfigFile(ExceptionReason::invalid_value, "cached_config", error.what());
    }
}

void SubControllerMasterConfig::DropCoreDataCacheState() {
    _coreData->ClearPrunedTypeIds();
    _coreData->SetEtag({});
}

// ---- The service ----

void SubControllerMasterConfig::OnSessionStateChanged(platform::JexoSessionState state) {
    if (state != platform::JexoSessionState::started) return;
    // Allows one repeated request in each session.
    _hasAskedAgain = false;
    RequestMasterConfig();
}

void SubControllerMasterConfig::RequestMasterConfig() {
    // The tag is sent only if there is a configuration that a "not modified" could confirm.
    _network->RequestMasterConfig(_masterConfig ? _coreData->Etag() : std::string(),
                                  WhileAlive(this, &SubControllerMasterConfig::OnMasterConfigReceived));
}

void SubControllerMasterConfig::OnMasterConfigReceived(const net::Revalidation& reply) {
    // Tested before the outcome and the parsing, since a 304 carries no body.
    if (reply.ResponseCode == NotModified) return OnMasterConfigNotModified();
    if (reply.Outcome == net::Revalidation::Failed) return ReportFailedRequest("config", reply);

    std::string error;
    std::shared_ptr<MasterConfig> config;
    if (!storage::JexoSerializer::TryDeserialize(reply.Body, config, &error)) {
        return EventsCoreAnalytics::GameHandledExceptionInternal(
            reply.Url, ExceptionReason::parse_error, "config",
            fmt::format("response code: {}. parse exception: {}", reply.ResponseCode, error));
    }
    if (!config->Success) return ReportBackendErrors("config", config->Errors, reply.Url);
    Accept(std::move(config), reply);
}

void SubControllerMasterConfig::OnMasterConfigNotModified() {
    if (_masterConfig) return Publish(false, false);
    ReportAboutConfigFile(ExceptionReason::no_data, "config", "not modified without cached config");
    DropCoreDataCacheState();
    // std::exchange sets the flag and returns its old value: the first time that is false and the
    // request is repeated, now without a tag. A second such reply finds true and stops, which
    // prevents an endless loop.
    if (!std::exchange(_hasAskedAgain, true)) RequestMasterConfig();
}

void SubControllerMasterConfig::Accept(std::shared_ptr<const MasterConfig> config, const net::Revalidation& reply) {
    const bool isChanged = !_masterConfig || !IsEquals(*_masterConfig, *config);
    // An equal configuration leaves the old object in place, so pointers from CurrentMasterConfig
    // still refer to the current one. The comparison has to come first, because the move empties
    // `config`.
    if (isChanged) _masterConfig = std::move(config);

    std::string error;
    // The body is saved even if the content is equal, because the tag stored next belongs to this
    // reply.
    const bool isSaved = PathFilesUtils::Downloadable().TrySaveFile(FileName, reply.Body, &error);
    if (!isSaved) ReportAboutConfigFile(ExceptionReason::write_exception, "config", error);
    // If the save fails, the disk may still hold the previous configuration. With the new tag, the
    // next start would have that old copy confirmed as current; an empty tag makes it fetch the
    // whole configuration.
    _coreData->SetEtag(isSaved ? reply.ETag.value_or("") : "");
    _coreData->ClearPrunedTypeIds();
    Publish(false, isChanged);
}

void SubControllerMasterConfig::Publish(bool isFromCache, bool isChanged) const {
    // The local pointer keeps the configuration alive if a listener calls RemoveCachedMasterConfig
    // during the event. Callers make sure that _masterConfig isn't null.
    const std::shared_ptr<const MasterConfig> held = _masterConfig;
    MasterConfigReceived(*held, isFromCache, isChanged);
}

}  // namespace vellicor::events
