/*
 * Starts the whole game from a named scenario and hands tests its services and the advert settings
 * of the desktop device. The constructor returns once the gallery is open. The static helpers look
 * up the running host and the project context at each call, so they need a running game, but not
 * one started by this type.
 */
#pragma once

#include "app/ads/AdsVellicorManager.h"
#include "app/sound/ISoundManager.h"
#include "core/di/ProjectContext.h"
#include "host/DesktopHost.h"
#include "savedata/player/PlayerData.h"
#include "tests/support/SentEvents.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {

// The whole game in the gallery, with short adverts and a hand on the desktop's answers.
struct AdsGame : Tour {
    using Answer = host::HostSettings::AdvertAnswer;

    explicit AdsGame(const std::string& scenario) : Tour(Setup{.Scenario = scenario, .Scale = 0.25f}) {
        Device().CrossPromotion = false;
        Device().Seconds = 1;
        Take({"screen=gallery_screen", "wait=1"});
    }

    template <class T>
    static T& Service() {
        return *ProjectContext::GetInstance<T>();
    }
    static host::HostSettings& Answers() { return host::DesktopHost::Running().GetDevice().Settings(); }
    static host::HostSettings::AdsSettings& Device() { return Answers().Ads; }
    static app::AdsVellicorManager& Ads() { return Service<app::AdsVellicorManager>(); }
    static bool IsMuted() { return Service<app::ISoundManager>().SoundMute(); }
    static int Hints() { return Service<savedata::PlayerData>().GetBoosterCount(savedata::BoosterType::Hint); }

    // Opens the next picture without an interstitial.
    void OpenLevel() {
        // The value from before is put back after the steps, so a test that had switched
        // interstitials off keeps them off.
        const bool hadInterstitials = std::exchange(Device().Interstitials, false);
        Take({"tap=Play", "board", "wait=1"});
        Device().Interstitials = hadInterstitials;
    }

    // Made after the Tour base and before the constructor's body, so it exists when the first
    // steps run.
    SentEvents Sent{*this};
};

}  // namespace vellicor::tests
