#pragma once

#include "liveops/tournaments/content/TournamentsBundleData.h"

namespace vellicor::tournaments {

class TournamentsController;

// Holds the root asset of the current bundle, and hands its texts and colours to the services that show them.
class TournamentsBundleDataController : public Object {
public:
    explicit TournamentsBundleDataController(TournamentsController& controller) : _controller(controller) {}

    const std::shared_ptr<TournamentsBundleData>& CurrentBundleData() const { return _loadedBundleData; }  // or null
    const std::string& ResourceId() const { return _resourceId; }
    bool HasGradualSettings() const { return _loadedBundleData && _loadedBundleData->GradualLaunchSettings; }
    bool HasGradualPopup() const {
        return HasGradualSettings() && _loadedBundleData->GradualLaunchSettings->PopupContentTemplate;
    }

    // Unloads the windows of the previous bundle, even the open ones. `data` may be null.
    void SetCurrentBundleData(std::string resourceId, std::shared_ptr<TournamentsBundleData> data);

private:
    TournamentsController& _controller;
    std::string _resourceId;
    std::shared_ptr<TournamentsBundleData> _loadedBundleData;
};

}  // namespace vellicor::tournaments
