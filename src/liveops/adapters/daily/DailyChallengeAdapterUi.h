/*
 * Implements the daily challenge's interface to the game's screens on top of four services that
 * are handed in once and held from then on. The windows manager is not among them, as
 * GetWindowsManager looks it up when it is needed.
 */
#pragma once

#include "app/navigation/ScreenManager.h"
#include "liveops/daily/DailyChallengeHost.h"

namespace vellicor::app {
class ISoundManager;
class TabBarButtonsAggregator;
class LoadingWindow;
}  // namespace vellicor::app

namespace vellicor::adapters {

// Leads from the calendar to the game's other screens.
class DailyChallengeAdapterUi : public Object, public daily::IDailyChallengeAdapterUi {
public:
    DailyChallengeAdapterUi(Ref<app::ScreenManager> screenManager, Ref<app::LoadingWindow> loadingWindow,
                            Ref<app::ISoundManager> soundManager, Ref<app::TabBarButtonsAggregator> tabBarButtons);

    Ref<ui::IWindowsManager> GetWindowsManager() override;
    void OnBackEscape() override;
    void OnTabBarClick(ui::TabBarButtonType type) override;
    std::vector<ui::TabBarButtonType> GetTabBarButtons() override;
    void ShowLoadingScreen(Action) override;
    void CloseLoadingScreen() override;
    // Not part of the interface: OnBackEscape uses it, and others can call it only through this
    // class.
    void OpenGallery(app::GalleryScreenType screen);

private:
    Ref<app::ScreenManager> _screenManager;
    Ref<app::LoadingWindow> _loadingWindow;
    Ref<app::ISoundManager> _soundManager;
    Ref<app::TabBarButtonsAggregator> _tabBarButtons;
};

}  // namespace vellicor::adapters
