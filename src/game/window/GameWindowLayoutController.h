/*
 * Holds the layout parts of the game screen's column. The controller applies a provider's sizes to
 * the parts it refers to and has the banner element renew its height in the same pass. The banner
 * element reports that height to the layout system and marks itself for a new layout when it
 * changes or is switched on or off.
 */
#pragma once

#include "engine/ui/LineLayout.h"
#include "game/window/GameScreenLayout.h"

namespace vellicor::game {

// The room of the banner at the lower edge of the screen, as high as banners are on this device, if it has any.
class BannerLayoutElement : public Component, public ILayoutElement {
public:
    static void Describe(auto& fields) {
        fields.template Class<BannerLayoutElement, Component>();
        fields("fullScreen", &BannerLayoutElement::_fullScreen);
    }

    // With all three at 0 the element asks for no width of its own.
    float MinWidth = 0, PreferredWidth = 0, FlexibleWidth = 0;
    // The 50 holds only until the first SetHeight, which replaces the minimum and preferred height
    // together.
    float MinHeight = 50, PreferredHeight = 50, FlexibleHeight = 0;
    int Priority = 1;

    void SetHeight();

    LayoutSize GetLayoutSize(Axis axis) const override {
        // After SetHeight has found a height of 60, the vertical axis gives {60, 60, 0} and the
        // horizontal one {0, 0, 0}.
        return axis == Axis::Horizontal ? LayoutSize{MinWidth, PreferredWidth, FlexibleWidth}
                                        : LayoutSize{MinHeight, PreferredHeight, FlexibleHeight};
    }
    int LayoutPriority() const override { return Priority; }
    void OnEnabled() override;
    // Needs the same mark as enabling, since the room this element takes goes away with it.
    void OnDisabled() override { OnEnabled(); }

private:
    // Only its width is used, to find the banner's height.
    Ref<Rectangle> _fullScreen;
};

// The column of the deck's area: it places its children from top to bottom, and leaves their widths to them.
class GameWindowScrollLayout : public VerticalLayout {
public:
    static void Describe(auto& fields) { fields.template Class<GameWindowScrollLayout, VerticalLayout>(); }

protected:
    void Arrange(Axis axis) override {
        // The horizontal pass does nothing, so it leaves the children's widths as they were set
        // elsewhere.
        if (axis == Axis::Vertical) VerticalLayout::Arrange(axis);
    }
};

// Gives the parts of the game screen's column their sizes.
class GameWindowLayoutController : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GameWindowLayoutController, Component>();
        fields("header", &GameWindowLayoutController::_header);
        fields("topBoardEmptySpace", &GameWindowLayoutController::_topBoardEmptySpace);
        fields("board", &GameWindowLayoutController::_board);
        fields("bottomBoardEmptySpace", &GameWindowLayoutController::_bottomBoardEmptySpace);
        fields("scroll", &GameWindowLayoutController::_scroll);
        fields("scrollExtraTouchZoneTop", &GameWindowLayoutController::_scrollExtraTouchZoneTop);
        fields("scrollExtraTouchZoneBottom", &GameWindowLayoutController::_scrollExtraTouchZoneBottom);
        fields("scrollPaddingTop", &GameWindowLayoutController::_scrollPaddingTop);
        fields("scrollSafeArea", &GameWindowLayoutController::_scrollSafeArea);
        fields("scrollPaddingBottom", &GameWindowLayoutController::_scrollPaddingBottom);
        fields("bannerEmptySpace", &GameWindowLayoutController::_bannerEmptySpace);
        fields("banner", &GameWindowLayoutController::_banner);
    }

    void Init(std::shared_ptr<IGameScreenLayoutProvider> layoutProvider, std::shared_ptr<levels::LevelModel> level);
    void UpdateLayout();

private:
    Ref<LayoutElement> _header, _topBoardEmptySpace, _board, _bottomBoardEmptySpace, _scroll;
    // These are plain rectangles, not layout elements, so the provider's result is applied to the
    // rectangle itself.
    Ref<Rectangle> _scrollExtraTouchZoneTop, _scrollExtraTouchZoneBottom;
    Ref<LayoutElement> _scrollPaddingTop, _scrollSafeArea, _scrollPaddingBottom, _bannerEmptySpace;
    // May be empty: UpdateLayout tests this reference before using it.
    Ref<BannerLayoutElement> _banner;
    // Kept from Init so that UpdateLayout can run again without arguments; null until then.
    std::shared_ptr<IGameScreenLayoutProvider> _layoutProvider;
    std::shared_ptr<levels::LevelModel> _level;
};

}  // namespace vellicor::game
