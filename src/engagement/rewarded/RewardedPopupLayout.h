#pragma once

#include <optional>
#include <vector>

#include "engine/Rectangle.h"

namespace vellicor::engagement {

// Sizes the rewarded popup's panel and stacks title, content and button rows in it.
class RewardedUiConfigurator : public Component {
public:
    static void Describe(auto& fields) {
        using Self = RewardedUiConfigurator;
        fields.template Class<Self, Component>();
        fields("root", &Self::_root);
        fields("content", &Self::_content);
        fields("innerContent", &Self::_innerContent);
        fields("title", &Self::_title);
        fields("buttons", &Self::_buttons);
        fields("minBounds", &Self::_minBounds);
        fields("minBoundsBottom", &Self::_minBoundsBottom);
        fields("maxWidth", &Self::_maxWidth);
        fields("maxWidthBottomContent", &Self::_maxWidthBottomContent);
        fields("defaultInnerContentOffset", &Self::_defaultInnerContentOffset);
        fields("bottomInnerContentOffset", &Self::_bottomInnerContentOffset);
        fields("spaceBeforeTitle", &Self::_spaceBeforeTitle);
        fields("minTitleHeight", &Self::_minTitleHeight);
        fields("spaceBetweenButtons", &Self::_spaceBetweenButtons);
        fields("buttonSize", &Self::_buttonSize);
        fields("spaceAfterAll", &Self::_spaceAfterAll);
        fields("spaceAfterAllBottomContent", &Self::_spaceAfterAllBottomContent);
    }

    // The width comes first, since texts need it to know their height.
    void ConfigureWidth(bool isBottomPopup);
    // The title's height is empty for a popup without a title.
    void ConfigureHeight(Rectangle& block, float blockHeight, bool hasSpecial, std::optional<float> titleHeight,
                         bool isBottomPopup);

private:
    Ref<Rectangle> _root, _content, _innerContent, _title;
    std::vector<Ref<Rectangle>> _buttons;  // the rows: special, ad, cancel
    float _minBounds = 16, _minBoundsBottom = 5;
    float _maxWidth = 327, _maxWidthBottomContent = 365;
    float _defaultInnerContentOffset = 24, _bottomInnerContentOffset = 35;
    float _spaceBeforeTitle = 32, _minTitleHeight = 28;
    float _spaceBetweenButtons = 10, _buttonSize = 50;
    float _spaceAfterAll = 16, _spaceAfterAllBottomContent = 30;
};

// The dimmed background of the rewarded popup. Four pieces can frame a clear rectangle; all are children of `fullRect`.
class RewardedMask : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<RewardedMask, Component>();
        fields("topPart", &RewardedMask::_topPart);
        fields("bottomPart", &RewardedMask::_bottomPart);
        fields("maskImagePart", &RewardedMask::_maskImagePart);
        fields("maskLeftPart", &RewardedMask::_maskLeftPart);
        fields("maskRightPart", &RewardedMask::_maskRightPart);
        fields("fullRect", &RewardedMask::_fullRect);
    }

    // A null target dims the whole screen.
    void UpdateBackground(const Rectangle* target);

private:
    Ref<Rectangle> _topPart, _bottomPart, _maskImagePart, _maskLeftPart, _maskRightPart, _fullRect;
};

}  // namespace vellicor::engagement
