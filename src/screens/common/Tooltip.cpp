/*
 * Plays the tooltip's movements as sequences held in one pointer. Each show, hide or forced show
 * kills the sequence in progress before it touches the canvas group, so that two never compete for
 * its alpha and position. A show that runs to its end calls HideTooltip itself.
 */
#include "screens/common/Tooltip.h"

#include "app/common/ViewExtensions.h"
#include "engine/tween/Sequence.h"

namespace vellicor::screens {

namespace {

// Counted from the call, an undisturbed label rises from 2 to 2.4, starts to sink at 3.9 and is
// gone at 4.3.
constexpr float TooltipAnimationDuration = 0.4f, TooltipAppearDelay = 2, TooltipDisappearDelay = 1.5f;
constexpr float TooltipStartYPosition = -45;

}  // namespace

void Tooltip::ShowTooltip() {
    _tooltipShown = true;
    SafeKill(_tooltipSequence);
    // Each show starts again from below, even if the label was halfway up.
    app::TransformExtensions::SetLocalY(*_tooltipCanvasGroup->GetNode(), TooltipStartYPosition);
    _tooltipSequence =
        Sequence::Make()
            ->AppendInterval(TooltipAppearDelay)
            ->Append(Tween::FadeTo(_tooltipCanvasGroup, 1, TooltipAnimationDuration)->SetEase(Ease::OutCubic))
            ->Join(Tween::MoveTo(_tooltipCanvasGroup, {}, TooltipAnimationDuration)->SetEase(Ease::OutBack))
            ->AppendInterval(TooltipDisappearDelay)
            ->SetLink(this)
            ->OnComplete(this, &Tooltip::HideTooltip);
}

void Tooltip::ShowTooltip(std::string locKey) {
    UpdateText(std::move(locKey));
    ShowTooltip();
}

void Tooltip::HideTooltip() {
    if (!_tooltipShown) return;
    SafeKill(_tooltipSequence);
    const Vec3 below{0, TooltipStartYPosition, 0};
    _tooltipSequence =
        Sequence::Make()
            ->Append(Tween::FadeTo(_tooltipCanvasGroup, 0, TooltipAnimationDuration)->SetEase(Ease::OutCubic))
            ->Join(Tween::MoveTo(_tooltipCanvasGroup, below, TooltipAnimationDuration)->SetEase(Ease::OutCubic))
            ->SetLink(this);
}

void Tooltip::ForceShow() {
    // A sequence still waiting or running would otherwise go on to move and fade the label after
    // it is put in place.
    SafeKill(_tooltipSequence);
    _tooltipCanvasGroup->GetNode()->SetPosition({});
    _tooltipCanvasGroup->SetAlpha(1);
    _tooltipShown = false;
}

}  // namespace vellicor::screens
