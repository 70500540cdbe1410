#pragma once

#include <memory>
#include <string>

#include "engine/assets/Template.h"

namespace vellicor::app {

// Returns a scene's template, with those of all its windows. The player goes back and forth between the menu and the
// game, so each is parsed only once. Throws AssetError.
std::shared_ptr<Template> SceneTemplate(const std::string& scene);

}  // namespace vellicor::app
