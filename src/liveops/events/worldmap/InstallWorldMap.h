#pragma once

namespace vellicor::worldmap {

// Tells the assets about the world map's settings and components.
void InstallWorldMapClasses();

}  // namespace vellicor::worldmap
