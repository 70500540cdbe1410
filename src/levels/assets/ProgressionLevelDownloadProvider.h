#pragma once

#include "levels/assets/ILevelDownloadProvider.h"

namespace vellicor::platform {
class IConfigController;
}
namespace vellicor::savedata {
class PlayerData;
}

namespace vellicor::levels {

class MainModel;
class Orvil;
class RegularLevelsData;

// Wants the gallery's levels around the player's place on the device: a few finished ones, and the next ones.
class ProgressionLevelDownloadProvider : public Object, public ILevelDownloadProvider {
public:
    // Reads the size of that window once; another configuration counts from the next start.
    ProgressionLevelDownloadProvider(platform::IConfigController& config, Ref<savedata::PlayerData> playerData,
                                     Ref<MainModel> mainModel, Ref<RegularLevelsData> regularLevelsData,
                                     Ref<Orvil> orvil);

    bool RequiresToKeepLevels() const override { return false; }
    bool ShouldKeepLevel(int) override { return false; }
    bool IsReadyToRequest() const override;
    // Without the catalogue it wants nothing yet, and asks for a preload once the catalogue is there.
    std::vector<DownloadLevelRequest> GetLevelIdsToBeDownloaded() override;

private:
    void OnCatalogReady();

    const uint8_t _forwardCount, _backwardCount;
    Ref<savedata::PlayerData> _playerData;
    Ref<MainModel> _mainModel;
    Ref<RegularLevelsData> _regularLevelsData;
    Ref<Orvil> _orvil;
    bool _isWaitingForCatalog = false;
};

}  // namespace vellicor::levels
