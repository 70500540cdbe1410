/*
 * Assembles the goals controller with the game's adapters and starts it on demand. The constructor
 * only builds and connects the objects; Init then wires up the event handler, initialises the
 * controller and subscribes to requests for notifications. Controller() runs Init itself, so
 * callers on that path needn't care about the order. The two sync methods check the flag instead
 * and leave an unstarted controller alone.
 */
#include "liveops/adapters/goals/TodaysGoalsWrapper.h"

#include "core/data/IDataProvider.h"
#include "core/di/IContext.h"
#include "core/di/ProjectContext.h"
#include "game/events/VellicorGameEvents.h"
#include "levels/flow/LevelStrategyRegistry.h"
#include "levels/model/LevelModelData.h"
#include "liveops/adapters/goals/TodaysGoalsChecker.h"
#include "liveops/adapters/goals/TodaysGoalsIdleAdapters.h"
#include "liveops/adapters/goals/TodaysGoalsProjectEventHandler.h"
#include "liveops/goals/TodaysGoalsPublicApi.h"
#include "liveops/goals/uidata/TodaysGoalsUiDataProvider.h"
#include "net/http/ENetwork.h"
#include "platform/ab/IJexoAbController.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/IConfigController.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "retention/notifications/VellicorNotificationsController.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::adapters {

// Members are initialised in the order of their declaration, not of this list. AppStateSender and
// the adapters are declared before _controller, which receives copies of their pointers; declared
// after it, they would not exist yet when those copies are made.
TodaysGoalsWrapper::TodaysGoalsWrapper(IContext& services, std::shared_ptr<goals::TodaysGoalsSettings> settings)
    : _checker(std::make_shared<TodaysGoalsChecker>()),
      _projectEventHandler(std::make_shared<TodaysGoalsProjectEventHandler>()),
      _uiAdapter(std::make_shared<TodaysGoalsUiAdapter>()),
      _rewardsAdapter(std::make_shared<TodaysGoalsRewardsAdapter>()),
      _controller(std::make_shared<goals::TodaysGoalsController>(goals::TodaysGoalsInitializationData{
          .Settings = std::move(settings),
          .AppStateSender = AppStateSender,
          .Checker = _checker,
          .ConfigController = services.GetInstance<platform::IConfigController>(),
          .LocalizationController = services.GetInstance<presentation::LocalizationController>(),
          .AppController = services.GetInstance<platform::IJexoAppController>(),
          .UiAdapter = _uiAdapter,
          .JexoAbController = services.GetInstance<platform::IJexoAbController>(),
          .RewardsAdapter = _rewardsAdapter,
          .Network = services.GetInstance<net::ENetwork>(),
          .LocalStorage = services.GetInstance<storage::LocalStorage>(),
          .MigrationDataProvider = services.GetInstance<IDataProvider>()})) {}

void TodaysGoalsWrapper::Init() {
    // The flag is raised before the work starts, so a call that comes back here through
    // Controller() during initialisation returns at once instead of starting it a second time.
    if (std::exchange(_initialized, true)) return;
    _projectEventHandler->Initialize(AppStateSender, ProjectContext::GetInstance<levels::LevelStrategyRegistry>(),
                                     *ProjectContext::GetInstance<game::VellicorGameEvents>());
    _controller->Initialize();
    // Subscribing comes last, so a request can't reach RequestScheduleNotifications through this
    // subscription before the controller is initialised. That is why the handler doesn't check the
    // flag.
    ProjectContext::GetInstance<retention::VellicorNotificationsController>()->ScheduleNotificationsRequest.Add(
        this, &TodaysGoalsWrapper::RequestScheduleNotifications);
}

goals::TodaysGoalsController& TodaysGoalsWrapper::Controller() {
    Init();
    return *_controller;
}

bool TodaysGoalsWrapper::IsWidgetAvailableForGameType(levels::LevelModelData& levelModelData) {
    // The type is tested first, so a level of the goals' own type gets false without touching the
    // controller. For other types the query may run Init as a side effect.
    return levelModelData.Type != levels::LevelType::TodaysGoals &&
           Controller().UiDataProvider().CalculateWidgetState() != goals::TodaysGoalsWidgetState::Hidden;
}

// Goes to _controller directly rather than through Controller(), so that a sync never starts the
// goals by itself.
void TodaysGoalsWrapper::SyncData(const goals::TodaysGoalsSyncData& data) {
    if (_initialized) _controller->PublicApi().SyncData(data, false);
}

std::optional<goals::TodaysGoalsSyncData> TodaysGoalsWrapper::GetTodaysGoalsData() const {
    return _initialized ? _controller->PublicApi().GetTodaysGoalsData() : std::nullopt;
}

void TodaysGoalsWrapper::RequestScheduleNotifications() {
    const auto reminders = ProjectContext::GetInstance<retention::VellicorNotificationsController>();
    // One reminder is scheduled per notification the module returns; an empty list schedules
    // nothing.
    for (const auto& notification : _controller->PublicApi().GetNotifications()) {
        reminders->ScheduleTodayGoalsNotification(notification);
    }
}

}  // namespace vellicor::adapters
