#pragma once

#include "app/ads/AdsVellicorManager.h"
#include "app/ads/ICrossPromo.h"

namespace vellicor::app {

// Shows the maker's other games over the gallery, to a player who has adverts and has completed a level.
class CrossPromoController : public ICrossPromo {
public:
    static constexpr float DelaySeconds = 1;

    void Initialize(Ref<AdsVellicorManager> adsManager, AdsServices services);

    bool IsShown() const { return _isShown; }
    void ShowCrossPromoOnStartGame();  // only its first call counts
    void ShowCrossPromoOnForeground() override { ShowCrossPromo(); }
    void ShowCrossPromo();

private:
    bool MayShow() const;
    void OnStateChanged(platform::CrossPromoState state);

    Ref<AdsVellicorManager> _adsManager;
    AdsServices _services;
    bool _isFirstStart = true;
    bool _isShown = false;
};

}  // namespace vellicor::app
