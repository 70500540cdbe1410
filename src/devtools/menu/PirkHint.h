#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/text/Text.h"

namespace vellicor::devtools {

// A short message over a page, which fades out by itself.
class PirkHint : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkHint, Component>();
        fields("panel", &PirkHint::_panel);
        fields("text", &PirkHint::_text);
    }

    void ShowHint(const std::string& message, const Action& action = {});  // runs the action first
    void HideHint();

    void OnDisabled() override { HideHint(); }

private:
    Routine Fade();

    Ref<CanvasGroup> _panel;
    Ref<Text> _text;
    RoutineHandle _fading;
};

}  // namespace vellicor::devtools
