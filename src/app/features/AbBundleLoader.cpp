/*
 * Gets from a feature to its checked settings asset: the feature table names the resource and the
 * asset, the provider delivers a path, and the bundle there is opened and searched. Success and
 * failure both end in Complete, which hands the result to the stored callback. There is room for
 * one callback, so a second Load replaces one that still waits.
 */
#include "app/features/AbBundleLoader.h"

#include "app/common/EDebugUtils.h"
#include "app/features/FeatureExtensions.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "net/brolt/ResourcesProvider.h"

namespace vellicor::app {

// The names are read from the feature table once, here; without an entry for the feature they stay
// empty.
AbBundleLoaderBase::AbBundleLoaderBase(Ref<net::ResourcesProvider> resourcesProvider, Feature feature,
                                       const ClassInfo& type)
    : _resourcesProvider(std::move(resourcesProvider)),
      _source(EnumName(feature)),
      _resourceId(FeatureExtensions::BroltResourceId(feature)),
      _assetName(FeatureExtensions::BundleDataAsset(feature)),
      _type(type) {}

void AbBundleLoaderBase::Load(Callback onComplete) {
    _onComplete = std::move(onComplete);
    // A retry that succeeds after the failure only fills the cache for the next run.
    _resourcesProvider->GetResourcePathAsync(_resourceId,
                                             {.OnSuccess = WhileAlive(this, &AbBundleLoaderBase::OnPathReceived),
                                              .OnFailed = WhileAlive(this, &AbBundleLoaderBase::OnDownloadFailed)});
}

void AbBundleLoaderBase::OnPathReceived(const std::string& path) {
    // After a reported failure the callback is gone, and a path that arrives late isn't even
    // opened.
    if (_onComplete) Complete(TryRead(path));
}

void AbBundleLoaderBase::OnDownloadFailed() {
    EDebugUtils::LogToLocalAndAnalytics(_source, "bundle", "Bundle download failed for '" + _resourceId + "'.",
                                        GameHandledReason::no_file);
    Complete(nullptr);
}

std::shared_ptr<AbBundleResources> AbBundleLoaderBase::TryRead(const std::string& path) const {
    auto fail = [&](const std::string& object, const std::string& message) {
        EDebugUtils::LogToLocalAndAnalytics(_source, object, message, GameHandledReason::invalid_value);
        return nullptr;
    };
    std::shared_ptr<Bundle> bundle;
    try {
        bundle = App().GetAssets().Open(path);
    } catch (const AssetError& error) {
        // The server would call the damaged copy up to date for good.
        _resourcesProvider->InvalidateResource(_resourceId);
        return fail(path, "Exception loading bundle from '" + path + "': " + error.what());
    }
    // The cast checks nothing itself and relies on the search by _type.
    const auto asset = std::static_pointer_cast<AbBundleResources>(bundle->FindOf(_type, _assetName));
    bundle->Unload(false);
    if (!asset) return fail(_assetName, "Asset '" + _assetName + "' not found in bundle.");
    if (!asset->Validate()) return fail(_assetName, "Asset '" + _assetName + "' failed validation.");
    return asset;
}

void AbBundleLoaderBase::Complete(const std::shared_ptr<AbBundleResources>& resources) {
    // The member is emptied before the call, so the callback may start another Load without losing
    // its new callback.
    if (const Callback onComplete = std::exchange(_onComplete, {})) onComplete(resources);
}

}  // namespace vellicor::app
