#pragma once

#include <optional>

#include "engine/tween/Tween.h"
#include "engine/ui/ScrollView.h"
#include "ui/banners/LayoutApiMarkup.h"

namespace vellicor::ui::banners {

// Moves the carousel: it passes drags on to the scroll view, snaps to a banner's edge when they end, and scrolls where
// the animator wants to look. It sits on the viewport, below the scroll view's node, so that drags reach it first.
//
// The snap index is the banner at the right margin. A focus position is a place in the content that is brought to the
// middle of the viewport, as far as the content reaches. An empty curve stands for the controller's own.
class BannersScrollController : public Component, public IDragHandler {
public:
    static void Describe(auto& fields) {
        fields.template Class<BannersScrollController, Component>();
        fields("scrollRect", &BannersScrollController::_scrollRect);
        fields("scrollDuration", &BannersScrollController::ScrollDuration);
        fields("snapRecalculationDragThreshold", &BannersScrollController::SnapRecalculationDragThreshold);
        fields("swipeDragThreshold", &BannersScrollController::SwipeDragThreshold);
    }

    float ScrollDuration = 0.6f;
    // Both are shares of the banner width.
    float SnapRecalculationDragThreshold = 0.5f;  // the finger travels so far between updates of the snap index
    float SwipeDragThreshold = 0;                 // a longer drag steps on by one banner at least
    Event<int> OnSnapIndexChanged;

    void Initialize(std::shared_ptr<LayoutApiMarkup> markup, std::shared_ptr<BannersRegistry> bannersRegistry);
    void Dispose();

    ScrollView* ScrollRect() const { return _scrollRect.Get(); }
    Rectangle* Viewport() const { return _scrollRect->Viewport(); }
    Rectangle* Content() const { return _scrollRect->Content(); }
    LayoutApiMarkup* Markup() const { return _markup.get(); }
    bool IsScrollEnabled() const { return _isScrollEnabled; }
    void SetScrollEnabled(bool isEnabled);
    int SnapIndex() const { return _snapIndex; }
    void SetSnapIndex(int index);

    // These do nothing while scrolling is off or a finger drags.
    void FocusOnPosition(float position, bool instant, const Curve& curveOverride = {});
    void FocusOnBanner(int index, bool instant, const Curve& curveOverride = {});
    void SnapToBanner(int index, bool instant, const Curve& curveOverride = {});  // to the nearer margin
    void SnapLeftTo(int index, bool instant, const Curve& curveOverride = {});
    void SnapRightTo(int index, bool instant, const Curve& curveOverride = {});
    void DoSnap(bool instant, const Curve& curveOverride = {});  // to where it nearly is

    void UpdateSnapIndex();
    void UpdateWidth();
    void ResetScrollPosition();
    void ShiftScrollDragSafe(Vec2 delta);
    void OnOrientationChanged();

    void OnPotentialDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnDisabled() override { _finger.reset(); }
    void OnDestroyed() override { Dispose(); }

private:
    bool IsControllerValid() const { return _markup && _scrollRect; }
    int BannersCount() const { return _registry ? _registry->ActiveBannersCount() : 0; }
    bool NeedActiveScroll() const;
    int FindBestRightSnapIndex() const;
    float CalculateFocusedScrollPosition(float focus) const;
    void SnapToMargin(int index, int side, bool instant, const Curve& curveOverride);
    void KillScroll();
    float FingerX(const PointerEvent& event) const;
    void OnPointerReleased(const PointerEvent& event);

    Ref<ScrollView> _scrollRect;
    std::shared_ptr<LayoutApiMarkup> _markup;
    std::shared_ptr<BannersRegistry> _registry;
    bool _isScrollEnabled = false;
    int _snapIndex = 0;

    Tween::Pointer _scroll;
    float _targetFocusDestination = 0;  // of the running scroll

    std::optional<int> _finger;  // the one that drags the carousel
    Ref<Node> _dragReceiver;     // takes a drag that isn't the carousel's
    int _snapIndexOnBeginDrag = 0;
    float _dragStartX = 0, _recalculationX = 0;
};

}  // namespace vellicor::ui::banners
