#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/DateTime.h"
#include "liveops/events/core/delivery/PackageDownload.h"
#include "liveops/events/core/records/CoreRecords.h"

namespace vellicor::platform {
class IJexoUtils;
}

namespace vellicor::events {

class CdnController;
class PackagesCachingController;
class SubControllerNetwork;

// Downloads packages from one content server after another, checks each file's size and checksum, and hands the good
// ones to the registry. A request that has failed stays, and starts again with the next session.
class PackagesDownloader : public Object {
public:
    using Package = MasterConfigEventPackage;

    PackagesDownloader(Ref<SubControllerNetwork> network, Ref<platform::IJexoUtils> utils,
                       Ref<PackagesCachingController> registry);
    void Initialize();  // asks for the list of servers

    // A caller that asks again for the same version replaces its earlier wish.
    void Download(const Package& package, PackageDownload download);
    void ForceRunLastAttempt(const Package& package);
    // Calls none of the owner's callbacks. The download itself ends when nobody else wants it.
    void AbortDownload(const Package& package, const Object* owner);
    void OnSessionChanged();

private:
    struct PackageRequest {
        Package Config;
        AnalyticsEventMeta AnalyticsMeta;
        std::vector<std::shared_ptr<PackageDownload>> Observers;
        bool UseColdUpdate = false;
        bool IsStarted = false;
        size_t CdnIndex = 0;
        std::string Url;
        DateTime StartTime;
        uint64_t RequestId = 0;
    };
    using Request = std::shared_ptr<PackageRequest>;

    Request Find(const Package& package) const;
    bool IsWaiting(const Request& request) const;
    void StartWaitingRequests();
    void OnCdnFailed();

    void StartDownload(const Request& request, size_t cdnIndex);
    void OnFileArrived(const Request& request);
    void OnServerFailed(const Request& request, PackageCallbackReason outcome, const AnalyticsWord& reason,
                        const std::string& error);
    bool HandOver(const PackageRequest& request);
    static void Notify(const Request& request, PackageDownload::Callback PackageDownload::*callback,
                       PackageCallbackReason reason);

    Ref<SubControllerNetwork> _network;
    Ref<platform::IJexoUtils> _utils;
    Ref<PackagesCachingController> _registry;
    std::shared_ptr<CdnController> _cdn;
    std::vector<Request> _inProcess;
    std::vector<std::weak_ptr<PackageRequest>> _ending;  // done, but some observers have yet to hear of it
};

}  // namespace vellicor::events
