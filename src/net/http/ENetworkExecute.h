/*
 * Holds the HTTP requests that are on their way and brings each to a success, a failure or an
 * abort. The client starts them with ExecuteRequest and must call Update every frame, as time
 * limits and finished answers are noticed only there. Endings reach the client through the two
 * callbacks of the constructor.
 */
#pragma once

#include <functional>
#include <map>

#include "net/http/ENetworkRequest.h"

namespace vellicor::platform {
class IJexoAppController;
}

namespace vellicor::net {

// Flags of the remote configuration's "enetwork_settings".
struct ENetworkConfigSettings {
    static constexpr uint32_t UseRetryOnDataProcessingError = 1, UseAnalyticsOnDataProcessingError = 2;
    // Gives 3, both flags on; 0 turns both off.
    static constexpr uint32_t DefaultValue = UseRetryOnDataProcessingError | UseAnalyticsOnDataProcessingError;
};

// Runs single attempts and classifies how they end. Whether another attempt follows is for the client to decide.
class ENetworkExecute {
public:
    using ENetworkRequestFailCallback =
        std::function<void(const ENetworkRequestPtr&, const ENetworkRequestFailedResult&, bool canTryRetry)>;
    using ENetworkRequestSuccessCallback =
        std::function<void(const ENetworkRequestPtr&, const ENetworkRequestSucceedResult&)>;

    // Both callbacks must be set, as they are called without a test.
    ENetworkExecute(Ref<platform::IJexoAppController> appController, ENetworkRequestFailCallback onFailed,
                    ENetworkRequestSuccessCallback onSuccess);

    // The flags are read when an attempt ends with a data error, so a change also applies to
    // attempts already running.
    void SetSettings(uint32_t flags) { _settings = flags; }
    uint32_t Settings() const { return _settings; }
    int Count() const { return static_cast<int>(_running.size()); }

    // Can call onFailed before it returns.
    void ExecuteRequest(const ENetworkRequestPtr& request);
    void Update();
    // Both return whether the request was running.
    bool TryMarkLastAttempt(uint64_t requestId);
    bool TryAbortRequest(uint64_t requestId);

private:
    void Process(const ENetworkRequestPtr& request);
    void Succeed(const ENetworkRequestPtr& request);
    void FailByProtocol(const ENetworkRequestPtr& request);
    void FailByData(const ENetworkRequestPtr& request);
    void Fail(const ENetworkRequestPtr& request, const ENetworkRequestFailedResult& result, bool canTryRetry);
    void EndAttempt(ENetworkRequest& request, bool keepHandler);

    Ref<platform::IJexoAppController> _appController;
    ENetworkRequestFailCallback _onFailed;
    ENetworkRequestSuccessCallback _onSuccess;
    uint32_t _settings = ENetworkConfigSettings::DefaultValue;
    // Ordered by id, so Update goes through older requests first.
    std::map<uint64_t, ENetworkRequestPtr> _running;
};

}  // namespace vellicor::net
