#include "app/navigation/SceneHelper.h"

#include <utility>

#include "app/loading/LoadingWindow.h"
#include "app/navigation/BackKey.h"
#include "app/navigation/SceneTemplates.h"
#include "core/di/ProjectContext.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "savedata/sync/SyncDataPoint.h"

namespace vellicor::app {

using savedata::SyncDataPoint;

namespace {

struct SceneChange : Object {
    ProjectScenes Current = ProjectScenes::Gdpr;
    Action Pending;
    Event<> BeforeUnload;

    void OnLoaded(std::string) {
        App().GetScenes().Loaded.Remove(this, &SceneChange::OnLoaded);
        BackKey::SetIsEscapeActive(true);  // whoever switched it off may have been overtaken by this scene
        if (Current == ProjectScenes::Menu) {
            // Whatever fails here, the player must not stay behind the loading window.
            Contain(SyncDataPoint::SyncRemoteToLocal);
            Contain(SyncDataPoint::SyncLocalToRemote);
        }
        if (auto loaded = std::exchange(Pending, nullptr)) loaded();
    }
};

SceneChange& Change() {
    return App().Shared<SceneChange>();
}

}  // namespace

void SceneHelper::LoadScene(ProjectScenes scene, Action onSceneLoaded) {
    ProjectContext::GetInstance<LoadingWindow>()->Show();
    const std::string name = EnumName(scene);
    SceneChange& change = Change();
    change.Current = scene;
    change.Pending = std::move(onSceneLoaded);
    Scenes& scenes = App().GetScenes();
    scenes.Loaded.Remove(&change, &SceneChange::OnLoaded);
    scenes.Loaded.Add(&change, &SceneChange::OnLoaded);
    scenes.Load(name);
    // A window that closes may ask for another scene.
    Contain([&] { change.BeforeUnload(); });
    // The change takes long enough by itself, so the scene is parsed in this frame.
    if (App().GetAssets().Has<Template>("scenes/" + name)) SceneTemplate(name);
}

ProjectScenes SceneHelper::CurrentScene() {
    return Change().Current;
}

Event<>& SceneHelper::BeforeSceneUnloaded() {
    return Change().BeforeUnload;
}

}  // namespace vellicor::app
