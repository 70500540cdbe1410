/*
 * Runs the update of the monthly packs from the first look to the saved file. A routine copies the
 * built-in packs that are needed, then asks the service for its catalogue; the answer is stored,
 * its months are merged into the cache index, unused packs are deleted and the remaining downloads
 * start. A month with a usable pack keeps it while a newer entry waits for another one. Callbacks
 * may run inside the call that starts a request, so flags are set and lists are copied beforehand.
 * The flag _downloadingContent is shared by catalogue requests and forced downloads, so that one
 * holds back the other.
 */
#include "liveops/daily/content/DailyChallengeResourceManager.h"

#include <fmt/format.h>

#include <set>

#include "core/threading/RoutineManager.h"
#include "core/utils/ApplicationUtils.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/DailyChallengeSettings.h"
#include "liveops/daily/content/DailyChallengeCacheManager.h"
#include "liveops/daily/content/Validator.h"
#include "liveops/daily/data/DailyChallengeDataController.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::daily {

// The doubled braces are fmt's escape for literal ones. A missing inner failure is written as
// null.
std::string PackageFallbackData::ToString() const {
    return fmt::format(R"({{"InternalFallBackData":{},"FileId":{}}})",
                       InternalFallBackData ? InternalFallBackData->ToString() : "null", FileId);
}

std::string DailyChallengeLocalPath::GetBuiltInContentPath(const std::string& subfolder) {
    // The last folder is the android one whatever platform the game runs on.
    const std::string folder = fmt::format("{}/{}/{}/{}", App().Options().AssetsFolder, Constants::StreamingPacksFolder,
                                           Constants::PackageId, EnumName(DailyChallengeBackendPlatform::android));
    return subfolder.empty() ? folder : folder + "/" + subfolder;
}

DailyChallengeResourceManager::DailyChallengeResourceManager(std::shared_ptr<DailyChallengeSettings> settings,
                                                             Ref<DailyChallengeDataController> dataController,
                                                             Ref<DailyChallengeCacheManager> cacheManager,
                                                             Ref<DailyChallengeBackendApi> backendApi)
    : _settings(std::move(settings)),
      _dataController(std::move(dataController)),
      _cacheManager(std::move(cacheManager)),
      _backendApi(std::move(backendApi)) {}

// A reference into the stored data: changes take effect at once, but last beyond this run only
// after a SaveBackendData.
DailyChallengeBackendResponseModel& DailyChallengeResourceManager::Catalogue() const {
    return _dataController->BackendData().Response;
}

// ---- When to look for content ----

void DailyChallengeResourceManager::Initialize(platform::IJexoAppController& appController,
                                               DailyChallengeController& controller) {
    appController.SessionStateChanged.Add(this, &DailyChallengeResourceManager::OnSessionStateChanged);
    controller.OnDateChanged.Add(this, &DailyChallengeResourceManager::OnDateChanged);
    StartContentRoutine();
}

void DailyChallengeResourceManager::OnSessionStateChanged(platform::JexoSessionState state) {
    if (state == platform::JexoSessionState::started) StartContentRoutine();
}

void DailyChallengeResourceManager::OnDateChanged() {
    _isClockWrong = false;  // the player may have corrected it
    StartContentRoutine();
}

void DailyChallengeResourceManager::OnFileInvalidated() {
    // Without this reset LoadLocalContent would return at once, and a built-in pack could not
    // stand in for the lost file.
    _isLocalContentLoading = false;
    StartContentRoutine();
}

void DailyChallengeResourceManager::StartContentRoutine() {
    if (RoutineManager* routines = RoutineManager::Instance()) routines->StartCor(InitialDownloadContentRoutine(this));
}

Routine DailyChallengeResourceManager::InitialDownloadContentRoutine(Ref<DailyChallengeResourceManager> self) {
    // Lets the caller finish its own work first. The object may be destroyed during any wait,
    // hence the static routine and the test of self after each one.
    co_await NextFrame();
    if (self) co_await LoadLocalContent(self);
    // Follows the built-in packs, so that the catalogue is merged into an index that already knows
    // them. A second routine started meanwhile skips the loading and can get here sooner, which
    // SaveLocalPack allows for.
    if (self) self->DownloadContent();
}

