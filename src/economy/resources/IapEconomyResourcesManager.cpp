/*
 * Turns the resource id in the store front's configuration into loaded economy assets. A load goes
 * from the id to a bundle path, from there to the bundle's data asset, and then to the two assets
 * that this one names. Faults are reported where they are found and travel on as a null result.
 * The pending callback doubles as the state of the load: once it has been called, later answers
 * are ignored.
 */
#include "economy/resources/IapEconomyResourcesManager.h"

#include "economy/storefront/StoreFront.h"
#include "engine/Application.h"
#include "engine/TextForms.h"
#include "engine/assets/Assets.h"
#include "net/brolt/ResourcesProvider.h"
#include "ui/windows/core/UiSceneSettings.h"

namespace vellicor::economy {

namespace {

// Checks the two paths in order and reports only the first empty one: if both are empty, the
// report names UiSceneSettings.
bool ValidateBundle(const IapEconomyBundleData& data) {
    const char* emptyField = data.UiSceneSettings.empty()   ? "UiSceneSettings"
                             : data.GraphicProvider.empty() ? "GraphicProvider"
                                                            : nullptr;
    if (!emptyField) return true;
    app::EDebugUtils::LogToLocalAndAnalytics(
        "IapEconomyResourcesValidator", "IapEconomyBundleData",
        std::string("IapEconomy bundle validation failed. Reason: ") + emptyField + " path is null or empty.",
        GameHandledReason::invalid_value);
    return false;
}

template <class T>
std::shared_ptr<T> LoadNamedAsset(const AssetSource& bundle, const std::string& name) {
    std::shared_ptr<T> asset = bundle.Find<T>(name);
    if (!asset) {
        ReportEconomyFault(name, "Failed to load asset from bundle. Path: '" + name + "'", GameHandledReason::no_file);
    }
    return asset;
}

}  // namespace

IapEconomyResources::Pointer IapEconomyResources::TryRead(const AssetSource& bundle) {
    const std::string name = IapEconomyBundleData::AssetName;
    const auto data = bundle.Find<IapEconomyBundleData>(name);
    if (!data) ReportEconomyFault(name, "Failed to load '" + name + "' from bundle.");
    if (!data || !ValidateBundle(*data)) return nullptr;

    // Both assets are looked up before either is tested, so if both are missing, one run reports
    // both.
    IapEconomyResources resources{LoadNamedAsset<ui::UiSceneSettingsBase>(bundle, data->UiSceneSettings),
                                  LoadNamedAsset<ShopBundleGraphicProvider>(bundle, data->GraphicProvider)};
    // The null tests come first because IsValid is called through the pointer. No report is needed
    // here, as LoadNamedAsset and IsValid make their own.
    if (!resources.UiSceneSettings || !resources.GraphicProvider || !resources.GraphicProvider->IsValid()) {
        return nullptr;
    }
    return std::make_shared<IapEconomyResources>(std::move(resources));
}

void IapEconomyResourcesManager::StartLoadResources(Callback onComplete) {
    _onComplete = std::move(onComplete);
    const std::string id = _storeFront->Config().BroltResourceId;
    // With a cached bundle the id known now is enough. Otherwise the load waits for OnConfigReady,
    // since the service's answer may bring another id.
    if (!id.empty() && _resourcesProvider->IsResourceCached(id)) return Load();
    _storeFront->OnConfigReady.Add(this, &IapEconomyResourcesManager::Load);
}

void IapEconomyResourcesManager::Load() {
    // Unsubscribes first, so that a later OnConfigReady doesn't start a second load.
    _storeFront->OnConfigReady.Remove(this, &IapEconomyResourcesManager::Load);
    const std::string id = _storeFront->Config().BroltResourceId;
    if (id.empty()) {
        ReportEconomyFault("BroltResourceId", "BroltResourceId is null or empty. Cannot download IapEconomy bundle.");
        return Complete(nullptr);
    }
    // A retry that succeeds after the failure only fills the cache for the next run.
    _resourcesProvider->GetResourcePathAsync(
        id, {.OnSuccess = WhileAlive(this, &IapEconomyResourcesManager::OnPathReceived),
             .OnFailed = WhileAlive(this, &IapEconomyResourcesManager::OnDownloadFailed)});
}

void IapEconomyResourcesManager::OnPathReceived(const std::string& path) {
    // A success can follow a reported failure. The callback is gone by then, so the bundle isn't
    // even opened.
    if (!_onComplete) return;
    IapEconomyResources::Pointer resources;
    try {
        const std::shared_ptr<Bundle> bundle = App().GetAssets().Open(path);
        resources = IapEconomyResources::TryRead(*bundle);
        bundle->Unload(false);
    } catch (const AssetError& error) {
        ReportEconomyFault(path, "Failed to load asset bundle from path '" + path + "': " + error.what());
    }
    // The server would call the damaged copy up to date for good.
    if (!resources) _resourcesProvider->InvalidateResource(_storeFront->Config().BroltResourceId);
    Complete(resources);
}

void IapEconomyResourcesManager::OnDownloadFailed() {
    ReportEconomyFault("bundle", "IapEconomy bundle download failed.", GameHandledReason::no_file);
    Complete(nullptr);
}

void IapEconomyResourcesManager::Complete(const IapEconomyResources::Pointer& resources) {
    // The member is emptied before the call. A second result then finds no callback, and a
    // callback that starts a new load doesn't get its successor wiped.
    if (const Callback onComplete = std::exchange(_onComplete, {})) onComplete(resources);
}

}  // namespace vellicor::economy
