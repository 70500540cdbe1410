#pragma once

#include "engine/ui/TouchArea.h"

namespace vellicor::ui {

// The invisible target of a standard button whose tint reaches several graphics. Some of them are seen only while the
// others are not.
class MultiGraphicsButton : public TouchArea {
public:
    static void Describe(auto& fields) {
        fields.template Class<MultiGraphicsButton, TouchArea>();
        fields("graphics", &MultiGraphicsButton::_graphics);
        fields("flippedAlphaGraphics", &MultiGraphicsButton::_flippedAlphaGraphics);
    }

    void FadeColor(const Color& target, float seconds, bool unscaledTime = true, bool withAlpha = true) override;

private:
    std::vector<Ref<Graphic>> _graphics, _flippedAlphaGraphics;
};

}  // namespace vellicor::ui
