#pragma once

#include "engine/drawing/Image.h"
#include "ui/controls/JexoButton.h"

namespace vellicor::retention {

// The present in the game screen's bar, into which the extra pieces fly.
class ExtraLevelPresentButton : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ExtraLevelPresentButton, Component>();
        fields("button", &ExtraLevelPresentButton::Button);
        fields("presentImage", &ExtraLevelPresentButton::PresentImage);
        fields("fullCircle", &ExtraLevelPresentButton::FullCircle);
    }

    Ref<ui::JexoButton> Button;
    Ref<Image> PresentImage;
    Ref<Node> FullCircle;  // a ring that shows while the screen is dimmed
};

}  // namespace vellicor::retention
