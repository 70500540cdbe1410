#pragma once

#include <optional>

#include "economy/wallet/IapEconomyDataController.h"

namespace vellicor::app {
class AdsVellicorManager;
}
namespace vellicor::game {
class VellicorGameEvents;
}
namespace vellicor::levels {
class LevelModel;
class MainModel;
}  // namespace vellicor::levels

namespace vellicor::economy {

savedata::FocusModeGame FocusModeGameOf(const levels::LevelModel& level);

// Notes the first level that the player has finished with an interstitial in or after it. From then on the offer to play
// without them means something.
class WasShownInterInFinishedGameTracker : public Object {
public:
    WasShownInterInFinishedGameTracker(app::AdsVellicorManager& adsManager, Ref<levels::MainModel> mainModel,
                                       game::VellicorGameEvents& gameEvents,
                                       Ref<IapEconomyDataController> dataController);

    bool WasInterShownInFinishedGame() const { return _dataController->Read().WasInterShownInFinishedGame; }

private:
    void OnInterShown();
    void OnLevelComplete(levels::LevelModel* level, bool wasUsedHint);
    void SetFlag();

    Ref<levels::MainModel> _mainModel;
    Ref<IapEconomyDataController> _dataController;
    std::optional<savedata::FocusModeGame> _interruptedLevel;
};

}  // namespace vellicor::economy
