#pragma once

#include "engine/drawing/Image.h"
#include "liveops/events/kit/ui/EventCountdown.h"
#include "liveops/events/ui/banners/EventUiBannerBase.h"
#include "liveops/events/ui/components/CommonEventsLocalizedTmpText.h"

namespace vellicor::events {

class KitEvent;

// The banner of an event of any type ("events/banner"): its art, the time that is left, the player's currency, and the
// lock. A tap opens the event's screen, or the popup that explains the lock. Most types use it as it is, with a template
// of their own; any part but the looks may be left out of that.
//
// Hiding it tells the event that the player has seen it go, which retires a finished event.
class EventBanner : public EventUiBannerBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventBanner, EventUiBannerBase>();
        fields("picture", &EventBanner::_picture);
        fields("background", &EventBanner::_background);
        fields("currencyIcon", &EventBanner::_currencyIcon);
        fields("countdown", &EventBanner::_countdown);
        fields("currency", &EventBanner::_currency);
        fields("topRow", &EventBanner::_topRow);
        fields("minSpace", &EventBanner::_minSpace);
        fields("whileRunning", &EventBanner::_whileRunning);
        fields("whenFinished", &EventBanner::_whenFinished);
    }

    bool IsFirstShow() const override;
    void ShowWithoutLock() { _hasLock = false; }  // for hosts whose banners can't be locked

    void OnResized() override { FitTopRow(); }

protected:
    // ---- Hooks. They are only called while there is an event. ----

    virtual bool IsLocked() const;
    virtual void OnTap();
    virtual void FillActive();  // whenever the event's state or balance changes

    std::shared_ptr<KitEvent> _event;  // null if it had gone before the banner was built
    Ref<ui::TextPill> _currency;

private:
    class GradualProgress;

    ui::banners::BannerState WantedState() const override;
    std::shared_ptr<ui::banners::IGradualProgress> GetGradualProgress() const override;
    void OnLookShown() override;
    void ShowPromoPopup() override;

    void OnInitialize(const std::shared_ptr<ui::banners::BannerData>& bannerData) override;
    void OnShow() override;
    void OnHide() override;
    void OnSubscribe() override;
    void OnFocusChanged(bool isFocused) override;
    void OnClick() override;
    void InternalSubscribe() override;
    void InternalUnsubscribe() override;

    void ShowArtOfEvent();
    void ShowLockedTitle();
    void UpdateView();
    void FitTopRow();
    bool TakesTaps() const;

    Ref<Image> _picture, _background, _currencyIcon;
    Ref<EventCountdown> _countdown;
    Ref<Rectangle> _topRow;  // the countdown and the currency shrink until they fit into its width
    float _minSpace = 4;
    bool _hasLock = true;
    std::vector<Ref<Node>> _whileRunning, _whenFinished;
};

}  // namespace vellicor::events
