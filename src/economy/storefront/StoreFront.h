#pragma once

#include "economy/storefront/StoreFrontConfigReaders.h"
#include "engine/Event.h"
#include "net/http/ServerSettings.h"
#include "savedata/records/StoreFrontDataContainer.h"

namespace vellicor::app {
class IActualGroupsProvider;
}
namespace vellicor::net {
class ClientHeaders;
class ENetwork;
class IInternetStateProvider;
struct Revalidation;
}  // namespace vellicor::net

namespace vellicor::economy {

class StoreFrontServerLink : public net::BaseServerLink {
public:
    static constexpr const char* Shipped = "servers/StoreFront";

    static void Describe(auto& fields) {
        fields.template Class<StoreFrontServerLink, BaseServerLink>();
        fields("devUrl", &StoreFrontServerLink::_devUrl);
        fields("releaseUrl", &StoreFrontServerLink::_releaseUrl);
        fields("isDev", &StoreFrontServerLink::_isDev);
        fields("timeOut", &StoreFrontServerLink::_timeOut);
        fields("requestDelays", &StoreFrontServerLink::_requestDelays);
    }

    std::string ModuleName() const override { return "StoreFront"; }
    std::string GetLink() const override { return _releaseUrl; }
    int GetTimeout() const override { return _timeOut; }
    std::optional<std::vector<int>> GetRequestDelays() const override { return _requestDelays; }
    bool IsTest() const { return _isDev; }

private:
    std::string _devUrl, _releaseUrl;
    bool _isDev = false;
    int _timeOut = 0;
    std::vector<int> _requestDelays;
};

class StoreFrontDataProvider
    : public savedata::StoredDataController<savedata::StoreFrontDataContainer, savedata::StoreFrontDataWrapper> {
public:
    explicit StoreFrontDataProvider(savedata::SaveDataStorage& storage) : StoredDataController(storage) {}

    std::string SavedConfigETag() { return Data().SavedConfigETag; }
    void SetSavedConfigETag(std::string etag) {
        Data().SavedConfigETag = std::move(etag);
        Save();
    }
};

// Keeps the shop's configuration. It asks the service once in a run, as soon as the device is online. Until then, and
// when the service gives nothing usable, it has the saved copy, else the built-in one, else an empty one.
class StoreFront : public Object {
public:
    struct Services {
        std::shared_ptr<StoreFrontServerLink> ServerLink;
        Ref<net::IInternetStateProvider> InternetState;
        std::shared_ptr<StoreFrontDataProvider> DataProvider;
        Ref<net::ENetwork> Network;
        Ref<net::ClientHeaders> Client;
        Ref<IJsonProvider> Json;
        std::shared_ptr<IStoreFrontConfigReader> ConfigReader;
    };

    explicit StoreFront(Services services) : _services(std::move(services)) {}
    void Initialize(int iapEconomyType, Ref<app::IActualGroupsProvider> actualGroupsProvider);

    Event<> OnConfigReady;  // the request has ended, in whatever way

    // The reference is good until the configuration is replaced, so don't keep it beyond the frame.
    const StoreFrontConfig& Config();
    // Returns true once the configuration is what the service sells now, and not only what a copy knows.
    bool IsUpToDate() const { return _isUpToDate; }
    // Returns the configuration that the game brings along, or null if there is none.
    std::shared_ptr<StoreFrontConfig> BuiltInConfig() const;
    // Makes a valid text the current configuration. Otherwise it reports why not and returns false.
    bool SetConfig(std::string_view json);

    static std::string SavedCopyPath();

private:
    void RequestStoreConfig();
    void OnReply(const net::Revalidation& reply);
    bool HasRequiredVersion(std::string_view json) const;
    std::shared_ptr<StoreFrontConfig> Read(std::string_view json) const;
    void InitializeCurrentConfig();
    bool TryUseSavedCopy();
    static bool TrySave(std::string_view json);

    Services _services;
    int _iapEconomyType = 0;
    Ref<app::IActualGroupsProvider> _actualGroupsProvider;
    std::shared_ptr<StoreFrontConfig> _config;  // null until it is first asked for
    bool _hasUsableCopy = false, _isUpToDate = false;
};

}  // namespace vellicor::economy
