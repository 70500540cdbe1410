#pragma once

#include <functional>
#include <list>
#include <map>
#include <memory>
#include <set>

#include "net/brolt/BroltRequest.h"
#include "net/brolt/CoordController.h"

namespace vellicor::net {

struct RequestResourceModel {
    ResourceIds ResourcesId;
    // The ids of which the requester has no copy yet. Only these are delivered, and they are downloaded even if the
    // cache has them by now. A background update has none.
    std::set<std::string> Wanted;
    // Called once for each download, with all downloads of the request so far.
    std::function<void(const ResourceBytes&)> OnSuccess, OnRetrySuccess;
    std::function<void(const ResourceIds&)> OnFailed;
    Action OnOver;                                    // last of all, whatever became of the request
    std::shared_ptr<net::BroltRequest> BroltRequest;  // may be null
    int Priority = 0;
    int Timeout = 0;        // seconds for each HTTP attempt and for the stay in the wait list; 0: none
    bool IsSilent = false;  // a silent retry, which starts no further ones
};

// Turns requests for resources into files in the cache: asks the content endpoint what to download, fetches that from
// the CDNs in turn, and retries a failed request in silence after each of the link's delays.
class ResourceRequests : public Object {
public:
    // A queue size of 0 or less sets no limit to the requests in flight.
    ResourceRequests(const BroltConnection& connection, int requestsQueueSize);

    void RequestResource(RequestResourceModel model);
    int RequestsInProcess() const { return _requestsInProcess; }

private:
    using Model = std::shared_ptr<const RequestResourceModel>;
    using Entries = std::vector<ResourceResponseModel>;

    void Start(const Model& model);
    Routine GiveUpWaiting(std::weak_ptr<const RequestResourceModel> waiting, int seconds);
    void DoNextRequestsInWaitList();
    Routine Serve(Model model);
    Routine RequestResourceUrl(Model model, Entries* entries);
    ResourcesRequest BodyOf(const RequestResourceModel& model) const;
    Entries TakeReply(const RequestResourceModel& model, const ResourcesRequest& request, ByteView body);
    void SettleUnlisted(const RequestResourceModel& model, const ResourcesRequest& request,
                        std::set<std::string> unlisted);
    Routine RequestResourcesFromCdn(Model model, Entries entries);
    Routine RequestResourceFromCdn(Model model, ResourceResponseModel entry, std::optional<Bytes>* bytes);
    void Store(const RequestResourceModel& model, const ResourceResponseModel& entry, const Bytes& bytes, uint32_t crc);

    void StartRequestSilentRetries(RequestResourceModel model);
    Routine SilentRequestingResource(RequestResourceModel model);
    void StopRetries(const ResourceIds& ids);

    const BroltConnection& _connection;
    CoordController _coord;
    int _requestsQueueSize, _requestsInProcess = 0;
    std::list<Model> _waitList;  // in the order of arrival
    std::map<ResourceIds, RoutineHandle> _retries;
};

}  // namespace vellicor::net
