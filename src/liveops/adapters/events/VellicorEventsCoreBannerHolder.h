/*
 * Adapts an event's banner to the slider of the main screen. The slider reports focus to it, while
 * the animation and destroy hooks keep a visibility flag that can be read at any time. Each hook
 * sets its own state first and then lets the base class do the work, except for the final destroy
 * notice.
 */
#pragma once

#include <cstdint>

#include "liveops/events/ui/banners/ClientEventsBannersController.h"
#include "screens/main/banners/ScrollSnapSlider.h"

namespace vellicor::adapters {

// Holds an event's banner in a slider of the game's own, which tells it about the focus.
class VellicorEventsCoreBannerHolder : public events::SimpleBannerHolder, public screens::IBannerFocusListener {
public:
    static void Describe(auto& fields) { fields.template Class<VellicorEventsCoreBannerHolder, SimpleBannerHolder>(); }

    Event<VellicorEventsCoreBannerHolder*> Destroyed;

    void PreConfigure(float requiredWidth, uint32_t eventType, uint32_t eventId) {
        _eventType = eventType;
        _eventId = eventId;
        SimpleBannerHolder::PreConfigure(requiredWidth);
    }
    uint32_t EventType() const { return _eventType; }
    uint32_t EventId() const { return _eventId; }
    bool IsVisible() const { return _isVisible; }  // it changes when an animation starts

    // Passes on real changes only, so a slider that repeats the same focus doesn't trigger
    // SetFocus again.
    void FocusChanged(bool isFocus) override {
        if (isFocus != IsFocus()) SetFocus(isFocus);
    }
    void DoAnimationShow(bool isFirstShow, Action onDone) override {
        _isVisible = true;
        SimpleBannerHolder::DoAnimationShow(isFirstShow, std::move(onDone));
    }
    void DoAnimationHide(Action onDone) override {
        _isVisible = false;
        SimpleBannerHolder::DoAnimationHide(std::move(onDone));
    }
    void DoDestroy() override {
        _isVisible = false;
        SimpleBannerHolder::DoDestroy();
    }
    // The base finishes its own cleanup before the listeners hear of it. They get the raw pointer
    // to find and drop their entry for this holder.
    void OnDestroyed() override {
        SimpleBannerHolder::OnDestroyed();
        Destroyed(this);
    }

private:
    uint32_t _eventType = 0, _eventId = 0;
    bool _isVisible = false;
};

}  // namespace vellicor::adapters
