#pragma once

#include "app/ads/IAdsVellicorManager.h"
#include "engagement/rate_us/RateUsController.h"

namespace vellicor::app {

// The game opens the module's windows in the current scene.
using RateUsUiAdapter = engagement::rate_us::RateUsUIAdapterSimple;

// Tells the rate-us module what happens in the game, and asks it for its prompt.
class RateUsWrapper : public IRateUsWrapper {
public:
    explicit RateUsWrapper(Ref<engagement::rate_us::RateUsController> rateUs) : _rateUs(rateUs) {}

    void Initialize() { _rateUs->Initialize(); }
    void OnGameInterShown() { _rateUs->Controller().RegisterEvent(engagement::rate_us::RateEventType::InterShown); }

    void RegisterSuccessEvent() override {
        _rateUs->Controller().RegisterEvent(engagement::rate_us::RateEventType::Success);
    }
    bool NeedShowRateUs() override { return _rateUs->Controller().NeedShowRateUs().Result; }
    void ShowRateDialog() override { _rateUs->ShowRateDialog(engagement::rate_us::RateUsAnalytics::Placement::core); }

private:
    Ref<engagement::rate_us::RateUsController> _rateUs;
};

}  // namespace vellicor::app
