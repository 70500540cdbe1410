/*
 * Downloads resources in two steps: it asks the content endpoint which ids need fetching, then
 * tries the CDNs for each of those. A request enters a wait list, leaves it by priority once CDNs
 * are known and a slot is free, and runs in Serve, which holds the slot until the end. Requests
 * that fail in transfer or give up waiting get a background routine that sends silent copies of
 * them through the same wait list. OnOver links the two, because it lets that routine go on to its
 * next delay.
 */
#include "net/brolt/ResourceRequests.h"

#include <fmt/format.h>

#include <algorithm>

#include "core/data/CrcCalculator.h"
#include "engine/DateTime.h"
#include "engine/Log.h"
#include "net/brolt/BroltAnalytics.h"
#include "net/http/InternetStateProvider.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::net {

namespace {

// Applied to failed answers only. A 200, 304 or 404 counts as the server's final word, so retries
// stop; any other code, such as 503, starts them.
bool NeedRetryByCode(int64_t responseCode) {
    return responseCode != 200 && responseCode != 304 && responseCode != 404;
}

// A requester's error must not keep a slot from being released.
void TellFailed(const RequestResourceModel& model, const ResourceIds& ids) {
    if (model.OnFailed && !ids.empty()) Contain([&] { model.OnFailed(ids); });
}

// Silent retries depend on this call: their routine waits for OnOver before it counts down the
// next delay.
void TellOver(const RequestResourceModel& model) {
    Contain([&] { Call(model.OnOver); });
}

void TellFinished(const RequestResourceModel& model) {
    if (model.BroltRequest) Contain([&] { model.BroltRequest->OnFinished(); });
}

}  // namespace

ResourceRequests::ResourceRequests(const BroltConnection& connection, int requestsQueueSize)
    : _connection(connection), _coord(connection), _requestsQueueSize(requestsQueueSize) {
    // Requests can't leave the wait list while no CDN is known, so an update of the CDNs has to
    // set the list moving again.
    _coord.OnCDNsUpdated.Add(this, &ResourceRequests::DoNextRequestsInWaitList);
}

// A new request replaces the background retries of the same id list, so the two don't fetch the
// same files side by side.
void ResourceRequests::RequestResource(RequestResourceModel model) {
    StopRetries(model.ResourcesId);
    Start(std::make_shared<const RequestResourceModel>(std::move(model)));
}

// ---- The wait list ----

void ResourceRequests::Start(const Model& model) {
    if (!InternetStateProvider::HasInternet()) {
        // Retries start before the callbacks run, so a requester that asks again from within
        // OnFailed finds them registered and replaces them.
        StartRequestSilentRetries(*model);
        TellFailed(*model, model->ResourcesId);
        return TellOver(*model);
    }
    _waitList.push_back(model);
    if (!_coord.HasCDNs()) _coord.ResetRequestCoordCooldown();
    DoNextRequestsInWaitList();
    // A model that is still listed found no free slot or no CDN. With a timeout of 0 it stays
    // until it can be served.
    if (model->Timeout > 0 && std::ranges::count(_waitList, model)) {
        _connection.Helper->StartRoutine(GiveUpWaiting(model, model->Timeout));
    }
}

Routine ResourceRequests::GiveUpWaiting(std::weak_ptr<const RequestResourceModel> waiting, int seconds) {
    co_await Wait(seconds);
    Model model = waiting.lock();
    // The weak pointer has expired if the request is already over. If it is being served, the
    // pointer still locks but the list no longer holds the model, so remove returns 0 and the
    // request isn't reported as failed.
    if (!model || !_waitList.remove(model)) co_return;
    StartRequestSilentRetries(*model);
    TellFailed(*model, model->ResourcesId);
    TellOver(*model);
}

void ResourceRequests::DoNextRequestsInWaitList() {
    auto hasFreeSlot = [&] { return _requestsQueueSize <= 0 || _requestsInProcess < _requestsQueueSize; };
    while (!_waitList.empty() && _coord.HasCDNs() && hasFreeSlot()) {
        // The copy keeps the model alive when its list element is removed. Removal comes before
        // the start, so a nested call of this method can't pick the same request twice.
        Model model =
            *std::ranges::max_element(_waitList, {}, &RequestResourceModel::Priority);  // the earliest of equals
        _waitList.remove(model);
        _connection.Helper->StartRoutine(Serve(model));
    }
}

