#pragma once

#include <functional>

#include "economy/resources/ShopBundleGraphicProvider.h"

namespace vellicor::engine {
class AssetSource;
}
namespace vellicor::net {
class ResourcesProvider;
}
namespace vellicor::ui {
class UiSceneSettingsBase;
}

namespace vellicor::economy {

class StoreFront;

// Names the two other settings assets of the economy's resource bundle.
class IapEconomyBundleData : public Asset {
public:
    static constexpr const char* AssetName = "IapEconomyBundleData.asset";

    static void Describe(auto& fields) {
        fields.template Class<IapEconomyBundleData, Asset>();
        fields("uiSceneSettings", &IapEconomyBundleData::UiSceneSettings);
        fields("graphicProvider", &IapEconomyBundleData::GraphicProvider);
    }

    std::string UiSceneSettings, GraphicProvider;
};

// What the economy takes from its resource bundle.
struct IapEconomyResources {
    using Pointer = std::shared_ptr<const IapEconomyResources>;

    std::shared_ptr<ui::UiSceneSettingsBase> UiSceneSettings;  // its windows
    std::shared_ptr<ShopBundleGraphicProvider> GraphicProvider;

    // Reports what is missing or invalid and returns null.
    static Pointer TryRead(const AssetSource& bundle);
};

// Fetches the bundle that the store front names. Without a cached copy it waits for the store front's request, and so
// for the network.
class IapEconomyResourcesManager : public Object {
public:
    using Callback = std::function<void(const IapEconomyResources::Pointer&)>;

    IapEconomyResourcesManager(Ref<net::ResourcesProvider> resourcesProvider, Ref<StoreFront> storeFront)
        : _resourcesProvider(std::move(resourcesProvider)), _storeFront(std::move(storeFront)) {}

    // Calls back once, with null after a failure. With a cached bundle it does so before it returns.
    void StartLoadResources(Callback onComplete);

private:
    void Load();
    void OnPathReceived(const std::string& path);
    void OnDownloadFailed();
    void Complete(const IapEconomyResources::Pointer& resources);

    Ref<net::ResourcesProvider> _resourcesProvider;
    Ref<StoreFront> _storeFront;
    Callback _onComplete;
};

}  // namespace vellicor::economy
