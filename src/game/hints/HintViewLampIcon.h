#pragma once

#include "engine/Rectangle.h"

namespace vellicor::game {

// Puts the lamp on the hint button: the economy's own, or the usual one.
class HintViewLampIcon : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<HintViewLampIcon, Component>();
        fields("container", &HintViewLampIcon::_lampIconContainer);
    }

    void OnStarted() override;

private:
    Ref<Rectangle> _lampIconContainer;
};

}  // namespace vellicor::game
