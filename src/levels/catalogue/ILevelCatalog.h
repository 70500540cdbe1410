#pragma once

#include "engine/Object.h"
#include "levels/model/LevelContentMeta.h"

namespace vellicor::levels {

class LevelPreview;
struct LevelContentRequestData;

// The levels that there are: those shipped with the application, the regular catalogue's after them, and the bonus
// catalogue's. Without a catalogue there are none.
class ILevelCatalog : public Object {
public:
    virtual int BuiltInLevelsCount() { return 0; }
    virtual bool TryGetBuiltInLevelId(int index, int& orvilId) { return false; }

    virtual int RegularCatalogLevelsCount() { return 0; }
    // Beyond the catalogue's end there is content without an id, at the catalogue's addresses.
    virtual LevelContentMeta GetRegularLevel(int index) { return LevelContentMeta(0); }

    virtual CdnCollection RegularCatalogCdnCollection() { return nullptr; }
    // What the bonus catalogue says itself, with its own addresses; `availableDate` in Unix seconds.
    virtual bool SearchBonusByOrvilId(int orvilId, LevelContentMeta& level, uint32_t& availableDate) { return false; }

    // Asks for the regular catalogue of this id, and uses it as soon as nobody blocks the change.
    virtual void ReloadRegularCatalogImmediate(int catalogId) {}
    // Uses the regular catalogue that the server has sent last, although it was meant for the next start. Whoever shows
    // levels shows them anew.
    virtual void UseNewestRegularCatalog() {}
    virtual void AddCatalogChangeBlocker(const Object* blocker) {}
    virtual void RemoveCatalogChangeBlocker(const Object* blocker) {}

    // The callback gets null if the preview can't be had. Screens share previews through the PreviewLoader.
    using PreviewCallback = std::function<void(std::shared_ptr<LevelPreview> preview)>;
    virtual void GetLevelPreview(const LevelContentRequestData& request, const PreviewCallback& callback) {
        callback(nullptr);
    }
    virtual void ReleasePreview(const LevelContentRequestData& request) {}  // also aborts its download
    virtual void ClearContent(int levelId, uint8_t quality) {}              // deletes the preview's file
};

}  // namespace vellicor::levels
