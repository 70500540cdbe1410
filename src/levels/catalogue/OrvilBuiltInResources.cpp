/*
 * Looks up the levels shipped with the application and builds the paths of their bundles. The
 * wrapper hands out the set chosen for this run, or the usual set as long as none is chosen.
 */
#include "levels/catalogue/OrvilBuiltInResources.h"

#include <algorithm>

#include "app/common/EDebugUtils.h"
#include "engine/Application.h"

namespace vellicor::levels {

namespace {

// The result tells whether the level is listed, the path whether it has content. "0/7" becomes
// "levels/0/7/level.bundle" below the assets folder.
bool TryGetPath(const BuiltInLevel* level, const char* bundle, std::string& path) {
    const bool hasContent = level && !level->Content.empty();
    path = hasContent ? App().Options().AssetsFolder + "/levels/" + level->Content + "/" + bundle : "";
    return level != nullptr;
}

}  // namespace

const BuiltInLevel* OrvilBuiltInResources::Find(int orvilId) const {
    // The first entry wins if an id occurs twice. The pointer leads into the vector itself.
    auto found = std::ranges::find(_builtInLevels, orvilId, &BuiltInLevel::LevelOrvilId);
    return found == _builtInLevels.end() ? nullptr : &*found;
}

bool OrvilBuiltInResources::TryGetLevelOrvilIdByIndex(int index, int& orvilId) const {
    orvilId = index >= 0 && index < LocalLevelsCount() ? _builtInLevels[static_cast<size_t>(index)].LevelOrvilId : -1;
    // An entry that kept the default id of -1 counts as missing, even at a valid index.
    return orvilId != -1;
}

bool OrvilBuiltInResources::TryGetLevel(int orvilId, std::string& bundlePath) const {
    return TryGetPath(Find(orvilId), "level.bundle", bundlePath);
}

bool OrvilBuiltInResources::TryGetPreview(int orvilId, std::string& bundlePath) const {
    return TryGetPath(Find(orvilId), "preview.bundle", bundlePath);
}

const std::shared_ptr<OrvilBuiltInResources>& OrvilBuiltInResourcesWrapper::BuiltInResources() const {
    if (_resources) return _resources;
    app::EDebugUtils::LogToLocalAndAnalytics(
        "resources", "BuiltInResources",
        "Resources == null. Try to call init before GetBuiltInResources(). Returning _builtInResourcesDefault.",
        app::GameHandledReason::no_file);
    // The fallback isn't stored, so a later Initialize still takes effect.
    return _provider->BuiltInResources();
}

}  // namespace vellicor::levels
