#pragma once

#include <cstdint>

#include "engine/Event.h"

namespace vellicor::app {

enum class ProjectScenes : int32_t { Gdpr = 0, Bootstrap = 1, Menu = 2, Game = 3, Win = 4 };

// Changes scenes, behind the loading window. Whatever the new scene shows first hides that window.
struct SceneHelper {
    // The callback follows the load; a further request before that replaces it.
    static void LoadScene(ProjectScenes scene, Action onSceneLoaded = {});
    static ProjectScenes CurrentScene();    // the one requested last
    static Event<>& BeforeSceneUnloaded();  // while everything of the old scene still stands
};

}  // namespace vellicor::app
