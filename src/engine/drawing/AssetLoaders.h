#pragma once

namespace vellicor::engine {

class Assets;

// Tells how textures, sprites and fonts come out of bundles, and which components and settings of the drawing templates
// may name.
void InstallDrawing(Assets& assets);

}  // namespace vellicor::engine
