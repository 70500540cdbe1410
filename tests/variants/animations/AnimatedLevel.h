#pragma once

#include <string>
#include <vector>

#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"
#include "tests/app/config/JsonParams.h"
#include "tests/support/Game.h"
#include "tests/support/Puzzler.h"
#include "tests/support/SentEvents.h"

namespace vellicor::tests {

// The whole game, under a configuration that a test can change at any moment. The sixth picture has five stages.
class AnimatedLevel : public GamePlayer {
public:
    explicit AnimatedLevel(const std::string& configuration, Setup setup = {.Scenario = "five-pictures"})
        : GamePlayer(std::move(setup)), _sent(*this) {
        WaitUntil(
            "a screen", [] { return app::ScreenManager::ActualScreenId().ends_with("_screen"); }, 1200);
        Configure(configuration);
    }

    // Takes the members of a JSON object, and replaces the whole configuration with them.
    void Configure(const std::string& members) {
        const std::string always = R"("magnet_force": 70, "noadsbreak_without_ads": 1, "events_core_enabled": 0,
            "analytics_flags": {"g_animation_enabled": 1, "g_stage_celebration_animation_enabled": 1})";
        ProjectContext::GetInstance<app::VellicorAbController>()->SetAbParams(
            std::make_shared<app::JsonParams>("{" + always + (members.empty() ? "" : ", " + members) + "}"));
    }

    void Open(int place = 5) {
        auto model = ProjectContext::GetInstance<levels::MainModel>();
        auto level = model->GetLevels().TryGetLevelModelByGeneralIndex(place);
        ProjectContext::GetInstance<levels::ILevelOpener>()->OpenGame(level, "gallery_screen");
        WaitUntil("the level", [&] { return model->LastLevelModel == level; });
        WaitForScreen("game_screen");
    }

    void PlacePieces(int count) {
        for (int i = 0; i < count; ++i) Puzzler(*this).PlacePiece();
    }

    // Returns the types of the animations that were reported since the last call.
    std::vector<std::string> TakeDisplayed() {
        std::vector<std::string> types;
        for (const std::string& event : _sent.Take("g_animation_display")) {
            types.push_back(JsonValue::Parse(event.substr(event.find('{')))["type"].To<std::string>());
        }
        return types;
    }

    template <class T>
    static size_t CountOf() {
        return App().GetScenes().FindAll<T>().size();
    }

private:
    SentEvents _sent;
};

}  // namespace vellicor::tests
