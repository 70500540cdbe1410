/*
 * Turns the parsed groups of objects into ordered stages. For an object that passes the checks, a
 * loose copy is made to be dragged, and the object itself becomes the place where it belongs.
 * Pieces and the resulting stages share one list of groups, which fills up while the pieces are
 * being made. Setup modifiers run last, on the finished stages.
 */
#include "game/board/GroupsInitializer.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/common/EDebugUtils.h"
#include "core/di/ProjectContext.h"
#include "engine/Rectangle.h"
#include "game/board/GameField.h"
#include "game/board/TextureScale.h"
#include "game/effects/LineAnimationFX.h"
#include "game/modifiers/SetupModifiers.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/OriginalPiece.h"
#include "levels/model/LevelModel.h"

namespace vellicor::game {

std::shared_ptr<LevelGroups> GroupsInitializer::Initialize(SetupModifierCollection* setupModifiers,
                                                           levels::LevelModel& level, int& totalPieces) {
    totalPieces = 0;
    // Fetched before the loop, because MakePiece hands it to the pieces.
    _piecePutHandler = ProjectContext::GetInstance<PiecePutCallbackResolver>()->GetHandler();
    for (const auto& [name, objects] : _content.PiecesByGroup) {
        auto group = MakeGroup(name, MakePieces(objects, level.Data->OrvilId));
        totalPieces += group->TotalPiecesCount;
        // Keeps the list sorted by number, whatever the order of the content: 2 goes between 1 and
        // 3, and an equal number goes behind those already there.
        _groups->insert(std::ranges::upper_bound(*_groups, group->Number, {}, &PieceGroup::Number), group);
    }
    auto levelGroups = std::make_shared<LevelGroups>(_groups, _fieldOrder);
    if (setupModifiers) setupModifiers->Modify(level, *levelGroups, _gameField, _gameFieldRect);
    return levelGroups;
}

DraggablePieces GroupsInitializer::MakePieces(const std::vector<Ref<Node>>& objects, int orvilId) {
    DraggablePieces pieces;
    for (const Ref<Node>& object : objects) {
        auto* renderer = object->Get<SpriteRenderer>();
        const bool isDecoration = PieceGroup::IsDecoration(object->Name());
        // A decoration may do without a renderer, but one that has a renderer needs a sprite like
        // the other pieces.
        const bool hasSprite = renderer ? renderer->GetSprite() != nullptr : isDecoration;
        const bool isKnown = isDecoration || object->Get<PieceInfo>();
        if (hasSprite && isKnown) {
            pieces.push_back(MakePiece(*object));
            continue;
        }
        // The object is reported and left out; the rest of the level is still built.
        app::ExceptionAnalytics::SendGameHandledException(
            "level", "invalid_value", std::to_string(orvilId),
            fmt::format("Level Parse Error: {} with name {} is null. Level Orvil ID: {}",
                        hasSprite ? "Piece info" : "Sprite", object->Name(), orvilId));
    }
    return pieces;
}

DraggablePiece* GroupsInitializer::MakePiece(Node& object) {
    // The copy is taken before the place component is added to the object.
    DraggablePiece* piece = CopyPiece(object, *_gameField.LevelTransform());
    auto* place = object.Add<OriginalPiece>();
    place->Initialize();
    piece->Initialize(_gameField.LevelTransform(), _groups, _fieldOrder,
                      std::make_shared<OriginalPieceInfoProvider>(*place, _gameField), _piecePutHandler,
                      _gameFieldRect);
    return piece;
}

// The picture alone: whatever else the piece carries belongs to its place.
DraggablePiece* GroupsInitializer::CopyPiece(const Node& object, Node& level) {
    std::shared_ptr<Node> copy = object.CopyDetached();
    // Goes over a copy of the list, since destroying a component may change the node's own.
    for (const auto& component : std::vector(copy->Components())) {
        if (!dynamic_cast<SpriteRenderer*>(component.get()) && !dynamic_cast<TextureScale*>(component.get()) &&
            !dynamic_cast<Rectangle*>(component.get())) {
            component->Destroy();
        }
    }
    // It comes to life before it goes to sleep until the deck wants it.
    auto* piece = level.Adopt(std::move(copy))->Add<DraggablePiece>();
    piece->GetNode()->SetActive(false);
    return piece;
}

std::shared_ptr<PieceGroup> GroupsInitializer::MakeGroup(const std::string& name, const DraggablePieces& pieces) {
    auto group = std::make_shared<PieceGroup>(name, pieces);
    // Group 2 looks for Line Group 2. A stage without such an entry is returned as it was made.
    auto line = _content.Lines.find("Line " + name);
    if (line != _content.Lines.end()) {
        line->second->Init(group.get(), group->Number);
        group->HasLines = true;
    }
    return group;
}

}  // namespace vellicor::game
