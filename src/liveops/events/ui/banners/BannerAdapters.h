#pragma once

#include <optional>

#include "liveops/events/ui/banners/BannerProviders.h"
#include "liveops/events/ui/banners/EventBannerBase.h"
#include "ui/banners/IBannerView.h"

namespace vellicor::events {

class EventBannerUiAdapter;

// These turn a banner for a holder into one for the carousel, and the other way round. They return null for a banner
// without a template. The adapter is added to a copy of the template, which itself stays as it is.
std::optional<ui::banners::BannerCreationData> TryConvertBanner(const BannerRequestMeta& banner);
std::optional<BannerRequestMeta> TryConvertBanner(const ui::banners::BannerCreationData& banner);
// For a module with an adapter of its own.
std::optional<BannerRequestMeta> TryConvertBanner(const ui::banners::BannerCreationData& banner,
                                                  EventBannerUiAdapter* (*addAdapter)(Node& banner));

// Lets the EventBannerBase on its node live in the carousel: it is the carousel's view and the banner's holder.
class EventBannerAdapter : public Component, public ui::banners::IBannerView, public IBannerHolder {
public:
    static void Describe(auto& fields) { fields.template Class<EventBannerAdapter, Component>(); }

    Node* SceneObject() const override { return GetNode(); }
    const std::shared_ptr<ui::banners::BannerData>& GetBannerData() const override { return _bannerData; }
    bool IsFocus() const override { return _isFocus; }
    void SetFocus(bool isFocus) override;
    void SetScreenActive(bool isActive) override {}
    bool IsFirstShow() const override { return !_bannerData->WasShownBefore; }
    void Initialize(std::shared_ptr<ui::banners::BannerData> bannerData, ui::banners::BannerPressAnimation onBannerDown,
                    ui::banners::BannerPressAnimation onBannerUp) override;
    void Show() override { _bannerView->Show({}); }
    void Hide() override { _bannerView->Hide({}); }
    void Subscribe() override { _bannerView->Subscribe(); }
    void Unsubscribe() override { _bannerView->Unsubscribe(); }
    void OnScreenShown() override { _bannerView->OnScreenShown(); }
    void OnScreenHidden() override { _bannerView->OnScreenHidden(); }

    // The carousel animates and destroys its slots itself. A banner may wait for the end of either animation.
    Rectangle* ContentParent() const override { return GetNode()->Parent()->GetRectangle(); }
    void DoAnimationShow(bool isFirstShow, Action onDone) override { Call(onDone); }
    void DoAnimationHide(Action onDone) override { Call(onDone); }
    void DoDestroy() override {}

    void OnDestroyed() override { OnBeforeDestroy(this); }

private:
    Ref<EventBannerBase> _bannerView;
    std::shared_ptr<ui::banners::BannerData> _bannerData;
    bool _isFocus = false;
};

// Lets the carousel's view on its node live in a holder.
class EventBannerUiAdapter : public EventBannerBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventBannerUiAdapter, EventBannerBase>();
        fields("subSystemId", &EventBannerUiAdapter::SubSystemId);
    }

    uint32_t SubSystemId = 0;  // the event's type

    void Configure(IBannerHolder& bannerHolder, uint32_t eventId) override;
    void Show(Action onDone) override;
    void Hide(Action onDone) override;
    void OnScreenShown() override { _bannerView->OnScreenShown(); }
    void OnScreenHidden() override { _bannerView->OnScreenHidden(); }

protected:
    virtual std::shared_ptr<ui::banners::BannerData> CreateBannerData(uint32_t eventId) const;

    void OnFocusChanged(bool isFocus) override;
    void OnSubscribe() override { _bannerView->Subscribe(); }
    void OnUnsubscribe() override { _bannerView->Unsubscribe(); }

private:
    Ref<ui::banners::IBannerView> _bannerView;
};

}  // namespace vellicor::events
