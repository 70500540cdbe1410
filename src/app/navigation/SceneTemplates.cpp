/*
 * Parses a scene's template at the first request and then serves it from a map shared by the whole
 * application.
 */
#include "app/navigation/SceneTemplates.h"

#include <map>

#include "engine/Application.h"
#include "engine/assets/Assets.h"

namespace vellicor::app {

std::shared_ptr<Template> SceneTemplate(const std::string& scene) {
    struct ParsedScenes {
        std::map<std::string, std::shared_ptr<Template>> Templates;
    };
    std::shared_ptr<Template>& parsed = App().Shared<ParsedScenes>().Templates[scene];
    // If this throws, the entry stays null and the next call tries again.
    if (!parsed) parsed = App().GetAssets().Get<Template>("scenes/" + scene);
    return parsed;
}

}  // namespace vellicor::app
