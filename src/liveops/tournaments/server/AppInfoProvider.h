#pragma once

#include "liveops/tournaments/TournamentsSubControllerBase.h"

namespace vellicor::engine {
class Font;
}

namespace vellicor::tournaments {

class TournamentsSettings;

// Facts about the application, for requests and screens.
class AppInfoProvider : public TournamentsSubControllerBase {
public:
    static constexpr int64_t NextTimePopUpSkipInSeconds = 2 * 24 * 60 * 60;

    explicit AppInfoProvider(TournamentsController& controller);

    // The ids of the installation and of the user. They are read once, so the user stays the same for the whole run.
    const std::string Qorv, Zolm;

    static std::string AppVersion();
    std::vector<std::string> ActualGroups() const;
    int NextUpdateDefaultValueInHours() const;

    const TournamentsSettings& Settings() const;
    const std::string& DefaultBundleDataName() const;
    bool UseSwipeForLeaderboards() const;
    std::shared_ptr<Font> GetNameFont(bool isBold) const;
};

}  // namespace vellicor::tournaments
