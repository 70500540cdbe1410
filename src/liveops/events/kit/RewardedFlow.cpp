/*
 * Runs the offer of a video for an event's currency. GetReward picks the popup's key, text and
 * sorting, and hands the manager a callback that either pays for the video or leads on to a level.
 * Both callbacks come from OnWatchedThenDone, which splits the manager's states into a first
 * action and a closing one. They hold the event by a shared_ptr, so it outlives the wait.
 */
#include "liveops/events/kit/RewardedFlow.h"

#include "engagement/rewarded/RewardedManager.h"
#include "liveops/events/kit/KitController.h"
#include "liveops/events/ui/SubControllerUi.h"

namespace vellicor::events {

namespace {

using engagement::RewardCallback;
using engagement::RewardedState;

// The second action follows only the first, and only when the video and its popup have gone.
RewardCallback OnWatchedThenDone(Action onWatched, Action onDone) {
    // The flag is on the heap so that copies of the callback share it. The exchange lets onWatched
    // run once even if CompletedAd comes again, so an amount isn't paid twice. FinallyDone without
    // an earlier CompletedAd does nothing.
    return [=, wasWatched = std::make_shared<bool>()](RewardedState state, int, const auto*, const auto*) {
        if (state == RewardedState::CompletedAd && !std::exchange(*wasWatched, true)) onWatched();
        if (state == RewardedState::FinallyDone && *wasWatched) onDone();
    };
}

RewardCallback PayForVideo(std::shared_ptr<KitEvent> event, uint32_t amount, RewardedRequest request) {
    return OnWatchedThenDone(
        [=] {
            if (request.AdsComplete) request.AdsComplete(amount);
            event->Wallet().Add(amount, {"rewarded"});
        },
        [=] {
            if (request.OnGotReward) request.OnGotReward(amount);
        });
}

RewardCallback OfferLevel(std::shared_ptr<KitEvent> event) {
    return OnWatchedThenDone(
        [event] {
            event->Sounds().Click();
            event->Report().ScreenAction("ge_rewarded_no_ads", ScreenActionType::play);
        },
        [event] {
            // For a finished event this leads to the start screen, whatever the type's rule says.
            if (event->IsFinished() || event->Info().Rewarded.NoAdsStartsLevel) event->RequestStartLevel();
        });
}

SortingOverride SortingOfOffer(KitEvent& event) {
    if (event.Info().Rewarded.HasEventLook) return event.Controller().Screens().SortingOfPopups(event);
    return event.Controller().Core().Ui->GetOverrideSettings().Plus(1);
}

}  // namespace

void RewardedFlow::GetReward(KitEvent& event, RewardedRequest request) const {
    // Neither callback of the request is called in this case.
    if (!IsEnabled()) return;
    const RewardedRules& rules = event.Info().Rewarded;
    const bool hasAds = request.IsAdsEnabled && !_isNoAds;
    const std::string& popupKey = hasAds ? rules.Key : rules.NoAdsKey;
    // A popup that isn't wanted, or has no key of its own, falls back to NoPopupKey.
    const std::string& key = request.NeedPopup && !popupKey.empty() ? popupKey : rules.NoPopupKey;
    if (key == rules.NoAdsKey) _manager->SetFreeStatus(key, true);  // its button must not start a video
    // Read once, so that the text and the later credit agree even if the event's amount changes
    // meanwhile.
    const uint32_t amount = event.RewardedAmount();
    std::string text = rules.HasEventLook ? event.Texts().Amount(amount, true) : "+" + std::to_string(amount);
    const SortingOverride sorting = SortingOfOffer(event);
    RewardCallback callback =
        hasAds ? PayForVideo(Shared(&event), amount, std::move(request)) : OfferLevel(Shared(&event));
    // The manager takes an int, so a larger amount is capped here. The callback still pays the
    // full one.
    _manager->GetReward(key, static_cast<int>(std::min<uint32_t>(amount, INT32_MAX)), std::move(text),
                        std::move(callback), sorting.IsOverride, sorting.Index, nullptr);
}

}  // namespace vellicor::events
