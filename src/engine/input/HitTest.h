#pragma once

#include <vector>

#include "engine/Math.h"

namespace vellicor::engine {

class Camera;
class Graphic;

// What a touch meets, with the camera that shows it there (none for a canvas that lies on the screen itself).
struct Hit {
    Graphic* What = nullptr;
    Camera* Eye = nullptr;
};

// The graphics that take touches at a point of the screen, from top to bottom of the drawing order.
std::vector<Hit> FindHits(Vec2 pixel);
Hit FindTopHit(Vec2 pixel);

}  // namespace vellicor::engine
