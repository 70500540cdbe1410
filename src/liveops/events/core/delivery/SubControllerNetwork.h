#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "liveops/events/core/EventCoreSettings.h"
#include "net/http/Revalidate.h"

namespace vellicor::platform {
class IJexoAbController;
class IJexoAppController;
}  // namespace vellicor::platform

namespace vellicor::events {

class IEventsAdapterBannerType;
class SubControllerEventsProcessor;

// Sends the framework's three kinds of request. Each is retried with the HTTP client's usual delays.
class SubControllerNetwork : public Object {
public:
    using OnReply = std::function<void(const net::Revalidation&)>;
    using OnFailure = std::function<void(const net::ENetworkRequestFailedResult&)>;

    struct Setup {
        Ref<net::ENetwork> ENetwork;
        std::shared_ptr<EventCoreSettingsNetworkScriptable> Settings;
        Ref<platform::IJexoAppController> AppController;
        Ref<platform::IJexoAbController> Ab;
        Ref<IEventsAdapterBannerType> AdapterBanner;
        Ref<SubControllerEventsProcessor> Types;
    };
    void Initialize(Setup setup) { _setup = std::move(setup); }

    // Replaces a request that is still under way. Without an enabled type it sends nothing, and never calls back.
    void RequestMasterConfig(const std::string& etag, OnReply onReply);
    void RequestCdn(OnReply onReply);
    // The file appears only once it is complete. Returns the id of the request.
    uint64_t RequestPackage(const std::string& url, const std::string& savePath, Action onSuccess, OnFailure onFailed,
                            OnFailure onAttemptFailed);

    void ForceRunLastAttempt(uint64_t requestId);
    void Abort(uint64_t requestId);

private:
    HttpHeaders ConfigHeaders() const;

    Setup _setup;
    uint64_t _configRequestId = 0;
};

// Report a request for "config" or "cdn" that got no reply, and one whose reply says that the service failed.
void ReportFailedRequest(const std::string& subject, const net::Revalidation& reply);
void ReportBackendErrors(const std::string& subject, const std::vector<std::string>& errors, const std::string& url);

}  // namespace vellicor::events
