#include "levels/catalogue/Orvil.h"

#include <cstdlib>

#include "engine/Node.h"
#include "engine/drawing/Sprite.h"
#include "levels/catalogue/OrvilBuiltInResources.h"

namespace vellicor::levels {

using app::DownloadErrorReason;

int Orvil::BuiltInLevelsCount() {
    return _builtInResources->LocalLevelsCount();
}

bool Orvil::TryGetBuiltInLevelId(int index, int& orvilId) {
    return _builtInResources->TryGetLevelOrvilIdByIndex(index, orvilId);
}

void Orvil::CacheProgressionLevel(const LevelContentMeta& meta, const Call& onSuccess, const Call& onFailed) {
    const Call& call = _builtInResources->HasLevel(std::abs(meta.Id)) ? onSuccess : onFailed;
    if (call) call();
}

void Orvil::CacheProgressionLevelPreview(const LevelContentMeta&) {}

void Orvil::GetLevel(const LevelContentMeta& meta, const LevelCallback& callback) {
    std::shared_ptr<Node> levelObject;
    const bool isBuiltIn = _builtInResources->TryGetLevel(meta.Id, levelObject);
    if (!callback) return;
    const auto reason = levelObject ? DownloadErrorReason::None
                        : isBuiltIn ? DownloadErrorReason::Content
                                    : DownloadErrorReason::Server;
    callback(std::move(levelObject), reason);
}

void Orvil::GetLevelPreview(int orvilId, const PreviewCallback& callback, bool isFinished) {
    std::shared_ptr<Sprite> preview;
    _builtInResources->TryGetPreview(orvilId, preview, isFinished);
    if (callback) callback(std::move(preview));
}

void Orvil::ClearLevel(int) {}

}  // namespace vellicor::levels
