#pragma once

#include "engine/assets/Template.h"
#include "game/window/GameScreenLayout.h"
#include "game/window/GameWindowBackgroundProviders.h"
#include "game/window/IGameScreenDesign.h"

namespace vellicor::app {
class IConfigValueProvider;
}

namespace vellicor::variants {

class GameWindowBackgroundProviderTabletNewDesign : public game::IGameWindowBackgroundProvider {
public:
    game::BackgroundColorsConfig GetConfigForLevel(levels::LevelModel& level) override;
};

class NewTabletDesignGameScreenLayoutProvider : public game::OverrideGameScreenLayoutProvider {
public:
    using OverrideGameScreenLayoutProvider::OverrideGameScreenLayoutProvider;

    ui::LayoutElementSettings BottomBoardEmptySpace(levels::LevelModel& level) override;
    ui::LayoutElementSettings BannerEmptySpace(levels::LevelModel& level) override;
    // The deck's strip has the margins of the board beside it.
    ui::LayoutElementSettings ScrollSafeArea(levels::LevelModel& level) override { return TopBoardEmptySpace(level); }
    ui::LayoutElementSettings ScrollPaddingBottom(levels::LevelModel& level) override {
        return TopBoardEmptySpace(level);
    }
};

// Decides once a run whether a tablet gets the game screen with three columns, and installs its colours, frames and
// layout.
class GameScreenDesignWrapper : public game::IGameScreenDesign {
public:
    GameScreenDesignWrapper(std::shared_ptr<Template> borderWithShadow, std::shared_ptr<Template> winScreenBorder)
        : _borderWithShadow(std::move(borderWithShadow)), _winScreenBorder(std::move(winScreenBorder)) {}

    void Initialize(app::IConfigValueProvider& config);
    game::GameWindowType GetGameWindowType() override { return _currentDesign; }

private:
    const std::shared_ptr<Template> _borderWithShadow, _winScreenBorder;
    game::GameWindowType _currentDesign = game::GameWindowType::Default;
};

}  // namespace vellicor::variants