// Owns the slot for the whole life of a request. The catch lets an exception from either step end
// in the same release as a normal finish; otherwise the count would stay too high and the queue
// would finally stall.
Routine ResourceRequests::Serve(Model model) {
    ++_requestsInProcess;
    try {
        Entries entries;
        co_await RequestResourceUrl(model, &entries);
        // Without entries there is nothing left to do: the failure was already told, or
        // SettleUnlisted has settled the ids.
        if (!entries.empty()) co_await RequestResourcesFromCdn(model, std::move(entries));
    } catch (...) {
        LogCurrentException();
    }
    // The slot is given back before the wait list is looked at. With a limit of 4 and 4 in flight,
    // the loop would otherwise see no free slot and leave the next request waiting.
    --_requestsInProcess;
    TellOver(*model);
    DoNextRequestsInWaitList();
}

// ---- The content endpoint ----

Routine ResourceRequests::RequestResourceUrl(Model model, Entries* entries) {
    Bytes body;
    // Kept until the reply arrives, because SettleUnlisted compares against the tags as they were
    // sent, not against the cache as it is by then.
    const ResourcesRequest request = BodyOf(*model);
    if (std::string error; !storage::JexoSerializer::TrySerialize(request, body, &error)) {
        LogHandledError("A request for remote resources can't be written: " + error);
        TellFailed(*model, model->ResourcesId);
        co_return;
    }
    BroltConnection::Answer answer;
    co_await _connection.Exchange(ENetworkRequestType::Post,
                                  {.Url = _connection.ServerLink->GetLink() + "content",
                                   .Priority = model->Priority,
                                   .Headers = _connection.CreateForResource(),
                                   .Data = std::move(body),
                                   .TimeOutSeconds = static_cast<float>(model->Timeout)},
                                  &answer);
    if (answer.IsSuccess) {
        *entries = TakeReply(*model, request, answer.Body);
        co_return;
    }
    NeedRetryByCode(answer.ResponseCode) ? StartRequestSilentRetries(*model) : StopRetries(model->ResourcesId);
    TellFailed(*model, model->ResourcesId);
}

ResourcesRequest ResourceRequests::BodyOf(const RequestResourceModel& model) const {
    ResourcesRequest request;
    for (const std::string& id : model.ResourcesId) {
        // Wanted ids are sent with an empty tag even if the cache has them by now, since the
        // requester needs the bytes. With a wanted and b cached under tag "v7", the body is {a:
        // "", b: "v7"}.
        auto meta = model.Wanted.contains(id) ? std::nullopt : _connection.Cache->GetCachedResourceMeta(id);
        request.Resources[id] = meta ? meta->ETag : "";
    }
    return request;
}

// Returns what is to be downloaded.
ResourceRequests::Entries ResourceRequests::TakeReply(const RequestResourceModel& model,
                                                      const ResourcesRequest& request, ByteView body) {
    std::shared_ptr<ResourcesResponseModelV2> reply;
    if (std::string error; !storage::JexoSerializer::TryDeserialize(body, reply, &error)) {
        BroltAnalytics::SendGameHandledException(body.empty() ? BroltReason::no_data : BroltReason::parse_error,
                                                 fmt::format("{}", fmt::join(model.ResourcesId, ", ")),
                                                 body.empty() ? "Response data is empty" : error);
        TellFailed(model, model.ResourcesId);
        return {};
    }
    // The server has no say in which files are written: only what was asked for counts, once.
    Entries entries;
    // Erasing an id accepts it once and rejects strangers. If a and b were asked for and the reply
    // lists b, b and c, one entry for b remains and a is left as unlisted.
    std::set<std::string> unlisted(model.ResourcesId.begin(), model.ResourcesId.end());
    for (const ResourceResponseModel& entry : reply->Value) {
        if (unlisted.erase(entry.ResourceId)) entries.push_back(entry);
    }
    if (!unlisted.empty() || entries.empty()) SettleUnlisted(model, request, std::move(unlisted));
    return entries;
}

// A resource that the reply doesn't list is either current or missing. It is not missing if the client had a copy when
// it asked: then its owner has dropped that copy since.
void ResourceRequests::SettleUnlisted(const RequestResourceModel& model, const ResourcesRequest& request,
                                      std::set<std::string> unlisted) {
    StopRetries(model.ResourcesId);
    for (const std::string& id : model.ResourcesId) {
        if (!unlisted.erase(id)) continue;
        const std::string* tag = request.Resources.Find(id);
        // BodyOf sends a tag only for ids outside Wanted, so a non-empty tag proves that the
        // requester isn't waiting for these bytes.
        const bool hadCopy = tag && !tag->empty();
        if (hadCopy || (!model.Wanted.contains(id) && _connection.Cache->IsResourceCached(id))) {
            _connection.Cache->UpdateResourceExpirationSeconds(id, 0);
        } else {
            BroltAnalytics::SendGameHandledException(BroltReason::no_data, id, "missing resource");
            TellFailed(model, {id});
        }
    }
    TellFinished(model);
}

// ---- The CDNs ----

