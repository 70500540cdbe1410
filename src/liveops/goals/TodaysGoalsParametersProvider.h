#pragma once

#include "liveops/goals/TodaysGoalsSettings.h"

namespace vellicor::platform {
class IConfigController;
}

namespace vellicor::goals {

// The module's values of the remote configuration, as they were when the module was initialised.
class TodaysGoalsParametersProvider : public Object {
public:
    TodaysGoalsParametersProvider(Ref<platform::IConfigController> configController,
                                  std::shared_ptr<TodaysGoalsSettings> settings)
        : _configController(std::move(configController)), _settings(std::move(settings)) {}

    void Initialize();
    TodaysGoalsGameBannerType GameBannerType() const {
        return GameBannerTypeDebug == TodaysGoalsGameBannerType::Disabled ? _bannerTypeConfig : GameBannerTypeDebug;
    }

    bool IsSilentMode = false;  // the module counts, but shows nothing
    TodaysGoalsGameBannerType GameBannerTypeDebug = TodaysGoalsGameBannerType::Disabled;

private:
    Ref<platform::IConfigController> _configController;
    std::shared_ptr<TodaysGoalsSettings> _settings;
    TodaysGoalsGameBannerType _bannerTypeConfig = TodaysGoalsGameBannerType::Disabled;
};

}  // namespace vellicor::goals
