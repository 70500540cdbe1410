/*
 * Decides whether an advert stands between the player and what comes next. At a level's end the
 * callback is either called directly or handed on with the advert request, never both; between
 * stages it goes with the request.
 */
#include "game/board/LevelInterstitials.h"

#include "app/ads/IAdsVellicorManager.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "engine/Log.h"
#include "levels/model/MainModel.h"

namespace vellicor::game {

using app::OptionalService;
using Windows = app::Constants::Windows;

void LevelInterstitials::TryToShowGameFinishInter(Action continueCallback) {
    auto& ads = OptionalService<app::IAdsVellicorManager>();
    ads.HideBanner();
    const levels::LevelModelData& level = *_mainModel->CurrentLevelModel->Data;
    bool needRateUs = false;
    if (level.IsFirstComplete) {
        Contain([&] {
            auto& rateUs = OptionalService<app::IRateUsWrapper>();
            rateUs.RegisterSuccessEvent();
            // Asked after the success is registered, so the answer can take this win into account.
            // It stays false on later completions.
            needRateUs = rateUs.NeedShowRateUs();
        });
    }
    // A wanted rating takes the advert's place, and so does the Win mode.
    if (level.Mode == levels::LevelMode::Win || needRateUs) {
        Call(continueCallback);
    } else {
        ads.ShowInterstitial(app::InterstitialKind::GameFinish, Windows::WinScreen, std::move(continueCallback));
    }
}

void LevelInterstitials::TryToShowGsInter(Action onClose) {
    OptionalService<app::IAdsVellicorManager>().ShowInterstitial(app::InterstitialKind::Progress, Windows::GameScreen,
                                                                 std::move(onClose));
}

}  // namespace vellicor::game
