/*
 * Looks up the listed ids when a level loads and answers from them until it is unloaded. The
 * enabled flag is checked with each question and not at loading, so a change of it shows in the
 * answers at once.
 */
#include "variants/soft_pieces/ContourlessPiecesResolver.h"

#include <fmt/format.h>

#include "app/common/EDebugUtils.h"
#include "game/board/LevelData.h"
#include "game/board/PieceInfo.h"
#include "levels/model/LevelModel.h"

namespace vellicor::variants {

void ContourlessPiecesResolver::OnLevelLoaded(game::LevelData& levelData) {
    const int orvilId = levelData.LevelModel->Data->OrvilId;
    _pieceIds = ContourlessPiecesMap::PieceIdsFor(orvilId);
    _matchedCount = 0;
    if (!_pieceIds) return;

    // Starts from the full list and strikes out what the groups contain, so what remains is absent
    // from the level. With 6 listed and 1 remaining, the count is 5.
    ContourlessPiecesMap::PieceIds missing = *_pieceIds;
    for (const auto& group : *levelData.Groups()->CurrentLevelGroups) {
        for (const auto& place : group->OriginalPieces) missing.erase(place->GetPieceInfo()->Id());
    }
    _matchedCount = static_cast<int>(_pieceIds->size() - missing.size());
    for (const std::string& id : missing) {
        // The insertion fails for a pair that was reported before, so playing the level again logs
        // nothing new.
        if (!_reportedMissing.emplace(orvilId, id).second) continue;
        app::EDebugUtils::LogToLocalAndAnalytics("soft_pieces", "ContourlessPiecesMap",
                                                 fmt::format("orvilId={}, piece={}", orvilId, id),
                                                 platform::HandledExceptionReason::no_data);
    }
}

void ContourlessPiecesResolver::OnLevelUnloaded() {
    _pieceIds = nullptr;
    _matchedCount = 0;
}

bool ContourlessPiecesResolver::IsContourless(const std::string& pieceId) const {
    return _isEnabled && _pieceIds && _pieceIds->contains(pieceId);
}

bool ContourlessPiecesResolver::IsContourless(game::IOriginalPieceInfoProvider& place) const {
    // Without a list the place isn't even asked, and a place without info counts as not
    // contourless.
    const game::IPieceInfo* info = _pieceIds ? place.GetPieceInfo() : nullptr;
    return info && IsContourless(info->Id());
}

}  // namespace vellicor::variants
