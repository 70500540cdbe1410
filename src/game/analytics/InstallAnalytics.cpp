/*
 * Makes the analytics counters and the senders and binds each of them in the context. One
 * AnalyticParamsController is shared by the game, screen and content senders, so it is made first,
 * from the save data storage. The booster observer is set up by a separate call, because it needs
 * the player data and the main model while it is being made.
 */
#include "game/analytics/InstallAnalytics.h"

#include "core/di/ContextBase.h"
#include "game/analytics/BoosterAnalyticsObserver.h"
#include "game/analytics/BoosterEventsSender.h"
#include "game/analytics/ContentEventsSender.h"
#include "game/analytics/EventsSender.h"
#include "game/analytics/GGameEventsSender.h"
#include "game/analytics/LoadLevelAnalytics.h"
#include "game/analytics/PieceEventsSender.h"
#include "game/analytics/ScreenEventsSender.h"
#include "levels/model/MainModel.h"
#include "savedata/player/AnalyticParamsController.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::game {

void InstallAnalytics(ContextBase& context) {
    using savedata::AnalyticParamsController;
    auto counters = std::make_shared<AnalyticParamsController>(*context.GetInstance<savedata::SaveDataStorage>());
    context.Bind<AnalyticParamsController>(counters);

    context.Bind<app::IEventsSender>(std::make_shared<EventsSender>());
    // The counters' shared pointer went to the context above, and the senders get a reference to
    // that same object. A second controller here would split the counts.
    context.Bind<app::IGameEventsSender>(std::make_shared<GGameEventsSender>(counters.get()));
    context.Bind<app::IPieceEventsSender>(std::make_shared<PieceEventsSender>());
    context.Bind<app::IScreenEventsSender>(std::make_shared<ScreenEventsSender>(counters.get()));
    context.Bind<app::IThumbnailEventsSender>(std::make_shared<ThumbnailEventsSender>());
    context.Bind<app::IContentEventsSender>(std::make_shared<ContentEventsSender>(counters.get()));
    context.Bind<app::IDownloadEventsSender>(std::make_shared<DownloadEventsSender>());
    context.Bind<app::IBoosterEventsSender>(std::make_shared<BoosterEventsSender>());
    context.Bind<app::ILoadLevelAnalytics>(std::make_shared<LoadLevelAnalytics>());
}

// PlayerData and MainModel must already be available from the context, unlike for the senders
// above.
void StartBoosterAnalytics(ContextBase& context) {
    auto observer = std::make_shared<BoosterAnalyticsObserver>(context.GetInstance<savedata::PlayerData>(),
                                                               context.GetInstance<levels::MainModel>());
    context.Bind<BoosterAnalyticsObserver>(observer);
    // Initialize comes after the binding, so the observer can already be found in the context when
    // it starts.
    observer->Initialize();
}

}  // namespace vellicor::game
