#pragma once

#include <functional>

#include "app/analytics/EventsSenders.h"
#include "levels/catalogue/ILevelCatalog.h"

namespace vellicor::engine {
class Node;
class Sprite;
}  // namespace vellicor::engine

namespace vellicor::levels {

class OrvilBuiltInResources;

// The game's client of the content catalogue: it knows the levels that there are, and brings their content. Until it
// has a server to ask, that is what the application was shipped with.
class Orvil : public ILevelCatalog {
public:
    // The level object, which belongs to whoever takes it; none with a reason.
    using LevelCallback = std::function<void(std::shared_ptr<Node> levelObject, app::DownloadErrorReason reason)>;
    using PreviewCallback = std::function<void(std::shared_ptr<Sprite> preview)>;  // maybe none
    using Call = std::function<void()>;

    explicit Orvil(std::shared_ptr<OrvilBuiltInResources> builtInResources)
        : _builtInResources(std::move(builtInResources)) {}

    OrvilBuiltInResources& BuiltInResources() const { return *_builtInResources; }

    // ---- Which levels there are ----
    int BuiltInLevelsCount() override;
    bool TryGetBuiltInLevelId(int index, int& orvilId) override;

    // ---- Content ----
    // Ahead of need; a level that is here already is a success at once.
    virtual void CacheProgressionLevel(const LevelContentMeta& meta, const Call& onSuccess, const Call& onFailed);
    virtual void CacheProgressionLevelPreview(const LevelContentMeta& meta);
    virtual void GetLevel(const LevelContentMeta& meta, const LevelCallback& callback);
    void GetLevelPreview(int orvilId, const PreviewCallback& callback, bool isFinished = true);
    // Forgets what was downloaded of a level.
    virtual void ClearLevel(int orvilId);

private:
    std::shared_ptr<OrvilBuiltInResources> _builtInResources;
};

}  // namespace vellicor::levels
