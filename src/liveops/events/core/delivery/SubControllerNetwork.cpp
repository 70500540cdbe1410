/*
 * Builds the requests for the configuration, the list of servers and the packages, and hands them
 * to the network client with the addresses and timeouts from the settings. Only the id of the
 * configuration request is kept here. The id of a package download goes back to the caller, who
 * needs it for ForceRunLastAttempt and Abort; both ignore 0, which stands for no request. The two
 * free functions at the end turn bad replies into analytics reports.
 */
#include "liveops/events/core/delivery/SubControllerNetwork.h"

#include <fmt/format.h>

#include <filesystem>

#include "liveops/events/core/EventsCoreAnalytics.h"
#include "liveops/events/core/IntegrationInterfaces.h"
#include "liveops/events/core/SubControllerEventsProcessor.h"
#include "net/http/ClientHeaders.h"
#include "net/http/ENetwork.h"
#include "platform/ab/IJexoAbController.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::events {

namespace {
// Given to package downloads only; the other two requests set just their total timeout.
constexpr float PackageStallSeconds = 15;
}

// Describes the client and its enabled event types. Cached events 7 and 9 become "7,9"; types Race
// with version 3 and Quiz with version 1 become "Race=3;Quiz=1".
HttpHeaders SubControllerNetwork::ConfigHeaders() const {
    std::vector<uint32_t> cachedIds;
    std::vector<std::string> versions;
    for (const auto& type : _setup.Types->EnabledSubs()) {
        for (uint32_t id : type->GetCachedEvents()) cachedIds.push_back(id);
        versions.push_back(type->EventTypeName() + "=" + type->Version());
    }
    const net::ClientHeaders client(_setup.AppController, nullptr, _setup.Ab);
    HttpHeaders headers{{"user-agent", client.UserAgent()},
                        {"X-Jexo-QORV", client.Qorv()},
                        {"X-Jexo-Version", client.AppVersion()},
                        {"X-Jexo-Module-Version", CoreModule::Version},
                        {"X-Jexo-AB", client.AbGroups().value_or("")}};
    headers.SetUnlessEmpty("X-Jexo-Cached", fmt::format("{}", fmt::join(cachedIds, ",")));
    headers.SetUnlessEmpty("X-Jexo-Banner-Type", _setup.AdapterBanner->GetBannerType());
    // This list has at least one entry, since RequestMasterConfig returns early when no type is
    // enabled. The cached ids above may well be none.
    headers.Set("X-Jexo-Submodule-Version", fmt::format("{}", fmt::join(versions, ";")));
    return headers;
}

void SubControllerNetwork::RequestMasterConfig(const std::string& etag, OnReply onReply) {
    // In this case `onReply` is never called, so a caller must not wait for it.
    if (_setup.Types->EnabledSubs().empty()) return;
    // The earlier request is ended before its id is overwritten; after that, nothing here could
    // reach it any more.
    Abort(_configRequestId);
    net::ENetworkRequestModel model{.Url = _setup.Settings->ConfigUrl,
                                    .Headers = ConfigHeaders(),
                                    .TimeOutSeconds = static_cast<float>(_setup.Settings->TimeoutConfig)};
    _configRequestId = net::Revalidate(*_setup.ENetwork, {.Model = std::move(model)}, etag, std::move(onReply));
}

// The empty tag asks for the full list each time. The id isn't kept, so this request can't be
// aborted from here.
void SubControllerNetwork::RequestCdn(OnReply onReply) {
    net::ENetworkRequestModel model{.Url = _setup.Settings->CdnUrl,
                                    .TimeOutSeconds = static_cast<float>(_setup.Settings->TimeoutConfig)};
    net::Revalidate(*_setup.ENetwork, {.Model = std::move(model)}, {}, std::move(onReply));
}

// Large packages may take minutes, but a few downloads from a silent server must not hold up all requests of the game:
// the player may be waiting for a level.
uint64_t SubControllerNetwork::RequestPackage(const std::string& url, const std::string& savePath, Action onSuccess,
                                              OnFailure onFailed, OnFailure onAttemptFailed) {
    std::error_code ignored;  // the download then fails, and reports why
    std::filesystem::create_directories(std::filesystem::path(savePath).parent_path(), ignored);
    // The client writes the body to `savePath`, so `onSuccess` gets no data: the caller already
    // knows where the file is. Failures are passed on unchanged, those of single attempts
    // separately from the final one.
    return _setup.ENetwork->Get({
        .Url = url,
        .DownloadHandlerProvider = net::ENetworkDownloadHandlerProviders::FileHandlerProvider(savePath),
        .TimeOutSeconds = static_cast<float>(_setup.Settings->TimeoutPackage),
        .StallSeconds = PackageStallSeconds,
        .OnSuccess = [onSuccess = std::move(onSuccess)](const net::ENetworkRequestSucceedResult&) { onSuccess(); },
        .OnFailed = std::move(onFailed),
        .OnFailedAttempt = std::move(onAttemptFailed),
    });
}

void SubControllerNetwork::ForceRunLastAttempt(uint64_t requestId) {
    if (requestId != 0) _setup.ENetwork->ForceRunLastAttempt(requestId);
}

// Callers may pass the id of a download that never started, which is 0. A client that no longer
// exists is accepted here too.
void SubControllerNetwork::Abort(uint64_t requestId) {
    if (requestId != 0 && _setup.ENetwork) _setup.ENetwork->Abort(requestId);
}

// The event data is left empty because these requests belong to no single event.
void ReportFailedRequest(const std::string& subject, const net::Revalidation& reply) {
    EventsCoreAnalytics::DownloadError({}, subject, reply.Failure.Reason, reply.Failure.Message, reply.Url);
}

void ReportBackendErrors(const std::string& subject, const std::vector<std::string>& errors, const std::string& url) {
    // Errors "a" and "b" become "a, b"; an empty list gets a fixed text, so that the report still
    // says something.
    const std::string message =
        errors.empty() ? "unknown server errors (empty)" : fmt::format("{}", fmt::join(errors, ", "));
    EventsCoreAnalytics::DownloadError({}, subject, "Backend", message, url);
}

}  // namespace vellicor::events
