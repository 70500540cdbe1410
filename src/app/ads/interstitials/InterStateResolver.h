#pragma once

#include "app/ads/AdsServices.h"
#include "engine/Event.h"
#include "engine/Routine.h"
#include "platform/ads/IAdsManager.h"

namespace vellicor::app {

class AdsVellicorManager;

// Follows whether an interstitial is ready for a placement. It looks once a second while adverts are on.
class InterStateResolver : public Object {
public:
    InterStateResolver(AdsVellicorManager* adsManager, std::string adsPlacement);
    ~InterStateResolver() override { _routine.Stop(); }

    Event<bool> InterReadyStateChanged;

    bool InterReady() const { return _interReady; }
    void Dispose();

protected:
    virtual bool IsAdsEnabled();
    virtual bool IsInterReady();

    Ref<AdsVellicorManager> AdsManager;
    std::string AdsPlacement;

private:
    Routine Poll();
    void OnInterStateChanged(platform::AdState state);
    void Recompute();

    RoutineHandle _routine;
    bool _interReady = false;
};

// The same for the interstitial between stages, with its switch and its delay.
class ProgressInterStateResolver : public InterStateResolver {
public:
    ProgressInterStateResolver(AdsVellicorManager* adsManager, Ref<platform::IConfigController> config,
                               Ref<savedata::PlayerData> playerData, std::string adsPlacement)
        : InterStateResolver(adsManager, std::move(adsPlacement)),
          _config(std::move(config)),
          _playerData(std::move(playerData)) {}

protected:
    bool IsAdsEnabled() override;
    bool IsInterReady() override;

private:
    Ref<platform::IConfigController> _config;
    Ref<savedata::PlayerData> _playerData;
};

}  // namespace vellicor::app
