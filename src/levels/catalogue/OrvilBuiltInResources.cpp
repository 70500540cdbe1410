#include "levels/catalogue/OrvilBuiltInResources.h"

#include <algorithm>

#include "app/common/EDebugUtils.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Sprite.h"
#include "levels/catalogue/LevelPreview.h"

namespace vellicor::levels {

namespace {

std::shared_ptr<Bundle> OpenContent(const std::string& content, const char* bundle) {
    return App().GetAssets().Open(App().Options().AssetsFolder + "/levels/" + content + "/" + bundle);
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

bool OrvilBuiltInResources::TryGetLevel(int orvilId, std::shared_ptr<Node>& levelObject) const {
    levelObject = nullptr;
    const BuiltInLevel* level = Find(orvilId);
    if (!level) return false;
    if (level->Content.empty()) return true;
    Contain([&] {
        std::shared_ptr<Bundle> bundle = OpenContent(level->Content, "level.bundle");
        // With a part of its pictures a level could be won, or never be finished: a damaged one is as good as none.
        for (const std::string& name : bundle->Names<Texture>()) bundle->Get<Texture>(name);
        levelObject = bundle->First<Template>()->InstantiateDetached();
    });
    return true;
}

bool OrvilBuiltInResources::TryGetPreview(int orvilId, std::shared_ptr<LevelPreview>& preview) const {
    preview = nullptr;
    const BuiltInLevel* level = Find(orvilId);
    if (!level) return false;
    std::weak_ptr<LevelPreview>& inUse = _previews[orvilId];
    preview = inUse.lock();
    if (preview || level->Content.empty()) return true;
    Contain([&] {
        preview = std::make_shared<LevelPreview>(OpenContent(level->Content, "preview.bundle"));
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
