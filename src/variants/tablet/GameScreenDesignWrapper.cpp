/*
 * Switches a tablet to the three-column game screen when the configuration asks for it, and
 * otherwise registers nothing. Initialize adds colours, two frames and a layout to shared objects
 * from ProjectContext, so these must be bound before it runs. The layout provider builds on the
 * one already in use and adjusts a few heights and margins.
 */
#include "variants/tablet/GameScreenDesignWrapper.h"

#include "app/config/IConfigValueProvider.h"
#include "core/di/ProjectContext.h"
#include "core/screen/ScreenUtils.h"
#include "game/win/WinBorder.h"
#include "game/window/GameScreenLayoutResolver.h"
#include "variants/layout/WithHeight.h"

namespace vellicor::variants {

// The level is ignored, so the colours are the same for every level.
game::BackgroundColorsConfig GameWindowBackgroundProviderTabletNewDesign::GetConfigForLevel(levels::LevelModel&) {
    constexpr Color Linen = game::Rgb(238, 229, 222), Clear{0, 0, 0, 0};
    return {.GameBackgroundColor = Linen,
            .NavBarBackgroundColor = Clear,
            .DeckBackgroundColor = game::Rgb(226, 206, 191),
            .DeckGradientColor = Clear,
            .AdsBannerSpaceColor = Linen,
            .ProgressBarBackColor = game::Rgb(214, 192, 175),
            .NeedAdsDelimiter = true};
}

ui::LayoutElementSettings NewTabletDesignGameScreenLayoutProvider::BottomBoardEmptySpace(levels::LevelModel& level) {
    return WithHeight(OverrideGameScreenLayoutProvider::BottomBoardEmptySpace(level), 16);
}

ui::LayoutElementSettings NewTabletDesignGameScreenLayoutProvider::BannerEmptySpace(levels::LevelModel& level) {
    return WithHeight(OverrideGameScreenLayoutProvider::BannerEmptySpace(level), 8);
}

void GameScreenDesignWrapper::Initialize(app::IConfigValueProvider& config) {
    // Leaving here keeps _currentDesign at Default, so the reported window type and the registered
    // providers can't disagree.
    if (config.GetConfigValue<int>(app::ConfigValue::ipad_gs) != 1 || !ScreenUtils::IsTablet()) return;
    _currentDesign = game::GameWindowType::BigThreeColumnDeckLandscapeOnly;

    constexpr int BorderPriority = 2;
    ProjectContext::GetInstance<game::GameWindowBackgroundColorsAggregator>()->AddProvider(
        game::GameWindowBackgroundColorsAggregator::Priority::TabletNewDesign,
        std::make_shared<GameWindowBackgroundProviderTabletNewDesign>());
    ProjectContext::GetInstance<game::GameWindowBorderProvider>()->Add(
        BorderPriority, std::make_shared<game::GameWindowBorderContainer>(_borderWithShadow));
    ProjectContext::GetInstance<game::WinScreenBorderProvider>()->Add(
        BorderPriority, std::make_shared<game::TabletNewDesignWinScreenBorderProvider>(_winScreenBorder));
    auto layouts = ProjectContext::GetInstance<game::GameScreenLayoutResolver>();
    // The argument is evaluated before the call, so the new provider wraps the one that was in
    // force until now. Looking it up after the registration could make it wrap itself.
    layouts->AddLayoutProvider(
        game::GameScreenLayoutResolver::Priority::NewTabletDesign, true,
        std::make_shared<NewTabletDesignGameScreenLayoutProvider>(layouts->GetLayoutProvider(true)));
}

}  // namespace vellicor::variants
