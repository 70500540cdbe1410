/*
 * Keeps a catalogue of levels usable without a connection and refreshes it from the server. The
 * first use takes the saved copy, then the default one, then an empty one. A reply is decoded and
 * validated, and then becomes current, waits as the newest, or is held until the last blocker
 * goes. Accepted bytes are saved with their tag, so the next start loads them and the server can
 * confirm them instead of sending them again. The regular and bonus providers share this path and
 * add their names, addresses and reactions to a change.
 */
#include "levels/catalogue/OrvilCatalogProvider.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>

#include "app/analytics/EventsSenders.h"
#include "app/common/EDebugUtils.h"
#include "app/common/ListExtensions.h"
#include "app/common/OptionalService.h"
#include "core/di/ProjectContext.h"
#include "core/extensions/CollectionExtensions.h"
#include "core/extensions/Shuffle.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "levels/catalogue/IContentPacks.h"
#include "levels/catalogue/OrvilServerLink.h"
#include "levels/catalogue/OrvilSystemInfoHeaders.h"
#include "levels/segmentation/LevelsSegmentationWrapper.h"
#include "net/http/ClientHeaders.h"
#include "net/http/ENetwork.h"
#include "net/http/InternetStateProvider.h"
#include "net/http/Revalidate.h"
#include "savedata/player/AdditionalLevelsProvider.h"
#include "savedata/player/ClientAdditionalLevelsCatalogProvider.h"

