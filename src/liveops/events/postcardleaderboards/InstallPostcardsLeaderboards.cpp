#include "liveops/events/postcardleaderboards/InstallPostcardsLeaderboards.h"

#include "engine/assets/ComponentRegistry.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsSettings.h"

namespace vellicor::postcardleaderboards {

void InstallPostcardsLeaderboardsClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<PostcardsLeaderboardsSettingsScriptable, PostcardsLeaderboardsEventBannerData,
                 PostcardsLeaderboardsEventBundleData, PostcardsLeaderboardsLeaderboardSettingsScriptable,
                 PostcardsLeaderboardsWidgetSettingsScriptable>();
}

}  // namespace vellicor::postcardleaderboards
