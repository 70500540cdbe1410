#pragma once

#include "liveops/events/ui/BindToEvent.h"
#include "ui/banners/UnlockableBanner.h"

namespace vellicor::events {

// The base of an event's banner in the carousel. It shows the texts and colours of the event that its id names, and
// tells a derived banner when to follow that event: from its show on, for as long as its screen is in sight.
class EventUiBannerBase : public ui::banners::UnlockableBanner {
public:
    static void Describe(auto& fields) { fields.template Class<EventUiBannerBase, ui::banners::UnlockableBanner>(); }

    void OnScreenShown() override { Follow(true); }
    void OnScreenHidden() override { Follow(false); }

    void OnDestroyed() override {
        Follow(false);
        UnlockableBanner::OnDestroyed();
    }

protected:
    uint32_t TypeId() const { return GetBannerData()->JexoId.SubsystemId; }
    uint32_t EventId() const { return GetBannerData()->JexoId.ItemId; }

    // These two are called in turn.
    virtual void InternalSubscribe() {}
    virtual void InternalUnsubscribe() {}

    void OnInitialize(const std::shared_ptr<ui::banners::BannerData>& bannerData) override {
        GetRectangle()->Stretch();
        BindToEvent(*GetNode(), TypeId(), EventId());
        SetState();
        OnFocusChanged(IsFocus());
    }

    void OnShow() override {
        UnlockableBanner::OnShow();
        Follow(true);
    }

    void Follow(bool follows) {
        if (std::exchange(_isInternalSubscribed, follows) == follows) return;
        follows ? InternalSubscribe() : InternalUnsubscribe();
    }

private:
    bool _isInternalSubscribed = false;
};

}  // namespace vellicor::events
