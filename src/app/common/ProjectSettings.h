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
        fields("reportAddress", &ProjectSettings::ReportAddress);
    }

    std::shared_ptr<Sprite> AppIcon;
    std::string ReportAddress;  // where the debug menu mails its reports, until the tester chooses another
};

}  // namespace vellicor::app
