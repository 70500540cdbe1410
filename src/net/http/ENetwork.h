#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "net/http/ENetworkExecute.h"
#include "net/http/ENetworkPing.h"

namespace vellicor::platform {
class IConfigController;
}

namespace vellicor::net {

// The HTTP client of the whole game. It runs a limited number of requests at a time, queues the rest by priority, and
// retries failed attempts after the model's delays. Every request that isn't aborted ends in exactly one call of
// OnSuccess or OnFailed. Main thread only; callbacks may use the client.
//
// Get and Post can answer before they return (no internet and no retry left, or a header that can't be sent), so a
// caller that keeps the id must not rely on its callbacks running after the assignment.
class ENetwork : public Object {
public:
    static constexpr int DefaultConcurrentRequestsLimit = 7;

    explicit ENetwork(int concurrentRequestsLimit = DefaultConcurrentRequestsLimit,
                      ENetworkPingSettings pingSettings = {}, bool usePingForRequests = false);
    void Initialize(Ref<platform::IJexoAppController> appController, Ref<platform::IConfigController> configController);
    bool IsInitialized() const { return _execute.has_value(); }

    // These return the request's id, or 0 without ever calling back if the client isn't initialised.
    uint64_t Get(ENetworkRequestModel model) { return Send(ENetworkRequestType::Get, std::move(model)); }
    uint64_t Post(ENetworkRequestModel model) { return Send(ENetworkRequestType::Post, std::move(model)); }
    uint64_t Send(ENetworkRequestType type, ENetworkRequestModel model);

    // Calls no callback. Ids are never reused, so aborting a request that has ended does nothing.
    void Abort(uint64_t requestId);
    // Makes the running or next attempt the last one. A request that waits for a retry starts at once.
    void ForceRunLastAttempt(uint64_t requestId);

    ENetworkPing& Ping() { return _ping; }
    uint32_t Settings() const { return _execute ? _execute->Settings() : ENetworkConfigSettings::DefaultValue; }
    int RequestsInProcessNow() const { return _execute ? _execute->Count() : 0; }
    int RequestsInPendingNow() const { return static_cast<int>(_pending.size()); }
    bool IsCanAddNewRequest() const { return RequestsInProcessNow() + RequestsInPendingNow() < _limit; }
    static bool HasInternet();

private:
    void Update();
    void ReadSettings();
    void Admit(const ENetworkRequestPtr& request);
    void FillFreeSlots();
    void WaitForPing(const ENetworkRequestPtr& request);
    void OnPingAnswered(bool isConnected);
    void RefuseWithoutInternet(const ENetworkRequestPtr& request, bool mayRetry);
    void RetryOrFail(const ENetworkRequestPtr& request, const ENetworkRequestFailedResult& result, bool mayRetry);

    const int _limit;
    const bool _usePingForRequests;
    Ref<ENetworkRequestHelper> _helper;
    ENetworkPing _ping;
    Ref<platform::IConfigController> _configController;
    uint64_t _lastId = 0;
    ENetworkPing::Ticket _pingTicket = 0;  // 0 while no answer is awaited

    // A request is in exactly one of these places.
    std::vector<ENetworkRequestPtr> _waiting;  // for a free slot: by priority, the newest first among equals
    std::vector<ENetworkRequestPtr> _pending;  // for the probe's answer
    std::vector<ENetworkRequestPtr> _delayed;  // for the next attempt
    std::optional<ENetworkExecute> _execute;
};

}  // namespace vellicor::net