// From the 20th on the next month is fetched too. The calendar also reaches to today if the clock is before its start.
std::pair<DateTime, DateTime> DailyChallengeResourceManager::GetDatesForContentPacks() const {
    // With a first month of March, the 19th of May gives March to May, and the 20th of May gives
    // March to June.
    const DateTime today = DailyChallengeTimeManager::Today();
    return {GetMonthDate(std::min(_dataController->FirstMonth(), today)),
            today.Day() >= Constants::Backend::DateForDownloadNextMonth ? today.AddMonths(1) : today};
}

// ---- The built-in packs ----

Routine DailyChallengeResourceManager::LoadLocalContent(Ref<DailyChallengeResourceManager> self) {
    if (std::exchange(self->_isLocalContentLoading, true) || self->_settings->UseCustomKiv) co_return;
    const std::shared_ptr<DailyChallengeLocalContentSettings> builtIn = self->_settings->LocalContentSettings.Get();
    if (!builtIn) co_return;
    // While no month is known from the service, the repeat flag follows the built-in packs. Once
    // the catalogue has months, its own flag stands.
    if (self->Catalogue().Content.empty() && self->Catalogue().IsRepeatable != builtIn->Response.IsRepeatable) {
        self->Catalogue() = {.IsRepeatable = builtIn->Response.IsRepeatable};
        self->_dataController->SaveBackendData();
    }
    const std::string folder = DailyChallengeLocalPath::GetBuiltInContentPath(builtIn->Subfolder);
    const std::vector<Content> selected = self->SelectLocalContentToLoad(builtIn->Response);
    for (const Content& content : selected) {
        const PackFile file = builtIn->Response.FindFile(content.FileId);
        if (!file) continue;
        const std::string path = folder + "/" + std::to_string(file->FileId);
        // Shared with the callback, so the bytes have a place to go even if this routine has
        // ended. An empty optional means still reading; an optional with no bytes in it means the
        // read has failed.
        const auto read = std::make_shared<std::optional<storage::Bytes>>();
        DailyChallengeBackendApi::RequestLocalResource(path,
                                                       [read](storage::Bytes bytes) { *read = std::move(bytes); });
        while (!*read) co_await NextFrame();
        if (!self) co_return;
        self->SaveLocalPack(content, *file, path, **read);
    }
}

std::vector<DailyChallengeBackendContentModel> DailyChallengeResourceManager::SelectLocalContentToLoad(
    const DailyChallengeBackendResponseModel& builtIn) const {
    const auto [from, to] = GetDatesForContentPacks();
    std::vector<Content> selected;
    for (const Content& content : builtIn.Content) {
        if (!Validator::IsValidContent(content)) continue;
        const DateTime month = FromUnixTimestamp(content.Date);
        // Repeatable packs are not tied to the window, as they also serve other years. Otherwise,
        // with a window from March to the 20th of June, the entry of the 1st of February is
        // skipped and that of the 1st of June is taken.
        if (!builtIn.IsRepeatable && (month < from || month > to)) continue;
        if (IsLocalPackNeeded(content)) selected.push_back(content);
    }
    return selected;
}

bool DailyChallengeResourceManager::IsLocalPackNeeded(const Content& content) const {
    const Content* cached = _dataController->CacheManagerData().CachedContent.Find(content.Date);
    // An entry whose file is gone needs the built-in pack even if the entry is the newer one. The
    // id is enough here, since the path is built from nothing else.
    return !cached || cached->UpdatedAt < content.UpdatedAt ||
           !_cacheManager->IsFileExists(File{.FileId = cached->FileId});
}

