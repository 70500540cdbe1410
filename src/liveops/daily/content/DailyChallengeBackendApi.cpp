/*
 * Fetches the catalogue of months and the packs, from the network or from a local file, and passes
 * results to the callbacks in each request. A catalogue request carries the hash of the catalogue
 * the caller already has. The reply then either confirms that one or brings a new one, which is
 * parsed and validated before it is handed on. Network failures are turned into fallback data that
 * callers can show or log.
 */
#include "liveops/daily/content/DailyChallengeBackendApi.h"

#include <fmt/format.h>

#include "core/extensions/ParseWhole.h"
#include "core/threading/BackgroundWork.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeAnalytics.h"
#include "liveops/daily/DailyChallengeSettings.h"
#include "liveops/daily/DailyChallengeTime.h"
#include "liveops/daily/content/Validator.h"
#include "liveops/daily/data/DailyChallengeSerializer.h"
#include "net/http/ENetwork.h"
#include "net/http/Revalidate.h"

namespace vellicor::daily {

namespace {

using Backend = Constants::Backend;

// Leaves Time1s untouched. ReportContentFailure fills it in for catalogue requests.
std::shared_ptr<ServerFallbackData> FallbackOf(const net::ENetworkRequestFailedResult& failure) {
    auto fallback = std::make_shared<ServerFallbackData>();
    fallback->Url = failure.Url;
    fallback->Message = EnumName(failure.Reason);
    fallback->ServerCode = static_cast<int>(failure.ResponseCode);
    return fallback;
}

// Serves both failed attempts and the final failure, so one request that is retried can send
// several analytics events.
Fallback ReportContentFailure(const ContentRequest& request, const net::ENetworkRequestFailedResult& failure,
                              const DateTime& started) {
    const auto fallback = FallbackOf(failure);
    fallback->Time1s = DailyChallengeTimeManager::GetTime1S(started);
    DailyChallengeAnalytics::DailyChallengeDownloadCatalogFinished(request.From, request.To, false, fallback->Message);
    return fallback;
}

}  // namespace

DailyChallengeBackendApi::DailyChallengeBackendApi(std::shared_ptr<DailyChallengeSettings> settings,
                                                   Ref<platform::IJexoAppController> appController,
                                                   Ref<platform::IJexoAbController> abController,
                                                   Ref<net::ENetwork> network)
    : _settings(std::move(settings)),
      _client(std::move(appController), nullptr, std::move(abController)),
      _network(std::move(network)) {}

std::string DailyChallengeBackendApi::JoinUrl(const std::string& base, const std::string& path) {
    if (path.starts_with('/')) return path;
    // Puts a single slash between the two: "a" and "b" give "a/b", and so do "a/" and "b".
    return base.ends_with('/') ? base + path : base + "/" + path;
}

net::ENetworkRequestModel DailyChallengeBackendApi::ModelFor(std::string url, HttpHeaders headers) const {
    headers.Set(Backend::UserAgent, _client.UserAgent());
    // The download handler has to survive success, because RequestResource reads the pack's bytes
    // from it in OnSuccess.
    return {.Url = std::move(url),
            .Headers = std::move(headers),
            .TimeOutSeconds = static_cast<float>(_settings->RequestTimeoutContent),
            .DisposeDownloadHandlerAfterSuccess = false};
}

// Takes an id from RequestContent or RequestResource. Local reads return none and can't be stopped
// here.
void DailyChallengeBackendApi::Abort(uint64_t requestId) {
    _network->Abort(requestId);
}

// ---- The catalogue ----

// ENetwork replaces the value of "x-jexo-qorv" by the id of the installation.
HttpHeaders DailyChallengeBackendApi::GetContentHeaders(const ContentRequest& request) const {
    // The range travels in headers and in whole months: 15 March 2021 goes out as "3_2021".
    HttpHeaders headers{{Backend::From, ToDateStringBackend(request.From)},
                        {Backend::To, ToDateStringBackend(request.To)},
                        {Backend::Status, _client.Status()},
                        {Backend::ContentType, Backend::ContentTypeValue},
                        {Backend::Platform, _client.Platform()},
                        {Backend::JexoRam, _client.Ram()},
                        {Backend::XJexoQorv, std::to_string(_settings->AppId)},
                        {Backend::XJexoZolm, _client.Zolm()},
                        {Backend::XJexoVersion, _client.AppVersion()},
                        {Backend::XJexoModuleVersion, Constants::PackageVersion},
                        {Backend::XJexoScreenResolution, _client.ScreenResolution()}};
    // Without groups the header is left out rather than sent empty.
    if (const auto groups = _client.AbGroups()) headers.Set(Backend::Ab, *groups);
    return headers;
}

uint64_t DailyChallengeBackendApi::RequestContent(ContentRequest request) {
    if (!_network->IsInitialized()) {  // it would never call back
        // Runs before this function returns, so the caller must be ready for the error before it
        // has an id. The 0 means that nothing was sent.
        request.OnError(std::make_shared<NetworkFallbackData>());
        return 0;
    }
    // Taken once for all attempts. If they fail 10 and 25 seconds after this moment, Time1s is 10
    // and then 25.
    const DateTime started = DailyChallengeTimeManager::Now();
    auto model = ModelFor(JoinUrl(_settings->Url, Backend::GetContentRequest), GetContentHeaders(request));
    model.OnFailedAttempt = [request, started](const net::ENetworkRequestFailedResult& failure) {
        request.OnErrorAttempt(ReportContentFailure(request, failure, started));
    };
    // This captures a bare this, hence the WhileAlive below. The attempt handler above works on
    // copies alone and needs no such tie.
    const auto onDone = [this, request, started](const net::Revalidation& reply) {
        if (reply.Outcome != net::Revalidation::Failed) return OnContentReply(request, reply);
        request.OnError(ReportContentFailure(request, reply.Failure, started));
    };
    // ConfigHash goes out as the tag to compare. The reply's ETag comes back through OnComplete
    // and is the hash to pass next time.
    return net::Revalidate(*_network, {.Model = std::move(model), .TagHeader = Backend::IfNoneMatch},
                           request.ConfigHash, WhileAlive(this, onDone));
}

// Success is reported before the body is read, so it stands for the download alone. A body that
// can't be parsed is logged as a separate error.
void DailyChallengeBackendApi::OnContentReply(const ContentRequest& request, const net::Revalidation& reply) const {
    DailyChallengeAnalytics::DailyChallengeDownloadCatalogFinished(request.From, request.To, true, "");
    uint32_t serverTime = 0;
    // The result is ignored on purpose of flow: a missing or unreadable server time doesn't fail
    // the request.
    ParseWhole(reply.ResponseHeaders.Get(Backend::ServerTime), serverTime);
    // The content is left empty and the old hash is returned, which tells the caller to keep the
    // catalogue it has.
    if (reply.Outcome == net::Revalidation::Unchanged) return request.OnComplete({{}, serverTime, request.ConfigHash});

    std::shared_ptr<DailyChallengeBackendResponseModel> response;
    std::string error;
    // A failed parse is only logged here. The check below decides whether the request fails.
    if (!DailyChallengeSerializer().TryDeserialize(reply.Body, response, &error)) {
        DailyChallengeAnalytics::DailyChallengeError(ErrorCode::CantParseContent, error, ErrorType::dc_content);
    }
    // The null test must stay first, since the validator is given the object itself.
    if (!response || !Validator::ValidateBackendResponse(*response, _settings->UseCustomKiv)) {
        return request.OnError(std::make_shared<ExceptionFallbackData>());
    }
    // A reply without an ETag gives an empty hash.
    request.OnComplete({std::move(*response), serverTime, reply.ETag.value_or("")});
}

// ---- Packs ----

uint64_t DailyChallengeBackendApi::RequestResource(ResourceRequest request) {
    auto model =
        ModelFor(request.Url, {{"keep-alive", fmt::format("timeout={}, max=1000", _settings->RequestTimeoutContent)}});
    model.OnSuccess = [request](const auto& result) { request.OnSuccess(result.DownloadHandler->Data()); };
    // OnFailed can run several times for one request. True marks a failed attempt, false the final
    // failure, so a caller should give up only on false.
    model.OnFailed = [request](const auto& failure) { request.OnFailed(FallbackOf(failure), false); };
    model.OnFailedAttempt = [request](const auto& failure) { request.OnFailed(FallbackOf(failure), true); };
    return _network->Get(std::move(model));
}

void DailyChallengeBackendApi::RequestLocalResource(std::string path, std::function<void(storage::Bytes)> onDone) {
    // The path is moved into the closure, which then doesn't depend on this call's arguments.
    const auto read = [path = std::move(path)] {
        try {
            return ReadWholeFile(path);
        } catch (const std::system_error&) {
            // A file that can't be read arrives as empty bytes, just like an empty file, so onDone
            // has to treat empty as failure.
            return storage::Bytes();
        }
    };
    BackgroundWork::Run(read, std::move(onDone));
}

}  // namespace vellicor::daily
