/*
 * Registers the advert methods that the game calls and plays the adverts as local cards.
 * ShowInterstitial and ShowRewarded check the settings, and Show then starts the routine Play,
 * which reports each state to the game while the card is up. Both kinds share the handle _advert,
 * so an interstitial and a rewarded video cannot run together. Banners need no routine, and the
 * cross promotion has a handle of its own.
 */
#include "host/modules/AdsModule.h"

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "host/Notice.h"

namespace vellicor::host {

AdsModule::AdsModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("AdsInit", [this](const std::string&) {
        ToGame().Send("EASdkInitialized");
        SendStatus();
    });
    for (const char* name : {"EnableBanner", "EnableInterstitial", "DisableInterstitial", "EnableRewarded",
                             "DisableRewarded", "TrackUserAction"}) {
        // Empty on purpose of the simulation: the settings decide what is shown, so enabling or
        // disabling a kind changes nothing.
        Method(name, [] {});
    }
    Method("DisableBanner", [this] { HideBanner(); });
    // Only the exact text "TOP" counts as the top; any other position is passed on as not at the
    // top.
    Method("ShowBanner", [this](const std::string&, const std::string& position, int32_t inset) {
        ShowBanner(position == "TOP", inset);
    });
    Method("HideBanner", [this] { HideBanner(); });
    Method("GetBannerHeight", [this] { return _bannerHeight; });
    // The form with a number also stores the height. With banners on, 120 returns 120, and so does
    // a later call without a number. ShowBanner places the card with the stored height, which is 0
    // until then.
    Method("GetBannerHeight", [this](int32_t most) { return _bannerHeight = Settings().Banners ? most : 0; });
    // Looks at the setting and the running advert, not at the chosen answer. With Refused the game
    // hears that an advert is ready, and Show then returns false.
    Method("IsInterstitialReady",
           [this](const std::string&) { return Settings().Interstitials && !_advert.IsRunning(); });
    Method("ShowInterstitial",
           [this](const std::string& placement) { return Settings().Interstitials && Show(false, placement); });
    Method("IsRewardedCached",
           [this](const std::string&) { return Settings().RewardedVideos && !_advert.IsRunning(); });
    Method("ShowRewarded",
           [this](const std::string& placement) { return Settings().RewardedVideos && Show(true, placement); });
    Method("SetLevelAttempt", [](int32_t) {});
    Method("ShowMaxMediationDebugger", [] { Notice::Show("Ads", "There is no mediation to look into on a desktop."); });
    Method("SetRemoveAdsPurchased", [](bool) {});
    Method("SetAppScreen", [this](const std::string& screenId) { _device->Analytics().Write("screen " + screenId); });
    Method("GetLastAnrTimeInterval", [] { return int64_t{-1}; });
    Method("GetLastCrashTimeInterval", [] { return int64_t{-1}; });
}

void AdsModule::SendStatus() {
    JsonValue status;
    status["banner_enabled"] = Settings().Banners;
    status["interstitial_enabled"] = Settings().Interstitials;
    status["rewarded_enabled"] = Settings().RewardedVideos;
    ToGame().SendJson("EAAdsStatusChanged", status);
}

void AdsModule::ShowBanner(bool isAtTop, int inset) {
    auto source = App().GetAssets().Find<Template>("host/banner");
    if (!Settings().Banners || !source) return;
    // The card is made on first use and kept. HideBanner only deactivates it, so a later call
    // wakes the same card and places it anew.
    if (!_banner) _banner = source->Instantiate<BannerCard>(App().GetScenes().PersistentRoot());
    _banner->GetNode()->SetActive(true);
    _banner->Place(isAtTop, inset, _bannerHeight);
}

void AdsModule::HideBanner() {
    if (_banner) _banner->GetNode()->SetActive(false);
}

bool AdsModule::Show(bool isRewarded, const std::string& placement) {
    // False means that no routine has started and no state will follow. Otherwise the answer is
    // handed to Play by value, so the running advert keeps it if the settings change.
    if (_advert.IsRunning() || Settings().Answer == HostSettings::AdvertAnswer::Refused) return false;
    _device->Analytics().Write("advert " + placement);
    _advert = App().GetRoutines().Start(Play(isRewarded, Settings().Answer));
    return true;
}

Routine AdsModule::Play(bool isRewarded, HostSettings::AdvertAnswer answer) {
    using enum HostSettings::AdvertAnswer;
    auto tell = [this, isRewarded](const char* state) {
        ToGame().SendState(isRewarded ? "EARewardedStateChanged" : "EAInterstitialStateChanged", state);
    };
    if (answer == Failed) tell("noads");
    // With Never, Show has already returned true, yet the game hears nothing more. Failed sends
    // "noads" and opens no card.
    if (answer == Failed || answer == Never) co_return;
    if (answer == Late) co_await WaitReal(HostSettings::LateSeconds);

    tell("shown");
    const Ref<Card> card = Card::Open(isRewarded ? "host/rewarded-video" : "host/interstitial");
    const double start = App().GetClock().RealTime(), length = Settings().Seconds;
    // Both answers stop the advert halfway: of a length of 30 seconds, 15 are played. The progress
    // still counts against the full length, so the card stops near 0.5.
    const double end = answer == ClosedEarly || answer == Broken ? length / 2 : length;
    double played = 0;
    // Without a card the loop still lasts its full time, and the game gets its states as usual.
    while (played < end && !(card && card->Chosen() == Card::Choice::Dismissed)) {
        if (card) card->SetProgress(static_cast<float>(played / length));
        co_await NextFrame();
        played = App().GetClock().RealTime() - start;
    }
    Card::Close(card);

    // A broken advert sends "shown", "noads", "closed". The reward needs the full length, so a
    // video of 30 seconds dismissed after 20 sends just "closed" at the end. Repeated doubles both
    // "completed" and "closed", which shows whether the game pays twice.
    if (answer == Broken) {
        tell("noads");
    } else if (isRewarded && answer != ClosedEarly && played >= length) {
        tell("completed");
        if (answer == Repeated) tell("completed");
    }
    tell("closed");
    if (answer == Repeated) tell("closed");
}

CrossPromoModule::CrossPromoModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("CrossPromoInit", [] {});
    Method("CrossPromoShow", [this] {
        if (!_device->Settings().Ads.CrossPromotion || _promotion.IsRunning()) return false;
        _promotion = App().GetRoutines().Start(Play());
        return true;
    });
}

Routine CrossPromoModule::Play() {
    ToGame().SendState("ECrossPromoCallbackChanged", "shown");
    const Ref<Card> card = Card::Open("host/cross-promotion");
    // A missing card ends the wait at once, so "closed" still follows "shown". With a card, any
    // choice ends it.
    co_await Until([card] { return !card || card->Chosen() != Card::Choice::None; });
    Card::Close(card);
    ToGame().SendState("ECrossPromoCallbackChanged", "closed");
}

}  // namespace vellicor::host
