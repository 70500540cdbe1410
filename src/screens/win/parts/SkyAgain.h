#pragma once

#include "engine/Rectangle.h"
#include "engine/drawing/CanvasGroup.h"

namespace vellicor::screens {

// Keeps its rectangle over the whole window, wherever its parent stands, and its rays where the window's own are. So
// a part of the window's sky can be drawn once more above what else is on the screen.
class SkyAgain : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<SkyAgain, Component>();
        fields("window", &SkyAgain::_window);
        fields("rays", &SkyAgain::_rays);
        fields("raysAgain", &SkyAgain::_raysAgain);
    }

    void OnLateUpdate() override;

private:
    Ref<Rectangle> _window;
    Ref<CanvasGroup> _rays, _raysAgain;
};

}  // namespace vellicor::screens
