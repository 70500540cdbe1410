#pragma once

#include <string>

#include "ui/windows/templates/TabBarButtonType.h"

namespace vellicor::screens {

// What the menu screens report, and the names that they use for it.
struct LibraryAnalytics {
    static std::string GetCurrentMenuScreenId();
    static std::string GetTabBarActionName(ui::TabBarButtonType button);

    static void OnTabBarClicked(ui::TabBarButtonType button);
    static void OnThumbnailTap(bool isAvailable, bool isCompleted, bool isInProgress, bool isDownloaded, int levelId);
    static void OnLevelStart(int completedLevelsCount);
    static void OnTutorialOpened();
    static void OnErrorButtonClicked(int completedLevelsCount);
};

}  // namespace vellicor::screens
