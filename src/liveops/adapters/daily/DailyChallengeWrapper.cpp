/*
 * Connects the daily challenge module to the game in two stages. The constructor creates the
 * objects that other code can be given at once, and Init later fetches the game's services, fills
 * those objects and hands them to the controller. From then on the controller calls the game
 * through the sender and the two adapters, while the game's screens open the calendar through Open
 * and OpenFromAwards. Both of these return false until the controller is initialized.
 */
#include "liveops/adapters/daily/DailyChallengeWrapper.h"

#include "app/device/DeviceOrientationManager.h"
#include "app/loading/LoadingWindow.h"
#include "app/navigation/TabBarButtonsAggregator.h"
#include "app/sound/SoundManager.h"
#include "core/di/IContext.h"
#include "engine/assets/Assets.h"
#include "levels/model/MainModel.h"
#include "liveops/adapters/daily/DailyChallengeAdapterUi.h"
#include "liveops/adapters/daily/DailyChallengeNotificationAdapter.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/daily/DailyChallengeUiController.h"
#include "net/http/ENetwork.h"
#include "platform/ab/IJexoAbController.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "presentation/InstallPresentation.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/TmpFontsController.h"
#include "presentation/sound/SoundModels.h"
#include "screens/main/banners/ClientBannersProviderAggregate.h"
#include "storage/local/LocalStorage.h"
#include "ui/windows/templates/InstallWindowTemplates.h"

namespace vellicor::adapters {

// The sender and the notification adapter exist from here on, before any service is known, so the
// sender can be bound in the context ahead of Init. Until Init runs, the sender's service
// references are unset.
DailyChallengeWrapper::DailyChallengeWrapper(Ref<daily::DailyChallengeController> controller)
    : Controller(std::move(controller)),
      AppStateSender(std::make_shared<DailyChallengeAppStateSender>()),
      NotificationAdapter(std::make_shared<DailyChallengeNotificationAdapter>()) {
    // Passes the controller's content event on as the calendar's own, so that listeners need to
    // know only the calendar.
    Controller->OnContentUpdated.AddCall(this, [this] { OnContentUpdated(); });
}

void DailyChallengeWrapper::Init(IContext& services, std::shared_ptr<daily::DailyChallengeSettings> settings) {
    const auto appController = services.GetInstance<platform::IJexoAppController>();
    const auto sound = services.GetInstance<app::ISoundManager>();
    // This adapter needs screens and sounds at construction, so it is created here and not in the
    // constructor. The wrapper keeps a reference to it besides the one it gives to the controller.
    _adapterUi = std::make_shared<DailyChallengeAdapterUi>(services.GetInstance<app::ScreenManager>(),
                                                           services.GetInstance<app::LoadingWindow>(), sound,
                                                           services.GetInstance<app::TabBarButtonsAggregator>());
    // The sender gets its services before the controller gets the sender, so a level request that
    // comes during Initialize finds them in place.
    AppStateSender->Init({.AppController = appController,
                          .GamePlayController = services.GetInstance<game::GamePlayController>(),
                          .MainModel = services.GetInstance<levels::MainModel>(),
                          .SoundManager = sound,
                          .HelpDesk = services.GetInstance<platform::IJexoZendesk>()});
    NotificationAdapter->Initialize(*appController);

    // Designated initializers must follow the order in which the struct declares its fields, or
    // the code doesn't compile. A field left out here silently keeps its default.
    Controller->Initialize(
        {.Settings = std::move(settings),
         .SoundSettings =
             App().GetAssets().Get<presentation::SoundEngineSettingsScriptable>(presentation::ShippedSettings::Sounds),
         .TabBarPrefab = services.GetInstance<ui::WindowTemplates>()->TabBar,
         .AppStateSender = AppStateSender,
         .LocalizationController = services.GetInstance<presentation::LocalizationController>(),
         .FontsController = services.GetInstance<presentation::TmpFontsController>(),
         .NotificationAdapter = NotificationAdapter,
         .JexoAppController = appController,
         .JexoAbController = services.GetInstance<platform::IJexoAbController>(),
         .AwardsManager = services.GetInstance<awards::AwardsManager>(),
         .Network = services.GetInstance<net::ENetwork>(),
         .LocalStorage = services.GetInstance<storage::LocalStorage>(),
         .EnabledAutorotation = services.GetInstance<app::DeviceOrientationManager>()->IsAutorotationEnabled(),
         .AdapterUi = _adapterUi});
    // The provider is looked at only after Initialize, and it may still be null then; in that case
    // the main screen gets no banners from this module.
    if (Controller->BannersProvider) {
        services.GetInstance<screens::ClientBannersProviderAggregate>()->AddProvider(Controller->BannersProvider);
    }
}

bool DailyChallengeWrapper::Open(app::ShowCalendarPlacement placement, std::optional<app::StarCorners> corners,
                                 bool resetSelectedMonth) {
    daily::OpenCalendarOptions options{.ResetSelectedMonth = resetSelectedMonth};
    // Without corners, the options keep their default StarCorners.
    if (corners) options.StarCorners = {corners->LowerLeft, corners->UpperRight};
    // The test for initialization comes first, so Ui() isn't reached before the controller is
    // ready.
    return Controller->IsInitialized() && Controller->Ui().OpenCalendar(placement, options);
}

bool DailyChallengeWrapper::OpenFromAwards(const DateTime& month) {
    // The caller names the month to show, and the month selected earlier is reset along with it.
    return Controller->IsInitialized() &&
           Controller->Ui().OpenCalendar(app::ShowCalendarPlacement::awards,
                                         {.OpenMonth = month, .ResetSelectedMonth = true});
}

}  // namespace vellicor::adapters
