#pragma once

#include "engine/Routine.h"
#include "engine/tween/Tween.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/ScrollView.h"
#include "ui/controls/DragListener.h"

namespace vellicor::screens {

// A component of a banner in a ScrollSnapSlider that wants to know whether it is in view.
class IBannerFocusListener {
public:
    virtual ~IBannerFocusListener() = default;
    virtual void FocusChanged(bool isFocus) = 0;
};

// A strip that shows two banners side by side, and snaps to a page after a swipe. A page is the index of its left banner.
// All sliders share it for the whole run, so a rebuilt screen comes back to the page that the player chose.
class ScrollSnapSlider : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ScrollSnapSlider, Component>();
        fields("topBanners", &ScrollSnapSlider::_topBanners);
        fields("banners", &ScrollSnapSlider::_banners);
        fields("scrollRect", &ScrollSnapSlider::_scrollRect);
        fields("dragListener", &ScrollSnapSlider::_dragListener);
    }

    void AddBannerToList(LayoutElement* banner) { _banners.push_back(banner); }
    int GetActiveBannersCount() const;
    // Returns to the player's page: the first call of a run slides there, later ones jump.
    void UpdateSize(float bannerWidth);
    void MoveToSlideIndex(int targetSlideIndex, bool isForce);
    void MoveToNextSlide();
    void MoveToPreviousSlide();
    void CheckBannersFocus();
    void StopAnimation() { SafeKill(_bannerScrollAnimation); }

    void Subscribe();
    void Unsubscribe();

    void OnEnabled() override { StartRoutine(WatchBannersCount()); }

private:
    Rectangle& Content() const { return *_scrollRect->Content(); }
    bool IsSnapping() const { return _bannerScrollAnimation && _bannerScrollAnimation->IsPlaying(); }
    void Step(int by);
    void OnDragStarted();
    void OnDragEnded();
    Routine WatchBannersCount();

    Ref<Rectangle> _topBanners;  // the strip
    std::vector<Ref<LayoutElement>> _banners;
    Ref<ScrollView> _scrollRect;
    Ref<ui::DragListener> _dragListener;

    float _bannerWidth = 0;
    float _dragStartX = 0;
    int _previousBannerActiveCount = 0;
    Tween::Pointer _bannerScrollAnimation;
};

}  // namespace vellicor::screens
