/*
 * Keeps one banner per event, keyed by type and id, and puts each into a holder obtained from the
 * screen's delegate. Initialize has to come first, as OnShow does nothing without the delegate.
 * OnShow starts listening, drops banners that are no longer visible and shows the rest; after
 * that, requests arrive through ShowBanner and HideBanner. Banners survive OnHide, so the next
 * OnShow reuses them.
 */
#include "liveops/events/ui/banners/HolderBannersController.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"

namespace vellicor::events {

// ---- The holder ----

void SimpleBannerHolder::PreConfigure(float requiredWidth) {
    _canvasGroup->SetAlpha(0);
    _layoutElement->SetMinWidth(requiredWidth);
    _layoutElement->SetPreferredWidth(requiredWidth);
}

void SimpleBannerHolder::SetFocus(bool isFocus) {
    _isFocus = isFocus;
    FocusChanged(isFocus);
}

void SimpleBannerHolder::DoAnimationShow(bool isFirstShow, Action onDone) {
    if (isFirstShow) return FadeTo(1, std::move(onDone));
    // A fade that is still running, perhaps towards 0, would otherwise go on changing the alpha
    // set here.
    SafeKill(_tween);
    _canvasGroup->SetAlpha(1);
    Call(onDone);
}

void SimpleBannerHolder::FadeTo(float alpha, Action onDone) {
    constexpr float Duration = 0.5f;
    SafeKill(_tween);
    _tween = Tween::FadeTo(_canvasGroup, alpha, Duration)->SetLink(this)->OnComplete([onDone] { Call(onDone); });
}

// ---- The screen ----

void HolderBannersController::Initialize(GetBannerHolderDelegate bannerHolderProvider) {
    _bannerHolderProvider = std::move(bannerHolderProvider);
}

void HolderBannersController::OnShow(bool unloadAssets) {
    // A second call while shown must stop here, or StartListening would subscribe again.
    if (_isShown || !_bannerHolderProvider) return;
    std::optional<std::vector<BannerRequestMeta>> visible = StartListening();
    if (!visible) return;
    _isShown = true;

    DestroyAllBut(*visible);
    // New holders are requested in this order: start dates 30, 10, 20 are shown as 10, 20, 30. The
    // order of equal dates is not fixed.
    std::ranges::sort(*visible, {}, &BannerRequestMeta::StartDate);
    for (const BannerRequestMeta& request : *visible) ShowBanner(request);

    _isNeedUnloadResources = true;
    if (unloadAssets) DoUnloadResources();
}

void HolderBannersController::OnHide() {
    if (std::exchange(_isShown, false)) StopListening();
    ForEachBanner(&EventBannerBase::OnScreenHidden);
}

void HolderBannersController::OnSubscribe() {
    if (_isShown && !std::exchange(_isSubscribed, true)) ForEachBanner(&EventBannerBase::Subscribe);
}

void HolderBannersController::OnUnsubscribe() {
    if (_isShown && std::exchange(_isSubscribed, false)) ForEachBanner(&EventBannerBase::Unsubscribe);
}

void HolderBannersController::DoUnloadResources() {
    _isNeedUnloadResources = false;
    App().GetAssets().ReleaseUnreferenced();
}

void HolderBannersController::OnDestroyed() {
    if (_isNeedUnloadResources) DoUnloadResources();
}

// ---- The banners ----

// An operation may end an event, and so take its banner away.
void HolderBannersController::ForEachBanner(void (EventBannerBase::*operation)()) {
    // The loop walks a copy, so an operation may erase entries; the lookup in the live map then
    // skips those already removed.
    for (const auto& [key, banner] : std::map(_banners)) {
        if (banner && _banners.contains(key)) (*banner.*operation)();
    }
}

void HolderBannersController::DestroyAllBut(const std::vector<BannerRequestMeta>& visible) {
    for (const auto& [key, banner] : std::map(_banners)) {
        const auto isThis = [&key](const BannerRequestMeta& each) {
            return BannerKey(each.EventType, each.EventId) == key;
        };
        if (std::ranges::any_of(visible, isThis)) continue;
        // These banners go without a hide animation, unlike those in HideBanner.
        _banners.erase(key);
        if (banner && banner->Holder) banner->Holder->DoDestroy();
    }
}

EventBannerBase* HolderBannersController::FindBanner(uint32_t eventType, uint32_t eventId) const {
    const auto found = _banners.find({eventType, eventId});
    return found == _banners.end() ? nullptr : found->second.Get();
}

void HolderBannersController::ShowBanner(const BannerRequestMeta& request) {
    const BannerKey key(request.EventType, request.EventId);
    // A banner that is already there is shown again in its holder, and the request's View is
    // ignored. An entry whose banner is gone counts as absent and is overwritten below.
    Ref<EventBannerBase> banner = FindBanner(request.EventType, request.EventId);
    if (!banner) {
        IBannerHolder* holder = request.View ? _bannerHolderProvider(request) : nullptr;
        if (!holder) return;
        _banners[key] = banner = request.View->Instantiate<EventBannerBase>(holder->ContentParent()->GetNode());
        banner->Configure(*holder, request.EventId);
    }
    banner->OnScreenShown();
    banner->Show(WhileAlive(this, [this, banner] {
        // Subscribing waits for the end of the show animation and checks the state at that time.
        // If OnSubscribe came in between, the banner is already subscribed and Subscribe does
        // nothing.
        if (_isSubscribed && banner) banner->Subscribe();
    }));
    if (banner) OnBannerShown(request, banner->Holder.Get());
}

void HolderBannersController::HideBanner(uint32_t eventType, uint32_t eventId) {
    // The entry leaves the map before the animation starts, so a show request for the same event
    // during the fade gets a new banner and holder instead of the one about to be destroyed.
    const auto entry = _banners.extract({eventType, eventId});
    if (!entry || !entry.mapped()) return;
    const Ref<EventBannerBase> banner = entry.mapped();
    banner->Unsubscribe();
    banner->Hide([holder = banner->Holder] {
        if (holder) holder->DoDestroy();
    });
}

}  // namespace vellicor::events
