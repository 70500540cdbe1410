#pragma once

#include "engine/assets/Asset.h"
#include "engine/drawing/Sprite.h"

namespace vellicor::app {

// What belongs to this application rather than to the game.
class ProjectSettings : public Asset {
public:
    static constexpr const char* Shipped = "Project";

    static void Describe(auto& fields) {
        fields.template Class<ProjectSettings, Asset>();
        fields("appIcon", &ProjectSettings::AppIcon);
    }

    std::shared_ptr<Sprite> AppIcon;
};

}  // namespace vellicor::app
