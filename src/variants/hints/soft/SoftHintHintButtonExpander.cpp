/*
 * Widens the hint button to make room for its label and narrows it again, each way as one tween
 * sequence kept in _sequence. Expand measures the label, fades the badge, opens the layout and
 * then lets taps through; Collapse plays the way back and ends by bringing the badge in again.
 * _isExpanded, _isCollapsing and _acceptsTaps say how far that course has come, and ResetInstantly
 * returns sequence, flags and visuals to the narrow state from any point.
 */
#include "variants/hints/soft/SoftHintHintButtonExpander.h"

#include "engine/Node.h"

namespace vellicor::variants {

namespace {
namespace expander {

constexpr float ExpandDelay = 0.5f;
constexpr float StepSeconds = 0.25f, BadgeStepSeconds = 0.167f;
constexpr float ButtonPulse = 1.1f, BadgePulse = 1.2f;
constexpr float LabelPadding = 18 + 37;  // on the left, and on the right where the lamp is

Tween::Pointer Eased(const Tween::Pointer& tween) {
    return tween->SetEase(Ease::InOutQuad);
}

}  // namespace expander
}  // namespace

void SoftHintHintButtonExpander::Expand(bool skipDelay, Action onExpanded) {
    using namespace expander;
    if (!_layout || !_label) return;
    // A collapse under way is dropped with its flags and sequence, so the next check passes. A
    // button that is already wide or widening is left alone, and onExpanded is then not called.
    if (_isCollapsing) ResetInstantly();
    if (_isExpanded || IsMoving()) return;

    // With the delay, the width is measured at 0.5 s, the badge is gone at 0.75 s, taps count from
    // 1 s and onExpanded comes at 1.75 s, after the pulse.
    _sequence = Sequence::Make()
                    ->AppendInterval(skipDelay ? 0 : ExpandDelay)
                    ->AppendCallback(this, &SoftHintHintButtonExpander::MeasureAndApply)
                    ->Append(FadeBadge(0, StepSeconds))
                    ->Append(Widen(1))
                    ->AppendCallback(this, [this] { _acceptsTaps = true; })
                    ->Append(Eased(Tween::FadeTo(_labelGroup, 1, StepSeconds)))
                    ->Join(Eased(Tween::ScaleTo(this, ButtonPulse, StepSeconds)))
                    ->Join(Glow(1))
                    ->AppendInterval(StepSeconds)
                    ->Append(Eased(Tween::ScaleTo(this, 1, StepSeconds)))
                    ->Join(Glow(0))
                    ->SetLink(this)
                    ->OnComplete([onExpanded = std::move(onExpanded)] { Call(onExpanded); });
}

void SoftHintHintButtonExpander::MeasureAndApply() {
    _isExpanded = true;
    // The label is measured at its largest size on one line, so auto-sizing and wrapping go off
    // before PreferredWidth is read. A preferred width of 200 wants 255 with padding; if the
    // layout allows 230, auto-sizing comes back on to fit the text into 175.
    _label->SetAutoSize(false);
    _label->SetFontSize(_label->MaxSize());
    _label->SetWraps(false);
    const auto wanted = static_cast<float>(RoundToInt(_label->PreferredWidth() + expander::LabelPadding));
    const float width = std::min(wanted, _layout->MaxHintWidth());
    _label->SetAutoSize(width < wanted);
    _label->GetRectangle()->SetWidth(width - expander::LabelPadding);
    _layout->SetExpandedHintWidth(width);
}

void SoftHintHintButtonExpander::Collapse() {
    using namespace expander;
    if (_isCollapsing) return;
    // During the opening delay nothing has widened yet, so there is no way back to play.
    if (!_isExpanded) return ResetInstantly();

    SafeKill(_sequence);
    _isCollapsing = true;
    _acceptsTaps = false;
    _sequence = Sequence::Make()
                    ->Append(Eased(Tween::FadeTo(_labelGroup, 0, StepSeconds)))
                    // The hint may have ended in the middle of the pulse.
                    ->Join(Eased(Tween::ScaleTo(this, 1, StepSeconds)))
                    ->Join(Glow(0))
                    ->Append(Widen(0))
                    ->AppendCallback(this, &SoftHintHintButtonExpander::OnNarrowAgain)
                    ->Append(FadeBadge(1, BadgeStepSeconds))
                    ->Append(Eased(Tween::ScaleTo(_badge, BadgePulse, BadgeStepSeconds)))
                    ->Append(Eased(Tween::ScaleTo(_badge, 1, BadgeStepSeconds)))
                    ->SetLink(this)
                    ->OnComplete(this, [this] { _isCollapsing = false; });
}

void SoftHintHintButtonExpander::OnNarrowAgain() {
    _isExpanded = false;
    // Collapse may have killed the badge's fade-out halfway, and the fade-in that follows starts
    // from 0.
    SetBadgeAlpha(0);
    if (_hintView) _hintView->UpdateHintView();
}

void SoftHintHintButtonExpander::ResetInstantly() {
    SafeKill(std::exchange(_sequence, nullptr));
    const bool wasExpanded = std::exchange(_isExpanded, false);
    _isCollapsing = _acceptsTaps = false;
    if (_layout) _layout->SetExpandProgress(0);
    GetNode()->SetScale(1);
    if (_labelGroup) _labelGroup->SetAlpha(0);
    if (_lampGlow) _lampGlow->SetAlpha(0);
    if (_badge) _badge->GetNode()->SetScale(1);
    SetBadgeAlpha(1);
    if (wasExpanded && _hintView) _hintView->UpdateHintView();  // the badge has missed the changes meanwhile
}

void SoftHintHintButtonExpander::SetBadgeAlpha(float alpha) {
    if (_badge) _badge->SetAlpha(alpha);
    for (const Ref<CanvasGroup>& sign : _videoSigns) {
        if (sign) sign->SetAlpha(alpha);
    }
}

Tween::Pointer SoftHintHintButtonExpander::FadeBadge(float alpha, float seconds) {
    // Starts from the opposite end, not from the present alpha, so it suits the targets 0 and 1.
    return expander::Eased(Tween::Value(1 - alpha, alpha, seconds, [this](float value) { SetBadgeAlpha(value); }));
}

Tween::Pointer SoftHintHintButtonExpander::Widen(float progress) {
    // Starts from the layout's present progress, so a collapse that cuts into the widening narrows
    // from there without a jump.
    return expander::Eased(Tween::ValueTo([this] { return _layout->ExpandProgress(); }, progress, expander::StepSeconds,
                                          [this](float value) { _layout->SetExpandProgress(value); }));
}

Tween::Pointer SoftHintHintButtonExpander::Glow(float alpha) {
    return _lampGlow ? expander::Eased(Tween::FadeTo(_lampGlow, alpha, expander::StepSeconds)) : nullptr;
}

}  // namespace vellicor::variants
