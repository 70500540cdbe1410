#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Tween.h"
#include "presentation/localization/LocalizedTmpTextField.h"

namespace vellicor::screens {

// A label that rises into its place after a delay, stays a moment and sinks away again (the template "ui/tooltip").
class Tooltip : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<Tooltip, Component>();
        fields("tooltipCanvasGroup", &Tooltip::_tooltipCanvasGroup);
        fields("label", &Tooltip::_label);
    }

    void ShowTooltip();
    void ShowTooltip(std::string locKey);
    void UpdateText(std::string locKey) { _label->SetKey(std::move(locKey)); }
    void HideTooltip();
    // Shows it at once and for good: HideTooltip does nothing afterwards.
    void ForceShow();

    void OnCreated() override { _tooltipCanvasGroup->SetAlpha(0); }

private:
    Ref<CanvasGroup> _tooltipCanvasGroup;  // its node moves
    Ref<presentation::LocalizedTmpTextFieldV2> _label;
    Tween::Pointer _tooltipSequence;
    bool _tooltipShown = false;
};

}  // namespace vellicor::screens
