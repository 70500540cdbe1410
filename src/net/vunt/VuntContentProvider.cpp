/*
 * Delivers content bundles from the disk cache or from a list of CDNs, with one shared download
 * per path. RequestContent puts the caller into the model of its path, and only the caller that
 * created the model starts the work. A download goes from Download to Check, then CheckAndStore in
 * the background, then OnChecked; a failure on the way moves on to the next CDN through
 * TryNextCdn. Answer ends the model and calls its callers one by one. Callbacks may abort or
 * request again, so the models are shared pointers and the steps look again at who still waits.
 */
#include "net/vunt/VuntContentProvider.h"

#include <algorithm>
#include <filesystem>

#include "core/data/CrcCalculator.h"
#include "core/threading/BackgroundWork.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleFile.h"
#include "net/http/ENetwork.h"
#include "net/vunt/VuntAnalytics.h"

namespace vellicor::net {

namespace {

constexpr const char* LoadError = "error on load asset bundle from file";
constexpr size_t MostCdns = 32;  // offline, each is refused inside the previous one's callback

}  // namespace

// One download, shared by all who ask for its path.
struct VuntContentProvider::VuntContentRequestModel {
    // Stays here even if the first caller aborts, since the path, the checksum and the CDNs are
    // read from it until the end.
    VuntContentRequest First;
    std::map<uint64_t, VuntContentRequest> Requests;  // the callers that wait, in the order of their arrival
    size_t CdnIndex = 0;
    uint64_t NetworkRequestId = 0;

