/*
 * Translates screens and tabs into the names used in analytics and sends the events. One table
 * holds the names for both lookups, so a menu screen's id and its tab's action are kept side by
 * side. Events about the menu go through SendMenuAction, while taps on thumbnails have a sender of
 * their own.
 */
#include "screens/main/tabs/LibraryAnalytics.h"

#include <fmt/format.h>

#include "app/analytics/EventsSenders.h"
#include "app/analytics/IThumbnailEventsSender.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/navigation/ScreenManager.h"
#include "engine/Log.h"

namespace vellicor::screens {

namespace {

// Ties one menu screen to its tab and its two names. The lookups take the first row that matches,
// so a screen or button listed twice would use only the earlier row.
struct MenuScreenName {
    app::ScreenType Screen;
    app::GalleryScreenType GalleryScreen;
    ui::TabBarButtonType Button;
    const char *ScreenId, *TabBarAction;
};

constexpr MenuScreenName MenuScreenNames[] = {
    {app::ScreenType::Library, app::GalleryScreenType::Main, ui::TabBarButtonType::Main,
     app::Constants::Windows::GalleryScreen, "tapbar_main"},
    {app::ScreenType::DC, app::GalleryScreenType::DailyChallenge, ui::TabBarButtonType::DailyChallenge,
     app::Constants::Windows::DcScreen, "tapbar_dailychallenge"},
    {app::ScreenType::Store, app::GalleryScreenType::Store, ui::TabBarButtonType::CustomButton1,
     app::Constants::Windows::Store, "tapbar_inapp_store"},
    {app::ScreenType::Collections, app::GalleryScreenType::Collections, ui::TabBarButtonType::CustomButton3,
     app::Constants::Windows::Collections, "tapbar_collections"},
    {app::ScreenType::Me, app::GalleryScreenType::Me, ui::TabBarButtonType::Me, app::Constants::Windows::Me,
     "tapbar_me"},
};

constexpr const char* LevelStartAction = "level_start";

// A caller without a count of completed levels leaves it out, and -1 is sent, which keeps that
// case apart from a true count of 0.
void SendMenuAction(const std::string& screenId, const std::string& action, int completedLevelsCount = -1) {
    Contain([&] {
        app::OptionalService<app::IScreenEventsSender>().SendAction(screenId, action, completedLevelsCount);
    });
}

}  // namespace

std::string LibraryAnalytics::GetCurrentMenuScreenId() {
    const app::ScreenType screen = app::ScreenManager::CurrentScreen();
    for (const MenuScreenName& name : MenuScreenNames) {
        // Library alone doesn't tell which gallery screen is open, so the last active one decides:
        // Library with Store last active gives the id of the Store row. Any other screen is
        // matched directly.
        const bool isCurrent = screen == app::ScreenType::Library
                                   ? name.GalleryScreen == app::ScreenManager::LastActiveGalleryScreen()
                                   : name.Screen == screen;
        if (isCurrent) return name.ScreenId;
    }
    return "undefined";
}

std::string LibraryAnalytics::GetTabBarActionName(ui::TabBarButtonType button) {
    for (const MenuScreenName& name : MenuScreenNames) {
        if (name.Button == button) return name.TabBarAction;
    }
    // The number keeps unlisted buttons apart in the reports: one with the value 42 gives
    // "tapbar_undefined_42".
    return fmt::format("tapbar_undefined_{}", static_cast<int>(button));
}

void LibraryAnalytics::OnTabBarClicked(ui::TabBarButtonType button) {
    SendMenuAction(GetCurrentMenuScreenId(), GetTabBarActionName(button));
}

void LibraryAnalytics::OnThumbnailTap(bool isAvailable, bool isCompleted, bool isInProgress, bool isDownloaded,
                                      int levelId) {
    // The order matters, as several flags may be set: a completed level that isn't available
    // counts as "locked", and one both completed and in progress as "restart".
    const char* type = !isAvailable ? "locked" : isCompleted ? "restart" : isInProgress ? "continue" : "new";
    Contain([&] {
        app::OptionalService<app::IThumbnailEventsSender>().SendTap(type, isDownloaded ? "yes" : "no", levelId);
    });
}

void LibraryAnalytics::OnLevelStart(int completedLevelsCount) {
    SendMenuAction(GetCurrentMenuScreenId(), LevelStartAction, completedLevelsCount);
}

void LibraryAnalytics::OnTutorialOpened() {
    // Names the gallery screen outright, whatever menu screen is current, and reports 0 completed
    // levels.
    SendMenuAction(app::Constants::Windows::GalleryScreen, LevelStartAction, 0);
}

void LibraryAnalytics::OnErrorButtonClicked(int completedLevelsCount) {
    SendMenuAction(app::Constants::Windows::GalleryScreen, "load_more", completedLevelsCount);
}

}  // namespace vellicor::screens
