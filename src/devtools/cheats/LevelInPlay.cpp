/*
 * Gives the cheats a handle on the level that the game screen shows, and lets them place pieces
 * without a drag. Find yields the handle, and the methods then work on the window's deck and on
 * the level's play and data. Place handles a single piece and takes the way of counting it from
 * its caller. Win fills all current groups at once and ends the level, while
 * CompleteStageDebugCommand places the rest of one stage and lets the play move on.
 */
#include "devtools/cheats/LevelInPlay.h"

#include <algorithm>

#include "core/di/ProjectContext.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "game/board/GameField.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/deck/DeckBase.h"
#include "game/events/MatchPieceEventHandler.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/GameWindowView.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"

namespace vellicor::devtools {

using game::DraggablePiece;

std::optional<LevelInPlay> LevelInPlay::Find() {
    auto* view = App().GetScenes().Find<game::GameWindowView>();
    // The window can exist before its field or level does. The other methods use both untested, so
    // no handle is given out until they are there.
    if (!view || !view->GetGameField() || !view->Level()) return std::nullopt;
    return LevelInPlay(*view);
}

LevelInPlay::LevelInPlay(game::GameWindowView& view) : _view(&view), _play(view.Level()) {}

game::GameWindowView& LevelInPlay::View() const {
    return *_view;
}

game::LevelData& LevelInPlay::Data() const {
    return *_play->GetLevelData();
}

bool LevelInPlay::IsPlayable() const {
    return _view->Transition().PiecesAddedToScroll && !_play->IsBusy() && HasOpenPlaces();
}

// A group is open while it still has draggable pieces. The final animation rules out open places,
// whatever the groups hold.
bool LevelInPlay::HasOpenPlaces() const {
    const auto isOpen = [](const auto& group) { return !group->DraggablePieces.empty(); };
    return !_play->IsPlayingFinalAnimation() && std::ranges::any_of(*Data().Groups()->CurrentLevelGroups, isOpen);
}

game::DraggablePieces LevelInPlay::PiecesOfStage() const {
    const auto stage = Data().Groups()->CurrentLevelGroup();
    return stage ? stage->DraggablePieces : game::DraggablePieces();
}

void LevelInPlay::Show(DraggablePiece& piece, const MatchAction& match) const {
    // The node is held by a reference of its own because the match may destroy the piece. The
    // reference is then empty, and hiding is skipped.
    const Ref<Node> node = piece.GetNode();
    // The piece leaves the deck before it is marked as applied and counted, so the match runs on a
    // piece that is already in the picture.
    _view->Deck()->OnOutOfScroll(piece);
    piece.OriginalPiece()->ForceShow();
    piece.State = game::DraggablePieceState::Applied;
    match(piece);
    if (node) node->SetActive(false);
}

void LevelInPlay::Place(DraggablePiece& piece, const MatchAction& match) const {
    Show(piece, match);
    _view->Deck()->OnTouchUp();
    _view->Deck()->AnimateMove();
    // A won level has forgotten its matched pieces, so the counter would fall to 0.
    if (!_play->IsPlayingFinalAnimation()) _view->UpdatePiecesCountForDebug();
}

void LevelInPlay::Win() const {
    if (!HasOpenPlaces()) return;
    // Matches go straight to the level model by piece id here, not through the play, as the level
    // is completed in one go further down.
    const auto record = [this](DraggablePiece& piece) { Data().LevelModel->MatchPiece(piece.PieceId()); };
    try {
        for (const auto& group : *Data().Groups()->CurrentLevelGroups) {
            for (const Ref<DraggablePiece>& piece : group->DraggablePieces) Show(*piece, record);
            group->GroupCompleted();
        }
        _view->UpdatePiecesCountForDebug();
    } catch (const std::exception& error) {
        // A failure while filling is logged and goes no further, so the level is still completed
        // and its reward shown.
        LogWarning(std::string("The cheat wins a level that it couldn't fill: ") + error.what());
    }
    _play->CompleteLevel();
    _play->ShowReward();
}

bool CompleteStageDebugCommand::Execute() const {
    if (!_level.IsPlayable()) return false;
    // No event announces these matches, so a running hint would go on pointing at its piece.
    if (_level.Play().IsHintInUse()) ProjectContext::GetInstance<game::VellicorGameEvents>()->ForceStopHint();
    game::MatchPieceEventHandler handler(ProjectContext::GetInstance<levels::MainModel>(), &_level.Data(),
                                         &_level.View());
    // The loop runs over a copy of the stage's pieces, so a match may change the group's own list
    // meanwhile.
    for (const Ref<DraggablePiece>& piece : _level.PiecesOfStage()) {
        _level.Place(*piece, [&](DraggablePiece& placed) { handler.OnMatch(placed); });
    }
    // The stage is closed once, after the loop has placed all its pieces.
    _level.Play().TryToCompleteGroup();
    return true;
}

}  // namespace vellicor::devtools
