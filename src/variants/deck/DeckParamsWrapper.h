#pragma once

#include "game/window/GameWindowUiSceneSettings.h"
#include "levels/flow/LevelStartConditionCollection.h"
#include "variants/deck/DeckParamsController.h"

namespace vellicor::app {
class IConfigValueProvider;
}

namespace vellicor::variants {

// Tells the game screen's settings which level is coming. It refuses none.
class SelectGameScreenStartCondition : public levels::ILevelStartCondition {
public:
    explicit SelectGameScreenStartCondition(std::shared_ptr<game::GameWindowUiSceneSettings> settings)
        : _settings(std::move(settings)) {}

    bool Match(levels::LevelModel& level, levels::LevelFailure& mismatch) override;

private:
    std::shared_ptr<game::GameWindowUiSceneSettings> _settings;
};

// Gives the board the deck that the configuration describes, and the screen the layout, colours and frames that go with
// it. All of that is made anew with every update of the configuration.
class DeckParamsWrapper : public game::IDeckParams {
public:
    struct Content {
        std::shared_ptr<Template> RoundedBorder, TutorialBorder, Tile;
        std::shared_ptr<game::GameWindowUiSceneSettings> SceneSettings;
    };

    explicit DeckParamsWrapper(Content content) : _content(std::move(content)) {}

    void Initialize(app::IConfigValueProvider& config);
    void ReloadFeature();

    DeckParamsController& Controller() override { return *_controller; }
    std::shared_ptr<game::IDeckLayoutProvider> GetDeckLayoutProvider(levels::LevelModel& level) override;

private:
    void Unload();
    void LoadConfigParams();
    void AddTilesLook();

    const Content _content;
    Ref<app::IConfigValueProvider> _config;
    std::shared_ptr<DeckParamsController> _controller;
    std::shared_ptr<SelectGameScreenStartCondition> _startCondition;  // null while the feature is off
};

}  // namespace vellicor::variants
