/*
 * Starts the app. The builder that fills a scene from the template of its name has to be set
 * before the first scene is loaded.
 */
#include "app/Start.h"

#include "app/startup/StartOrder.h"
#include "engine/Application.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"

namespace vellicor::app {

namespace {

void Fill(const std::string& scene, Node* root) {
    App().GetAssets().Get<Template>("scenes/" + scene)->Instantiate(root);
}

}  // namespace

void Start() {
    InstallClasses();
    App().GetScenes().SetBuilder(&Fill);
    App().GetScenes().Load("Start");
}

}  // namespace vellicor::app
