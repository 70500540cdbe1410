/*
 * Callers that want the same file share one PackageRequest in _inProcess, each with its own
 * observer. Download queues the request, StartDownload sends it to one server, OnFileArrived
 * checks the file and passes it to HandOver, and OnServerFailed moves on to the next server.
 * IsStarted tells running requests from waiting ones; a new server list, a new session or another
 * call of Download can start a waiting one. The network client and the observers may call back in
 * the middle of a method, so the lists can change during a walk or a call.
 */
#include "liveops/events/core/delivery/PackagesDownloader.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>

#include "core/data/CrcCalculator.h"
#include "engine/Log.h"
#include "liveops/events/core/delivery/CdnController.h"
#include "liveops/events/core/delivery/PackagesCachingController.h"
#include "liveops/events/core/delivery/SubControllerNetwork.h"
#include "platform/utils/IJexoUtils.h"

namespace vellicor::events {

namespace {

// StartDownload writes to this path and OnFileArrived checks it, so both must derive it from the
// same config.
std::string DownloadTargetOf(const MasterConfigEventPackage& package) {
    return PathFilesUtils::Downloadable().FullPath(PackagesUtils::GetPackagePathUpdate(CachedPackageMeta::Of(package)));
}

// Leaves exactly one slash at the joint: "host/" and "/pkg/a" give "host/pkg/a".
std::string JoinAddress(std::string_view server, std::string_view path) {
    while (server.ends_with('/')) server.remove_suffix(1);
    while (path.starts_with('/')) path.remove_prefix(1);
    return fmt::format("{}/{}", server, path);
}

PackageCallbackReason OutcomeOf(const net::ENetworkRequestFailedResult& failure) {
    return failure.Reason == net::ENetworkRequestFailedReason::NoInternet ? PackageCallbackReason::NoInternet
                                                                          : PackageCallbackReason::Error;
}

// Returns what is wrong with a downloaded file, or an empty text.
std::string CheckDownload(const std::string& path, const MasterConfigEventPackage& package) try {
    if (!std::filesystem::is_regular_file(path)) return "File not exists after download";
    // The size is compared first because it costs no reading: a file that was cut short is
    // rejected before its checksum is worked out.
    if (const uintmax_t size = std::filesystem::file_size(path); size != package.SizeBytes) {
        return fmt::format("File has wrong size after download. has: {}. need {}. remove", size, package.SizeBytes);
    }
    // A configured Crc of 0 means that there is no checksum to compare: crc becomes 0 too, the two
    // match, and the size alone decides.
    const uint32_t crc = package.Crc == 0 ? 0 : CrcCalculator::GetCrc(path);
    if (crc == package.Crc) return {};
    return fmt::format("File has wrong crc after download. has: {}. need {}. remove", crc, package.Crc);
} catch (const std::exception& error) {
    return error.what();
}

// An observer whose Owner is empty matches whatever owner is asked for, so each removal also
// sweeps out observers that Notify would skip anyway.
auto OwnedBy(const Object* owner) {
    return [owner](const std::shared_ptr<PackageDownload>& observer) {
        return !observer->Owner || observer->Owner == owner;
    };
}

}  // namespace

PackagesDownloader::PackagesDownloader(Ref<SubControllerNetwork> network, Ref<platform::IJexoUtils> utils,
                                       Ref<PackagesCachingController> registry)
    : _network(network), _utils(utils), _registry(registry), _cdn(std::make_shared<CdnController>(network)) {}

void PackagesDownloader::Initialize() {
    // Both handlers are added before the request, so an answer that comes during the call isn't
    // missed.
    _cdn->CdnReceived.Add(this, &PackagesDownloader::StartWaitingRequests);
    _cdn->CdnFailed.Add(this, &PackagesDownloader::OnCdnFailed);
    _cdn->RequestCdn();
}

// ---- Who wants what ----

void PackagesDownloader::Download(const Package& package, PackageDownload download) {
    Request request = Find(package);
    if (!request) request = _inProcess.emplace_back(std::make_shared<PackageRequest>(package, download.Meta));
    // Once one caller wants a cold update, it holds for the whole request; a later caller that
    // passes false doesn't undo it.
    request->UseColdUpdate |= download.UseColdUpdate;
    // This must come before the push: the other way round, it would drop the new observer too.
    std::erase_if(request->Observers, OwnedBy(download.Owner.Get()));
    request->Observers.push_back(std::make_shared<PackageDownload>(download));

    // A request that has failed for somebody else starts again too: this caller may have a player waiting.
    if (request->IsStarted || download.IsOnNewSession) return;
    // Without a usable list the request stays in _inProcess, and StartWaitingRequests picks it up
    // when the list arrives.
    _cdn->IsCdnCorrect() ? StartDownload(request, 0) : _cdn->RequestCdn();
}

void PackagesDownloader::ForceRunLastAttempt(const Package& package) {
    if (const Request request = Find(package)) _network->ForceRunLastAttempt(request->RequestId);
}

void PackagesDownloader::AbortDownload(const Package& package, const Object* owner) {
    // A finished request has left _inProcess, but Notify may still be walking its observers.
    // Erasing the owner's observer here makes that walk skip it.
    for (const std::weak_ptr<PackageRequest>& ending : _ending) {
        const Request done = ending.lock();
        if (done && done->Config.IsSameFile(package)) std::erase_if(done->Observers, OwnedBy(owner));
    }
    const Request request = Find(package);
    if (!request) return;
    std::erase_if(request->Observers, OwnedBy(owner));
    if (!request->Observers.empty()) return;
    // The local pointer keeps the request alive after this. Its empty Observers list also tells
    // StartDownload and OnServerFailed, if they are still at work on it, to go no further.
    std::erase(_inProcess, request);
    _network->Abort(request->RequestId);
}

PackagesDownloader::Request PackagesDownloader::Find(const Package& package) const {
    const auto found =
        std::ranges::find_if(_inProcess, [&](const Request& r) { return r->Config.IsSameFile(package); });
    return found == _inProcess.end() ? nullptr : *found;
}

// Observers abort and add requests while they are called, so each walk takes a copy and checks every item again.
bool PackagesDownloader::IsWaiting(const Request& request) const {
    // The count compares pointers: a request that was aborted during a walk lives on in the walk's
    // copy, but is no longer found here.
    return !request->IsStarted && std::ranges::count(_inProcess, request) > 0;
}

void PackagesDownloader::Notify(const Request& request, PackageDownload::Callback PackageDownload::*callback,
                                PackageCallbackReason reason) {
    for (const std::shared_ptr<PackageDownload>& observer : std::vector(request->Observers)) {
        // Skips an observer that an earlier callback in this walk has removed or replaced. One
        // that was added meanwhile isn't in the copy, and hears only of later results.
        if (!observer->Owner || std::ranges::count(request->Observers, observer) == 0) continue;
        if (const auto& call = (*observer).*callback) Contain([&] { call(reason); });
    }
}

// ---- The list of servers ----

void PackagesDownloader::OnSessionChanged() {
    _cdn->IsCdnCorrect() ? StartWaitingRequests() : _cdn->RequestCdn();
}

// Begins at server 0, so a request that has used up all servers gets a full new round.
void PackagesDownloader::StartWaitingRequests() {
    for (const Request& request : std::vector(_inProcess)) {
        if (IsWaiting(request)) StartDownload(request, 0);
    }
}

// Tells only the requests that wait for a server. They stay in _inProcess for the next attempt,
// and running downloads go on.
void PackagesDownloader::OnCdnFailed() {
    for (const Request& request : std::vector(_inProcess)) {
        if (IsWaiting(request)) Notify(request, &PackageDownload::OnDone, PackageCallbackReason::Error);
    }
}

// ---- One download ----

void PackagesDownloader::StartDownload(const Request& request, size_t cdnIndex) {
    const Package& package = request->Config;
    const int64_t freeBytes = _utils->GetAvailableDiskMemoryBytes();
    // Exactly enough space will do: with 50 bytes needed, 50 free bytes start the download and 49
    // don't. This is checked again for each server, and a refusal turns a running request back
    // into a waiting one.
    request->IsStarted = freeBytes >= package.SizeBytes;
    if (!request->IsStarted) {
        EventsCoreAnalytics::DownloadError(
            request->AnalyticsMeta, PackagesUtils::Subject(CachedPackageMeta::Of(package)), "NoSpace",
            fmt::format("Available space: '{}'. Required: '{}'", freeBytes, package.SizeBytes), package.Url);
        return Notify(request, &PackageDownload::OnDone, PackageCallbackReason::NoSpace);
    }

    request->CdnIndex = cdnIndex;
    request->Url = JoinAddress(_cdn->GetApi()[cdnIndex], package.Url);
    // Set anew for each server, so the reported duration covers only the server that delivered the
    // file.
    request->StartTime = DateTime::Now();
    using Failure = const net::ENetworkRequestFailedResult&;
    // The callbacks hold the request by shared pointer, so it outlives its removal from _inProcess
    // for as long as the client keeps them.
    const auto onArrived = [this, request] { OnFileArrived(request); };
    const auto onFailed = [this, request](Failure f) { OnServerFailed(request, OutcomeOf(f), f.Reason, f.Message); };
    const auto onAttempt = [request](Failure f) { Notify(request, &PackageDownload::OnAttemptFailed, OutcomeOf(f)); };
    // If the client fails id 5 before this call returns, OnServerFailed may already have started
    // the next server and stored id 6. The maximum of 6 and 5 then keeps 6, the download that is
    // really running.
    const uint64_t id = _network->RequestPackage(request->Url, DownloadTargetOf(package), WhileAlive(this, onArrived),
                                                 WhileAlive(this, onFailed), WhileAlive(this, onAttempt));
    // The client may have answered already. Then the request was aborted, or has moved on to a later id.
    request->RequestId = std::max(request->RequestId, id);
    // An abort during the call above knew only the older RequestId, so the new download has to be
    // ended here.
    if (request->Observers.empty()) _network->Abort(id);
}

void PackagesDownloader::OnFileArrived(const Request& request) {
    const std::string path = DownloadTargetOf(request->Config);
    if (const std::string error = CheckDownload(path, request->Config); !error.empty()) {
        std::error_code ignored;
        std::filesystem::remove(path, ignored);
        // A bad file counts as a failure of this server, so the next one gets its chance.
        return OnServerFailed(request, PackageCallbackReason::BadFile, "Bad File", error);
    }
    // No other server is tried here: the file was good, and only storing it on the device has
    // failed.
    if (!HandOver(*request)) {  // the disk may have room for it in the next session
        request->IsStarted = false;
        return Notify(request, &PackageDownload::OnDone, PackageCallbackReason::Error);
    }
    // Taken out before the observers are told, so a callback that calls Download for the same
    // package gets a new request instead of joining the finished one.
    std::erase(_inProcess, request);
    std::erase_if(_ending, [](const auto& ending) { return ending.expired(); });
    _ending.push_back(request);
    Notify(request, &PackageDownload::OnDone, PackageCallbackReason::Success);
}

void PackagesDownloader::OnServerFailed(const Request& request, PackageCallbackReason outcome,
                                        const AnalyticsWord& reason, const std::string& error) {
    EventsCoreAnalytics::DownloadError(request->AnalyticsMeta,
                                       PackagesUtils::Subject(CachedPackageMeta::Of(request->Config)), reason, error,
                                       request->Url);
    // Nobody is left to download for, so the remaining servers aren't tried.
    if (request->Observers.empty()) return;
    // With three servers, index 0 leads to 1 and 1 to 2; at index 2 the test 3 < 3 fails and the
    // round ends. Observers then hear only the last server's outcome, while analytics has had a
    // report for each failure.
    if (request->CdnIndex + 1 < _cdn->GetApi().size()) return StartDownload(request, request->CdnIndex + 1);
    request->IsStarted = false;
    Notify(request, &PackageDownload::OnDone, outcome);
}

bool PackagesDownloader::HandOver(const PackageRequest& request) {
    const CachedPackageMeta package = CachedPackageMeta::Of(request.Config);
    // Just one of the two registry calls is made, depending on UseColdUpdate. Only AddToRegistry
    // can make the handover fail; a false from AddToUpdate means that the file is already in
    // place.
    if (!request.UseColdUpdate && !_registry->AddToRegistry(package, request.AnalyticsMeta.EventId)) return false;
    const bool isUpdate = request.UseColdUpdate && _registry->AddToUpdate(package);

    // The device's clock may be set back during a download, and converting a negative double to
    // uint32_t is undefined. Fractions are cut off: 12.7 is reported as 12.
    const double seconds = std::max(0.0, (DateTime::Now() - request.StartTime).TotalSeconds());
    const float freeMegabytes = static_cast<float>(_utils->GetAvailableDiskMemoryBytes()) / 1024 / 1024;
    EventsCoreAnalytics::DownloadSuccess(request.AnalyticsMeta, static_cast<uint32_t>(seconds), freeMegabytes,
                                         request.Url, package.PackageType, isUpdate);
    return true;
}

}  // namespace vellicor::events
