/*
 * Holds the state behind the widening hint button and answers what callers ask between Expand and
 * Collapse. The flags change inside the tween sequences, so IsExpanded, AcceptsTaps and
 * IsExpanding turn at different moments of the same movement. Describe lists the references by
 * name, and disabling the button returns it to the narrow state.
 */
#pragma once

#include <vector>

#include "engine/drawing/CanvasGroup.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "game/hints/HintButtonExpanderBase.h"
#include "game/window/HintView.h"
#include "game/window/NavBarProgressExpandLayout.h"

namespace vellicor::variants {

// Widens the hint button to show a label beside its lamp. A tap on it then asks for a soft hint's second stage.
class SoftHintHintButtonExpander : public game::HintButtonExpanderBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<SoftHintHintButtonExpander, game::HintButtonExpanderBase>();
        fields("layout", &SoftHintHintButtonExpander::_layout);
        fields("hintView", &SoftHintHintButtonExpander::_hintView);
        fields("tooltipHandAnchor", &SoftHintHintButtonExpander::_tooltipHandAnchor);
        fields("label", &SoftHintHintButtonExpander::_label);
        fields("labelGroup", &SoftHintHintButtonExpander::_labelGroup);
        fields("badge", &SoftHintHintButtonExpander::_badge);
        fields("videoSigns", &SoftHintHintButtonExpander::_videoSigns);
        fields("lampGlow", &SoftHintHintButtonExpander::_lampGlow);
    }

    bool IsExpanded() override { return _isExpanded; }
    // Turns true as soon as the layout is open, 0.75 s before onExpanded is called at the end of
    // the pulse.
    bool AcceptsTaps() override { return _acceptsTaps; }
    Rectangle* TooltipHandAnchor() override { return _tooltipHandAnchor.Get(); }
    // Covers the opening delay and the closing pulse too, not just the widening itself.
    bool IsExpanding() const { return !_isCollapsing && IsMoving(); }

    void Expand(bool skipDelay, Action onExpanded) override;
    void Collapse() override;
    void ResetInstantly();

    void OnDisabled() override { ResetInstantly(); }

private:
    bool IsMoving() const { return _sequence && _sequence->IsActive(); }
    void MeasureAndApply();
    void OnNarrowAgain();
    void SetBadgeAlpha(float alpha);
    Tween::Pointer FadeBadge(float alpha, float seconds);
    Tween::Pointer Widen(float progress);
    Tween::Pointer Glow(float alpha);

    Ref<game::NavBarProgressExpandLayout> _layout;
    Ref<Text> _label;
    Ref<CanvasGroup> _labelGroup, _badge;
    // The others may be missing.
    Ref<game::HintView> _hintView;
    Ref<Rectangle> _tooltipHandAnchor;
    std::vector<Ref<CanvasGroup>> _videoSigns;  // they replace the badge when no hint is left, and fade with it
    Ref<CanvasGroup> _lampGlow;

    Sequence::Pointer _sequence;
    // _isExpanded stays true through the first part of a collapse, until the button is narrow
    // again. _acceptsTaps implies _isExpanded without _isCollapsing.
    bool _isExpanded = false, _isCollapsing = false, _acceptsTaps = false;
};

}  // namespace vellicor::variants
