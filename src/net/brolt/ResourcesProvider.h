#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "net/brolt/ResourceRequests.h"

namespace vellicor::net {

using ResourcePaths = std::map<std::string, std::string>;

// How a caller wants to hear of one resource, or of several. Every callback may be empty.
template <class Result, class... Failed>
struct ResourceCallbacks {
    std::function<void(const Result&)> OnSuccess;
    std::function<void(const Failed&...)> OnFailed;
    // A request that has failed is retried in the background for some minutes; a success then arrives here.
    std::function<void(const Result&)> OnRetrySuccess;
    int Priority = 0;
};

// Named resources of the remote resource service: fonts, text packs, balance data. A cached copy is served without
// waiting for the network, and checked for a newer version afterwards. Main thread only.
//
//     resources.GetResourceAsBytesArray("rate_us_loc", {.OnSuccess = WhileAlive(this, &Texts::OnArrived)});
class ResourcesProvider : public Object {
public:
    using Handle = std::shared_ptr<BroltRequest>;
    static constexpr int DefaultRequestsQueueSize = 4;

    ResourcesProvider(Ref<platform::IConfigController> configController, std::shared_ptr<BroltServerLink> serverLink,
                      Ref<ClientHeaders> client, Ref<ENetwork> network,
                      int requestsQueueSize = DefaultRequestsQueueSize);
    ~ResourcesProvider() override;

    bool IsResourceCached(const std::string& resourceId) const {
        return _connection.Cache->IsResourceCached(resourceId);
    }
    void InvalidateResource(const std::string& resourceId) { _connection.Cache->ClearCachedResource(resourceId); }

    // Bytes from the cache are checked against their CRC. The time-out is the link's by default; 0 means none.
    Handle GetResourceAsBytesArray(const std::string& resourceId, ResourceCallbacks<Bytes> callbacks,
                                   std::optional<int> customTimeout = std::nullopt);
    // OnSuccess may be called several times: with what was cached, then after each download with all there is so far.
    Handle GetResourcesAsBytesArrays(const ResourceIds& resourcesId,
                                     ResourceCallbacks<ResourceBytes, ResourceIds> callbacks,
                                     std::optional<int> customTimeout = std::nullopt);

    // Returns the cached file's path. Without one it starts a download for a later call.
    std::optional<std::string> GetResourcePath(const std::string& resourceId);
    // These call back at once if everything is cached, and otherwise when the downloaded files are complete. Of a
    // partly cached list, only the downloads are reported.
    Handle GetResourcePathAsync(const std::string& resourceId, ResourceCallbacks<std::string> callbacks);
    Handle GetResourcesPathsAsync(const ResourceIds& resourcesId,
                                  ResourceCallbacks<ResourcePaths, ResourceIds> callbacks);

    // Asks the server for newer versions, together with the other ids of the next tenth of a second.
    void ScheduleUpdate(const ResourceIds& resourcesIds);

private:
    using BytesCallbacks = ResourceCallbacks<ResourceBytes, ResourceIds>;
    using PathCallbacks = ResourceCallbacks<ResourcePaths, ResourceIds>;

    void OnCompleteProvideResource(RequestResourceModel model, ResourceBytes resources);
    Routine UpdateSoon();
    std::function<void(const ResourceBytes&)> OnceFilesExist(PathCallbacks callbacks);
    Routine WaitForResourcesExist(ResourceIds ids, PathCallbacks callbacks);
    int LinkTimeout() const { return _connection.ServerLink->GetTimeout(); }

    BroltConnection _connection;
    ResourceRequests _requests;
    ResourceIds _resourcesToUpdate;
    uint64_t _lastResourceRequestId = 0;
};

}  // namespace vellicor::net
