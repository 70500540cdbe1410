/*
 * Drives the gallery window: it gives the view its callbacks, reloads the list on each show, and
 * looks for a popup or a cross promotion one frame after subscribing and again when a session
 * starts or merges. The view calls back into ReloadGallery when its size changes, and
 * ReloadGallery in turn has the view build its rows. Whether the gallery is hidden is kept on the
 * application, while the leave to show a cross promotion lasts from one show to the next.
 */
#include "screens/main/MainWindowController.h"

#include "app/ads/ICrossPromo.h"
#include "app/common/OptionalService.h"
#include "app/popups/NoInternetPopupController.h"
#include "core/extensions/ComponentExtensions.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/platform/Window.h"
#include "levels/assets/AssetsManager.h"
#include "levels/model/MainModel.h"
#include "platform/config/IConfigController.h"
#include "savedata/player/PlayerData.h"
#include "screens/main/tabs/LibraryAnalytics.h"
#include "screens/main/tabs/TabBarClickCommand.h"

namespace vellicor::screens {

namespace {

// Held by the application rather than the controller, so that the static IsDisabled can answer
// without an instance.
struct GalleryVisibility {
    bool IsDisabled = false;
};

IModulesPopupPriorityManager& GalleryPopups() {
    return app::OptionalService<IModulesPopupPriorityManager>();
}

}  // namespace

bool MainWindowController::IsDisabled() {
    return App().Shared<GalleryVisibility>().IsDisabled;
}

void MainWindowController::OnInit() {
    GalleryPopups().Init();
    // The last callback runs when a tooltip has gone. It drops the result of the attempt, so no
    // cross promotion follows from there.
    _view->Init(ProjectContext::GetInstance<MainScreenWidgetProviderAggregate>(), app::GalleryScreenType::Main,
                WhileAlive(this, &MainWindowController::ReloadGallery), [] { GalleryPopups().AttemptShowPopups(); });
    UpdateCompletedLevelsCount();
}

// The remote configuration can give a player lost progress back. It never takes any away.
void MainWindowController::UpdateCompletedLevelsCount() {
    // Without a configured value this is -1, which can't exceed a count of zero or more, so
    // nothing changes.
    const int granted = ProjectContext::GetInstance<platform::IConfigController>()->GetConfigValue("progress_regular", -1);
    const int lastLevel = ProjectContext::GetInstance<levels::RegularLevelsData>()->TotalLevelsCount() - 1;
    // The last level always stays open: with 100 levels and 150 granted the count is 99, and a
    // player at 40 moves up to 99.
    const int count = std::min(granted, lastLevel);
    auto player = ProjectContext::GetInstance<savedata::PlayerData>();
    if (count > player->CompletedLevelsCount()) player->SetCompletedLevelsCount(count);
}

void MainWindowController::OnUnload() {
    // OnHide has set this. An unloaded gallery is no longer merely hidden, so the flag must not
    // outlive it.
    App().Shared<GalleryVisibility>().IsDisabled = false;
}

// ---- Showing ----

void MainWindowController::OnShow(bool playAnimation, Action onComplete) {
    // Each show starts with a fresh leave, which ShowPopupOrCrossPromo may withdraw.
    _canShowCrossPromo = true;
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
    ReloadGallery();
    ProjectContext::GetInstance<levels::AssetsManager>()->PreloadLevels();
}

void MainWindowController::AfterShow() {
    if (IsShown()) App().Shared<GalleryVisibility>().IsDisabled = false;  // a hide ends a show that is under way
}

void MainWindowController::OnHide(bool playAnimation, Action onComplete) {
    // Set before the base class hides, so that it is already true when onComplete runs.
    App().Shared<GalleryVisibility>().IsDisabled = true;
    AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
}

void MainWindowController::ReloadGallery() {
    levels::Levels& levels = ProjectContext::GetInstance<levels::MainModel>()->GetLevels();
    levels.AppendAdditionalLevelIfNeeded();
    levels.ForgetBegunLevelsThatAreFinished();
    if (_view) _view->ReloadPreviews(WhileAlive(this, &MainWindowController::OnErrorButtonClicked));
}

// ---- Input ----

void MainWindowController::OnSubscribe() {
    ProjectContext::GetInstance<platform::IJexoAppController>()->SessionStateChanged.Add(
        this, &MainWindowController::OnSessionStateChanged);
    _view->OnSubscribe(WhileAlive(this, &MainWindowController::OnTabBarClicked));
    GalleryPopups().Subscribe();
    // The gallery may be unsubscribed again before the frame has passed, which is why the method
    // checks IsSubscribed first.
    core::DelayFrames(_view.Get(), WhileAlive(this, &MainWindowController::ShowPopupOrCrossPromo), 1);
    _manager->SetOnEscape([] { App().GetWindow().Minimise(); });
}

void MainWindowController::OnUnsubscribe() {
    ProjectContext::GetInstance<platform::IJexoAppController>()->SessionStateChanged.RemoveAll(this);
    GalleryPopups().Unsubscribe();
    // Escape minimises the game only while the gallery is subscribed.
    _manager->SetOnEscape({});
}

void MainWindowController::OnTabBarClicked(ui::TabBarButtonType button) {
    const TabBarClickCommand command(ProjectContext::GetInstance<app::ScreenManager>(), app::GalleryScreenType::Main);
    if (!command.Execute(button)) _view->GetTabBar().UpdateButtons();
}

void MainWindowController::OnErrorButtonClicked() {
    LibraryAnalytics::OnErrorButtonClicked(ProjectContext::GetInstance<savedata::PlayerData>()->CompletedLevelsCount());
    // With a connection the button simply tries again; only without one does the popup open.
    if (ApplicationUtils::IsInternetConnection()) return ReloadGallery();
    _manager->Open<app::NoInternetPopupController>(app::NoInternetPopupConfig{.Placement = ScreenId()}, true);
}

// ---- Popups ----

void MainWindowController::OnSessionStateChanged(platform::JexoSessionState state) {
    if (state == platform::JexoSessionState::started || state == platform::JexoSessionState::merged) {
        ShowPopupOrCrossPromo();
    }
}

void MainWindowController::ShowPopupOrCrossPromo() {
    if (!IsSubscribed()) return;
    const ModulesPopupResult result = GalleryPopups().AttemptShowPopups();
    // One refusal holds until the next OnShow. If the first attempt returns false here and a later
    // one returns true with nothing shown, there is still no cross promotion.
    if (!result.CanShowCrossPromo) _canShowCrossPromo = false;
    if (!result.Shown && _canShowCrossPromo) app::OptionalService<app::ICrossPromo>().ShowCrossPromoOnForeground();
}

}  // namespace vellicor::screens
