#pragma once

#include <string>

#include "Scene.h"

namespace vellicor::tools {

// Draws a level picture and packs what the game needs of it into two bundles of the folder:
//   level.bundle    the level object and its sprites
//   preview.bundle  the finished picture as "solved" and, pale, as "unsolved"
// `effects` is the folder of the templates that play when a piece is placed.
void PackLevel(const Scene& scene, const std::string& folder, const std::string& effects);

}  // namespace vellicor::tools
