#pragma once

#include "engine/assets/Assets.h"

namespace vellicor::engine {

// Settings assets are objects of one described class that derives from Asset, shared by all who ask for them:
//
//     <BannerSettings delay="0.5"> … </BannerSettings>
//
// A JSON file will do as well: {"BannerSettings": {"delay": 0.5, …}}.
std::shared_ptr<Asset> LoadSettings(const AssetData& data);

// Returns a private copy, for a caller that wants to change it.
std::shared_ptr<Asset> CloneAsset(const Asset& settings, const ClassInfo& type);
template <class T>
std::shared_ptr<T> CloneSettings(const T& settings) {
    return std::static_pointer_cast<T>(CloneAsset(settings, ClassOf<T>()));
}

}  // namespace vellicor::engine
