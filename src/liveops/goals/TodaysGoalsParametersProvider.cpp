/*
 * Reads two remote values, passing the settings' own values as defaults.
 */
#include "liveops/goals/TodaysGoalsParametersProvider.h"

#include "platform/config/IConfigController.h"

namespace vellicor::goals {

void TodaysGoalsParametersProvider::Initialize() {
    using enum TodaysGoalsGameBannerType;
    IsSilentMode = _configController->GetConfigValue("tdg_silent", _settings->IsSilentMode);
    const int byDefault = static_cast<int>(_settings->UiSettings.GameBannerSettings.DefaultBannerType);
    const auto type = TodaysGoalsGameBannerType{_configController->GetConfigValue("tdg_game_banner_type", byDefault)};
    // Numbers other than 1 and 2 end as Disabled, so a remote 7 selects no banner.
    _bannerTypeConfig = type == Tongue || type == Toast ? type : Disabled;
}

}  // namespace vellicor::goals
