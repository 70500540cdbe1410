/*
 * Joins a component on the node of a board place to the object through which other code reaches
 * it. The provider passes order, showing, hiding and appearing on to the component, but answers
 * name, transform, piece info and renderer from the node. It keeps a reference to each, so the
 * node half still works once DestroyComponent has removed the component.
 */
#pragma once

#include "game/board/GameField.h"
#include "game/board/PieceInfo.h"
#include "game/pieces/IOriginalPieceInfoProvider.h"

namespace vellicor::engine {
class Tween;
}

namespace vellicor::game {

// On the object of every place of a level's board.
class OriginalPiece : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<OriginalPiece, Component>(); }

    void Initialize();
    game::PieceInfo* GetPieceInfo() const { return _pieceInfo.Get(); }
    engine::SpriteRenderer* GetSpriteRenderer() const { return _spriteRenderer.Get(); }
    int GetOrder() const;
    void ForceShow();
    void ForceHide();
    void Appear(float duration);

    void OnDestroyed() override;

private:
    Ref<game::PieceInfo> _pieceInfo;
    Ref<engine::SpriteRenderer> _spriteRenderer;
    std::shared_ptr<Tween> _tween;
};

// A place as the rest of the board sees it.
class OriginalPieceInfoProvider : public Object, public IOriginalPieceInfoProvider {
public:
    OriginalPieceInfoProvider(OriginalPiece& originalPiece, GameField& gameField)
        : _originalPiece(&originalPiece), _node(originalPiece.GetNode()), _gameField(&gameField) {}

    std::string Name() override { return _node->Name(); }
    // Looked up on the node at each call and not through OriginalPiece::GetPieceInfo, so it
    // doesn't need the component.
    IPieceInfo* GetPieceInfo() override { return _node->Get<game::PieceInfo>(); }
    Vec3 Position() override { return _node->WorldPosition(); }
    Vec3 LocalScale() override { return _node->Scale(); }
    Vec3 LossyScale() override;
    engine::SpriteRenderer* GetSpriteRenderer() override { return _node->Get<engine::SpriteRenderer>(); }
    Node* GetNode() override { return _node.Get(); }
    int GetOrder() override { return _originalPiece->GetOrder(); }
    void ForceShow() override { _originalPiece->ForceShow(); }
    void ForceHide() override { _originalPiece->ForceHide(); }
    void Appear(float duration) override { _originalPiece->Appear(duration); }
    engine::SpriteRenderer* DuplicateRenderer() override;
    // Removes the component alone and leaves the node with its picture, as PieceGroup does for
    // decoration. Calls that go through _originalPiece, such as ForceShow or GetOrder, have no
    // place after this.
    void DestroyComponent() override { _originalPiece->Destroy(); }
    void Destroy() override { _node->Destroy(); }

private:
    Ref<OriginalPiece> _originalPiece;
    Ref<Node> _node;  // outlives the component
    Ref<GameField> _gameField;
};

}  // namespace vellicor::game
