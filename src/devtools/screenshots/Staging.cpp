/*
 * Brings the game into the states that the casters photograph: the gallery, an open level, a
 * finished level and a tidied win screen. The functions keep no state of their own and look up
 * windows, models and nodes at each call, so they work on what exists at that moment. A caster
 * therefore has to open a level before it calls PressContinue.
 */
#include "devtools/screenshots/Staging.h"

#include "core/di/ProjectContext.h"
#include "devtools/cheats/LevelsLockerCheat.h"
#include "engine/Scenes.h"
#include "engine/drawing/Particles.h"
#include "game/window/GamePlayController.h"
#include "game/window/GameWindowFinalButtonsController.h"
#include "game/window/GameWindowView.h"
#include "levels/model/MainModel.h"

namespace vellicor::devtools::staging {

using levels::LevelModel;

ui::WindowsManager& Windows() {
    return *ProjectContext::GetInstance<ui::WindowsManager>();
}

app::LoadingWindow& Loading() {
    return *ProjectContext::GetInstance<app::LoadingWindow>();
}

app::ScreenManager& Screens() {
    return *ProjectContext::GetInstance<app::ScreenManager>();
}

void OpenGallery() {
    Loading().Hide();
    Screens().LoadGalleryScreen({}, app::GalleryScreenType::Main, Placement);
}

LevelModel::Pointer MakeGalleryLevelCurrent() {
    const auto model = ProjectContext::GetInstance<levels::MainModel>();
    // The index counts from zero, so 1 is the second picture. The pointer returned is the one that
    // has become current.
    return model->CurrentLevelModel = model->GetLevels().TryGetLevelModelByGeneralIndex(1);
}

LevelModel::Pointer SampleLevel() {
    return LevelModel::CreateForProgressionLevel(2, 2);
}

void OpenLevel(LevelModel::Pointer level) {
    ProjectContext::GetInstance<game::GamePlayController>()->OpenGame(std::move(level), false, Placement, {});
}

void OpenLevelAsNew(const LevelModel::Pointer& level) {
    Windows().Unload();
    OpenLevel(level);
    // The flags are set after the opening, so they win over anything it may have written to them.
    // OpenLevel receives its own copy of the pointer, which leaves this one usable.
    level->Data->IsFirstComplete = true;
    level->Data->IsCompleted = false;
}

void FinishLevel() {
    LevelsLockerCheat().UnlockLevel();
}

void PressContinue() {
    // Calls the button's handler directly, with no input event, so the game window must be in the
    // scene.
    Ref(App().GetScenes().Find<game::GameWindowView>())->FinalButtons().ContinueButton().OnClick();
}

void ActivateWidgets(Node* widgetsRoot) {
    if (!widgetsRoot) return;
    // The loop runs over a copy, because code that reacts to the activation may change the list of
    // children. If A has the children A1 and A2, then A and A1 are activated, and A2 is left as it
    // was.
    for (const auto& child : std::vector(widgetsRoot->Children())) {
        child->SetActive(true);
        if (!child->Children().empty()) child->Children().front()->SetActive(true);
    }
}

// This reaches the systems found now. One that is created or started later plays on, so call it
// right before the picture.
void StopAllParticles() {
    for (Particles* system : App().GetScenes().FindAll<Particles>()) system->Stop();
}

}  // namespace vellicor::devtools::staging
