#pragma once

#include <vector>

#include "engine/Math.h"

namespace vellicor::engine {

class Camera;
class Graphic;

// What a touch hits, with the camera that draws it. The camera is null for an overlay canvas.
struct Hit {
    Graphic* What = nullptr;
    Camera* Eye = nullptr;
};

// Returns the graphics that take touches at a point of the screen, the topmost first.
std::vector<Hit> FindHits(Vec2 pixel);
Hit FindTopHit(Vec2 pixel);

}  // namespace vellicor::engine