// The service may have answered since the pack was selected. Its newer entry stays, and waits for its own pack if need
// be.
void DailyChallengeResourceManager::SaveLocalPack(const Content& content, const File& file, const std::string& path,
                                                  storage::ByteView bytes) {
    if (bytes.empty()) {
        return DailyChallengeAnalytics::DailyChallengeError(ErrorCode::RequestFailed, "path=" + path,
                                                            ErrorType::dc_content_local);
    }
    // Asked again because the index may have changed while the file was being read.
    if (!IsLocalPackNeeded(content) || !_cacheManager->SaveFile(bytes, file)) return;
    const Content* cached = _dataController->CacheManagerData().CachedContent.Find(content.Date);
    // Copied before AddContentToCached overwrites the entry. If the index has 200 and the built-in
    // entry 100, the month plays the built-in pack and the entry of 200 waits.
    const std::optional<Content> newer =
        cached && cached->UpdatedAt > content.UpdatedAt ? std::optional(*cached) : std::nullopt;
    _cacheManager->AddContentToCached(content);
    // Must come last, since AddContentToCached erases the month's waiting entry.
    if (newer) _cacheManager->AddContentToUpdate(*newer);
}

// ---- The catalogue ----

void DailyChallengeResourceManager::DownloadContent() {
    // Set before the request goes out, because an immediate answer clears it again.
    if (std::exchange(_downloadingContent, true)) return;
    // A failed attempt clears the flag while its request still waits to retry. That request is
    // dropped here, or two could answer.
    _backendApi->Abort(_contentRequest);
    const auto [from, to] = GetDatesForContentPacks();
    // Without a catalogue a tag would bring "not modified" for ever.
    const std::string tag = Catalogue().Content.empty() ? "" : _dataController->BackendData().ResponseEtag;
    _contentRequest = _backendApi->RequestContent(
        {.ConfigHash = tag,
         .From = from,
         .To = to,
         .OnComplete = WhileAlive(this, &DailyChallengeResourceManager::OnContentSequenceDownloaded),
         .OnError = WhileAlive(this, [this](const Fallback& failure) { OnContentFailed(failure, false); }),
         .OnErrorAttempt = WhileAlive(this, [this](const Fallback& failure) { OnContentFailed(failure, true); })});
}

void DailyChallengeResourceManager::OnContentSequenceDownloaded(const ContentAnswer& answer) {
    DailyChallengeBackendDataModel& stored = _dataController->BackendData();
    // With no response the stored catalogue and its tag stay, but the steps below still run, so
    // packs that are missing are asked for again.
    if (answer.Response) {
        stored.Response = *answer.Response;
        stored.ResponseEtag = answer.Hash;
    }
    stored.ServerTime = answer.ServerTime;
    _dataController->SaveBackendData();
    // Only months are compared: a clock some days off within May passes, while June against a
    // server in May does not. A reply without a time leaves the clock unblamed.
    _isClockWrong =
        answer.ServerTime != 0 && GetMonthDate(FromUnixTimestamp(answer.ServerTime)) != GetMonthDate(ETime::UtcNow());

    SortContent();
    for (const Content& content : Catalogue().Content) CacheContent(content);
    // After the merge, which settles the packs the months still play.
    RemovedUnusedFiles();
    // Cleared before the event, so that a listener can start another download.
    _downloadingContent = false;
    OnContentUpdated();
    DownloadKivPacks();
}

void DailyChallengeResourceManager::OnContentFailed(const Fallback& fallbackData, bool isAttempt) {
    // Cleared after a mere attempt as well, which lets DownloadContent replace a request that is
    // waiting to retry.
    _downloadingContent = false;
    OnFallback(fallbackData, isAttempt);
}

// Packs are downloaded in the order in which their months are first cached: this month, then the newest.
void DailyChallengeResourceManager::SortContent() {
    std::vector<Content>& months = Catalogue().Content;
    std::ranges::sort(months, std::greater(), &Content::Date);
    const auto current =
        std::ranges::find(months, GetMonthUnixDate(DailyChallengeTimeManager::Today()), &Content::Date);
    // If today is in June, July, June, May becomes June, July, May. The newest month takes the
    // place of the current one, and without a current month the order is simply newest first.
    if (current != months.end()) std::iter_swap(months.begin(), current);
}

