/*
 * Wires the main window into the program: it registers the window's component classes with the
 * assets' registry and binds its services in a dependency injection context. The Install functions
 * create and bind objects; the Start functions fetch bound objects and initialize them, so each
 * must run after the Install function that binds what it fetches. Some functions also take
 * services that nothing here binds, such as the save data storage and the level catalog, and these
 * must be available by then.
 */
#include "screens/main/InstallMainWindow.h"

#include "app/navigation/IGalleryScreen.h"
#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "screens/main/MainWindowController.h"
#include "screens/main/TodaysGoalsMainScreenWidgetController.h"
#include "screens/main/banners/DailyChallengeSimpleBannerView.h"
#include "screens/main/banners/PostcardStubController.h"
#include "screens/main/banners/ScrollSnapSlider.h"
#include "screens/main/banners/VellicorBannersScrollController.h"
#include "screens/main/miniature/LevelMiniatureButtonBonus.h"
#include "screens/main/miniature/LevelsVisibilityWrapper.h"
#include "screens/main/sheet/ActionSheetView.h"
#include "screens/main/tooltips/TooltipTargeted.h"
#include "screens/main/tooltips/TooltipsController.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::screens {

namespace {

// Holds no window manager but looks it up on each call, so it can be created and bound before the
// manager exists.
class GalleryScreen : public app::IGalleryScreen {
public:
    void Open() override { ProjectContext::GetInstance<ui::WindowsManager>()->Open<MainWindowController>(false); }
    bool IsOnTop() override {
        // TryGetInstance lets this be asked before there is a manager, and the answer is then
        // false. Open uses its manager without a check and needs it to be there.
        const Ref<ui::WindowsManager> windows = ProjectContext::TryGetInstance<ui::WindowsManager>();
        // The cast fails if a window of another kind is on top, which gives false as well.
        return windows && dynamic_cast<MainWindowController*>(windows->GetTop());
    }
    bool IsDisabled() override { return MainWindowController::IsDisabled(); }
};

}  // namespace

// Takes no context and needs only the application's assets, so it does not depend on the bindings
// made below.
void InstallMainWindowClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<MainWindowView, MainWindowLayoutController, MainWindowAbObjects, LibraryFadeAnimation, TabBar>();
    registry.Add<TodaysGoalsMainScreenWidgetController>();
    registry.Add<GalleryMainScroll, GalleryScroll, LevelsScroll, LibraryScrollController, VellicorScroller>();
    registry.Add<MiniaturesRowCellView, ComingSoonCellView, ErrorMessageCellView>();
    registry.Add<LevelMiniatureView, LevelMiniatureAnimations, MiniatureProgressSetter, MiniatureStateViewProvider>();
    registry.Add<LoadingMiniatureStateView, LockedDefaultMiniatureStateView, LockedStubMiniatureStateView>();
    registry.Add<AvailableMiniatureStateView, CompletedMiniatureStateView, LevelMiniatureButtonBonus>();
    registry.Add<ActionSheetView, ActionSheetButtonObject, ActionSheetPreviewView, ResolutionDependedScaleFixer>();
    registry.Add<VellicorBannersScrollController, LiveOpsBannerStub, DailyChallengeSimpleBannerView, ScrollSnapSlider>();
    registry.Add<TooltipRoot, TooltipView, TooltipFullScreenButton, TooltipParent, TooltipTargeted>();
}

void InstallMainScreenModifiers(ContextBase& context) {
    context.Bind<MainScreenModifierProvider>(std::make_shared<MainScreenModifierProvider>());
}

void InstallMainScreenWidgets(ContextBase& context) {
    context.Bind<MainScreenWidgetProviderAggregate>(std::make_shared<MainScreenWidgetProviderAggregate>());
}

void InstallMainScreenBanners(ContextBase& context) {
    // The aggregate is made first because the stub's constructor takes it; the stub is then added
    // to that same aggregate as one of its providers.
    auto aggregate = std::make_shared<ClientBannersProviderAggregate>();
    auto stub = std::make_shared<PostcardStubController>(*aggregate, App().GetAssets().Get<Template>("main/banners/Stub"),
                                                         *context.GetInstance<savedata::SaveDataStorage>());
    aggregate->AddProvider(stub);
    context.Bind<ClientBannersProviderAggregate>(aggregate);
    // Bound under its own type too, so that code asking for the stub gets the very object that was
    // added to the aggregate.
    context.Bind<PostcardStubController>(stub);
}

void InstallGallery(ContextBase& context) {
    // The class is local to this source file, so others can reach it only through the interface it
    // is bound to.
    context.Bind<app::IGalleryScreen>(std::make_shared<GalleryScreen>());
}

void InstallMiniatures(ContextBase& context) {
    context.Bind<MiniatureViewResolver>(std::make_shared<MiniatureViewResolver>());
    // The catalog is fetched right now, not at the first preview, so it must be available when
    // this function runs.
    context.Bind<levels::PreviewLoader>(
        std::make_shared<levels::PreviewLoader>(context.GetInstance<levels::ILevelCatalog>()));
}

void InstallLevelsVisibility(ContextBase& context) {
    context.Bind<LevelsVisibilityWrapper>(std::make_shared<LevelsVisibilityWrapper>());
}

// Needs both InstallLevelsVisibility, for the wrapper, and InstallMiniatures, for the resolver, to
// have run on this context.
void StartLevelsVisibility(ContextBase& context) {
    context.GetInstance<LevelsVisibilityWrapper>()->Init(*context.GetInstance<MiniatureViewResolver>(),
                                                         context.GetInstance<app::OptionalObjectsProvider>());
}

void InstallTooltips(ContextBase& context) {
    context.Bind<TooltipsController>(std::make_shared<TooltipsController>());
}

void StartTooltips(ContextBase& context) {
    // The root template is fetched here and not when the controller is bound, so the assets have
    // to provide it only by this second step.
    context.GetInstance<TooltipsController>()->Initialize(App().GetAssets().Get<Template>("main/tooltips/Root"));
}

}  // namespace vellicor::screens
