/*
 * Asks each provider for its cards and merges them into one list sorted by priority. The providers
 * for today's goals and tournaments give at most one card each, and an empty list when their
 * module has nothing for the level.
 */
#include "screens/win/widgets/WidgetProviders.h"

#include "app/common/OptionalService.h"
#include "app/events/IAppStateSenders.h"
#include "app/events/ITodaysGoalsWrapper.h"
#include "core/extensions/StableSort.h"
#include "engine/Log.h"
#include "levels/model/LevelModelData.h"
#include "screens/win/widgets/WidgetAdapters.h"

namespace vellicor::screens {

std::vector<WidgetData> WidgetProviderAggregate::GetWidgetsForWinScreen(levels::LevelModelData& level) {
    std::vector<WidgetData> all;
    for (const auto& provider : _providers) {
        Contain([&] {
            for (WidgetData& widget : provider->GetWidgetsForWinScreen(level)) all.push_back(std::move(widget));
        });
    }
    // The lowest priority comes first: cards collected with 5, 0, 5 end up as 0, 5, 5, and the two
    // equal ones keep their order.
    core::StableSortBy(all, [](const WidgetData& widget) { return widget.WidgetAdapter->Priority(); });
    return all;
}

std::vector<WidgetData> TdgWidgetProvider::GetWidgetsForWinScreen(levels::LevelModelData& level) {
    if (!app::OptionalService<app::ITodaysGoalsWrapper>().IsWidgetAvailableForGameType(level)) return {};
    return {{std::make_shared<TdgWidgetAdapter>(_widgetTemplate, _priority), WidgetType::TodayGoals}};
}

std::vector<WidgetData> TournamentsWidgetProvider::GetWidgetsForWinScreen(levels::LevelModelData& level) {
    auto& tournaments = app::OptionalService<app::ITournamentsWrapper>();
    const bool isAvailable = tournaments.HasActiveAndVisibleTournamentForWinScreen() &&
                             tournaments.IsWidgetAvailableForGameType(level) && tournaments.HasLeaderboards();
    // The template is requested only when all conditions hold. The module may still return null,
    // which gives no card.
    const auto pair = isAvailable ? tournaments.GetWinScreenWidget(level.Type) : nullptr;
    if (!pair) return {};
    return {{std::make_shared<TournamentsWidgetAdapter>(*pair, _priority), WidgetType::Tournaments}};
}

}  // namespace vellicor::screens
