#include "levels/catalogue/OrvilCatalogProvider.h"

#include <algorithm>

#include "app/analytics/EventsSenders.h"
#include "app/common/EDebugUtils.h"
#include "app/common/ListExtensions.h"
#include "app/common/OptionalService.h"
#include "core/extensions/CollectionExtensions.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "levels/catalogue/IContentPacks.h"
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

// ---- The current catalogue ----

template <class T>
T& OrvilCatalogProviderBase<T>::Catalog() {
    if (!_current) InitializeCurrentCatalog();
    return *_current;
}

template <class T>
std::string OrvilCatalogProviderBase<T>::SavedPath() const {
    return Folder() + "/" + _names.SavedFile;
}

template <class T>
void OrvilCatalogProviderBase<T>::InitializeCurrentCatalog() {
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
    return SetCurrentCatalog(bytes, false);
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
    if (file.empty()) return false;  // the application is shipped with all levels that there are
    if (!SetCurrentCatalog(BytesOf(file), false)) return false;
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
    if (changeImmediately) {
        ApplyCatalogImmediate(std::move(catalog));
    } else if (!_current) {
        SetCurrent(std::move(catalog));
    }
    OnRemoteCatalogInitialized();
    return true;
}

template <class T>
void OrvilCatalogProviderBase<T>::SetCurrent(std::shared_ptr<T> catalog) {
    _current = std::move(catalog);
    CacheCatalog(*_current);
}

// ---- Changes ----

template <class T>
void OrvilCatalogProviderBase<T>::ApplyCatalogImmediate(std::shared_ptr<T> catalog) {
    if (!_changeBlockers.empty()) {
        _held = std::move(catalog);
    } else {
        SetCurrent(std::move(catalog));
    }
}

template <class T>
void OrvilCatalogProviderBase<T>::RemoveCatalogChangeBlocker(const Object* blocker) {
    RemoveFirst(_changeBlockers, blocker);
    if (_changeBlockers.empty() && _held) SetCurrent(std::exchange(_held, nullptr));
}

template <class T>
void OrvilCatalogProviderBase<T>::OnCatalogReceived(storage::ByteView body, const std::string& eTag,
                                                    bool changeImmediately) {
    if (body.empty()) {
        Catalog();
        return;
    }
    if (!SetCurrentCatalog(body, changeImmediately)) return;
    // With a tag for a copy that isn't there the server would never send that copy again.
    if (SaveCatalog(body) && !eTag.empty()) _data->Set(_names.ETag, eTag);
    OnCatalogModified();
}

template <class T>
bool OrvilCatalogProviderBase<T>::SaveCatalog(storage::ByteView bytes) {
    try {
        std::exception_ptr error;
        if (!ApplicationUtils::CreateDirectory(Folder(), error)) std::rethrow_exception(error);
        WriteWholeFile(SavedPath(), bytes);
        return true;
    } catch (const std::exception& error) {
        EDebugUtils::LogToLocalAndAnalytics(SavedPath(), _names.CatalogName, error.what(),
                                            GameHandledReason::write_exception);
        return false;
    }
}

template class OrvilCatalogProviderBase<OrvilRegularCatalogServerData>;
template class OrvilCatalogProviderBase<OrvilBonusCatalogServerData>;

// ---- The regular levels ----

OrvilRegularCatalogProvider::OrvilRegularCatalogProvider(std::shared_ptr<OrvilDataController> data)
    : OrvilCatalogProviderBase({"RegularCatalog", "OrvilDefaultCatalog-Android", "OrvilSavedCatalog",
                                &OrvilDataContainer::DefaultRegularCatalogApplied, &OrvilDataContainer::ETagRegular},
                               std::move(data)) {}

void OrvilRegularCatalogProvider::CacheCatalog(const OrvilRegularCatalogServerData& catalog) {
    const int before = _data->Get().LastUsedRegularCatalogId;
    if (catalog.CatalogId == before) return;
    _data->Set(&OrvilDataContainer::LastUsedRegularCatalogId, catalog.CatalogId);
    app::OptionalService<app::IContentEventsSender>().SendCatalogChanged(before, catalog.CatalogId);
}

// ---- The bonus levels ----

OrvilBonusCatalogProvider::OrvilBonusCatalogProvider(std::shared_ptr<OrvilDataController> data)
    : OrvilCatalogProviderBase({"BonusCatalog", "OrvilDefaultBonusCatalog-Android", "OrvilSavedBonusCatalog",
                                &OrvilDataContainer::DefaultBonusCatalogApplied, &OrvilDataContainer::ETagBonus},
                               std::move(data)) {}

void OrvilBonusCatalogProvider::Init(Ref<savedata::AdditionalLevelsProvider> playersLevels) {
    _playersLevels = playersLevels;
    OnCatalogModified.Add(this, &OrvilBonusCatalogProvider::MergeIntoPlayersList);
}

std::vector<ClientCatalogAdditionalLevel> OrvilBonusCatalogProvider::GenerateClientCatalogAndShuffle() {
    std::vector<ClientCatalogAdditionalLevel> levels;
    for (const OrvilBonusLevel& level : Catalog().OrvilContentLevels->Levels) {
        levels.push_back({level.LevelId, level.AvailableDate});
    }
    app::ListExtensions::ShuffleInPlace(levels);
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
        std::erase_if(levels, [this](ClientCatalogAdditionalLevel& level) {
            const OrvilBonusLevel* found = Catalog().SearchByOrvilId(level.OrvilLevelId);
            if (found) level.AvailableDate = found->AvailableDate;
            return !found;
        });
    }
    players.SaveDataContainer();
}

}  // namespace vellicor::levels
