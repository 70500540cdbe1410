/*
 * Turns focus changes into local reminders: losing the focus clears what is scheduled and builds a
 * fresh set, while gaining it only clears. The schedulers are built from one context, so Init
 * fills in the manager, the localization and the level provider first, and subscribes to the app's
 * events last. Other modules add their reminders while the request event is raised, through two
 * calls that pass on to the same manager.
 */
#include "retention/notifications/VellicorNotificationsController.h"

#include "core/di/ProjectContext.h"
#include "engine/Application.h"
#include "levels/model/MainModel.h"
#include "platform/app/IJexoAppController.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "retention/notifications/NotificationsProviderAndroid.h"
#include "savedata/player/NotificationsDataController.h"

namespace vellicor::retention {

// The record is created here and not in Init, because DataController() dereferences it and may be
// asked before Init or without it.
VellicorNotificationsController::VellicorNotificationsController(savedata::SaveDataStorage& storage) {
    _context.Data = std::make_shared<savedata::NotificationsDataController>(storage);
}

void VellicorNotificationsController::Init(
    Ref<levels::ILastLaunchedLevelCompletedProvider> lastLaunchedLevelCompletedProvider) {
    // A second pass would add the four schedulers again and subscribe both handlers twice.
    if (_context.Manager.IsInited()) return;
    _context.Manager.Init(std::make_unique<NotificationsProviderAndroid>());
    // A window that opens with the focus doesn't gain it, and the player needs no reminder of what is on the screen.
    if (App().HasFocus()) _context.Manager.CancelAllLocalNotifications();
    _context.Localization = ProjectContext::GetInstance<presentation::LocalizationController>().Get();
    _context.LastLevel = std::move(lastLaunchedLevelCompletedProvider);

    _notificationSchedulers.push_back(std::make_unique<DailyNotificationScheduler>(_context));
    _notificationSchedulers.push_back(std::make_unique<SessionRepeatNotificationScheduler>(_context));
    _notificationSchedulers.push_back(std::make_unique<DailyBonusNotificationScheduler>(_context));
    _notificationSchedulers.push_back(std::make_unique<LastNotificationScheduler>(_context));

    ProjectContext::GetInstance<platform::IJexoAppController>()->EngineFocusChanged.Add(
        this, &VellicorNotificationsController::OnFocusChanged);
    App().Quitting.Add(this, &VellicorNotificationsController::OnQuitting);
}

void VellicorNotificationsController::ScheduleEventsCoreNotification(DateTime time, const std::string& title,
                                                                     const std::string& message, int id, int priority) {
    _context.Manager.ScheduleNotification(time, title, message, id, priority);
}

void VellicorNotificationsController::ScheduleTodayGoalsNotification(const goals::TodaysGoalsNotification& notification) {
    _context.Manager.ScheduleNotification(notification.TimeToShow, notification.Title, notification.Body,
                                          static_cast<int>(notification.Id), NotificationPriority::TodaysGoals);
}

void VellicorNotificationsController::OnFocusChanged(bool hasFocus) {
    // Tells OnQuitting whether the reminders for this departure are already scheduled, so that a
    // normal exit doesn't do it twice.
    _hasLeft = !hasFocus;
    // Needed on leaving too: what an earlier departure or a module has scheduled would otherwise
    // stay beside the new set.
    _context.Manager.CancelAllLocalNotifications();
    if (hasFocus) return;
    for (const auto& scheduler : _notificationSchedulers) scheduler->Schedule();
    // This has to follow the cancelling above, which would wipe out whatever the listeners
    // schedule in answer.
    ScheduleNotificationsRequest();
}

// A phone takes the focus away before it ends the game, but a window can be closed while it still has the focus.
void VellicorNotificationsController::OnQuitting() {
    if (!_hasLeft) OnFocusChanged(false);
}

}  // namespace vellicor::retention
