#pragma once

#include <string>
#include <utility>
#include <vector>

#include "Scene.h"

namespace vellicor::tools {

// Draws a level picture and packs what the game needs of it into two bundles of the folder:
//   level.bundle    the level object and its sprites
//   preview.bundle  the finished picture as "solved" and, pale, as "unsolved"
// `effects` is the folder of the templates that play when a piece is placed.
void PackLevel(const Scene& scene, const std::string& folder, const std::string& effects);

// Finds pieces that nobody can tell apart before they are placed, by their ids. All pieces of a level wait in the deck
// from its start, so the stages don't matter: each could be taken for the other one.
std::vector<std::pair<int, int>> FindTwins(const Scene& scene);

}  // namespace vellicor::tools
