#pragma once

#include <vector>

#include "core/time/FallbackData.h"
#include "engine/DateTime.h"
#include "engine/Event.h"
#include "liveops/daily/DailyChallengeEnums.h"
#include "ui/windows/templates/TabBarButtonType.h"

namespace vellicor::engine {
class Image;
class Sprite;
}  // namespace vellicor::engine
namespace vellicor::ui {
class IWindowsManager;
struct JexoPopupData;
}  // namespace vellicor::ui

// What the daily challenge asks of the game that hosts it. Every progress lies between 0 and 1.
namespace vellicor::daily {

// The flow of levels.
class IDailyChallengeAppStateSender {
public:
    virtual ~IDailyChallengeAppStateSender() = default;

    // The host raises these with the level's date and its progress.
    Event<DateTime, float, PlayClickSource> LevelStarted;
    Event<DateTime, float> LevelProgressChanged;
    Event<DateTime, float> LevelComplete;
    Event<DateTime, float> LevelFailed;

    virtual int SessionNumber() = 0;
    virtual std::string UserLevel() = 0;
    virtual std::string LevelId() = 0;  // of the daily level that was opened last

    // The host raises LevelStarted and opens the level, or its win screen if the day is complete.
    virtual void RequestLevelStart(DateTime date, float progress, PlayClickSource source, bool isLocal) = 0;
    virtual void RequestLevelStartError(DateTime date, const std::shared_ptr<ui::JexoPopupData>& popupData,
                                        const std::shared_ptr<IFallbackData>& data) = 0;
    virtual void OnMonthProgressChanged(DateTime monthDate, int completedDays) = 0;
    virtual void OnCompletedMonth(DateTime monthDate) = 0;
};

// The screens around the calendar.
class IDailyChallengeAdapterUi {
public:
    virtual ~IDailyChallengeAdapterUi() = default;

    virtual Ref<ui::IWindowsManager> GetWindowsManager() = 0;
    virtual void OnBackEscape() = 0;
    virtual void OnTabBarClick(ui::TabBarButtonType type) = 0;
    virtual std::vector<ui::TabBarButtonType> GetTabBarButtons() = 0;
    virtual void ShowLoadingScreen(Action onLoadingScreenClosed) = 0;
    virtual void CloseLoadingScreen() = 0;
};

struct NotificationData {
    uint32_t Id = 0;
    std::string Title, Body;
    std::string LargeIcon;
    DateTime TimeToShow;
};

class IDailyChallengeNotificationAdapter {
public:
    virtual ~IDailyChallengeNotificationAdapter() = default;

    Event<> NotificationsRequest;  // the module answers with AddNotifications
    virtual void AddNotifications(const std::vector<NotificationData>& data) = 0;
};

// Pictures of solved levels, for a calendar that shows them in place of stars.
class IDailyChallengeLevelPreviewProvider {
public:
    using OnPreview = std::function<void(const std::shared_ptr<Sprite>&)>;

    virtual ~IDailyChallengeLevelPreviewProvider() = default;

    virtual void GetCalendarDayLevelPreview(DateTime date, OnPreview onComplete) = 0;
    virtual void GetWinScreenLevelPreview(DateTime date, OnPreview onComplete) = 0;
    virtual void UnloadSprite(DateTime date, Image& image) = 0;
};

}  // namespace vellicor::daily
