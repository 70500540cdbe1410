#pragma once

#include "engine/Rectangle.h"

namespace vellicor::game {

// A plane between the bar at the top and a given height of the screen, for effects over the whole board.
class GamePlayUIPlane : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GamePlayUIPlane, Component>();
        fields("safeArea", &GamePlayUIPlane::_safeArea);
    }

    float GetWorldY() const;  // of its middle
    void UpdateAnchors(float bottomViewportPosition);

private:
    Ref<Rectangle> _safeArea;
};

}  // namespace vellicor::game
