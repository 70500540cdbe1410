#pragma once

#include "engine/Rectangle.h"
#include "engine/ui/LayoutElement.h"

namespace vellicor::variants {

// Places the board on the left and the deck on the right. The board is as wide as its height allows.
class GsIpadLayout : public Component, public ILayoutElement, public ILayoutGroup {
public:
    static void Describe(auto& fields) {
        fields.template Class<GsIpadLayout, Component>();
        fields("board", &GsIpadLayout::_board);
        fields("deck", &GsIpadLayout::_deck);
        fields("deckWidth", &GsIpadLayout::_deckWidth);
        fields("aspectRatio", &GsIpadLayout::_aspectRatio);
        fields("topOffset", &GsIpadLayout::_topOffset);
        fields("boardBottomOffset", &GsIpadLayout::_boardBottomOffset);
        fields("deckBottomOffset", &GsIpadLayout::_deckBottomOffset);
        fields("minSpacing", &GsIpadLayout::_minSpacing);
    }

    LayoutSize GetLayoutSize(Axis axis) const override;
    int LayoutPriority() const override { return 1; }
    void ArrangeWidth() override { Arrange(); }
    void ArrangeHeight() override { Arrange(); }
    void OnEnabled() override { OnResized(); }
    void OnResized() override;

private:
    float WidestBoard() const;
    void Arrange();
    void Place(Rectangle& element, float left, float width, float bottom) const;

    Ref<Rectangle> _board, _deck;  // children
    float _deckWidth = 395;
    float _aspectRatio = 0.74f;  // the board's width by its height
    float _topOffset = 8, _boardBottomOffset = 12, _deckBottomOffset = 0;
    float _minSpacing = 20;
};

}  // namespace vellicor::variants