Routine ResourceRequests::RequestResourcesFromCdn(Model model, Entries entries) {
    ResourceBytes assets;
    ResourceIds listed, failed;
    // Files are fetched one after another, and a failed one doesn't stop the rest. If a and b are
    // wanted, OnSuccess gets {a} and then {a, b}. Ids outside Wanted are stored without being
    // delivered.
    for (const ResourceResponseModel& entry : entries) {
        listed.push_back(entry.ResourceId);
        std::optional<Bytes> bytes;
        co_await RequestResourceFromCdn(model, entry, &bytes);
        if (!bytes) {
            failed.push_back(entry.ResourceId);
        } else if (model->Wanted.contains(entry.ResourceId)) {
            assets[entry.ResourceId] = std::move(*bytes);
            if (model->OnSuccess) Contain([&] { model->OnSuccess(assets); });
        }
    }
    if (failed.empty()) {
        StopRetries(listed);
        TellFinished(*model);
        co_return;
    }
    // Only the failed ids are retried: if b fails out of a, b and c, the retries ask for b alone.
    RequestResourceModel rest = *model;
    rest.ResourcesId = failed;
    StartRequestSilentRetries(std::move(rest));
    TellFailed(*model, failed);
}

Routine ResourceRequests::RequestResourceFromCdn(Model model, ResourceResponseModel entry,
                                                 std::optional<Bytes>* bytes) {
    std::string url = entry.Url, reason = "no CDN is known";
    // A copy, because the coordinator may update its list while a download is awaited.
    const std::vector<std::string> cdns = _coord.CDNs();
    for (const std::string& cdn : cdns) {
        url = cdn + "/" + entry.Url;
        BroltConnection::Answer answer;
        co_await _connection.Exchange(
            ENetworkRequestType::Get,
            {.Url = url, .Priority = model->Priority, .TimeOutSeconds = static_cast<float>(model->Timeout)}, &answer);
        uint32_t crc = CrcCalculator::GetCrc(answer.Body);
        // An expected CRC of 0 accepts any successfully received body. A mismatch is treated like
        // a failed download, and the next CDN is tried.
        if (answer.IsSuccess && (entry.Crc == 0 || entry.Crc == crc)) {
            Store(*model, entry, answer.Body, crc);
            *bytes = std::move(answer.Body);
            co_return;
        }
        reason = answer.IsSuccess ? "crc mismatch" : EnumName(answer.Reason);
    }
    BroltAnalytics::SendGameHandledException(BroltReason::download_error, url,
                                             "Error on download file. Cdns queue count is 0. Reason: " + reason + " ");
}

void ResourceRequests::Store(const RequestResourceModel& model, const ResourceResponseModel& entry, const Bytes& bytes,
                             uint32_t crc) {
    // Keeps the CRC computed from the bytes, so the cache has a usable one even if the entry gave
    // 0. A negative expiration, such as -5, becomes 0.
    CachedResourceMetaV2 meta{entry.Etag, std::max(entry.ExpirationTime, 0), DateTime::UtcNow().ToText(), crc};
    _connection.Cache->CacheResource(entry.ResourceId, bytes, meta, [handle = model.BroltRequest](bool isCached) {
        if (handle) Contain([&] { handle->CachedStateChanged(isCached); });
    });
}

// ---- Silent retries ----

void ResourceRequests::StartRequestSilentRetries(RequestResourceModel model) {
    // A failed silent attempt comes through here too. Without this return it would stop the
    // routine that runs it and begin the delays anew.
    if (model.IsSilent) return;
    StopRetries(model.ResourcesId);
    model.IsSilent = true;
    model.OnSuccess = model.OnRetrySuccess;
    model.OnFailed = nullptr;
    model.OnOver = nullptr;
    model.BroltRequest = nullptr;
    // The model is copied, not moved: the right side of the assignment is evaluated first, and the
    // key is read from the model after that.
    _retries[model.ResourcesId] = _connection.Helper->StartRoutine(SilentRequestingResource(model));
}

// A success doesn't end this routine from within: the step that succeeds stops it.
Routine ResourceRequests::SilentRequestingResource(RequestResourceModel model) {
    const std::vector<int> delays = _connection.ServerLink->GetRequestDelays();
    for (int delay : delays) {
        co_await Wait(delay);
        // Shared, because stopping this routine doesn't stop the attempt it started, which may
        // still set the flag once this frame is gone.
        auto isOver = std::make_shared<bool>(false);
        model.OnOver = [isOver] { *isOver = true; };
        Start(std::make_shared<const RequestResourceModel>(model));
        while (!*isOver) co_await NextFrame();
    }
}

// The key is the whole list, so stopping {a, b} leaves the retries of {a} running.
void ResourceRequests::StopRetries(const ResourceIds& ids) {
    if (auto retries = _retries.extract(ids)) retries.mapped().Stop();
}

}  // namespace vellicor::net
