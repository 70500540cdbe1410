/*
 * Opens and closes the large view of the picture by fading a backdrop and a close button and by
 * reordering three canvases. Opening switches the layers first and then fades in. Closing fades
 * out first and switches the layers back only when that fade completes.
 */
#include "screens/win/parts/WinScreenZoom.h"

#include "engine/tween/Sequence.h"
#include "ui/SortingOrders.h"

namespace vellicor::screens {

namespace {

constexpr float ZoomFadeSeconds = 0.3f;

// Counted from the band of the picture's sprites.
struct LayerOrders {
    int BottomForeground, Buttons, Widgets;
};
// Both sets keep widgets below the foreground and the foreground below the buttons. While zoomed,
// all three fall below the Board order, with the buttons at Board - 1.
constexpr LayerOrders NormalOrders{298, 299, 1}, ZoomOrders{-2, -1, -3};

}  // namespace

void WinScreenZoom::Open() {
    _isOpen = true;
    SetActive(true);
    Fade(1);
}

void WinScreenZoom::Close() {
    _isOpen = false;
    Fade(0)->OnComplete(this, &WinScreenZoom::CloseAtOnce);
}

void WinScreenZoom::SetActive(bool isActive) {
    // A fade still running would go on changing the alphas that are reset below.
    SafeKill(std::exchange(_fade, nullptr));
    for (const Ref<CanvasGroup>& group : {_background, _closeButton}) {
        group->GetNode()->SetActive(isActive);
        group->SetAlpha(0);
    }
    _painter->SetActiveTopGradient(!isActive);
    const LayerOrders& orders = isActive ? ZoomOrders : NormalOrders;
    _bottomForegroundLayer->SetSortingOrder(ui::SortingOrders::Board + orders.BottomForeground);
    _buttonsLayer->SetSortingOrder(ui::SortingOrders::Board + orders.Buttons);
    _widgetsLayer->SetSortingOrder(ui::SortingOrders::Board + orders.Widgets);
}

Tween::Pointer WinScreenZoom::Fade(float alpha) {
    SafeKill(_fade);
    return _fade = Sequence::Make()
                       ->Append(Tween::FadeTo(_background, alpha, ZoomFadeSeconds)->SetEase(Ease::OutCubic))
                       ->Join(Tween::FadeTo(_closeButton, alpha, ZoomFadeSeconds)->SetEase(Ease::OutCubic))
                       ->SetLink(this);
}

}  // namespace vellicor::screens
