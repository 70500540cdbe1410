#include "liveops/events/ui/banners/ClientEventsBannersController.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/ui/banners/SubControllerBannersAdapter.h"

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

void ClientEventsBannersController::Initialize(GetBannerHolderDelegate bannerHolderProvider) {
    _bannerHolderProvider = std::move(bannerHolderProvider);
}

void ClientEventsBannersController::OnShow(bool unloadAssets) {
    const EventsController* events = EventsController::Instance();
    if (_adapter || !_bannerHolderProvider || !events || !events->IsEnabled() || !events->IsInitialized()) return;
    _adapter = &events->BannersAdapter();
    _adapter->BannerRequestShow.Add(this, &ClientEventsBannersController::ShowBanner);
    _adapter->BannerRequestHide.Add(this, &ClientEventsBannersController::HideBanner);

    std::vector<BannerRequestMeta> visible = _adapter->GetVisibleBanners();
    DestroyAllBut(visible);
    std::ranges::sort(visible, {}, &BannerRequestMeta::StartDate);
    for (const BannerRequestMeta& request : visible) ShowBanner(request);

    _isNeedUnloadResources = true;
    if (unloadAssets) DoUnloadResources();
}

void ClientEventsBannersController::OnHide() {
    if (_adapter) {
        _adapter->BannerRequestShow.RemoveAll(this);
        _adapter->BannerRequestHide.RemoveAll(this);
    }
    _adapter = nullptr;
    ForEachBanner(&EventBannerBase::OnScreenHidden);
}

void ClientEventsBannersController::OnSubscribe() {
    if (_adapter && !std::exchange(_isSubscribed, true)) ForEachBanner(&EventBannerBase::Subscribe);
}

void ClientEventsBannersController::OnUnsubscribe() {
    if (_adapter && std::exchange(_isSubscribed, false)) ForEachBanner(&EventBannerBase::Unsubscribe);
}

void ClientEventsBannersController::DoUnloadResources() {
    _isNeedUnloadResources = false;
    App().GetAssets().ReleaseUnreferenced();
}

void ClientEventsBannersController::OnDestroyed() {
    if (_isNeedUnloadResources) DoUnloadResources();
}

// ---- The banners ----

// An operation may end an event, and so take its banner away.
void ClientEventsBannersController::ForEachBanner(void (EventBannerBase::*operation)()) {
    for (const auto& [key, banner] : std::map(_banners)) {
        if (banner && _banners.contains(key)) (*banner.*operation)();
    }
}

void ClientEventsBannersController::DestroyAllBut(const std::vector<BannerRequestMeta>& visible) {
    for (const auto& [key, banner] : std::map(_banners)) {
        const auto isThis = [&key](const BannerRequestMeta& each) {
            return BannerKey(each.EventType, each.EventId) == key;
        };
        if (std::ranges::any_of(visible, isThis)) continue;
        _banners.erase(key);
        if (banner && banner->Holder) banner->Holder->DoDestroy();
    }
}

void ClientEventsBannersController::ShowBanner(const BannerRequestMeta& request) {
    const BannerKey key(request.EventType, request.EventId);
    Ref<EventBannerBase> banner = _banners.contains(key) ? _banners[key] : nullptr;
    if (!banner) {
        IBannerHolder* holder = request.View ? _bannerHolderProvider(request) : nullptr;
        if (!holder) return;
        _banners[key] = banner = request.View->Instantiate<EventBannerBase>(holder->ContentParent()->GetNode());
        banner->Configure(*holder, request.EventId);
    }
    banner->OnScreenShown();
    banner->Show(WhileAlive(this, [this, banner] {
        if (_isSubscribed && banner) banner->Subscribe();
    }));
    if (banner) OnBannerShown(request, banner->Holder.Get());
}

void ClientEventsBannersController::HideBanner(uint32_t eventType, uint32_t eventId) {
    const auto entry = _banners.extract({eventType, eventId});
    if (!entry || !entry.mapped()) return;
    const Ref<EventBannerBase> banner = entry.mapped();
    banner->Unsubscribe();
    banner->Hide([holder = banner->Holder] {
        if (holder) holder->DoDestroy();
    });
}

}  // namespace vellicor::events
