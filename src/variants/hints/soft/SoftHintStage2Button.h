#pragma once

#include "engine/Rectangle.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Tween.h"
#include "ui/controls/JexoButton.h"

namespace vellicor::variants {

// The button above the deck that asks for a soft hint's second stage.
class SoftHintStage2Button : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<SoftHintStage2Button, Component>();
        fields("button", &SoftHintStage2Button::_button);
        fields("group", &SoftHintStage2Button::_group);
        fields("tooltipHandAnchor", &SoftHintStage2Button::_tooltipHandAnchor);
    }

    Rectangle* TooltipHandAnchor() const { return _tooltipHandAnchor.Get(); }
    void Subscribe(Action onClick) { _button->Subscribe(std::move(onClick)); }
    void Unsubscribe() { _button->UnsubscribeAll(); }

    void PlayAppear(Action onComplete);
    // While it is dimmed, it takes no taps.
    void SetDimmedForDrag(bool isDimmed);
    void ResetDim();

private:
    void SetTakesTaps(bool takesTaps);

    Ref<ui::JexoButton> _button;
    Ref<CanvasGroup> _group;
    Ref<Rectangle> _tooltipHandAnchor;
    Tween::Pointer _dim, _appear;
};

}  // namespace vellicor::variants
