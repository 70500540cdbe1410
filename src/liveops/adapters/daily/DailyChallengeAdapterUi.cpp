/*
 * Carries out what the daily challenge asks of the rest of the game: going back, switching tabs,
 * and showing or hiding the loading window. Ways to the gallery go through the screen manager,
 * either directly or by a tab bar command, and steps between windows go through the windows
 * manager.
 */
#include "liveops/adapters/daily/DailyChallengeAdapterUi.h"

#include "app/common/Constants.h"
#include "app/loading/LoadingWindow.h"
#include "app/navigation/TabBarButtonsAggregator.h"
#include "app/sound/SoundManager.h"
#include "core/di/ProjectContext.h"
#include "liveops/daily/DailyChallengeAnalytics.h"
#include "screens/main/tabs/TabBarClickCommand.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::adapters {

DailyChallengeAdapterUi::DailyChallengeAdapterUi(Ref<app::ScreenManager> screenManager,
                                                 Ref<app::LoadingWindow> loadingWindow,
                                                 Ref<app::ISoundManager> soundManager,
                                                 Ref<app::TabBarButtonsAggregator> tabBarButtons)
    : _screenManager(std::move(screenManager)),
      _loadingWindow(std::move(loadingWindow)),
      _soundManager(std::move(soundManager)),
      _tabBarButtons(std::move(tabBarButtons)) {}

// Looked up at each call, unlike the services that the constructor receives, so the adapter can be
// built before the windows manager is bound.
Ref<ui::IWindowsManager> DailyChallengeAdapterUi::GetWindowsManager() {
    return ProjectContext::GetInstance<ui::WindowsManager>();
}

void DailyChallengeAdapterUi::OnBackEscape() {
    _soundManager->PlayButtonClick();
    const ui::IWindowController* top = GetWindowsManager()->GetTop();
    // From the calendar, back leads to the main gallery. From another window, or with none on top,
    // it is an ordinary step back.
    if (top && top->ScreenId() == daily::DailyChallengeAnalytics::CalendarScreenId) {
        OpenGallery(app::GalleryScreenType::Main);
    } else {
        GetWindowsManager()->Back();
    }
}

void DailyChallengeAdapterUi::OpenGallery(app::GalleryScreenType screen) {
    // The last argument is the screen that is being left; it is fixed here, while ReturnToGallery
    // reads it from the top window.
    _screenManager->LoadGalleryScreen({}, screen, app::Constants::Windows::DcScreen);
}

void DailyChallengeAdapterUi::OnTabBarClick(ui::TabBarButtonType type) {
    screens::TabBarClickCommand(_screenManager, app::GalleryScreenType::DailyChallenge).Execute(type);
}

std::vector<ui::TabBarButtonType> DailyChallengeAdapterUi::GetTabBarButtons() {
    return _tabBarButtons->GetButtons();
}

// CloseLoadingScreen hides this same window, so the two calls belong together.
void DailyChallengeAdapterUi::ShowLoadingScreen(Action) {
    _loadingWindow->Show();
}

void DailyChallengeAdapterUi::CloseLoadingScreen() {
    _loadingWindow->Hide();
}

}  // namespace vellicor::adapters
