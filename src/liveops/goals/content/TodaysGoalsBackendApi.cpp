#include "liveops/goals/content/TodaysGoalsBackendApi.h"

#include <fmt/format.h>

#include "core/time/ETime.h"
#include "liveops/goals/Constants.h"
#include "liveops/goals/TodaysGoalsSettings.h"
#include "liveops/goals/records/TodaysGoalsSerializers.h"
#include "net/http/ENetwork.h"
#include "net/http/Revalidate.h"

namespace vellicor::goals {

namespace {

bool IsUsableReply(const TodaysGoalsBackendBalanceModel& balance) {
    return balance.UpdatedAt != 0;
}

bool IsUsableReply(const TodaysGoalsBackendContentModel&) {
    return true;
}

std::string MessageOf(const net::ENetworkRequestFailedResult& failure) {
    using enum net::ENetworkRequestFailedReason;
    if (failure.Reason == TimeOut || failure.Message == WebRequest::TimeoutError) return TodaysGoalsBackendApi::Timeout;
    const bool isUnreached =
        failure.Reason == NoInternet || (failure.Reason == ConnectionError && failure.ResponseCode <= 0);
    return isUnreached ? TodaysGoalsBackendApi::NoConnection : failure.Message;
}

ServerFallbackData FailureOf(const net::Revalidation& reply, const DateTime& started) {
    ServerFallbackData failure;
    failure.Url = reply.Url;
    failure.ServerCode = static_cast<int>(reply.ResponseCode);
    failure.Message = reply.Outcome == net::Revalidation::Failed ? MessageOf(reply.Failure) : "parsing_error";
    failure.Time1s = static_cast<int>((ETime::Now() - started).TotalSeconds());
    return failure;
}

}  // namespace

TodaysGoalsBackendApi::TodaysGoalsBackendApi(const TodaysGoalsInitializationData& host)
    : _settings(host.Settings), _client(host.AppController, nullptr, host.JexoAbController), _network(host.Network) {}

std::string TodaysGoalsBackendApi::JoinUrl(const std::string& base, std::string_view path) {
    if (path.starts_with('/')) path.remove_prefix(1);
    return fmt::format("{}{}{}", base, base.ends_with('/') ? "" : "/", path);
}

template <class Record>
void TodaysGoalsBackendApi::RequestRecord(const char* path, HttpHeaders headers, const std::string& savedHash,
                                          OnError onError, OnComplete<Record> onComplete) {
    const auto onReply = [=, started = ETime::Now()](const net::Revalidation& reply) {
        if (reply.Outcome == net::Revalidation::Unchanged) return onComplete(nullptr, savedHash);
        std::shared_ptr<Record> record;
        if (reply.Outcome == net::Revalidation::Fresh &&
            TodaysGoalsBackendSerializer().TryDeserialize(reply.Body, record) && IsUsableReply(*record)) {
            return onComplete(record, reply.ETag.value_or(""));
        }
        onError(FailureOf(reply, started));
    };
    auto model = ModelFor(JoinUrl(_settings->Url, path), std::move(headers), _settings->RequestTimeoutBalance);
    net::Revalidate(*_network, {.Model = std::move(model)}, savedHash, onReply);
}

void TodaysGoalsBackendApi::RequestBalance(const std::string& savedHash, OnError onError,
                                           OnComplete<TodaysGoalsBackendBalanceModel> onComplete) {
    RequestRecord("api/v1/tdg-balance", GetHeadersBalance(), savedHash, std::move(onError), std::move(onComplete));
}

void TodaysGoalsBackendApi::RequestPackages(int offset, const std::string& savedHash, OnError onError,
                                            OnComplete<TodaysGoalsBackendContentModel> onComplete) {
    RequestRecord("api/v1/tdg-content", GetHeadersPackages(offset), savedHash, std::move(onError),
                  std::move(onComplete));
}

void TodaysGoalsBackendApi::RequestResource(const std::string& url, std::function<void(storage::ByteView)> onSuccess,
                                            std::function<void(const net::ENetworkRequestFailedResult&)> onFailed) {
    auto model = ModelFor(url, GetHeadersResource(), _settings->RequestTimeoutContent);
    model.OnSuccess = [onSuccess](const auto& result) { onSuccess(result.DownloadHandler->Data()); };
    model.OnFailed = std::move(onFailed);
    _network->Get(std::move(model));
}

net::ENetworkRequestModel TodaysGoalsBackendApi::ModelFor(std::string url, HttpHeaders headers,
                                                          int timeOutSeconds) const {
    return {.Url = std::move(url),
            .Headers = std::move(headers),
            .TimeOutSeconds = static_cast<float>(timeOutSeconds),
            .RetryDelays = _settings->OverrideRetryDelays().value_or(net::ENetworkRequestModel::DefaultRetryDelays()),
            .DisposeDownloadHandlerAfterSuccess = false};
}

HttpHeaders TodaysGoalsBackendApi::GetHeadersBalance() const {
    HttpHeaders headers{{"Content-Type", "application/octet-stream"},
                        {"user-agent", _client.UserAgent()},
                        {"x-jexo-qorv", _client.Qorv()},
                        {"x-jexo-zolm", _client.Zolm()},
                        {"x-jexo-ram", _client.Ram()},
                        {"x-jexo-platform", _client.Platform()},
                        {"x-jexo-app-version", _client.AppVersion()},
                        {"x-jexo-module-version", Constants::ModuleVersion},
                        {"x-jexo-screen-resolution", _client.ScreenResolution()},
                        {"x-jexo-status", _client.Status()}};
    if (const auto groups = _client.AbGroups()) headers.Set("x-jexo-ab", *groups);
    return headers;
}

HttpHeaders TodaysGoalsBackendApi::GetHeadersPackages(int offset) const {
    HttpHeaders headers = GetHeadersBalance();
    headers.Set("x-jexo-offset", std::to_string(offset));
    headers.Set("x-jexo-limit", std::to_string(PackagesPerRequest));
    return headers;
}

HttpHeaders TodaysGoalsBackendApi::GetHeadersResource() const {
    return {{"keep-alive", fmt::format("timeout={}, max=1000", _settings->RequestTimeoutContent)},
            {"user-agent", _client.UserAgent()}};
}

}  // namespace vellicor::goals
