#include "start/Start.h"

#include <stdexcept>

#include "app/device/FrameRateConfigurator.h"
#include "app/navigation/SceneTemplates.h"
#include "engine/Application.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "start/StandInReport.h"
#include "start/StartOrder.h"

namespace vellicor::start {

namespace {

void Fill(const std::string& scene, Node* root) {
    app::SceneTemplate(scene)->Instantiate(root);
}

}  // namespace

void Start() {
    app::FrameRateConfigurator::OnInitializeBeforeSplashScreen();
    ReportStandIns();
    InstallClasses();
    if (!App().GetAssets().Has<Template>("scenes/Start")) {
        throw std::runtime_error("its files in " + App().Options().AssetsFolder + " are missing or damaged");
    }
    // The builder must be set before Load, which otherwise would have no way to fill the scene.
    App().GetScenes().SetBuilder(&Fill);
    App().GetScenes().Load("Start");
}

}  // namespace vellicor::start
