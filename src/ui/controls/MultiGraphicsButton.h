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

    using Graphics = std::vector<Ref<Graphic>>;
    void AddGraphics(const Graphics& more) { _graphics.insert(_graphics.end(), more.begin(), more.end()); }
    void AddInverseGraphics(const Graphics& more) {
        _flippedAlphaGraphics.insert(_flippedAlphaGraphics.end(), more.begin(), more.end());
    }

    void FadeColor(const Color& target, float seconds, bool unscaledTime = true, bool withAlpha = true) override;

private:
    Graphics _graphics, _flippedAlphaGraphics;
};

}  // namespace vellicor::ui
