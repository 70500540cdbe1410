/*
 * Registers the world map's described classes with the application's component registry: settings
 * and bundle data, the banner and win screen widget, the event screen with its words and letters,
 * and the ticket offers.
 */
#include "liveops/events/worldmap/InstallWorldMap.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/events/worldmap/WorldMapSettings.h"
#include "liveops/events/worldmap/screen/WorldMapEventScreenView.h"
#include "liveops/events/worldmap/store/WorldMapNeedMoreTicketsView.h"
#include "liveops/events/worldmap/ui/WorldMapEventUiBanner.h"
#include "liveops/events/worldmap/ui/WorldMapWinScreenWidgetContent.h"

namespace vellicor::worldmap {

// The registry belongs to the running application's assets, so these must exist before the call. A
// new world map class that assets refer to needs its entry here.
void InstallWorldMapClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<WorldMapSettingsScriptable, WorldMapEventBannerData, WorldMapEventBundleData>();
    registry.Add<WorldMapWinScreenWalletData, WorldMapWinScreenWidgetContent, WorldMapEventUiBanner>();
    registry.Add<WorldMapEventScreenView, WorldMapEventScreenItemView, WorldMapEventScreenWord>();
    registry.Add<WorldMapEventScreenLetter, WorldMapEventScreenLetterSettings>();
    registry.Add<WorldMapEventScreenLayoutController, WorldMapEventScreenLayoutSettings>();
    registry.Add<WorldMapNeedMoreTicketsView, WorldMapTicketsOfferView>();
}

}  // namespace vellicor::worldmap
