#pragma once

#include "app/ads/interstitials/IInterstitial.h"
#include "app/navigation/ICurrentLevel.h"
#include "platform/ads/IAdsManager.h"

namespace vellicor::app {

// Shows an interstitial, mutes the game meanwhile and tells the caller when it is over. A kind holds one request at a
// time: a new one completes the one before.
class InterstitialBase : public IInterstitial {
public:
    void Init(AdsVellicorManager* adsManager, AdsServices services) override;
    // A kind calls this first, to take the request on.
    void Show(const std::string& screenId, Action onClosed) override;

protected:
    void ShowInter(const std::string& placement);
    virtual void OnShowFailed(const std::string& placement) { Complete(); }
    // The advert was accepted and is over now; it may never have appeared.
    virtual void OnAdvertOver(bool hasAppeared) {}

    void Complete() { Call(std::exchange(_onClosed, {})); }
    void ForgetRequest() { _onClosed = {}; }
    void ShowGameScreenBanner();
    CurrentLevelInfo CurrentLevel() const;

    Ref<AdsVellicorManager> AdsManager;
    AdsServices Services;

private:
    void OnInterstitialStateChanged(platform::AdState state);

    std::string _screenId;
    Action _onClosed;
    bool _hasAppeared = false;
};

// A level's screen has loaded.
class GameStartInter : public InterstitialBase {
public:
    void Show(const std::string& screenId, Action onClosed) override;

protected:
    void OnAdvertOver(bool) override { ShowGameScreenBanner(); }
};

// A level's win animation has ended.
class GameFinishInter : public InterstitialBase {
public:
    void Show(const std::string& screenId, Action onClosed) override;
};

// The player leaves a level unfinished.
class GameExitInter : public InterstitialBase {
public:
    void Show(const std::string& screenId, Action onClosed) override;
};

// The screen of the water-sort event has room for one.
class WaterSortInter : public InterstitialBase {
public:
    void Show(const std::string& screenId, Action onClosed) override;
};

}  // namespace vellicor::app
