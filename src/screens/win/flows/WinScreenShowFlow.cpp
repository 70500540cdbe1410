/*
 * Puts together all that the win screen shows: texts, widgets, layout and buttons. The default
 * flow builds the complete settings from the level, the title providers and the provider registry.
 * The tournament and world map flows call it first and then overwrite single fields, so a change
 * to the default reaches them too.
 */
#include "screens/win/flows/WinScreenShowFlow.h"

#include "app/common/OptionalService.h"
#include "engine/Log.h"
#include "game/analytics/GamePlayAnalytics.h"
#include "game/board/GameField.h"
#include "levels/model/LevelModel.h"
#include "screens/win/WinScreenView.h"
#include "screens/win/flows/IWorldMapWinScreenTexts.h"
#include "screens/win/flows/WinScreenFlowProvider.h"
#include "screens/win/widgets/EventsCoreWidgetProvider.h"

namespace vellicor::screens {

WinScreenViewSettings WinScreenShowFlowDefault::GetViewSettings() {
    levels::LevelModelData& level = *Settings.LevelModel->Data;
    auto titles = ProjectContext::GetInstance<WinScreenTitleProviderAggregate>();
    WinScreenViewSettings view;
    view.LevelModel = Settings.LevelModel;
    view.GameField = Settings.GameField;
    view.TooltipController = Settings.TooltipController;
    view.Title = titles->GetTitle(level.Type);
    view.Subtitle = titles->GetSubtitle(level);
    AddWidgets(view);
    // The registry is asked anew, so the layout may come from another provider than the one that
    // made this flow.
    view.LayoutProvider = ProjectContext::GetInstance<WinScreenFlowProvider>()->GetLayout(
        level, Settings.View->GetLayoutContainer(), *titles);
    view.ButtonConfigs = GetButtonConfigs();
    return view;
}

void WinScreenShowFlowDefault::AddWidgets(WinScreenViewSettings& viewSettings) const {
    // The number of the enum value serves as the priority.
    auto priority = [](WidgetType type) { return static_cast<int>(type); };
    WinScreenView& view = *Settings.View;
    // Kept in a variable besides the aggregate, because it is asked about the wallets once the
    // widgets have been gathered.
    auto events = std::make_shared<EventsCoreWidgetProvider>(priority(WidgetType::EventCore), view);
    WidgetProviderAggregate providers;
    providers.AddWidgetProvider(
        std::make_shared<TdgWidgetProvider>(priority(WidgetType::TodayGoals), view.GetWidgetReferenceContainer()));
    providers.AddWidgetProvider(std::make_shared<TournamentsWidgetProvider>(priority(WidgetType::Tournaments)));
    providers.AddWidgetProvider(events);
    viewSettings.WidgetData = providers.GetWidgetsForWinScreen(*Settings.LevelModel->Data);
    viewSettings.HasWallets = events->WalletsUsed();
}

std::vector<WinScreenButtonConfig> WinScreenShowFlowDefault::GetButtonConfigs() const {
    DefaultWinButtonsProvider usual;
    // The usual provider lives only until this method returns, so no action may refer to it.
    IWinButtonsProvider& provider = Settings.ButtonsProvider ? *Settings.ButtonsProvider : usual;
    auto configs = provider.GetButtonsConfigForGame(Settings.LevelModel->Data, *Settings.View, *Settings.GameField);
    for (WinScreenButtonConfig& config : configs) {
        // Wraps the action to add analytics. The old action and the name are copied into the
        // wrapper, since the field that held the action is overwritten.
        config.Action = [action = config.Action, name = config.AnalyticsActionName](bool playAnimation,
                                                                                    const Action& unsubscribe) {
            // Sent before the action, which may leave the screen. A config without an action still
            // sends both.
            Contain([&] {
                game::GamePlayAnalytics::SendWinScreenAction(name);
                game::GamePlayAnalytics::SendGameWin();
            });
            if (action) action(playAnimation, unsubscribe);
        };
    }
    return configs;
}

WinScreenViewSettings TournamentsWinScreenShowFlow::GetViewSettings() {
    WinScreenViewSettings view = WinScreenShowFlowDefault::GetViewSettings();
    // On a replay the count is passed on with HasStars false, and confetti and picture animation
    // stay as the default flow left them.
    view.HasStars = _hasStars;
    view.StarsCount = _starsCount;
    if (_hasStars) {
        view.ConfettiType = ConfettiType::Boom;
        view.ImageAnimationType = FinalImageAnimationType::ScaleFromZero;
    }
    return view;
}

WinScreenViewSettings WorldMapWinScreenShowFlow::GetViewSettings() {
    // Turns an empty text into no text at all.
    auto unlessEmpty = [](WinScreenText text) { return text.Value.empty() ? std::nullopt : std::optional(text); };
    auto& worldMap = app::OptionalService<IWorldMapWinScreenTexts>();
    const events::EventPlayRequest* request = app::OptionalService<app::IEventsAdapterApi>().CurrentRequest();
    WinScreenViewSettings view = WinScreenShowFlowDefault::GetViewSettings();
    // Replaces the title of the level's type even when the map has none. This is a key, while the
    // subtitle below is localized already and so passes false.
    view.Title = unlessEmpty({worldMap.PointWinScreenTitleKey()});
    // Without a current request there is no place to describe, so the subtitle is dropped.
    view.Subtitle = unlessEmpty({request ? worldMap.GetPointWinScreenSubtitle(*request) : "", false});
    return view;
}

}  // namespace vellicor::screens
