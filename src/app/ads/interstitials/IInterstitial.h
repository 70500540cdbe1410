#pragma once

#include <string>

#include "app/ads/AdsServices.h"
#include "engine/Event.h"
#include "engine/Log.h"

namespace vellicor::app {

class AdsVellicorManager;

// One kind of moment at which an interstitial may come.
class IInterstitial : public Object {
public:
    Event<IInterstitial&> InterShown;  // the device has accepted to show one

    virtual void Init(AdsVellicorManager* adsManager, AdsServices services) = 0;
    // `screenId` is what the player sees after the advert; it may be empty.
    virtual void Show(const std::string& screenId, Action onClosed) = 0;
};

// Lets a feature suppress or redirect interstitials. It must see to it that `onComplete` runs.
class IInterstitialShowLogic {
public:
    virtual ~IInterstitialShowLogic() = default;
    virtual void Show(IInterstitial& interstitial, const std::string& screenId, Action onComplete) = 0;
};

class InterstitialShowLogicDefault : public IInterstitialShowLogic {
public:
    void Show(IInterstitial& interstitial, const std::string& screenId, Action onComplete) override {
        interstitial.Show(screenId, std::move(onComplete));
    }
};

// Starts something that reports its end. It is over, too, if it fails to start, and only the first report counts.
inline void RunToItsEnd(const std::function<void(Action)>& start, Action onOver) {
    auto report = std::make_shared<Action>(std::move(onOver));
    const Action end = [report] { Call(std::exchange(*report, {})); };
    bool hasStarted = false;
    Contain([&] {
        start(end);
        hasStarted = true;
    });
    if (!hasStarted) end();
}

class IVoidCondition {
public:
    virtual ~IVoidCondition() = default;
    virtual bool Match() = 0;
};

}  // namespace vellicor::app
