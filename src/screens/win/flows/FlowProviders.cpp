/*
 * Supplies the win screen's flow and layout for ordinary levels, for levels won while a tournament
 * is on and for world map levels. The registry asks the providers added to it IsSuitable first,
 * and for a flow or layout only after a yes. Each GetFlow makes a new flow object that gets the
 * settings.
 */
#include "screens/win/flows/FlowProviders.h"

#include "app/common/OptionalService.h"
#include "app/events/IAppStateSenders.h"
#include "app/events/IEventsAdapterApi.h"
#include "levels/model/LevelModel.h"

namespace vellicor::screens {

std::shared_ptr<IWinScreenShowFlow> WinScreenFlowProviderDefault::GetFlow(const WinScreenShowFlowSettings& settings) {
    return std::make_shared<WinScreenShowFlowDefault>(settings);
}

std::shared_ptr<IWinScreenLayoutProvider> WinScreenFlowProviderDefault::GetLayout(
    levels::LevelModelData& level, const WinScreenLayoutContainer& layouts,
    const WinScreenTitleProviderAggregate& titles) {
    // HasTitle looks the title up, so a type without a title provider is reported here too.
    return layouts.GetClosestLayout(false, titles.HasTitle(level.Type));
}

bool TournamentsWinScreenFlowProvider::IsSuitable(levels::LevelModelData&) {
    auto& tournaments = app::OptionalService<app::ITournamentsWrapper>();
    return tournaments.IsEnable() && tournaments.HasActiveAndVisibleTournamentForWinScreen();
}

std::shared_ptr<IWinScreenShowFlow> TournamentsWinScreenFlowProvider::GetFlow(
    const WinScreenShowFlowSettings& settings) {
    // The stars are counted on a replay as well, but then the flow gets false for showing them.
    const int stars = app::OptionalService<app::ITournamentsWrapper>().GetStarsCount(*settings.LevelModel);
    return std::make_shared<TournamentsWinScreenShowFlow>(settings, stars, settings.LevelModel->Data->IsFirstComplete);
}

std::shared_ptr<IWinScreenLayoutProvider> TournamentsWinScreenFlowProvider::GetLayout(
    levels::LevelModelData& level, const WinScreenLayoutContainer& layouts,
    const WinScreenTitleProviderAggregate& titles) {
    // The same flag decides about the stars in GetFlow, so layout and stars agree.
    return layouts.GetClosestLayout(level.IsFirstComplete, titles.HasTitle(level.Type));
}

bool WorldMapWinScreenFlowProvider::IsSuitable(levels::LevelModelData& level) {
    // Checked first, so the events service isn't asked about other types of level.
    if (level.Type != levels::LevelType::EventCore) return false;
    const events::EventPlayRequest* request = app::OptionalService<app::IEventsAdapterApi>().CurrentRequest();
    // An event level without a current request is left to the next provider.
    return request && request->EventType == app::IEventsAdapterApi::WorldMapEventType;
}

std::shared_ptr<IWinScreenShowFlow> WorldMapWinScreenFlowProvider::GetFlow(const WinScreenShowFlowSettings& settings) {
    return std::make_shared<WorldMapWinScreenShowFlow>(settings);
}

}  // namespace vellicor::screens
