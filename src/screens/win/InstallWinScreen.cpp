/*
 * Sets up the win screen in separate steps: component classes for the assets, then providers,
 * settings and templates bound into a context. InstallWinScreenTitles must run before
 * InstallWinScreenFlows, which takes the title aggregate out of the context. The game screen
 * reaches the result through two interfaces, one that opens the win screen and one that places the
 * continue button to match it.
 */
#include "screens/win/InstallWinScreen.h"

#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "game/window/IContinueButtonPlace.h"
#include "screens/common/PrioritizedVerticalLayoutGroup.h"
#include "screens/win/WinScreenController.h"
#include "screens/win/WinScreenView.h"
#include "screens/win/flows/FlowProviders.h"
#include "screens/win/parts/SkyAgain.h"
#include "ui/cards/wallets/JexoWalletsWidgetData.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::screens {

namespace {

// Puts the game screen's last button where the win screen will have its own.
class ContinueButtonPlace : public game::IContinueButtonPlace {
public:
    ContinueButtonPlace(Ref<WinScreenFlowProvider> flows, Ref<WinScreenTitleProviderAggregate> titles)
        : _flows(std::move(flows)), _titles(std::move(titles)) {}

    // Asks the same flow provider that is bound for the win screen for this level's layout, and
    // applies only that layout's centre offset to the container. A change to the flows or their
    // layouts therefore moves this button too.
    void Apply(levels::LevelModelData& level, Rectangle& container) override {
        _flows->GetLayout(level, *_layouts, *_titles)->GetLayout().ContainerCenterPositionOffset.Apply(&container);
    }

private:
    Ref<WinScreenFlowProvider> _flows;
    Ref<WinScreenTitleProviderAggregate> _titles;
    // Loaded when the object is made, which is during InstallWinScreenFlows, so the asset must be
    // available by then.
    std::shared_ptr<WinScreenLayoutContainer> _layouts = App().GetAssets().Get<WinScreenLayoutContainer>("win/Layouts");
};

class WinScreen : public game::IWinScreen {
public:
    // The config is moved into the window, so the caller's argument is used up here.
    void Open(WinScreenConfig config) override {
        ProjectContext::GetInstance<ui::WindowsManager>()->Open<WinScreenController>(std::move(config), false);
    }
};

}  // namespace

// A new component used in the win screen's assets has to be added to one of these lists as well.
void InstallWinScreenClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<WinScreenView, WinScreenPicture, WinScreenPainter, AdvancedUIGradient, SizeWatcher, SkyAgain>();
    registry.Add<WinScreenLayoutController, WinScreenLayoutContainer, SerializedWinScreenLayout>();
    registry.Add<WinScreenButtonsController, WinScreenButton, WinScreenStars, ScoreStar>();
    registry.Add<UiElementsParticleProvider, WinScreenConfetti, WinScreenConfettiStars>();
    registry.Add<WinScreenWidgetsAnimationQueue, WidgetContainer, WidgetReferenceContainer>();
    registry.Add<PrioritizedVerticalLayoutGroup>();
}

void InstallWinScreenModifiers(ContextBase& context) {
    context.Bind<WinScreenModifierProvider>(std::make_shared<WinScreenModifierProvider>());
}

void InstallWinScreenTitles(ContextBase& context) {
    using enum levels::LevelType;
    // One empty provider serves both as the aggregate's constructor argument and for three level
    // types. Only TodaysGoals gets a provider of its own.
    auto empty = std::make_shared<WinScreenTitleProviderEmpty>();
    auto titles = std::make_shared<WinScreenTitleProviderAggregate>(empty);
    for (auto type : {Progression, DC, EventCore}) titles->AddProvider(type, empty);
    titles->AddProvider(TodaysGoals, std::make_shared<WinScreenTitleProviderTdg>());
    context.Bind<WinScreenTitleProviderAggregate>(titles);
}

void InstallWinScreenFlows(ContextBase& context) {
    auto worldMapLayout = App().GetAssets().Get<SerializedWinScreenLayout>("win/layouts/WorldMap");
    // The default flow goes in through the constructor and has no priority; the two special flows
    // are added with one each.
    auto flows = std::make_shared<WinScreenFlowProvider>(std::make_shared<WinScreenFlowProviderDefault>());
    flows->AddProvider(std::make_shared<TournamentsWinScreenFlowProvider>(), WinScreenFlowPriority::Tournaments);
    flows->AddProvider(std::make_shared<WorldMapWinScreenFlowProvider>(worldMapLayout),
                       WinScreenFlowPriority::WorldMap);
    context.Bind<WinScreenFlowProvider>(flows);
    context.Bind<game::IWinScreen>(std::make_shared<WinScreen>());
    // Shares the flows bound above and the titles already in the context, so the button and the
    // win screen work from the same objects.
    context.Bind<game::IContinueButtonPlace>(
        std::make_shared<ContinueButtonPlace>(flows, context.GetInstance<WinScreenTitleProviderAggregate>()));
}

void InstallRewardMultipliers(ContextBase& context) {
    using Multipliers = ui::cards::JexoWidgetsRewardedMultipliersSettings;
    // Binds the loaded asset itself, so what the context hands out are the authored values.
    context.Bind<Multipliers>(App().GetAssets().Get<Multipliers>("cards/Multipliers"));
}

void InstallWidgetTemplates(ContextBase& context) {
    // The templates come from a single container asset, which is loaded here and not when the
    // first widget is needed.
    context.Bind<WidgetReferenceContainer>(App().GetAssets().Get<WidgetReferenceContainer>("win/Widgets"));
}

}  // namespace vellicor::screens
