#pragma once

#include "engine/Object.h"
#include "levels/model/LevelContentMeta.h"

namespace vellicor::levels {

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
};

}  // namespace vellicor::levels
