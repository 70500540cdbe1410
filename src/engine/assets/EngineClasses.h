#pragma once

namespace vellicor::engine {

class Assets;

// Tells the assets about the engine's own components, and how its pictures and fonts are read.
void InstallEngineClasses(Assets& assets);

}  // namespace vellicor::engine
