/*
 * Sets up the live view of one level's progress on top of the player's saves. It reads the
 * progress once on construction and again whenever the content id changes.
 */
#include "levels/model/LevelModelData.h"

#include <fmt/format.h>

namespace vellicor::levels {

LevelModelData::LevelModelData(int orvilId, LevelType type, bool isBonusLevel, bool isCompleted, int indexInScroll,
                               std::string levelNumForAnalytics, LevelSubtype subtype)
    : OrvilId(orvilId),
      IndexInScroll(indexInScroll),
      Type(type),
      Subtype(subtype),
      IsBonusLevel(isBonusLevel),
      LevelNumForAnalytics(std::move(levelNumForAnalytics)),
      IsCompleted(isCompleted),
      _playerData(std::make_shared<savedata::PlayerLevelData>(orvilId, isBonusLevel, indexInScroll)) {
    // Passes the record's changes on as this object's own event, so listeners need not know the
    // record.
    _playerData->CurrentGroupProgressChanged.AddCall(
        this, [this](float progress) { OnCurrentGroupProgressChanged(progress); });
    // Progress can thus be asked for before any content id is set.
    UpdateLevelDataModel();
}

void LevelModelData::SetContentId(std::string contentId) {
    _contentId = std::move(contentId);
    UpdateLevelDataModel();
}

std::string LevelModelData::ToString() const {
    return fmt::format("OrvilId: {}, ContentId: {}, IndexInScroll: {}", OrvilId, _contentId, IndexInScroll);
}

}  // namespace vellicor::levels
