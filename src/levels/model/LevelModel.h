#pragma once

#include <optional>

#include "engine/DateTime.h"
#include "levels/model/LevelContentMeta.h"
#include "levels/model/LevelModelData.h"
#include "savedata/records/AdditionalLevelsDataContainer.h"

namespace vellicor::engine {
class Node;
}
namespace vellicor::events {
struct EventPlayRequest;
}

namespace vellicor::levels {

// The game's handle on one playable level: what it is, where its content comes from, and how far the player is in it.
// Models are made when they are needed and never stored.
class LevelModel : public Object {
public:
    using Pointer = std::shared_ptr<LevelModel>;

    LevelModel(LevelType type, LevelContentMeta meta, std::string levelNumForAnalytics, bool isCompleted,
               int indexInScroll, std::optional<savedata::AdditionalLevelData> bonusLevelData = {});

    const std::shared_ptr<LevelModelData> Data;
    const LevelContentMeta ContentMeta;
    const std::optional<savedata::AdditionalLevelData> BonusLevelData;  // of bonus levels in the gallery

    // ---- By kind; those that are tried may give none ----
    static Pointer CreateForProgressionLevel(int indexWithoutBonusLevels, int indexInScroll);
    static Pointer TryCreateForBonusLevel(savedata::AdditionalLevelData level, int indexInScroll);
    static Pointer TryCreateForDailyChallengeLevel(DateTime date);
    static Pointer TryCreateForTodaysGoalsLevel(int levelId, const std::string& packId);
    static Pointer TryCreateForEventLevel(const events::EventPlayRequest& request);
    static Pointer CreateForSomeLevel(int levelId, uint32_t crc, LevelType type, std::string levelNumForAnalytics,
                                      CdnCollection cdnCollection, bool isCompleted, int indexInScroll);

    void MatchPiece(const std::string& pieceId) { Data->MatchPiece(pieceId); }
    void AddPieceFromChestToDeck(const std::string& pieceId) { Data->AddPieceFromChestToDeck(pieceId); }
    void UpdateContentId(std::string contentId) { Data->SetContentId(std::move(contentId)); }
};

// A level together with its loaded content, which lasts as long as somebody has it.
struct LevelLoadedData {
    std::shared_ptr<LevelModel> Model;
    std::shared_ptr<Node> LevelObject;
};

}  // namespace vellicor::levels
