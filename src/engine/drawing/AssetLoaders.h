#pragma once

namespace vellicor::engine {

class Assets;

// Registers the loaders of textures, sprites and fonts, and the drawing components and settings that templates may
// name.
void InstallDrawing(Assets& assets);

}  // namespace vellicor::engine