    const std::string& Path() const { return First.ContentRelativePath; }
    // Asks only those who still wait, so the answer can change when a caller joins or aborts.
    bool AnyRequestUsesCache() const {
        return std::ranges::any_of(Requests, [](const auto& caller) { return caller.second.CacheAvailable; });
    }
};

// What the background check hands back to OnChecked. WasToBeStored without IsStored means that
// storing was wanted but didn't succeed.
struct VuntContentProvider::Checked {
    uint32_t Crc = 0;
    std::shared_ptr<const BundleFile> File;  // null if the checksum is wrong or the body is not a bundle
    bool WasToBeStored = false, IsStored = false;
    std::string WriteError;
};

VuntContentProvider::VuntContentProvider(Ref<ENetwork> network, FileDataType contentType, const std::string& subfolder)
    : _network(std::move(network)), _cache(contentType, subfolder) {}

void VuntContentProvider::CacheContent(VuntContentRequest request) {
    if (ContentCached(request.ContentRelativePath)) return;
    // Without OnSuccess and OnRead, Answer treats the caller as one that only wants the file in
    // the cache.
    request.OnSuccess = nullptr;
    request.OnRead = nullptr;
    request.CacheAvailable = true;
    RequestContent(std::move(request));
}

void VuntContentProvider::RequestContent(VuntContentRequest request) {
    const std::string& path = request.ContentRelativePath;
    request.CdnCollection.resize(std::min(request.CdnCollection.size(), MostCdns));
    bool isJoining = _running.contains(path);
    if (!isJoining) _running[path] = std::make_shared<VuntContentRequestModel>(VuntContentRequestModel{request});
    Model model = _running[path];
    // Ids start at 1 and grow, which keeps the map of callers in the order of their arrival.
    uint64_t id = ++_lastId;
    model->Requests[id] = request;
    _byCaller[id] = model;
    if (request.OnRegister) Contain([&] { request.OnRegister(id); });
    // OnRegister may already have aborted this id; with nobody left, no work starts.
    if (isJoining || model->Requests.empty()) return;

    if (!VuntCacheController::IsValidPath(path)) {
        VuntAnalytics::Report(VuntAnalytics::Reason::invalid_value, path, "the path is not a place in the cache");
        Answer(model, nullptr, false);
    } else if (request.CacheAvailable && _cache.HasContent(path)) {
        LoadCached(model);
    } else {
        Download(model);
    }
}

void VuntContentProvider::LoadCached(const Model& model) {
    auto read = [path = _cache.GetContentPath(model->Path())]() -> File {
        try {
            return BundleFile::Open(path);
        } catch (const AssetError&) {
            return nullptr;
        }
    };
    // Without OnRead the file is read right here, so the answer comes before RequestContent
    // returns. The first caller decides this for the model.
    if (!model->First.OnRead) return OnCachedRead(model, read());
    BackgroundWork::Run(read, WhileAlive(this, [this, model](const File& file) { OnCachedRead(model, file); }));
}

void VuntContentProvider::OnCachedRead(const Model& model, const File& file) {
    if (model->Requests.empty()) return;
    if (file) return Answer(model, file, false);
    VuntAnalytics::Report(VuntAnalytics::Reason::read_exception, _cache.GetContentPath(model->Path()), LoadError);
    // The broken file must go from the disk and the index, or later requests would find it again.
    _cache.RemoveContent(model->Path());
    Download(model);
}

void VuntContentProvider::Download(const Model& model) {
    const VuntContentRequest& first = model->First;
    size_t cdn = model->CdnIndex;
    // Reached after the last CDN, and at once if the list is empty.
    if (cdn >= first.CdnCollection.size()) return Answer(model, nullptr, false);

    auto onSuccess = [this, model](const ENetworkRequestSucceedResult& result) {
        Check(model, std::make_shared<const std::string>(result.DownloadHandler->TakeText()));
    };
    uint64_t id = _network->Get({
        .Url = first.CdnCollection[cdn] + model->Path(),
        .Priority = first.Priority,
        .TimeOutSeconds = first.TimeOutSeconds,
        .StallSeconds = first.StallSeconds,
        .InternetCheck = first.InternetCheck,
        .RetryDelays = first.RetryDelays,
        .DisposeDownloadHandlerAfterSuccess = false,
        .OnSuccess = WhileAlive(this, onSuccess),
        .OnFailed = WhileAlive(this, [this, model](const ENetworkRequestFailedResult&) { TryNextCdn(model); }),
    });
    // An id of 0 fails the callers at once, without trying the remaining CDNs.
    if (id == 0) return Answer(model, nullptr, false);
    // If the request failed inside Get, the next CDN's is already the current one.
    if (model->CdnIndex == cdn) model->NetworkRequestId = id;
}

void VuntContentProvider::Check(const Model& model, const Body& body) {
    if (body->empty()) return TryNextCdn(model);
    // An empty file name tells CheckAndStore not to write.
    std::string file = model->AnyRequestUsesCache() ? _cache.GetContentPath(model->Path()) : "";
    // The job gets copies and the shared body, so it never touches the model, which may change
    // meanwhile.
    BackgroundWork::Run(
        [body, name = model->Path(), crc = model->First.Crc, file] { return CheckAndStore(*body, name, crc, file); },
        WhileAlive(this, [this, model, body](const Checked& checked) { OnChecked(model, body, checked); }));
}

// Runs in the background. Only a sound bundle reaches the disk.
VuntContentProvider::Checked VuntContentProvider::CheckAndStore(const std::string& body, const std::string& name,
                                                                uint32_t crc, const std::string& file) {
    Checked checked{.Crc = CrcCalculator::GetCrc(BytesOf(body)), .WasToBeStored = !file.empty()};
    if (crc != 0 && crc != checked.Crc) return checked;
    try {
        checked.File = BundleFile::Read(body, name);
        if (file.empty()) return checked;
        std::filesystem::create_directories(std::filesystem::path(file).parent_path());
        WriteWholeFile(file, BytesOf(body));
        checked.IsStored = true;
    } catch (const std::exception& error) {
        // If File is set, the bundle was read and the error came from storing it. The content is
        // still good and can be delivered.
        if (checked.File) checked.WriteError = error.what();
    }
    return checked;
}

void VuntContentProvider::OnChecked(const Model& model, const Body& body, const Checked& checked) {
    const VuntContentRequest& first = model->First;
    if (!checked.File) {
        // File is null for two reasons; comparing the checksums again tells a wrong checksum from
        // a body that is not a bundle.
        if (first.Crc != 0 && first.Crc != checked.Crc) {
            VuntAnalytics::CrcFail(model->Path(), first.Crc, checked.Crc, first.CdnCollection[model->CdnIndex]);
        } else {
            VuntAnalytics::Report(VuntAnalytics::Reason::read_exception, model->Path(), LoadError);
        }
        return TryNextCdn(model);
    }
    if (checked.IsStored) {
        // The index learns of the path only now that the whole file is on the disk.
        _cache.AddContent(model->Path());
    } else if (checked.WasToBeStored) {
        VuntAnalytics::Report(VuntAnalytics::Reason::write_exception, model->Path(), checked.WriteError);
    } else if (model->AnyRequestUsesCache()) {
        // If the first caller forbade caching and a second one allows it, the first check ran
        // without a file name. The same body is checked again, this time with one, and nothing is
        // downloaded twice.
        return Check(model, body);  // a caller that wants it cached has joined meanwhile
    }
    Answer(model, checked.File, checked.IsStored);
}

void VuntContentProvider::TryNextCdn(const Model& model) {
    ++model->CdnIndex;
    if (!model->Requests.empty()) Download(model);
}

void VuntContentProvider::TellCached(const VuntContentRequestModel& model) {
    // Walks over a copy, because OnCached may abort callers and so change the original; the lookup
    // skips those aborted meanwhile.
    for (const auto& [id, caller] : std::map(model.Requests)) {
        if (model.Requests.contains(id)) Contain([&] { Call(caller.OnCached); });
    }
}

// Without a file, the callers have failed. A callback may abort a later caller, or ask for the same path anew.
void VuntContentProvider::Answer(const Model& model, const File& file, bool wasCachedNow) {
    if (model->Requests.empty()) return;
    const auto bundle = file ? std::make_shared<Bundle>(App().GetAssets(), file) : nullptr;
    // Must come before the callbacks: a new request for this path then starts its own model
    // instead of joining one that is ending.
    _running.erase(model->Path());
    if (wasCachedNow) TellCached(*model);
    const auto deliver = [&](const VuntContentRequest& caller) {
        if (!file) return Call(caller.OnFailed);
        if (caller.OnRead) return caller.OnRead(file);
        if (caller.OnSuccess) return caller.OnSuccess(bundle);
        // This one only wanted the file to be cached.
        const bool isCached = wasCachedNow || ContentCached(model->Path());
        // Success was already told through OnCached, so this caller hears only of a failure, such
        // as a bundle that loaded but couldn't be written.
        if (caller.CacheAvailable && !isCached) Call(caller.OnFailed);
    };
    while (!model->Requests.empty()) {
        // Taking out the first caller each time, rather than iterating, allows a callback to abort
        // others. The caller itself is forgotten before its callback runs, so aborting its own id
        // there does nothing.
        const auto next = model->Requests.extract(model->Requests.begin());
        _byCaller.erase(next.key());
        Contain([&] { deliver(next.mapped()); });
    }
}

void VuntContentProvider::ForceUseLastAttemptRequestContent(const std::string& contentRelativePath) {
    auto found = _running.find(contentRelativePath);
    if (found == _running.end()) return;
    // Clearing the delays affects the requests to later CDNs; the one under way has its own copy
    // of the settings and is told through the network.
    found->second->First.RetryDelays.clear();
    _network->ForceRunLastAttempt(found->second->NetworkRequestId);
}

void VuntContentProvider::AbortRequest(uint64_t contentRequestId) {
    auto caller = _byCaller.extract(contentRequestId);
    if (!caller) return;
    const Model& model = caller.mapped();
    model->Requests.erase(contentRequestId);
    if (!model->Requests.empty()) return;
    // The extracted node keeps the model alive here. After Answer has dropped it, a new model may
    // stand under the same path; the comparison keeps an abort of an old caller from removing that
    // one.
    if (auto found = _running.find(model->Path()); found != _running.end() && found->second == model)
        _running.erase(found);
    _network->Abort(model->NetworkRequestId);
}

}  // namespace vellicor::net
