#pragma once

#include <memory>
#include <string>

#include "engine/Event.h"
#include "engine/Rectangle.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "presentation/localization/LocalizedTmpTextField.h"

namespace vellicor::variants {

// A speech bubble beside a target. It fits its text, stays inside its bounds, and hides after a delay or at the next
// touch anywhere.
class AbTooltip : public Component {
public:
    enum class Direction { Up = 0, Down = 1, Left = 2, Right = 3 };  // the side of the target on which it sits
    enum class OverflowDirection { Vertical = 0, Horizontal = 1 };   // where a text that is too long makes it grow

    static void Describe(auto& fields) {
        fields.template Class<AbTooltip, Component>();
        fields("bubble", &AbTooltip::_bubble);
        fields("group", &AbTooltip::_group);
        fields("label", &AbTooltip::_label);
        fields("text", &AbTooltip::_text);
        fields("tail", &AbTooltip::_tail);
        fields("bounds", &AbTooltip::_bounds);
        fields("animationDuration", &AbTooltip::_animationDuration);
        fields("disappearDelay", &AbTooltip::_disappearDelay);
        fields("startOffset", &AbTooltip::_startOffset);
        fields("direction", &AbTooltip::_direction);
        fields("padding", &AbTooltip::_padding);
        fields("minSize", &AbTooltip::_minSize);
        fields("maxSize", &AbTooltip::_maxSize);
        fields("overflowDirection", &AbTooltip::_overflowDirection);
        fields("edgeMargin", &AbTooltip::_edgeMargin);
    }

    bool IsShown = false;  // from the start of showing to the end of hiding
    Event<> Hiding, Hidden;

    // Sizes and places the bubble, and leaves it invisible. Null bounds keep those that it has, or else the canvas.
    void Init(const Rectangle& target, const std::string& locKey, Direction direction, float offset, Rectangle* bounds);
    void SetDirection(Direction direction) { _direction = direction; }
    void SetDisappearDelay(float seconds);  // ignores a delay that is not above 0

    void ShowTooltip();
    void ShowTooltip(const std::string& localizationKey);
    void HideTooltip();
    void HideImmediate();  // raises no event

    void OnUpdate() override;

private:
    Vec2 Side() const;  // the unit vector from the target to the bubble
    Vec2 Across() const;
    void FitText();
    void TurnTail();
    void PlaceBeside(const Rectangle& target, float offset);
    void KeepInBounds();
    void AimTail(const Rectangle& target);
    Sequence::Pointer Slide(float alpha, Vec3 position);
    Vec3 HiddenPosition() const { return _restingPosition - Side() * _startOffset; }

    Ref<Rectangle> _bubble;
    Ref<CanvasGroup> _group;
    Ref<presentation::LocalizedTmpTextFieldV2> _label;
    Ref<Text> _text;
    Ref<Rectangle> _tail, _bounds;  // may be null
    float _animationDuration = 0.333f, _disappearDelay = 3;
    float _startOffset = 20, _padding = 16, _edgeMargin = 8;
    Vec2 _minSize{120, 48}, _maxSize{280, 160};
    Direction _direction = Direction::Up;
    OverflowDirection _overflowDirection = OverflowDirection::Vertical;

    Sequence::Pointer _animation;
    bool _isHiding = false;
    Vec3 _restingPosition;
};

// Templates of downloaded bundles may carry these two marks. They do nothing in the game.
class EditorOnlyBundleRendererFix : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<EditorOnlyBundleRendererFix, Component>(); }
};

class EditorOnlyBundleTextFix : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<EditorOnlyBundleTextFix, Component>(); }
};

}  // namespace vellicor::variants
