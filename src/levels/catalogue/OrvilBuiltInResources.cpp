#include "levels/catalogue/OrvilBuiltInResources.h"

#include <algorithm>

#include "app/common/EDebugUtils.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "levels/catalogue/LevelPreview.h"

namespace vellicor::levels {

namespace {

std::string BuiltInPath(const BuiltInLevel& level, const char* bundle) {
    return App().Options().AssetsFolder + "/levels/" + level.Content + "/" + bundle;
}

}  // namespace

const BuiltInLevel* OrvilBuiltInResources::Find(int orvilId) const {
    auto found = std::ranges::find(_builtInLevels, orvilId, &BuiltInLevel::LevelOrvilId);
    return found == _builtInLevels.end() ? nullptr : &*found;
}

bool OrvilBuiltInResources::TryGetLevelOrvilIdByIndex(int index, int& orvilId) const {
    orvilId = index >= 0 && index < LocalLevelsCount() ? _builtInLevels[static_cast<size_t>(index)].LevelOrvilId : -1;
    return orvilId != -1;
}

bool OrvilBuiltInResources::TryGetLevel(int orvilId, std::string& bundlePath) const {
    const BuiltInLevel* level = Find(orvilId);
    bundlePath = level && !level->Content.empty() ? BuiltInPath(*level, "level.bundle") : "";
    return level != nullptr;
}

bool OrvilBuiltInResources::TryGetPreview(int orvilId, std::shared_ptr<LevelPreview>& preview) const {
    preview = nullptr;
    const BuiltInLevel* level = Find(orvilId);
    if (!level) return false;
    std::weak_ptr<LevelPreview>& inUse = _previews[orvilId];
    preview = inUse.lock();
    if (preview || level->Content.empty()) return true;
    Contain([&] {
        preview = std::make_shared<LevelPreview>(App().GetAssets().Open(BuiltInPath(*level, "preview.bundle")));
        inUse = preview;
    });
    return true;
}

const std::shared_ptr<OrvilBuiltInResources>& OrvilBuiltInResourcesWrapper::BuiltInResources() const {
    if (_resources) return _resources;
    app::EDebugUtils::LogToLocalAndAnalytics(
        "resources", "BuiltInResources",
        "Resources == null. Try to call init before GetBuiltInResources(). Returning _builtInResourcesDefault.",
        app::GameHandledReason::no_file);
    return _provider->BuiltInResources();
}

}  // namespace vellicor::levels
