/*
 * Serves resources from the cache first and turns to ResourceRequests for what is absent or may be
 * outdated. Bytes come from a cache read that reports through a callback, paths from a direct
 * lookup. A full hit is delivered and its ids are queued for an update check; on a miss, the calls
 * with callbacks send the entire list with the absent ids marked as Wanted. Paths take one more
 * step, as a routine waits for the downloaded files to be written. The routines run on one helper
 * object, which the destructor stops.
 */
#include "net/brolt/ResourcesProvider.h"

#include <algorithm>

#include "core/extensions/CollectionExtensions.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "net/brolt/BroltAnalytics.h"
#include "platform/config/IConfigController.h"

namespace vellicor::net {

namespace {

// The longest wait for downloaded files to be written. After it, ids without a path are reported
// as failed.
constexpr double FileExistsTimeoutSeconds = 5;
constexpr double AccumulatingUpdateRequestsInterval = 0.1;

// The callbacks of a list that holds just this one id. The pipeline delivers no other, and never an empty result.
template <class Result>
ResourceCallbacks<std::map<std::string, Result>, ResourceIds> ForListOfOne(const std::string& id,
                                                                           ResourceCallbacks<Result> single) {
    // The wrapper is never empty itself, so the check for an empty callback has to be inside it.
    // The at() call would throw if the result lacked the id.
    auto pick = [id](std::function<void(const Result&)> callback) {
        return [id, callback](const std::map<std::string, Result>& results) {
            if (callback) callback(results.at(id));
        };
    };
    return {.OnSuccess = pick(single.OnSuccess),
            .OnFailed = [onFailed = single.OnFailed](const ResourceIds&) { Call(onFailed); },
            .OnRetrySuccess = pick(single.OnRetrySuccess),
            .Priority = single.Priority};
}

// The set merges duplicates: ids a, b, b with only a found give {b}.
template <class Found>
std::set<std::string> MissingOf(const ResourceIds& ids, const Found& found) {
    std::set<std::string> missing;
    std::ranges::copy_if(ids, std::inserter(missing, missing.end()),
                         [&](const auto& id) { return !found.contains(id); });
    return missing;
}

}  // namespace

// ResourceRequests keeps a reference to _connection, so that member must stay declared before
// _requests: it is then built first and destroyed last.
ResourcesProvider::ResourcesProvider(Ref<platform::IConfigController> configController,
                                     std::shared_ptr<BroltServerLink> serverLink, Ref<ClientHeaders> client,
                                     Ref<ENetwork> network, int requestsQueueSize)
    : _connection{std::move(network), std::move(client), std::move(serverLink), std::make_shared<CacheController>(),
                  App().GetScenes().PersistentRoot()->AddChild("[Brolt]RequestHelper")->Add<RequestHelper>()},
      _requests(_connection, requestsQueueSize) {
    BroltAnalytics::Init(std::move(configController));
}

ResourcesProvider::~ResourcesProvider() {
    // The helper hangs on the persistent scene root, not on this object, and its routines use
    // _connection and _requests. They must end before those members are destroyed.
    if (_connection.Helper) _connection.Helper->StopRoutines();
}

// ---- Bytes ----

ResourcesProvider::Handle ResourcesProvider::GetResourceAsBytesArray(const std::string& resourceId,
                                                                     ResourceCallbacks<Bytes> callbacks,
                                                                     std::optional<int> customTimeout) {
    return GetResourcesAsBytesArrays({resourceId}, ForListOfOne(resourceId, std::move(callbacks)), customTimeout);
}

ResourcesProvider::Handle ResourcesProvider::GetResourcesAsBytesArrays(const ResourceIds& resourcesId,
                                                                       BytesCallbacks callbacks,
                                                                       std::optional<int> customTimeout) {
    // The timeout is the custom one if given, else the link's, and a negative value such as -3
    // becomes 0. The handle is shared by all copies of the model, so the caller sees what happens
    // to the request.
    RequestResourceModel model{.ResourcesId = resourcesId,
                               .OnSuccess = std::move(callbacks.OnSuccess),
                               .OnRetrySuccess = std::move(callbacks.OnRetrySuccess),
                               .OnFailed = std::move(callbacks.OnFailed),
                               .BroltRequest = std::make_shared<BroltRequest>(++_lastResourceRequestId),
                               .Priority = callbacks.Priority,
                               .Timeout = std::max(customTimeout.value_or(LinkTimeout()), 0)};
    _connection.Cache->ProvideResourcesAsDictionary(
        DistinctBy(resourcesId, std::identity()), model.Timeout,
        WhileAlive(this, [this, model](ResourceBytes read) { OnCompleteProvideResource(model, std::move(read)); }));
    return model.BroltRequest;
}

void ResourcesProvider::OnCompleteProvideResource(RequestResourceModel model, ResourceBytes resources) {
    // With a and b asked for and only a cached, OnSuccess gets {a} now and {a, b} after the
    // download. An empty id list counts as served.
    model.Wanted = MissingOf(model.ResourcesId, resources);
    bool isServed = model.Wanted.empty();
    if (isServed) model.BroltRequest->OnFinished();
    // Contained, so that a requester's error can't prevent the update or the download that
    // follows.
    if (model.OnSuccess && (isServed || !resources.empty())) Contain([&] { model.OnSuccess(resources); });
    if (isServed) return ScheduleUpdate(model.ResourcesId);

    if (model.OnSuccess && !resources.empty()) {
        // Downloads contain only wanted ids, so the cached ones are merged in here. The insert
        // keeps existing keys, which lets a fresh download win over a cached copy. The cached
        // bytes are moved away, so this must come after their own delivery above.
        model.OnSuccess = [onSuccess = model.OnSuccess, cached = std::move(resources)](ResourceBytes all) {
            all.insert(cached.begin(), cached.end());
            onSuccess(all);
        };
    }
    // The list still includes the cached ids. They travel with their tags and so get their update
    // check in the same request.
    _requests.RequestResource(std::move(model));
}

// ---- Updates ----

void ResourcesProvider::ScheduleUpdate(const ResourceIds& resourcesIds) {
    // Read before the ids are added: a list that already has entries means that UpdateSoon is
    // pending. Calls with {a} and, 0.05 seconds later, {a, b} therefore end in one request for a
    // and b.
    bool isScheduled = !_resourcesToUpdate.empty();
    for (const std::string& id : resourcesIds) AddOnce(_resourcesToUpdate, id);
    if (!isScheduled && !_resourcesToUpdate.empty()) _connection.Helper->StartRoutine(UpdateSoon());
}

Routine ResourcesProvider::UpdateSoon() {
    co_await Wait(AccumulatingUpdateRequestsInterval);
    // Emptying the list in the same step lets the next ScheduleUpdate start a new routine. With no
    // Wanted ids, downloads are stored but delivered to nobody.
    _requests.RequestResource({.ResourcesId = std::exchange(_resourcesToUpdate, {}), .Timeout = LinkTimeout()});
}

// ---- Paths ----

std::optional<std::string> ResourcesProvider::GetResourcePath(const std::string& resourceId) {
    std::optional<std::string> path = _connection.Cache->ProvideResourcePath(resourceId);
    if (path) {
        ScheduleUpdate({resourceId});
    } else {
        // Sent at once, without the delay that gathers updates. No callback is set, so the caller
        // learns of the file only by asking again.
        _requests.RequestResource({.ResourcesId = {resourceId}, .Timeout = LinkTimeout()});
    }
    return path;
}

ResourcesProvider::Handle ResourcesProvider::GetResourcePathAsync(const std::string& resourceId,
                                                                  ResourceCallbacks<std::string> callbacks) {
    return GetResourcesPathsAsync({resourceId}, ForListOfOne(resourceId, std::move(callbacks)));
}

ResourcesProvider::Handle ResourcesProvider::GetResourcesPathsAsync(const ResourceIds& resourcesId,
                                                                    PathCallbacks callbacks) {
    auto handle = std::make_shared<BroltRequest>(++_lastResourceRequestId);
    ResourcePaths paths;
    for (const std::string& id : resourcesId) {
        if (std::optional<std::string> path = _connection.Cache->ProvideResourcePath(id)) paths[id] = *path;
    }
    std::set<std::string> wanted = MissingOf(resourcesId, paths);
    if (wanted.empty()) {
        // This callback runs before the caller has received the handle. An exception from it
        // reaches the caller, but the handle is finished and the update scheduled by then.
        handle->OnFinished();
        ScheduleUpdate(resourcesId);
        if (callbacks.OnSuccess) callbacks.OnSuccess(paths);
        return handle;
    }
    // The first delivery also reports files that don't turn up, through OnFailed. The retry
    // variant is given only a success callback, so there such files go unreported.
    _requests.RequestResource({.ResourcesId = resourcesId,
                               .Wanted = std::move(wanted),
                               .OnSuccess = OnceFilesExist(callbacks),
                               .OnRetrySuccess = OnceFilesExist({.OnSuccess = callbacks.OnRetrySuccess}),
                               .OnFailed = callbacks.OnFailed,
                               .BroltRequest = handle,
                               .Priority = callbacks.Priority,
                               .Timeout = LinkTimeout()});
    return handle;
}

// A download is delivered before its file is written. A later delivery includes the earlier ones and replaces their wait.
std::function<void(const ResourceBytes&)> ResourcesProvider::OnceFilesExist(PathCallbacks callbacks) {
    // Copies of the returned function share one wait handle, which is how a later delivery finds
    // the earlier wait. If {a, b} arrives while {a} is still waiting, that wait stops and both are
    // reported together.
    return WhileAlive(this,
                      [this, callbacks, wait = std::make_shared<RoutineHandle>()](const ResourceBytes& downloads) {
                          ResourceIds ids;
                          for (const auto& [id, bytes] : downloads) ids.push_back(id);
                          wait->Stop();
                          *wait = _connection.Helper->StartRoutine(WaitForResourcesExist(std::move(ids), callbacks));
                      });
}

Routine ResourcesProvider::WaitForResourcesExist(ResourceIds ids, PathCallbacks callbacks) {
    const CacheController& cache = *_connection.Cache;
    double deadline = App().GetClock().Time() + FileExistsTimeoutSeconds;
    auto isBeingWritten = [&](const std::string& id) { return cache.IsCachingResource(id); };
    while (std::ranges::any_of(ids, isBeingWritten) && App().GetClock().Time() < deadline) co_await NextFrame();

    ResourcePaths paths;
    ResourceIds failed;
    // Whether the wait ended by completion or by deadline, the cache decides for each id. If only
    // a has a path, OnSuccess gets a and OnFailed gets b.
    for (const std::string& id : ids) {
        std::optional<std::string> path = cache.ProvideResourcePath(id);
        if (path) paths[id] = *path;
        if (!path) failed.push_back(id);
    }
    // Contained, so that an error in OnSuccess doesn't keep the failed ids from being reported.
    if (callbacks.OnSuccess && !paths.empty()) Contain([&] { callbacks.OnSuccess(paths); });
    if (callbacks.OnFailed && !failed.empty()) callbacks.OnFailed(failed);
}

}  // namespace vellicor::net
