/*
 * Leads the gallery's parts through the window's life. One Init wires the modifiers, goals,
 * carousel and list, the other brings the widgets and the controller's callbacks, and the methods
 * for showing, hiding and subscribing pass each step on. ReloadPreviews fills the list and scrolls
 * it to the player's level. A turn or a new size leads to one delayed FitScreen, which lays the
 * parts out and asks the controller for a reload. _isShown and _fittedSize keep layout and resize
 * events from moving a hidden gallery or fitting an unchanged one.
 */
#include "screens/main/MainWindowView.h"

#include "app/common/OptionalService.h"
#include "app/device/DeviceOrientationManager.h"
#include "app/navigation/TabBarButtonsAggregator.h"
#include "app/sound/ISoundManager.h"
#include "core/extensions/ComponentExtensions.h"
#include "engine/Log.h"
#include "levels/catalogue/ILevelCatalog.h"
#include "screens/main/banners/PostcardStubController.h"
#include "screens/main/banners/VellicorBannerComparer.h"
#include "screens/main/banners/VellicorBannersScrollController.h"
#include "screens/main/tooltips/TooltipsController.h"
#include "ui/banners/JexoBannerHolder.h"

namespace vellicor::screens {

// ---- Beginning and end ----

void MainWindowView::Init() {
    AbstractWindowView::Init();
    _modifierCollection = ProjectContext::GetInstance<MainScreenModifierProvider>()->GetModifiers();
    _modifierCollection.OnInitialize(*this, *_abObjects);
    // Looked up after the modifiers have run, so a widget that they put among the banners is found
    // too. It may be null, hence the test before each use.
    _todaysGoalsWidget = _mainWindowLayout->TodaysGoalsWidget();
    if (_todaysGoalsWidget) _todaysGoalsWidget->Init();
    InitBanners();
    _galleryScroll->Initialize(WhileAlive(this, &MainWindowView::OnLevelNotAvailable));
    _mainWindowLayout->Resized().Add(this, &MainWindowView::OnAreaResized);
    _mainWindowLayout->Updated.Add(this, &MainWindowView::OnLayoutUpdated);
}

void MainWindowView::InitBanners() {
    ProjectContext::GetInstance<PostcardStubController>()->SetBannersController(*_clientBannersController);
    std::shared_ptr<ui::banners::BannerAnimator> animator;  // without one the carousel makes its own
    Contain([&] { animator = app::OptionalService<IBannerAnimationWrapper>().GetNewBannerAnimator(); });
    _clientBannersController->Initialize({
        .Providers = ProjectContext::GetInstance<ClientBannersProviderAggregate>()->GetProviders(),
        .BannerHolderFactory = std::make_shared<ui::banners::BannerHolderFactory>(_bannerHolder),
        .Animator = std::move(animator),
        .BannerComparer = std::make_shared<VellicorBannerComparer>(),
    });
}

void MainWindowView::Init(Ref<MainScreenWidgetProviderAggregate> widgetProvider, app::GalleryScreenType screenType,
                          Action reloadGallery, Action onTooltipHidden) {
    _widgetProvider = widgetProvider;
    // A provider that is asked for its widgets may find that they have run out, and request that they hide.
    _widgetCollection = _widgetProvider->GetWidgets();
    Widgets()->Initialize(_widgetContainer.Get());
    _widgetProvider->RequestShowWidgets.Add(this, &MainWindowView::RespawnWidgets);
    _widgetProvider->RequestHideWidgets.Add(this, &MainWindowView::OnRequestHideWidgets);
    _reloadGallery = std::move(reloadGallery);
    _onTooltipHidden = std::move(onTooltipHidden);
    SetScreenType(screenType);
}

void MainWindowView::SetScreenType(app::GalleryScreenType type) {
    // Only remembered here; the tab bar gets it at the next ShowLogic.
    _tabBarButtonType = app::GalleryScreensMap::GetTabBarButtonType(type);
}

void MainWindowView::OnUnload() {
    _modifierCollection.OnUnInitialize();
    // Not at its destruction, by when the next gallery may have attached its own carousel.
    if (auto stub = ProjectContext::TryGetInstance<PostcardStubController>()) stub->ClearBannersController();
    // The provider comes with the second Init; without that there is nothing to detach from.
    if (!_widgetProvider) return;
    _widgetProvider->RequestShowWidgets.RemoveAll(this);
    _widgetProvider->RequestHideWidgets.RemoveAll(this);
}

// The services are gone already when the application shuts down.
void MainWindowView::OnDestroyed() {
    if (auto orientation = ProjectContext::TryGetInstance<app::DeviceOrientationManager>()) {
        orientation->RemoveLockOrientation(app::DeviceOrientationLockReason::LoadGallery);
    }
    AbstractWindowView::OnDestroyed();
}

// ---- Showing and hiding ----

void MainWindowView::PlayShow(Action showLogic, Action onComplete) {
    Call(showLogic);
    // ShowLogic takes the cover off, so it has to go on after showLogic. From there the fade runs
    // from 1 to 0.
    _libraryFadeAnimation->SetCovered(true);
    _libraryFadeAnimation->PlayShow(std::move(onComplete));
}

// A show without animation, as under a transition, needs all of this too.
void MainWindowView::ShowLogic(Action onComplete) {
    // Set before the layout below, whose Updated event reaches OnLayoutUpdated, which does nothing
    // while this is false.
    _isShown = true;
    // The catalogue stays blocked under this view's pointer until HideLogic removes it, so the two
    // calls must stay paired.
    app::OptionalService<levels::ILevelCatalog>().AddCatalogChangeBlocker(this);
    // The base class gets an empty action, because onComplete may run only when the parts below
    // are shown as well.
    AbstractWindowView::ShowLogic({});
    _libraryFadeAnimation->SetCovered(false);
    _mainWindowLayout->Show();
    if (_todaysGoalsWidget) _todaysGoalsWidget->Show();
    ShowBanners();
    // Comes after the goals and banners are shown, since it takes its heights from them.
    _mainWindowLayout->UpdateLayout();
    // OnAreaResized compares with this and skips a resize that leaves the safe area as it is.
    _fittedSize = SafeArea()->GetRectangle()->Size();
    Widgets()->Show();
    _modifierCollection.OnShow();
    _tabBar->Show(_tabBarButtonType);
    Call(onComplete);
}

void MainWindowView::ShowBanners() {
    ui::banners::BannersShowData data;
    // A negative index means that there is no page to return to, and Snap stays empty.
    if (const int page = VellicorBannersScrollController::UserSnapIndex(); page >= 0) data.Snap = {{page, true}};
    _clientBannersController->OnScreenShown();
    _clientBannersController->ShowBanners(data);
}

void MainWindowView::PlayHide(Action hideLogic, Action onComplete) {
    // The parts are hidden only under the full cover. If another fade starts earlier, this one is
    // completed at once, and both actions still run, in this order.
    _libraryFadeAnimation->PlayHide([hideLogic = std::move(hideLogic), onComplete = std::move(onComplete)] {
        Call(hideLogic);
        Call(onComplete);
    });
}

void MainWindowView::HideLogic(Action onComplete) {
    _isShown = false;
    // A fit still waiting for its frame would otherwise lay out and reload a gallery that is
    // already hidden.
    _fitting.Stop();
    app::OptionalService<levels::ILevelCatalog>().RemoveCatalogChangeBlocker(this);
    _mainWindowLayout->Hide();
    AbstractWindowView::HideLogic({});
    if (_todaysGoalsWidget) _todaysGoalsWidget->Hide();
    _clientBannersController->OnScreenHidden();
    Widgets()->Hide();
    _modifierCollection.OnHide();
    Call(onComplete);
}

void MainWindowView::OnSubscribe(std::function<void(ui::TabBarButtonType)> onTabBarClick) {
    if (_todaysGoalsWidget) _todaysGoalsWidget->Subscribe();
    _clientBannersController->OnSubscribe();
    Widgets()->Subscribe();
    _modifierCollection.OnSubscribe();
    _galleryScroll->Subscribe();
    _tabBar->Subscribe(std::move(onTabBarClick), [] { app::OptionalService<app::ISoundManager>().PlayButtonClick(); });
}

// Matches OnSubscribe part by part; a part added to one of them belongs in the other too.
void MainWindowView::OnUnsubscribe() {
    if (_todaysGoalsWidget) _todaysGoalsWidget->Unsubscribe();
    _clientBannersController->OnUnsubscribe();
    Widgets()->Unsubscribe();
    _modifierCollection.OnUnsubscribe();
    _galleryScroll->Unsubscribe();
    _tabBar->Unsubscribe();
}

// ---- The list ----

void MainWindowView::ReloadPreviews(Action errorButton) {
    if (!_galleryScroll) return;
    // The rows must exist before the warp can find the player's, so filling comes first, and both
    // happen within one change.
    _galleryScroll->ChangeAtOnce([&] {
        _galleryScroll->FillScroll(std::move(errorButton));
        WarpToCurrentView();
    });
    _galleryScroll->PlayPreviewAnimations();
}

// The row above the player's level stands at the top, unless the banners would push the level itself out of sight.
void MainWindowView::WarpToCurrentView() {
    const int row = _galleryScroll->GetCurrentLevelRowIndex();
    // The 1.7 rows are the whole row above and 0.7 of the player's own. If they measure 400 and
    // 500 is in sight, row 5 puts row 4 at the top; with 300 in sight, row 5 itself.
    const bool bothFit =
        _mainWindowLayout->ListHeightAbove(*_tabBar->GetRectangle()) > _galleryScroll->HeightOfRows(1.7f);
    // For the first row, row - 1 would be -1, so the index stops at 0.
    _galleryScroll->UpdateScrollPositionFactor(std::max(bothFit ? row - 1 : row, 0));
}

// The goals may come or grow after the list was placed.
void MainWindowView::OnLayoutUpdated() {
    // Once the player has scrolled, a change of layout no longer pulls the list back to the
    // current level.
    if (_isShown && !_galleryScroll->WasMovedByPlayer()) WarpToCurrentView();
}

void MainWindowView::OnLevelNotAvailable() {
    ProjectContext::GetInstance<TooltipsController>()->Show({SafeArea(), {_lockLevelTooltipSettings}},
                                                            _onTooltipHidden);
}

void MainWindowView::SetLevelNotAvailableTooltipForScreencast(bool show) {
    show ? OnLevelNotAvailable() : ProjectContext::GetInstance<TooltipsController>()->Hide();
}

// ---- Another shape of the screen ----

void MainWindowView::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    // The base class handles the turn under the full cover, and the cover then fades away.
    // PlayShow may be called from inside this callback, because the finished fade has already let
    // go of its tween.
    _libraryFadeAnimation->PlayHide(WhileAlive(this, [this, orientation] {
        AbstractWindowView::OnOrientationChanged(orientation);
        _libraryFadeAnimation->PlayShow({});
    }));
    FitScreenDelayed();
}

