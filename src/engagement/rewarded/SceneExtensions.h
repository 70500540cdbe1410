#pragma once

#include <string>

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"

namespace vellicor::engagement {

struct SceneExtensions {
    // Returns true if the game ships a scene of this name.
    static bool IsSceneExists(const std::string& sceneName) {
        return App().GetAssets().Has<Template>("scenes/" + sceneName);
    }
};

}  // namespace vellicor::engagement