// A month that has a pack keeps it until the pack of its newer entry is on the device.
void DailyChallengeResourceManager::CacheContent(const Content& content) {
    const DailyChallengeCacheManagerDataModel& index = _dataController->CacheManagerData();
    const Content* cached = index.CachedContent.Find(content.Date);
    // An entry of the same age changes nothing, so a repeated answer leaves the index alone.
    if (cached && cached->UpdatedAt >= content.UpdatedAt) return;
    const File* oldFile = cached ? index.CachedFiles.Find(cached->FileId) : nullptr;
    // There is no old pack to protect, so the month switches at once, even before its new pack has
    // arrived.
    if (!oldFile || !_cacheManager->IsFileExists(*oldFile)) return _cacheManager->AddContentToCached(content);

    const PackFile newFile = Catalogue().FindFile(content.FileId);
    // The catalogue names no such pack, so waiting for it would be pointless.
    if (!newFile) return;
    const File* copy = index.CachedFiles.Find(newFile->FileId);
    const bool isNewFileHere = copy && copy->UpdatedAt == newFile->UpdatedAt && _cacheManager->IsFileExists(*copy);
    // If both entries share a file id they also share a path, so the old pack stays playable under
    // the new entry until a download overwrites it.
    if (isNewFileHere || newFile->FileId == oldFile->FileId) return _cacheManager->AddContentToCached(content);
    // If the month plays pack 7 and the new entry names pack 9, it goes on with 7 until
    // ApplyUpdates is called for 9.
    _cacheManager->AddContentToUpdate(content);
}

void DailyChallengeResourceManager::RemovedUnusedFiles() {
    const DailyChallengeCacheManagerDataModel& index = _dataController->CacheManagerData();
    std::set<uint32_t> used;
    for (const auto& [month, content] : index.CachedContent) used.insert(content.FileId);
    // This also spares packs that are offered but that no month plays yet, such as those of
    // waiting entries.
    for (const File& file : Catalogue().Files) used.insert(file.FileId);
    // A copy, because the loop erases from the index.
    const auto files = index.CachedFiles;
    for (const auto& [fileId, file] : files) {
        if (used.contains(fileId)) continue;
        // The file goes before its entry, as DeleteFile ignores an id the index doesn't hold.
        // Neither call saves the index, so the change lasts only once something else saves it.
        _cacheManager->DeleteFile(file);
        _cacheManager->DeleteFileData(file);
    }
}

// ---- The packs ----

bool DailyChallengeResourceManager::IsPackOffered(const DateTime& date) const {
    const PackFile file = _dataController->GetFileByDateWithRepeatableReplacement(date);
    // Without a server DownloadPack would send no request, and so no callback would ever come.
    return file && Catalogue().FindFile(file->FileId) && !Catalogue().Cdn.empty();
}

std::vector<DailyChallengeBackendFileModel> DailyChallengeResourceManager::GetFilesToDownload() {
    const DailyChallengeCacheManagerDataModel& index = _dataController->CacheManagerData();
    std::vector<File> files;
    std::set<uint32_t> seen;
    // Packs of the months as they play now come before those of waiting entries.
    for (const auto* months : {&index.CachedContent, &index.CachedContentToUpdate}) {
        for (const auto& [month, content] : *months) {
            const PackFile file = Catalogue().FindFile(content.FileId);
            // Two months can share a pack, which is then checked and fetched once.
            if (!file || !seen.insert(file->FileId).second) continue;
            FileCheckFailReason reason{};
            if (_cacheManager->IsSameOrNewerFileExists(*file, reason)) continue;
            // A damaged pack is removed, whereas one that is merely old stays on the disk until
            // its successor is saved.
            if (reason == FileCheckFailReason::Crc) _cacheManager->DeleteFile(*file);
            files.push_back(*file);
        }
    }
    return files;
}