// A desktop's window also changes its size without a turn.
void MainWindowView::OnAreaResized() {
    if (_isShown && SafeArea()->GetRectangle()->Size() != _fittedSize) FitScreenDelayed();
}

void MainWindowView::FitScreenDelayed() {
    // A turn and a resize in the same frame share one fit; further requests are dropped while one
    // is waiting.
    if (!_fitting.IsRunning())
        _fitting = core::DelayFrames(
            this, [this] { FitScreen(); }, 1);
}

void MainWindowView::FitScreen() {
    // The carousel adapts first, because UpdateLayout reads its banner size.
    _clientBannersController->OnOrientationChanged();
    _mainWindowLayout->UpdateLayout();
    _fittedSize = SafeArea()->GetRectangle()->Size();
    if (_todaysGoalsWidget) _todaysGoalsWidget->OnOrientationChanged();
    // The reload comes last, since it ends in WarpToCurrentView, which measures the list against
    // the tab bar and needs the new layout.
    Call(_reloadGallery);
}

// ---- Widgets ----

void MainWindowView::RespawnWidgets() {
    // The new collection is in place before the old one is touched, so calls to Widgets() from
    // here on reach the new one, while old keeps the former alive to the end of the method.
    const auto old = std::exchange(_widgetCollection, _widgetProvider->GetWidgets());
    // Takes the old collection instead of the container, and does so before that one is
    // unsubscribed and hidden.
    Widgets()->Initialize(*old);
    old->Unsubscribe();
    old->Hide();
}

void MainWindowView::OnRequestHideWidgets(uint32_t eventType, uint32_t eventId, const Action& onHidden) {
    Widgets()->OnHideRequested(eventType, eventId, onHidden);
}

}  // namespace vellicor::screens
