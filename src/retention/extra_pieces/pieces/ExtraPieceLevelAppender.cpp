/*
 * Fills the event's list of levels from the player's additional catalogue, and replaces entries in
 * it. Both ways go through DrawLevel, which issues a level in the catalogue as soon as it is
 * drawn. The callers then store its id and save the event's data as well as the catalogue.
 */
#include "retention/extra_pieces/pieces/ExtraPieceLevelAppender.h"

#include <algorithm>

#include "app/common/EDebugUtils.h"
#include "core/time/ETime.h"
#include "savedata/player/ClientAdditionalLevelsCatalogProvider.h"

namespace vellicor::retention {

namespace {

constexpr int LevelsAhead = 2;  // counting the current one

}  // namespace

std::optional<int> ExtraPieceLevelAppender::DrawLevel(const char* failure) {
    savedata::ClientCatalogAdditionalLevel level;
    if (_catalog->TryGetAdditionalLevel(_availableBeforeDays, level)) {
        _catalog->IssueLevel(level.OrvilLevelId, ETime::Now());
        return level.OrvilLevelId;
    }
    app::EDebugUtils::LogToLocalAndAnalytics("extra_levels", "bonus_level", std::string(failure),
                                             app::GameHandledReasonClient::logic_error);
    return {};
}

void ExtraPieceLevelAppender::AppendLevelsIfNeeded() {
    savedata::ExtraPiecesData& data = _data->Data();
    const int had = data.GetLevelsCount();
    // With LevelIndex 3 of 10 levels this wants 5 entries, the last at index 4. With LevelIndex 9
    // the total caps it at 10.
    const int wanted = std::min(data.LevelIndex + LevelsAhead, _data->TotalLevelsCount());
    while (data.GetLevelsCount() < wanted) {
        const std::optional<int> id = DrawLevel("failed to select bonus level for special");
        // Levels drawn before the failure stay in the list and are still saved below.
        if (!id) break;
        data.AppendLevel(*id);
        _catalog->SaveDataContainer();
    }
    if (data.GetLevelsCount() > had) _data->Save();
}

bool ExtraPieceLevelAppender::TryReloadLevelAtIndex(int index) {
    // Saved before the draw, so the unlocking stands even if no replacement is found.
    if (index == _data->GetCurrentLevelIndex() && _data->GetCompletedPiecesCountForCurrentLevel() > 0) {
        _data->UnlockCurrentLevel();
        _data->Save();
    }
    const std::optional<int> id = DrawLevel("level not found and can't be replaced");
    if (!id) return false;
    _data->Data().SetLevelId(index, *id);
    _data->Save();
    _catalog->SaveDataContainer();
    return true;
}

}  // namespace vellicor::retention
