#pragma once

#include <map>
#include <optional>

#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Tween.h"
#include "engine/ui/LayoutElement.h"
#include "liveops/events/ui/banners/BannerProviders.h"
#include "liveops/events/ui/banners/EventBannerBase.h"

namespace vellicor::events {

// A holder that fades its banner in and out ("events/banner-holder").
class SimpleBannerHolder : public Component, public IBannerHolder {
public:
    static void Describe(auto& fields) {
        fields.template Class<SimpleBannerHolder, Component>();
        fields("group", &SimpleBannerHolder::_canvasGroup);
        fields("layoutElement", &SimpleBannerHolder::_layoutElement);
        fields("contentParent", &SimpleBannerHolder::_contentParent);
    }

    void PreConfigure(float requiredWidth);  // it stays transparent until it is shown
    void SetFocus(bool isFocus);

    Rectangle* ContentParent() const override { return _contentParent.Get(); }
    bool IsFocus() const override { return _isFocus; }
    void DoAnimationShow(bool isFirstShow, Action onDone) override;
    void DoAnimationHide(Action onDone) override { FadeTo(0, std::move(onDone)); }
    void DoDestroy() override { GetNode()->Destroy(); }

    void OnDestroyed() override { SetFocus(false); }

private:
    void FadeTo(float alpha, Action onDone);

    Ref<CanvasGroup> _canvasGroup;
    Ref<LayoutElement> _layoutElement;
    Ref<Rectangle> _contentParent;
    Tween::Pointer _tween;
    bool _isFocus = false;
};

// Shows a module's banners on a screen without a carousel, each in a holder that the screen supplies. While the screen
// is hidden it hears no requests; its next show catches up with them.
class HolderBannersController : public Component {
public:
    using GetBannerHolderDelegate = std::function<IBannerHolder*(const BannerRequestMeta&)>;

    static void Describe(auto& fields) { fields.template Class<HolderBannersController, Component>(); }

    Event<const BannerRequestMeta&, IBannerHolder*> OnBannerShown;

    void Initialize(GetBannerHolderDelegate bannerHolderProvider);

    // Without `unloadAssets`, the assets of banners that are gone are released by DoUnloadResources, or at the end.
    void OnShow(bool unloadAssets);
    void OnHide();
    void OnSubscribe();
    void OnUnsubscribe();
    void DoUnloadResources();

    void OnDestroyed() override;

protected:
    // Subscribes to the module's requests and returns its visible banners, or nullopt if the module is not running.
    virtual std::optional<std::vector<BannerRequestMeta>> StartListening() = 0;
    virtual void StopListening() = 0;

    EventBannerBase* FindBanner(uint32_t eventType, uint32_t eventId) const;
    void ShowBanner(const BannerRequestMeta& request);
    void HideBanner(uint32_t eventType, uint32_t eventId);

private:
    using BannerKey = std::pair<uint32_t, uint32_t>;

    void DestroyAllBut(const std::vector<BannerRequestMeta>& visible);
    void ForEachBanner(void (EventBannerBase::*operation)());

    GetBannerHolderDelegate _bannerHolderProvider;
    std::map<BannerKey, Ref<EventBannerBase>> _banners;
    bool _isShown = false, _isSubscribed = false, _isNeedUnloadResources = false;
};

}  // namespace vellicor::events
