#include "start/Start.h"

#include <map>
#include <stdexcept>

#include "engine/Application.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "start/StandInReport.h"
#include "start/StartOrder.h"

namespace vellicor::start {

namespace {

// The player goes back and forth between the menu and the game, so their templates, with those of all their windows, are
// parsed only once.
struct ParsedScenes {
    std::map<std::string, std::shared_ptr<Template>> Templates;
};

void Fill(const std::string& scene, Node* root) {
    std::shared_ptr<Template>& parsed = App().Shared<ParsedScenes>().Templates[scene];
    if (!parsed) parsed = App().GetAssets().Get<Template>("scenes/" + scene);
    parsed->Instantiate(root);
}

}  // namespace

void Start() {
    ReportStandIns();
    InstallClasses();
    if (!App().GetAssets().Has<Template>("scenes/Start")) {
        throw std::runtime_error("its files in " + App().Options().AssetsFolder + " are missing or damaged");
    }
    App().GetScenes().SetBuilder(&Fill);
    App().GetScenes().Load("Start");
}

}  // namespace vellicor::start
