/*
 * Carries a matched piece through to the level's progress. OnMatch first sends the analytics
 * report, then UpdateLevelProgress settles the groups, the level model and the match count, and
 * last the strategy for the level's type is told. The report has a Contain block of its own, apart
 * from the progress that follows it.
 */
#include "game/events/MatchPieceEventHandler.h"

#include <cmath>

#include "app/analytics/EventsSenders.h"
#include "app/common/OptionalService.h"
#include "core/screen/ScreenUtils.h"
#include "engine/Log.h"
#include "engine/drawing/Camera.h"
#include "engine/ui/Places.h"
#include "game/board/LevelData.h"
#include "game/board/PieceInfo.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/IGameWindowView.h"
#include "levels/flow/LevelStrategyRegistry.h"
#include "levels/model/MainModel.h"

namespace vellicor::game {

MatchPieceEventHandler::MatchPieceEventHandler(Ref<levels::MainModel> mainModel, Ref<LevelData> levelData,
                                               Ref<IGameWindowView> view)
    : _mainModel(mainModel),
      _levelData(levelData),
      _strategyRegistry(ProjectContext::GetInstance<levels::LevelStrategyRegistry>()),
      _gameWindowView(view) {}

void MatchPieceEventHandler::OnMatch(DraggablePiece& piece) {
    Contain([&] {
        const auto dragged = static_cast<float>((DateTime::Now() - piece.LastTimePulled).TotalSeconds());
        app::OptionalService<app::IPieceEventsSender>().SendMatchSuccess(*_levelData->LevelModel, piece.PieceId(),
                                                                         dragged, GetNormalizedPosition(piece));
    });
    UpdateLevelProgress(piece, *_levelData);
}

std::optional<Vec2> MatchPieceEventHandler::GetNormalizedPosition(DraggablePiece& piece) const {
    Rectangle* contentArea = _gameWindowView ? _gameWindowView->ContentAreaRect() : nullptr;
    SpriteRenderer* renderer = piece.OriginalPiece()->GetSpriteRenderer();
    Camera* camera = Camera::Main();
    // Everything tested here is used below, so a missing one means a report without a position.
    if (!contentArea || !renderer || !camera || ScreenUtils::IsTablet()) return {};
    // Measured on the original piece, so it tells where the piece belongs and not where it was let
    // go.
    const Vec2 middle = renderer->WorldBounds().Center();
    const Vec2 pixel = camera->WorldToScreen({middle.x, middle.y, 0});
    const Vec2 point = PixelToLocal(pixel, *contentArea, EyeOf(contentArea->GetNode()));
    const Area area = contentArea->Local();
    auto rounded = [](float value) { return std::nearbyint(value * 1000) / 1000; };  // halves to even
    // With an area that starts at -200 and is 400 wide, a point at 100 gives 300 / 400 = 0.75.
    // Rounding keeps three decimals: 0.12345 becomes 0.123.
    return Vec2{rounded((point.x - area.x) / area.width), rounded((point.y - area.y) / area.height)};
}

void MatchPieceEventHandler::UpdateLevelProgress(DraggablePiece& piece, LevelData& levelData) {
    levels::LevelModel& level = *_mainModel->CurrentLevelModel;
    const std::string id = piece.PieceId();
    // Both groups are looked up before anything changes. Either may be missing, and the steps
    // below allow for that.
    const auto current = levelData.Groups()->CurrentLevelGroup();
    const auto own = levelData.Groups()->GroupOf(piece);
    if (current && own && own != current) {
        // Placed before its own stage: it counts towards the one being played.
        own->RemoveEarlyPiece();
        current->AddEarlyPiece();
        // The number stored is that of the group in play: a piece of group 3 placed during group 2
        // is saved with 2.
        level.Data->AddEarlyPlacedPiece(id, current->Number);
    }
    level.MatchPiece(id);
    ++_mainModel->MatchSuccessCount;
    // A piece without a group of its own is taken from the current one.
    if (const auto& group = own ? own : current) group->RemovePiece(piece);
    // Comes after the early piece counts and RemovePiece, so progress is read from groups that are
    // up to date.
    if (current) Contain([&] { level.Data->SetCurrentGroupProgress(current->CurrentProgress()); });
    OnLevelProgressUpdated(level);
}

void MatchPieceEventHandler::OnLevelProgressUpdated(levels::LevelModel& level) {
    if (!_strategyRegistry) return;
    Contain([&] { _strategyRegistry->Get(level.Data->Type).OnPieceMatched(level, level.Data->Progress()); });
}

}  // namespace vellicor::game
