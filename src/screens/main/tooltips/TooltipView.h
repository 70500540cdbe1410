/*
 * Declares the tooltip's box and the table that tells where its arrow goes. The view looks up the
 * entry for the requested anchor, applies it to the arrow and to itself, and hands its movement to
 * an animation that it owns.
 */
#pragma once

#include <optional>

#include "presentation/localization/LocalizedTmpTextField.h"
#include "screens/main/tooltips/TooltipAnimation.h"

namespace vellicor::screens {

// Where the arrow sits on a box with a certain anchor.
struct TooltipAnchorsSettings {
    static void Describe(auto& fields) {
        fields.template Class<TooltipAnchorsSettings>();
        fields("anchor", &TooltipAnchorsSettings::Anchor);
        fields("position", &TooltipAnchorsSettings::Position);
        fields("anchorsMin", &TooltipAnchorsSettings::AnchorsMin);
        fields("anchorsMax", &TooltipAnchorsSettings::AnchorsMax);
        fields("pivot", &TooltipAnchorsSettings::Pivot);
        fields("rotateZ", &TooltipAnchorsSettings::RotateZ);
    }

    // The key of the lookup; if two entries share an anchor, the first one counts.
    TooltipAnchor Anchor = TooltipAnchor::UpperLeft;
    // The two anchors serve twice: for the arrow within the box, and for the box within its
    // parent.
    Vec2 Position, AnchorsMin, AnchorsMax;
    Vec2 Pivot{0.5f, 0};
    float RotateZ = 0;

    void SetArrow(Rectangle& arrow) const;
};

// The box of one tooltip, with its text and its arrow.
class TooltipView : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TooltipView, Component>();
        fields("arrow", &TooltipView::_arrow);
        fields("text", &TooltipView::_text);
        fields("canvasGroup", &TooltipView::_canvasGroup);
        fields("arrows", &TooltipView::_arrows);
        fields("contentSizeFitter", &TooltipView::_contentSizeFitter);
    }

    // `onHide` runs when the showing time is up, before any fade; whoever receives it has to call
    // Hide.
    void Show(const TooltipSettings& settings, Action onShown, Action onHide);
    void Hide(Action onComplete);

private:
    void UpdateStartState(const TooltipSettings& settings);

    Ref<Rectangle> _arrow;
    Ref<presentation::LocalizedTmpTextFieldV2> _text;
    Ref<CanvasGroup> _canvasGroup;
    std::vector<TooltipAnchorsSettings> _arrows;
    Ref<ContentFitter> _contentSizeFitter;
    // Empty until the first Show. Each Show replaces it, and the old one's destructor stops its
    // tween.
    std::optional<TooltipAnimation> _currentAnimation;
};

}  // namespace vellicor::screens
