#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Tween.h"
#include "screens/main/tooltips/TooltipSettings.h"

namespace vellicor::screens {

// Slides and fades a tooltip's box into its place, lets it rest, and fades it out. Callbacks may be empty.
class TooltipAnimation {
public:
    // The box's present position is its resting place.
    TooltipAnimation(CanvasGroup& group, Rectangle& box, const TooltipAnimationSettings& settings)
        : _canvasGroup(&group), _box(&box), _endPosition(box.AnchoredPosition()), _settings(settings) {}
    TooltipAnimation(const TooltipAnimation&) = delete;
    ~TooltipAnimation() { SafeKill(_animation); }

    // `onShown` runs when the box has arrived, and `onTimeUp` after the showing time, unless it is hidden before.
    void Show(Vec2 direction, Action onShown, Action onTimeUp);
    // A second call restarts the fade, and only its callback runs.
    void Hide(Action onComplete);

private:
    Ref<CanvasGroup> _canvasGroup;
    Ref<Rectangle> _box;
    Vec2 _endPosition;
    TooltipAnimationSettings _settings;
    Tween::Pointer _animation;
};

}  // namespace vellicor::screens
