/*
 * Looks up a class name and an asset name through the application on each call, until GetAsset has
 * found the asset and keeps it.
 */
#include "engine/assets/LazyLoadReferenceWithType.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"

namespace vellicor::engine {

const ClassInfo* LazyLoadReferenceWithType::GetObjectType() const {
    std::string problem;
    const ComponentRegistry::Entry* entry = App().GetAssets().Registry().Find(_typeStr, problem);
    return entry ? entry->Class : nullptr;
}

bool LazyLoadReferenceWithType::IsBroken() const {
    const ClassInfo* type = GetObjectType();
    return IsSet() && !(type && App().GetAssets().HasOf(*type, _name));
}

const std::shared_ptr<Object>& LazyLoadReferenceWithType::GetAsset() const {
    // A failed search isn't kept, so a later call tries again. IsBroken being false also means
    // that GetObjectType isn't null here.
    if (!_asset && IsSet() && !IsBroken()) _asset = App().GetAssets().FindOf(*GetObjectType(), _name);
    return _asset;
}

}  // namespace vellicor::engine
