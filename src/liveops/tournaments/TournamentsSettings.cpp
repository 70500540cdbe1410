/*
 * Reads the module's remote switches as integers, where 1 means on and any other value, such as 2,
 * means off.
 */
#include "liveops/tournaments/TournamentsSettings.h"

#include "liveops/tournaments/TournamentsConstants.h"
#include "platform/config/IConfigController.h"

namespace vellicor::tournaments {

bool TournamentsSettings::GetTournamentsEnabled(platform::IConfigController& config) const {
    // The bool goes in as 1 or 0, so an asset with false there keeps the module off by default.
    return config.GetConfigValue(Constants::Config::Enabled, IsTournamentsEnabled ? 1 : 0) == 1;
}

bool TournamentsSettings::GetIsRankOnBannerEnabled(platform::IConfigController& config) {
    return config.GetConfigValue(Constants::Config::RankOnBannerEnabled, 0) == 1;
}

bool TournamentsSettings::GetTournamentsNicknameChangeEnabled(platform::IConfigController& config) {
    return config.GetConfigValue(Constants::Config::ChangeNicknameEnabled, 0) == 1;
}

}  // namespace vellicor::tournaments
