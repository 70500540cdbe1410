/*
 * Turns the player's progress into an ordered list of levels to fetch: a window around the number
 * of completed levels, cut off where the local levels end and where the levels run out. The list
 * needs the regular catalogue. A call that comes too early returns an empty list and leaves one
 * listener on the catalogue's event, which later starts a new request by itself.
 */
#include "levels/assets/ProgressionLevelDownloadProvider.h"

#include <algorithm>

#include "app/common/Constants.h"
#include "levels/catalogue/Orvil.h"
#include "levels/model/MainModel.h"
#include "platform/config/IConfigController.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::levels {

using Keys = app::Constants::ConfigParamNames;

ProgressionLevelDownloadProvider::ProgressionLevelDownloadProvider(platform::IConfigController& config,
                                                                   Ref<savedata::PlayerData> playerData,
                                                                   Ref<MainModel> mainModel,
                                                                   Ref<RegularLevelsData> regularLevelsData,
                                                                   Ref<Orvil> orvil)
    : _forwardCount(config.GetConfigValue<uint8_t>(Keys::NextLevelsToDownload, 5)),
      _backwardCount(config.GetConfigValue<uint8_t>(Keys::CompletedLevelsOnDevice, 3)),
      _playerData(playerData),
      _mainModel(mainModel),
      _regularLevelsData(regularLevelsData),
      _orvil(orvil) {}

bool ProgressionLevelDownloadProvider::IsReadyToRequest() const {
    return _orvil->IsRegularCatalogInitialized();
}

std::vector<DownloadLevelRequest> ProgressionLevelDownloadProvider::GetLevelIdsToBeDownloaded() {
    if (!IsReadyToRequest()) {
        // The exchange returns the old flag, so repeated calls while waiting add the listener a
        // single time.
        if (!std::exchange(_isWaitingForCatalog, true)) {
            _orvil->OnRegularCatalogInitialized().Add(this, &ProgressionLevelDownloadProvider::OnCatalogReady);
        }
        return {};
    }
    const Levels& levels = _mainModel->GetLevels();
    const int next = _playerData->CompletedLevelsCount();
    // With 20 levels completed, 10 local ones and the default counts of 5 and 3, the window runs
    // from 17 up to, but not including, 25. For a new player the difference is negative, and the
    // local count lifts it.
    const int first = std::max(next - _backwardCount, _regularLevelsData->LocalLevelsCount);
    const int end = std::min(next + _forwardCount, levels.TotalLevels());

    std::vector<DownloadLevelRequest> requests;
    auto want = [&](int index) {
        // The gallery keeps a bonus level a surprise, so it needs no preview.
        if (auto level = levels.TryGetLevelModelByGeneralIndex(index)) {
            requests.push_back({{.LevelModel = level, .LoadPreview = !level->BonusLevelData}});
        }
    };
    // The level that is played next comes first, and the finished ones come last.
    for (int index = std::max(next, first); index < end; ++index) want(index);
    // With 4 completed and 10 local levels, `first` is 10 and `end` at most 9, so neither loop
    // asks for anything.
    for (int index = first; index < std::min(next, end); ++index) want(index);
    return requests;
}

void ProgressionLevelDownloadProvider::OnCatalogReady() {
    _isWaitingForCatalog = false;
    // The event is raised for later catalogues too; without the removal each of them would start
    // another request from here.
    _orvil->OnRegularCatalogInitialized().Remove(this, &ProgressionLevelDownloadProvider::OnCatalogReady);
    RequestToDownloadLevelsNow();
}

}  // namespace vellicor::levels