namespace vellicor::levels {

using app::EDebugUtils;
using app::GameHandledReason;
using savedata::ClientCatalogAdditionalLevel;
using savedata::OrvilDataContainer;

namespace {

std::string Folder() {
    return ApplicationUtils::GameResources() + "/orvil";
}

// Bytes that can't be read are reported under the type's name and yield null. Whether the content
// makes sense is checked later, in SetCurrentCatalog.
template <class T>
std::shared_ptr<T> Decode(storage::ByteView bytes) {
    std::shared_ptr<T> catalog;
    std::string error;
    if (OrvilDataFacade().TryDeserialize(bytes, catalog, &error)) return catalog;
    const std::string& type = ClassOf<T>().name;
    EDebugUtils::LogToLocalAndAnalytics(type, type, error, app::GameHandledReasonClient::converting_exception);
    return nullptr;
}

}  // namespace

template <class T>
OrvilCatalogProviderBase<T>::OrvilCatalogProviderBase(const Names& names, const OrvilInitializationData& setup,
                                                      std::shared_ptr<OrvilServerLink> link,
                                                      std::shared_ptr<OrvilDataController> data)
    : _names(names),
      _data(std::move(data)),
      _network(setup.Network),
      _internet(setup.InternetStateProvider),
      _client(setup.Client),
      _link(std::move(link)) {}

template <class T>
void OrvilCatalogProviderBase<T>::Init(GroupsProvider groupsProvider) {
    // RequestHeaders reads the groups, so they must be stored before the request starts.
    ActualGroupsProvider = std::move(groupsProvider);
    AttemptRequestCatalog();
}

// ---- The request ----

template <class T>
void OrvilCatalogProviderBase<T>::AttemptRequest(std::optional<int> immediateCatalogId) {
    _internet->DoWithInternetAvailable(WhileAlive(this, [=, this] { RequestCatalog(immediateCatalogId); }));
}

template <class T>
void OrvilCatalogProviderBase<T>::RequestCatalog(std::optional<int> immediateCatalogId) {
    // The flag is captured when the request is sent. If it was false then and the default copy has
    // been applied since, the reply is dropped and the catalogue is requested again, now without
    // the groups. The repeated request captures the new value, so its reply passes unless the flag
    // changes again. It also gives up an immediate id.
    auto onDone = [=, this, wasDefaultApplied = IsDefaultCatalogApplied()](const net::Revalidation& reply) {
        if (reply.Outcome == net::Revalidation::Failed) return;
        // The player has begun with the default copy meanwhile, and must not be moved to a test group's order of levels.
        if (IsNeedCheckDefaultCatalogWasApplied() && IsDefaultCatalogApplied() != wasDefaultApplied) {
            return RequestCatalog(std::nullopt);
        }
        OnCatalogReceived(reply.Body, reply.ETag.value_or(""), immediateCatalogId.has_value());
    };
    net::ENetworkRequestModel request{.Url = GetCatalogRequestUrl(_link->GetLink(), immediateCatalogId),
                                      .Headers = RequestHeaders(),
                                      .StallSeconds = static_cast<float>(_link->GetTimeout())};
    net::Revalidate(*_network, {net::ENetworkRequestType::Post, std::move(request)}, TagOfSavedCatalog(),
                    WhileAlive(this, onDone));
}

template <class T>
HttpHeaders OrvilCatalogProviderBase<T>::RequestHeaders() const {
    using Device = OrvilSystemInfoHeaders;
    HttpHeaders headers{{"x-jexo-qorv", _client->Qorv()},
                        {"x-jexo-zolm", _client->Zolm()},
                        {"x-jexo-app-version", _client->AppVersion()},
                        {"Content-Type", "application/json"},
                        {"Accept", "application/octet-stream"},
                        {"Accept-Language", _client->Locale()},
                        {"x-jexo-screen-resolution", Device::GetScreenResolution()},
                        {"x-jexo-ram", Device::GetRamInMegaBytes()},
                        {"x-jexo-opengl-version", Device::GetOpenGLVersion()},
                        {"x-jexo-device-model", Device::GetDeviceModel()},
                        {"x-jexo-android-abi", Device::GetProcessorType()},
                        {"x-jexo-os-version", Device::GetOSVersion()}};
    // Groups are named only as long as the default copy hasn't been applied. Groups 3 and 8 are
    // sent as "3,8".
    if (!IsDefaultCatalogApplied() && ActualGroupsProvider) {
        headers.Set("x-jexo-ab", fmt::format("{}", fmt::join(ActualGroupsProvider->ActualGroups(), ",")));
    }
    return headers;
}

template <class T>
std::string OrvilCatalogProviderBase<T>::TagOfSavedCatalog() const {
    // A tag without its file would let the server confirm a copy that is gone. With the error code
    // a missing file is simply false and throws nothing.
    std::error_code missing;
    return std::filesystem::is_regular_file(SavedPath(), missing) ? _data->Get().*_names.ETag : "";
}

// ---- The current catalogue ----

template <class T>
T& OrvilCatalogProviderBase<T>::Catalog() {
    // This may read a file and raise events on first use. Afterwards there is a catalogue in any
    // case, since the last resort is an empty one.
    if (!_current) InitializeCurrentCatalog();
    return *_current;
}

template <class T>
std::string OrvilCatalogProviderBase<T>::SavedPath() const {
    return Folder() + "/" + _names.SavedFile;
}

template <class T>
void OrvilCatalogProviderBase<T>::InitializeCurrentCatalog() {
    // The empty catalogue is set directly, so no initialization event is raised for it. It still
    // counts as current: a server catalogue that arrives later without an immediate change waits
    // as the newest.
    if (!ApplySavedCatalog() && !ApplyDefaultCatalog()) SetCurrent(std::make_shared<T>(T::Empty()));
}

template <class T>
bool OrvilCatalogProviderBase<T>::ApplySavedCatalog() {
    std::vector<uint8_t> bytes;
    try {
        bytes = ReadWholeFile(SavedPath());
    } catch (const std::exception&) {
        return false;  // as at the first start
    }
    // At first use nothing is current yet, so the copy is applied at once in spite of the false.
    if (SetCurrentCatalog(bytes, false)) return true;
    _data->Set(_names.ETag, "");  // or the server would go on confirming the damaged copy
    return false;
}

template <class T>
bool OrvilCatalogProviderBase<T>::ApplyDefaultCatalog() {
    if (!App().GetAssets().HasFile(_names.DefaultFile)) {
        EDebugUtils::LogToLocalAndAnalytics(
            "catalog", _names.DefaultFile,
            std::string("[") + _names.CatalogName + "]: Catalog file can't find in Resources folder",
            GameHandledReason::no_file);
        return false;
    }
    const std::string file = App().GetAssets().File(_names.DefaultFile);
    if (!SetCurrentCatalog(BytesOf(file), false)) return false;
    // This is set only after the copy has been accepted, because it changes what later requests
    // tell the server.
    _data->Set(_names.IsDefaultApplied, true);
    return true;
}

template <class T>
bool OrvilCatalogProviderBase<T>::SetCurrentCatalog(storage::ByteView bytes, bool changeImmediately) {
    const std::string logged = std::string("[Orvil][") + _names.CatalogName + "]: ";
    std::shared_ptr<T> catalog = Decode<T>(bytes);
    if (!catalog) {
        LogError(logged + "deserializing catalog failed");
        return false;
    }
    if (!catalog->IsValid()) {
        LogError(logged + "catalog deserialized, but validation failed");
        EDebugUtils::LogToLocalAndAnalytics("catalog", nullptr, "Catalog validation failed",
                                            GameHandledReason::invalid_value);
        return false;
    }
    // An immediate change goes through the blockers. Otherwise the catalogue fills an empty place,
    // or waits in `_newest` so that the levels don't change under a running game. A rejected
    // catalogue has returned before this and changes nothing.
    if (changeImmediately) {
        ApplyCatalogImmediate(std::move(catalog));
    } else if (!_current) {
        SetCurrent(std::move(catalog));
    } else {
        _newest = std::move(catalog);
    }
    // This is raised for a waiting or held catalogue too, so a listener that reads Catalog() may
    // still get the former one.
    OnRemoteCatalogInitialized();
    return true;
}

template <class T>
void OrvilCatalogProviderBase<T>::SetCurrent(std::shared_ptr<T> catalog) {
    _current = std::move(catalog);
    // Once it is in use it no longer waits. A different, newer catalogue stays in place for
    // UseNewestCatalog.
    if (_newest == _current) _newest = nullptr;
    CacheCatalog(*_current);
}

// ---- Changes ----

template <class T>
void OrvilCatalogProviderBase<T>::UseNewestCatalog() {
    if (!_newest) return;
    // Otherwise the last blocker's removal would put the held catalogue back over the newer one.
    // This path doesn't ask the blockers.
    _held = nullptr;
    SetCurrent(_newest);
}

template <class T>
void OrvilCatalogProviderBase<T>::ApplyCatalogImmediate(std::shared_ptr<T> catalog) {
    // An older catalogue may be waiting here; left in place, it could replace this one at the next
    // UseNewestCatalog. SetCurrent clears the entry again when this catalogue is applied.
    _newest = catalog;
    if (!_changeBlockers.empty()) {
        _held = std::move(catalog);
    } else {
        SetCurrent(std::move(catalog));
    }
}

template <class T>
void OrvilCatalogProviderBase<T>::RemoveCatalogChangeBlocker(const Object* blocker) {
    RemoveFirst(_changeBlockers, blocker);
    // Only the catalogue held last is applied: if A and then B arrive while blocked, B replaces A.
    // The exchange empties `_held` before SetCurrent runs, so it can't be applied a second time.
    if (_changeBlockers.empty() && _held) SetCurrent(std::exchange(_held, nullptr));
}

template <class T>
void OrvilCatalogProviderBase<T>::OnCatalogReceived(storage::ByteView body, const std::string& eTag,
                                                    bool changeImmediately) {
    // An empty body brings nothing new, so the local copy stays in use. The call loads it if
    // nobody has read it yet, which also tells those who wait for the catalogue. Nothing is saved,
    // and no modification is announced.
    if (body.empty()) {
        Catalog();
        return;
    }
    // A rejected body must not overwrite the last good file. An accepted one is saved even while
    // it waits, which is how it comes into use at the next start.
    if (!SetCurrentCatalog(body, changeImmediately)) return;
    // With a tag for a copy that isn't there the server would never send that copy again.
    if (SaveCatalog(body) && !eTag.empty()) _data->Set(_names.ETag, eTag);
    // A failed save doesn't prevent this, since the catalogue has been accepted in memory.
    OnCatalogModified();
}

template <class T>
bool OrvilCatalogProviderBase<T>::SaveCatalog(storage::ByteView bytes) {
    try {
        std::exception_ptr error;
        // The folder's error comes back as a value. Rethrowing it sends both kinds of failure
        // through the one report below, and the caller just gets false.
        if (!ApplicationUtils::CreateDirectory(Folder(), error)) std::rethrow_exception(error);
        WriteWholeFile(SavedPath(), bytes);
        return true;
    } catch (const std::exception& error) {
        EDebugUtils::LogToLocalAndAnalytics(SavedPath(), _names.CatalogName, error.what(),
                                            GameHandledReason::write_exception);
        return false;
    }
}

// The template's methods are defined in this source file, so each catalogue type must be
// instantiated here to be linked elsewhere. A new type needs its own line.
template class OrvilCatalogProviderBase<OrvilRegularCatalogServerData>;
template class OrvilCatalogProviderBase<OrvilBonusCatalogServerData>;

// ---- The regular levels ----

OrvilRegularCatalogProvider::OrvilRegularCatalogProvider(const OrvilInitializationData& setup,
                                                         std::shared_ptr<OrvilDataController> data)
    : OrvilCatalogProviderBase({"RegularCatalog", "OrvilDefaultCatalog-Android", "OrvilSavedCatalog",
                                &OrvilDataContainer::DefaultRegularCatalogApplied, &OrvilDataContainer::ETagRegular},
                               setup, setup.RegularCatalogServerLink, std::move(data)) {}

std::string OrvilRegularCatalogProvider::GetCatalogRequestUrl(const std::string& baseUrl,
                                                              std::optional<int> catalogId) const {
    // An id given by the caller wins over the one from segmentation, and without either the server
    // chooses. Id 7 adds "/7" to the base address. An id found here changes only the address:
    // RequestCatalog still treats the reply as not immediate.
    if (!catalogId) {
        const auto segmentation = ProjectContext::TryGetInstance<LevelsSegmentationWrapper>();
        const LevelsSegmentationController* segments = segmentation ? segmentation->Controller() : nullptr;
        if (int id = 0; segments && segments->TryGetCatalogId(id)) catalogId = id;
    }
    return catalogId ? fmt::format("{}/{}", baseUrl, *catalogId) : baseUrl;
}

void OrvilRegularCatalogProvider::CacheCatalog(const OrvilRegularCatalogServerData& catalog) {
    const int before = _data->Get().LastUsedRegularCatalogId;
    // SetCurrent calls this for each catalogue it applies, also for the same one at every start.
    // Comparing with the stored id limits the analytics event to real changes.
    if (catalog.CatalogId == before) return;
    _data->Set(&OrvilDataContainer::LastUsedRegularCatalogId, catalog.CatalogId);
    app::OptionalService<app::IContentEventsSender>().SendCatalogChanged(before, catalog.CatalogId);
}

// ---- The bonus levels ----

OrvilBonusCatalogProvider::OrvilBonusCatalogProvider(const OrvilInitializationData& setup,
                                                     std::shared_ptr<OrvilDataController> data)
    : OrvilCatalogProviderBase({"BonusCatalog", "OrvilDefaultBonusCatalog-Android", "OrvilSavedBonusCatalog",
                                &OrvilDataContainer::DefaultBonusCatalogApplied, &OrvilDataContainer::ETagBonus},
                               setup, setup.BonusCatalogServerLink, std::move(data)) {}

void OrvilBonusCatalogProvider::Init(Ref<savedata::AdditionalLevelsProvider> playersLevels,
                                     GroupsProvider groupsProvider) {
    _playersLevels = playersLevels;
    // The base class starts the request, and its reply raises this event. The listener and the
    // player's list that it uses must therefore be in place first.
    OnCatalogModified.Add(this, &OrvilBonusCatalogProvider::MergeIntoPlayersList);
    OrvilCatalogProviderBase::Init(std::move(groupsProvider));
}

std::vector<ClientCatalogAdditionalLevel> OrvilBonusCatalogProvider::GenerateClientCatalogAndShuffle() {
    std::vector<ClientCatalogAdditionalLevel> levels;
    for (const OrvilBonusLevel& level : Catalog().OrvilContentLevels->Levels) {
        levels.push_back({level.LevelId, level.AvailableDate});
    }
    // The shuffled order is the one the player keeps, because later merges don't shuffle a list
    // that has entries.
    core::Shuffle(levels, app::ShuffleRandom::Current());
    return levels;
}

bool OrvilBonusCatalogProvider::IsBonusLevelIsDc(int orvilLevelId) {
    return app::OptionalService<IDailyChallengeLevels>().IsBonusLevelIsDc(orvilLevelId);
}

// Levels that have left the catalogue go, the others keep their order. New ones come when the list starts anew.
void OrvilBonusCatalogProvider::MergeIntoPlayersList() {
    savedata::ClientAdditionalLevelsCatalogProvider& players = _playersLevels->ClientCatalogProvider();
    std::vector<ClientCatalogAdditionalLevel>& levels = players.DataContainer().AdditionalLevels;
    if (levels.empty()) {
        levels = GenerateClientCatalogAndShuffle();
    } else {
        // If the list is 5, 9, 2 and the catalogue has 2, 9 and 11, the result is 9, 2. Levels
        // that stay take over the catalogue's date on the way.
        std::erase_if(levels, [this](ClientCatalogAdditionalLevel& level) {
            const OrvilBonusLevel* found = Catalog().SearchByOrvilId(level.OrvilLevelId);
            if (found) level.AvailableDate = found->AvailableDate;
            return !found;
        });
    }
    // `levels` refers to the container's own list, so this one call stores the outcome of both
    // branches.
    players.SaveDataContainer();
}

}  // namespace vellicor::levels