void DailyChallengeResourceManager::DownloadKivPacks() {
    if (_settings->UseCustomKiv) return;
    // The list is complete before the first request, so ApplyUpdates can change the index during
    // the loop.
    for (const File& file : GetFilesToDownload()) {
        DownloadPack(file, [this, file](const Fallback& failure, bool isAttempt) {
            // The waiting months switch before the event, so listeners already find the new
            // entries. The false sends a failed attempt at a pack to OnDownloadError too, while
            // OnKivDownloaded still gets the real isAttempt.
            failure ? OnFallback(failure, false) : _cacheManager->ApplyUpdates(file);
            OnKivDownloaded(file, !failure, isAttempt);
        });
    }
}

void DailyChallengeResourceManager::ForceUpdateContentForMonth(const DateTime& date) {
    if (_downloadingContent || _settings->UseCustomKiv || !ApplicationUtils::IsInternetConnection()) return;
    const PackFile file = _dataController->GetFileByDate(date);
    // The flag set below is cleared by a callback alone, so with no server to ask it would stay
    // set and block later downloads.
    if (!file || Catalogue().Content.empty() || Catalogue().Cdn.empty()) return;
    _downloadingContent = true;
    // The first callback from any server clears the flag, failed or not. The result goes to no
    // event.
    DownloadPack(*file, [this](const Fallback&, bool) { _downloadingContent = false; });
}

// Asks every server at once, and calls back for each. Earlier requests for the pack are dropped, so that a late retry
// can't put an old version over a newer one.
void DailyChallengeResourceManager::DownloadPack(const File& file, const OnPackDone& onDone) {
    for (uint64_t request : std::exchange(_packRequests[file.FileId], {})) _backendApi->Abort(request);
    const auto onSuccess = WhileAlive(this, [this, file, onDone](storage::ByteView bytes) {
        DailyChallengeAnalytics::DailyChallengeDownloadPackFinish(file.FileId, true, "");
        // Bytes that arrive but fail the checksum or the write count as a final failure, not as an
        // attempt.
        onDone(_cacheManager->SaveFile(bytes, file) ? nullptr : std::make_shared<StorageFallbackData>(), false);
    });
    const auto onFailed =
        WhileAlive(this, [file, onDone](const std::shared_ptr<ServerFallbackData>& cause, bool isAttempt) {
            // Wrapped so that the listener learns which pack has failed, as the cause alone
            // carries no file id here.
            const auto failure = std::make_shared<PackageFallbackData>();
            failure->InternalFallBackData = cause;
            failure->FileId = file.FileId;
            onDone(failure, isAttempt);
            DailyChallengeAnalytics::DailyChallengeDownloadPackFinish(file.FileId, false, cause->Message);
        });
    // A copy, since a callback may run inside RequestResource and lead to a new catalogue. With
    // two servers, two requests go out and onDone can run for both.
    for (const std::string& server : std::vector(Catalogue().Cdn)) {
        DailyChallengeAnalytics::DailyChallengeDownloadPackStart(file.FileId);
        const uint64_t request =
            _backendApi->RequestResource({DailyChallengeBackendApi::JoinUrl(server, file.Url), onSuccess, onFailed});
        _packRequests[file.FileId].push_back(request);
    }
}

// ---- Failures ----

DailyChallengeResourceManager::Popup DailyChallengeResourceManager::DefineErrorPopupData() const {
    // The missing connection comes first, because the verdict on the clock dates from the last
    // answer and may be out of date.
    if (!ApplicationUtils::IsInternetConnection()) return DailyChallengeJexoPopupDataProvider::GetNoInternetPopupData();
    if (_isClockWrong) return DailyChallengeJexoPopupDataProvider::GetTimeErrorPopupData();
    return DailyChallengeJexoPopupDataProvider::GetSmthWrongPopupData();
}

void DailyChallengeResourceManager::OnFallback(const Fallback& fallbackData, bool isAttempt) {
    const Popup popup = DefineErrorPopupData();
    // Stored before the event is raised, so that a listener that asks for the last error gets this
    // one.
    _lastErrorPopupData = popup;
    _lastErrorFallbackData = fallbackData;
    (isAttempt ? OnDownloadAttemptError : OnDownloadError)(popup, fallbackData);
}

}  // namespace vellicor::daily
