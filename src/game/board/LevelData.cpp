/*
 * Builds the playable state of a level and brings it to the saved progress. The constructor
 * connects effects, parses the content and creates the stages; Initialize, called afterwards,
 * gives the pieces their animations, removes what was already placed and says whether the level is
 * finished. The list of matched ids in the model is shared state: parsing reads it, and restoring
 * writes it anew.
 */
#include "game/board/LevelData.h"

#include <algorithm>

#include "app/common/OptionalService.h"
#include "game/board/GameField.h"
#include "game/board/GroupsInitializer.h"
#include "game/effects/AnimationFX.h"
#include "game/effects/LevelAnimations.h"
#include "game/events/PieceEvents.h"
#include "game/modifiers/SetupModifiers.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/PieceMatchAnimationWrapper.h"
#include "levels/model/LevelModel.h"

namespace vellicor::game {

LevelData::LevelData(std::shared_ptr<levels::LevelModel> levelModel, GameField& gameField,
                     std::shared_ptr<GameMaterials> gameMaterials, Ref<game::PieceEvents> pieceEvents,
                     Rectangle* gameFieldRect)
    : LevelModel(std::move(levelModel)),
      _pieceEvents(pieceEvents),
      _gameMaterials(std::move(gameMaterials)),
      _levelStartFieldAnimationProvider(ProjectContext::GetInstance<LevelStartFieldAnimationProvider>()) {
    Node* root = gameField.LevelTransform();
    root->SetWorldPosition({});
    root->SetPosition({});
    ConnectEffects(*root);
    CreateGroups(gameField, gameFieldRect);
    // Needs the total that CreateGroups has just counted. In other modes the count isn't written
    // to the model here.
    if (LevelModel->Data->Mode == levels::LevelMode::Game) LevelModel->Data->SetPiecesCount(_totalPiecesCount);
}

void LevelData::ConnectEffects(Node& root) {
    for (auto* effect : root.GetAllInChildren<RewardAnimationFX>(true)) effect->Subscribe(_pieceEvents->RewardEvent);
    for (auto* effect : root.GetAllInChildren<RewardSpriteChanger>(true)) effect->Subscribe(_pieceEvents->RewardEvent);
    for (auto* effect : root.GetAllInChildren<MatchAnimationFX>(true)) {
        effect->Subscribe(_pieceEvents->PieceMatchedAnimationCompletedEvent);
    }
}

void LevelData::CreateGroups(GameField& gameField, Rectangle* gameFieldRect) {
    levels::LevelModelData& level = *LevelModel->Data;
    // The initializer below holds a reference to this result and is done with it at the end of its
    // statement; the lists are moved out after that.
    auto content =
        GroupsParser(gameField.LevelTransform()).Parse(_gameMaterials, level.IdsOfMatchedPieces(), level.OrvilId);
    auto setupModifiersProvider = ProjectContext::GetInstance<SetupModifiersProvider>();
    auto setupModifiers = setupModifiersProvider ? setupModifiersProvider->GetModifiersForLevel(*LevelModel) : nullptr;
    _groups = GroupsInitializer(content, gameField, gameFieldRect)
                  .Initialize(setupModifiers.get(), *LevelModel, _totalPiecesCount);
    _backgroundObjects = std::move(content.BackgroundObjects);
    _additionalGroup = std::move(content.AdditionalGroup);
    _totalGroupCount = _groups->LevelGroupsCount();
    LevelModel->Data->TotalGroupsCount = _totalGroupCount;
}

// True means that nothing is left to play. Animations are assigned while the full set of pieces
// exists; restoring then destroys the placed ones.
bool LevelData::Initialize(GameWindowViewAbObjects* abObjects) {
    CreatePieceAnimations(abObjects);
    const bool isComplete = RestoreProgress();
    for (const auto& place : _placedOriginalPieces)
        _levelStartFieldAnimationProvider->Current().ShowPlacedPiece(*place);
    return isComplete;
}

void LevelData::CreatePieceAnimations(GameWindowViewAbObjects* abObjects) {
    auto animations = ProjectContext::GetInstance<PieceMatchAnimationWrapper>();
    for (const Ref<DraggablePiece>& piece : _groups->GetAllDraggablePieces()) {
        piece->AssignPieceAnimations(
            animations->CreateNewPieceAnimation(*piece, *_pieceEvents, _gameMaterials, abObjects, *LevelModel->Data));
    }
}

bool LevelData::RestoreProgress() {
    levels::LevelModelData& level = *LevelModel->Data;
    const bool isWin = level.Mode == levels::LevelMode::Win;
    // Comes before the current group is read, as it removes the finished stages.
    UpdateGroupsByProgress(level.IdsOfMatchedPieces(), isWin);
    auto group = _groups->CurrentLevelGroup();
    if (isWin || !group) return true;
    // The list has just been rewritten, so it is also empty if the saved ids matched no piece.
    // Then no group is announced, and the model's progress decides.
    if (level.IdsOfMatchedPieces().empty()) return level.Progress() >= 1;
    _pieceEvents->ShowGroupEvent(group.get(), {});
    level.SetCurrentGroupProgress(group->CurrentProgress());
    return false;
}

// The saved list is written anew in the level's order, without what names no piece.
void LevelData::UpdateGroupsByProgress(std::vector<std::string>& idsOfMatchedPieces, bool showAll) {
    // Empties the model's list and keeps the old one. With pieces a, b, c in the level and c, x, a
    // saved, the list becomes a, c.
    const std::vector<std::string> saved = std::exchange(idsOfMatchedPieces, {});
    // Both loops run over copies, because RemovePiece and Remove change the real lists on the way.
    for (const auto& group : PieceGroups(*_groups->CurrentLevelGroups)) {
        for (const Ref<DraggablePiece>& piece : DraggablePieces(group->DraggablePieces)) {
            const std::string id = piece->OriginalPiece()->GetPieceInfo()->Id();
            piece->OriginalPiece()->ForceHide();
            const bool isPlaced = std::ranges::count(saved, id) > 0;
            if (isPlaced) idsOfMatchedPieces.push_back(id);
            // In win mode unsaved pieces are restored too, but their ids aren't added to the list.
            if (isPlaced || showAll) RestorePiece(*group, *piece, id);
        }
        // A stage with places left stays; an emptied one is shown as completed, then removed, and
        // then its hiding is announced.
        if (!group->OriginalPieces.empty()) continue;
        _levelStartFieldAnimationProvider->Current().ShowCompletedGroup(*group);
        _groups->Remove(*group);
        _pieceEvents->HideGroupEvent(group.get());
    }
}

void LevelData::RestorePiece(PieceGroup& group, DraggablePiece& piece, const std::string& id) {
    // Held here because the place is still needed after the loose piece is destroyed.
    const std::shared_ptr<IOriginalPieceInfoProvider> place = piece.OriginalPiece();
    _placedOriginalPieces.push_back(place);
    group.RemovePiece(piece);
    RestoreEarlyPlacement(group, id);
    // Sent before Destroy, so listeners still get a living piece.
    _pieceEvents->DraggablePieceAboutToDestroyByProgress(&piece);
    piece.GetNode()->Destroy();
    _pieceEvents->PieceLoaded(place.get());
}

// It counts towards the stage during which it was placed.
void LevelData::RestoreEarlyPlacement(PieceGroup& group, const std::string& id) {
    int stage = 0;
    if (!LevelModel->Data->TryGetEarlyPlacedStage(id, stage)) return;
    // A piece of stage 3 placed during stage 1 is taken from the early count of 3 and added to
    // that of 1. If stage 1 isn't found, the first step stands alone.
    group.RemoveEarlyPiece();
    if (auto placedDuring = _groups->GroupByNumber(stage)) placedDuring->AddEarlyPiece();
}

// Picks the first piece that isn't lying free on the field; if they all are, the first of the
// list. Null without a current stage or without pieces in it.
DraggablePiece* LevelData::GetHintDraggablePiece() const {
    auto group = _groups->CurrentLevelGroup();
    if (!group || group->DraggablePieces.empty()) return nullptr;
    const DraggablePieces& pieces = group->DraggablePieces;
    auto found = std::ranges::find_if(
        pieces, [](const auto& piece) { return piece->State != DraggablePieceState::FreeOnField; });
    return (found == pieces.end() ? pieces.front() : *found).Get();
}

}  // namespace vellicor::game
