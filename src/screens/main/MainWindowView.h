#pragma once

#include "app/navigation/ScreenManager.h"
#include "screens/main/LibraryFadeAnimation.h"
#include "screens/main/MainWindowLayoutController.h"
#include "screens/main/list/GalleryScroll.h"
#include "screens/main/tabs/TabBar.h"
#include "screens/main/tooltips/TooltipSettings.h"
#include "screens/main/widgets/MainScreenModifiers.h"
#include "screens/main/widgets/MainScreenWidgets.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::screens {

// The gallery: banners, today's goals, the list of levels and the tab bar, from top to bottom. It takes these parts, and
// the widgets and modifiers of other features, through the window's life.
class MainWindowView : public ui::AbstractWindowView, public ui::IShowAnimation, public ui::IHideAnimation {
public:
    static void Describe(auto& fields) {
        fields.template Class<MainWindowView, AbstractWindowView>();
        fields("tabBar", &MainWindowView::_tabBar);
        fields("libraryFadeAnimation", &MainWindowView::_libraryFadeAnimation);
        fields("clientBannersController", &MainWindowView::_clientBannersController);
        fields("bannerHolder", &MainWindowView::_bannerHolder);
        fields("mainWindowLayout", &MainWindowView::_mainWindowLayout);
        fields("galleryScroll", &MainWindowView::_galleryScroll);
        fields("lockLevelTooltipSettings", &MainWindowView::_lockLevelTooltipSettings);
        fields("widgetContainer", &MainWindowView::_widgetContainer);
        fields("abObjects", &MainWindowView::_abObjects);
    }

    void Init() override;
    void Init(Ref<MainScreenWidgetProviderAggregate> widgetProvider, app::GalleryScreenType screenType,
              Action reloadGallery, Action onTooltipHidden);
    void SetScreenType(app::GalleryScreenType type);
    void OnSubscribe(std::function<void(ui::TabBarButtonType)> onTabBarClick);
    TabBar& GetTabBar() const { return *_tabBar; }

    // Builds the rows anew, shows the player's place, and celebrates a level that was just won.
    void ReloadPreviews(Action errorButton);
    void SetLevelNotAvailableTooltipForScreencast(bool show);

    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;
    void OnDestroyed() override;

protected:
    void ShowLogic(Action onComplete) override;
    void HideLogic(Action onComplete) override;
    void OnUnsubscribe() override;
    void OnUnload() override;

private:
    void InitBanners();
    void ShowBanners();
    void WarpToCurrentView();
    void OnLayoutUpdated();
    void OnAreaResized();
    void FitScreenDelayed();
    void FitScreen();
    void RespawnWidgets();
    void OnRequestHideWidgets(uint32_t eventType, uint32_t eventId, const Action& onHidden);
    void OnLevelNotAvailable();
    // Returns an owning pointer, since a widget may have the collection replaced while it is called.
    std::shared_ptr<MainScreenWidgetCollection> Widgets() const { return _widgetCollection; }

    Ref<TabBar> _tabBar;
    Ref<LibraryFadeAnimation> _libraryFadeAnimation;
    Ref<ui::banners::ClientBannersController> _clientBannersController;
    std::shared_ptr<Template> _bannerHolder;
    Ref<MainWindowLayoutController> _mainWindowLayout;
    Ref<GalleryScroll> _galleryScroll;
    TooltipSettings _lockLevelTooltipSettings;
    Ref<Rectangle> _widgetContainer;
    Ref<MainWindowAbObjects> _abObjects;

    Ref<ITodaysGoalsMainScreenWidget> _todaysGoalsWidget;
    Ref<MainScreenWidgetProviderAggregate> _widgetProvider;
    std::shared_ptr<MainScreenWidgetCollection> _widgetCollection;
    MainScreenModifierCollection _modifierCollection;
    ui::TabBarButtonType _tabBarButtonType = ui::TabBarButtonType::Main;
    Action _reloadGallery, _onTooltipHidden;
    bool _isShown = false;
    Vec2 _fittedSize;  // of the safe area, when the parts were last laid out
    RoutineHandle _fitting;
};

}  // namespace vellicor::screens
