#pragma once

#include <optional>

#include "app/config/AbGroupsWrapper.h"
#include "core/web/HttpHeaders.h"
#include "engine/Event.h"
#include "levels/catalogue/OrvilInitializationData.h"
#include "levels/catalogue/OrvilRecords.h"
#include "savedata/player/IAdditionalLevelsAdapter.h"
#include "savedata/records/OrvilDataContainer.h"

namespace vellicor::savedata {
class AdditionalLevelsProvider;
}

namespace vellicor::levels {

using GroupsProvider = std::shared_ptr<app::IActualGroupsProvider>;

// What is noted of both catalogues between runs.
class OrvilDataController
    : public savedata::StoredDataController<savedata::OrvilDataContainer, savedata::OrvilDataWrapper> {
public:
    explicit OrvilDataController(savedata::SaveDataStorage& storage) : StoredDataController(storage) {}

    const savedata::OrvilDataContainer& Get() { return Data(); }
    template <class T>
    void Set(T savedata::OrvilDataContainer::*field, std::type_identity_t<T> value) {
        Data().*field = std::move(value);
        Save();
    }
};

// One catalogue. The first look at it settles for this run what it is: the copy that the server sent last, else the one
// that the application was shipped with, else an empty one. What the server sends later is kept for the next start,
// unless it is needed sooner or was asked to change at once; even that waits while somebody blocks changes.
template <class T>
class OrvilCatalogProviderBase : public Object {
public:
    // The names under which the catalogue is logged and stored.
    struct Names {
        const char* CatalogName;
        const char* DefaultFile;  // among the shipped files
        const char* SavedFile;    // in the folder of downloaded content
        bool savedata::OrvilDataContainer::*IsDefaultApplied;
        std::string savedata::OrvilDataContainer::*ETag;
    };

    OrvilCatalogProviderBase(const Names& names, const OrvilInitializationData& setup,
                             std::shared_ptr<OrvilServerLink> link, std::shared_ptr<OrvilDataController> data);

    // Sends the first request. The server chooses the catalogue by these groups.
    void Init(GroupsProvider groupsProvider);
    GroupsProvider ActualGroupsProvider;

    // These send their request as soon as the device is online.
    void AttemptRequestCatalog() { AttemptRequest(std::nullopt); }
    void AttemptRequestCatalogImmediate(int catalogId) { AttemptRequest(catalogId); }

    Event<> OnRemoteCatalogInitialized;  // with every readable copy, also one that is for later
    Event<> OnCatalogModified;           // the server has sent another one

    T& Catalog();
    bool CatalogInitialized() const { return _current != nullptr; }
    void UseNewestCatalog();  // without waiting for anybody

    // A blocker that was added twice must be removed twice.
    void AddCatalogChangeBlocker(const Object* blocker) { _changeBlockers.push_back(blocker); }
    void RemoveCatalogChangeBlocker(const Object* blocker);

    // The server's answer. An empty one says that the saved copy is still good.
    void OnCatalogReceived(storage::ByteView body, const std::string& eTag, bool changeImmediately);

protected:
    virtual void CacheCatalog(const T&) {}  // it has become the current one
    virtual bool IsNeedCheckDefaultCatalogWasApplied() const { return false; }
    virtual std::string GetCatalogRequestUrl(const std::string& baseUrl, std::optional<int> catalogId) const {
        return baseUrl;
    }

    const Names _names;
    std::shared_ptr<OrvilDataController> _data;

private:
    bool IsDefaultCatalogApplied() const { return _data->Get().*_names.IsDefaultApplied; }
    void AttemptRequest(std::optional<int> immediateCatalogId);
    void RequestCatalog(std::optional<int> immediateCatalogId);
    HttpHeaders RequestHeaders() const;
    std::string TagOfSavedCatalog() const;

    std::string SavedPath() const;
    void InitializeCurrentCatalog();
    bool ApplySavedCatalog();
    bool ApplyDefaultCatalog();
    bool SetCurrentCatalog(storage::ByteView bytes, bool changeImmediately);
    bool SaveCatalog(storage::ByteView bytes);
    void ApplyCatalogImmediate(std::shared_ptr<T> catalog);
    void SetCurrent(std::shared_ptr<T> catalog);

    Ref<net::ENetwork> _network;
    Ref<net::IInternetStateProvider> _internet;
    Ref<net::ClientHeaders> _client;
    std::shared_ptr<OrvilServerLink> _link;
    std::shared_ptr<T> _current, _held;
    std::shared_ptr<T> _newest;  // the one that the next start will read, unless it is the current one
    std::vector<const Object*> _changeBlockers;
};

class OrvilRegularCatalogProvider : public OrvilCatalogProviderBase<OrvilRegularCatalogServerData> {
public:
    OrvilRegularCatalogProvider(const OrvilInitializationData& setup, std::shared_ptr<OrvilDataController> data);

protected:
    void CacheCatalog(const OrvilRegularCatalogServerData& catalog) override;
    bool IsNeedCheckDefaultCatalogWasApplied() const override { return true; }
    std::string GetCatalogRequestUrl(const std::string& baseUrl, std::optional<int> catalogId) const override;
};

class OrvilBonusCatalogProvider : public OrvilCatalogProviderBase<OrvilBonusCatalogServerData>,
                                  public savedata::IAdditionalLevelsAdapter {
public:
    OrvilBonusCatalogProvider(const OrvilInitializationData& setup, std::shared_ptr<OrvilDataController> data);
    // From now on the player's own list follows the catalogue.
    void Init(Ref<savedata::AdditionalLevelsProvider> playersLevels, GroupsProvider groupsProvider);

    std::vector<savedata::ClientCatalogAdditionalLevel> GenerateClientCatalogAndShuffle() override;
    bool IsBonusLevelIsDc(int orvilLevelId) override;

private:
    void MergeIntoPlayersList();

    Ref<savedata::AdditionalLevelsProvider> _playersLevels;
};

}  // namespace vellicor::levels
