#pragma once

#include "app/common/OptionalService.h"
#include "app/sound/IVibration.h"
#include "game/deck/IDeckScrollCallback.h"

namespace vellicor::variants {

// Gives a light tick when the finger that scrolls the deck reaches or crosses its middle.
class DeckScrollVibrationReaction : public game::IDeckScrollCallback {
public:
    void OnScroll(Vec2 pointerDeltaMove, Vec2 pointerViewportPosition) override {
        const float x = pointerViewportPosition.x;
        if (x != 0 && x * (x - pointerDeltaMove.x) >= 0) return;
        app::OptionalService<app::IVibration>().Vibrate(presentation::VibrationTypes::LightImpact);
    }
};

}  // namespace vellicor::variants
