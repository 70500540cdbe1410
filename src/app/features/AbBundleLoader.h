#pragma once

#include <functional>

#include "app/features/Feature.h"
#include "engine/assets/Asset.h"

namespace vellicor::net {
class ResourcesProvider;
}

namespace vellicor::app {

// The base of the settings asset that lists what a feature's downloaded bundle holds.
class AbBundleResources : public Asset {
public:
    static void Describe(auto& fields) { fields.template Class<AbBundleResources, Asset>(); }
    virtual bool Validate() const = 0;  // returns false if something is missing
};

class AbBundleLoaderBase : public Object {
protected:
    using Callback = std::function<void(const std::shared_ptr<AbBundleResources>&)>;

    AbBundleLoaderBase(Ref<net::ResourcesProvider> resourcesProvider, Feature feature, const ClassInfo& type);
    void Load(Callback onComplete);

private:
    void OnPathReceived(const std::string& path);
    void OnDownloadFailed();
    std::shared_ptr<AbBundleResources> TryRead(const std::string& path) const;
    void Complete(const std::shared_ptr<AbBundleResources>& resources);

    Ref<net::ResourcesProvider> _resourcesProvider;
    std::string _source, _resourceId, _assetName;
    const ClassInfo& _type;
    Callback _onComplete;
};

// Fetches the bundle that the feature table names for a feature, and reads its settings asset.
template <std::derived_from<AbBundleResources> T>
class AbBundleLoader : public AbBundleLoaderBase {
public:
    AbBundleLoader(Ref<net::ResourcesProvider> resourcesProvider, Feature feature)
        : AbBundleLoaderBase(std::move(resourcesProvider), feature, ClassOf<T>()) {}

    // Calls back once: with the valid asset, or with null after a reported failure.
    void Load(std::function<void(const std::shared_ptr<T>&)> onComplete) {
        AbBundleLoaderBase::Load([onComplete = std::move(onComplete)](const std::shared_ptr<AbBundleResources>& asset) {
            onComplete(std::static_pointer_cast<T>(asset));
        });
    }
};

}  // namespace vellicor::app
