#pragma once

#include "engine/Event.h"
#include "engine/Rectangle.h"

// Banners for a screen that lays them out in holders of its own. The carousel's are in EventUiBannerBase.h; the two
// kinds are converted into each other, so a type needs only one of them.
namespace vellicor::events {

// A slot for one banner. It is not the carousel's ui::banners::IBannerHolder.
class IBannerHolder {
public:
    virtual ~IBannerHolder() = default;

    Event<bool> FocusChanged;

    virtual Rectangle* ContentParent() const = 0;
    virtual bool IsFocus() const = 0;
    virtual void DoAnimationShow(bool isFirstShow, Action onDone) = 0;
    virtual void DoAnimationHide(Action onDone) = 0;
    virtual void DoDestroy() = 0;
};

class EventBannerBase : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventBannerBase, Component>();
        fields("bannerType", &EventBannerBase::BannerType);
    }

    std::string BannerType;
    Ref<IBannerHolder> Holder;
    uint32_t EventId = 0;

    virtual void Configure(IBannerHolder& bannerHolder, uint32_t eventId) {
        Holder = &bannerHolder;
        EventId = eventId;
        bannerHolder.FocusChanged.Add(this, &EventBannerBase::OnFocusChanged);
        OnFocusChanged(bannerHolder.IsFocus());
    }

    virtual void Show(Action onDone) { Holder->DoAnimationShow(true, std::move(onDone)); }
    virtual void Hide(Action onDone) { Holder->DoAnimationHide(std::move(onDone)); }
    virtual void OnScreenShown() {}
    virtual void OnScreenHidden() {}

    bool IsSubscribed() const { return _isSubscribed; }
    void Subscribe() {
        if (!std::exchange(_isSubscribed, true)) OnSubscribe();
    }
    void Unsubscribe() {
        if (std::exchange(_isSubscribed, false)) OnUnsubscribe();
    }

protected:
    virtual void OnFocusChanged(bool isFocus) {}
    virtual void OnSubscribe() = 0;
    virtual void OnUnsubscribe() = 0;

private:
    bool _isSubscribed = false;
};

}  // namespace vellicor::events
