#pragma once

#include "engine/assets/Template.h"
#include "game/deck/StandardDeck.h"

namespace vellicor::variants {

// The sprite mask that clips the deck's pieces. It stands in the world, as they do.
class ScrollMask : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<ScrollMask, Component>(); }

    void Apply(const Rectangle& target);  // covers it
};

// The deck of the tablet design: three columns beside the board, which scroll up and down. Pieces leave to the left.
class ThreeColumnScrollDeck : public game::StandardDeck {
public:
    static void Describe(auto& fields) {
        fields.template Class<ThreeColumnScrollDeck, StandardDeck>();
        fields("scrollMask", &ThreeColumnScrollDeck::_scrollMaskTemplate);
    }

    game::DeckType GetDeckType() const override { return game::DeckType::Vertical3Line; }
    void OnLevelShown(Action onDraggablePiecesSpawned) override;
    void OnOutOfScroll(game::DraggablePiece& piece) override;
    bool TryGetEmptySpaceForPosition(Vec3 worldPosition, game::DeckEmptySpace& emptySpace) override;
    int GetPiecesCountScrollViewFits() override { return 0; }
    float GetScrollViewHeight() override { return 0; }
    float GetScrollViewWidth() override { return 0; }
    void SetScrollLocked(bool locked) override { ScrollRect().SetDirections(false, !locked); }
    Vec2 GetScrollTargetPosition(game::DraggablePiece& piece) override;
    Vec2 GetRandomVisibleScrollTargetPosition(game::DraggablePiece& piece) override;
    void OnOrientationChanged() override;
    void AnimateMove() override;
    void Hide() override;

    void OnDestroyed() override;

protected:
    std::shared_ptr<game::IPiecePositionController> CreatePositionController() override;
    void OnPieceMatched(game::DraggablePiece*) override { AnimateMove(); }

private:
    float ViewHeight() const { return ScrollRect().Viewport()->Size().y; }
    // Returns where the content has to be for the piece to stand `depth` below the viewport's top edge.
    Vec2 ScrollPositionAtDepth(game::DraggablePiece& piece, float depth);
    void ShowWholeSlot(game::DraggablePiece& piece);

    std::shared_ptr<Template> _scrollMaskTemplate;
    Ref<ScrollMask> _scrollMask;
};

}  // namespace vellicor::variants
