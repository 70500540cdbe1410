/*
 * Moves the level between its small place in the column and the large one, and fades the backdrop
 * and close button of the enlarged view. _isZoomOpen links the two: Dock reads it to choose the
 * target and OnDocked to decide whether the arrival counts, so it has to be set before Dock is
 * called. The zoom also changes the sorting orders of the layers around the picture.
 */
#include "screens/win/parts/WinScreenPicture.h"

#include "engine/tween/Sequence.h"
#include "game/board/GameField.h"
#include "game/board/LevelPlay.h"
#include "ui/SortingOrders.h"

namespace vellicor::screens {

namespace {

constexpr float ZoomFadeSeconds = 0.3f, ShadowFadeSeconds = 0.25f;

// Counted from the band of the picture's sprites.
struct LayerOrders {
    int BottomForeground, Buttons, Widgets;
};
// Positive values lie over the picture's band and negative ones under it. Both sets keep the same
// order among themselves: widgets lowest, then the bottom foreground, then the buttons.
constexpr LayerOrders NormalOrders{298, 299, 1}, ZoomOrders{-2, -1, -3};

}  // namespace

game::LevelPlay& WinScreenPicture::Level() const {
    return *_gameField->Level();
}

// ---- In its place ----

void WinScreenPicture::MoveFromBoard(bool scaleFromZero) {
    Level().PlayBorderMoveOut();
    Dock(scaleFromZero);
}

void WinScreenPicture::ShowAgain() {
    Level().SkipOneFrame();
    SetShadowPreviewActive(true);
}

void WinScreenPicture::FitToPlace() {
    if (_gameField) Level().ForceUpdateOfAttachedLevel();
}

// A new docking replaces the one under way, so each of them has to report its end.
void WinScreenPicture::Dock(bool scaleFromZero) {
    Level().AttachLevelToRectTransform(_isZoomOpen ? LevelBigPreviewPlace() : LevelPreviewPlace(), scaleFromZero,
                                       WhileAlive(this, &WinScreenPicture::OnDocked));
}

void WinScreenPicture::OnDocked() {
    // Arriving in the large place neither shows the column's shadow nor raises Docked.
    if (_isZoomOpen) return;
    SafeKill(_shadowFade);
    _shadowFade = Tween::FadeTo(_shadow, 1, ShadowFadeSeconds)->SetLink(this);
    Docked();
}

void WinScreenPicture::SetShadowPreviewActive(bool isActive) {
    // The running fade is stopped first, or it would go on changing the alpha set here.
    SafeKill(std::exchange(_shadowFade, nullptr));
    _shadow->SetAlpha(isActive ? 1 : 0);
}

// ---- Enlarged ----

void WinScreenPicture::ZoomInLevelPreview() {
    _isZoomOpen = true;
    // This also resets both alphas to 0, so it must come before the fade to 1.
    SetZoomActive(true);
    FadeZoom(1);
    Dock(false);
}

void WinScreenPicture::ZoomOutLevelPreview() {
    _isZoomOpen = false;
    // The layers and the top gradient return to normal only when the backdrop has faded out, while
    // the level already travels back.
    FadeZoom(0)->OnComplete(this, &WinScreenPicture::CloseZoomAtOnce);
    Dock(false);
}

void WinScreenPicture::SetZoomActive(bool isActive) {
    SafeKill(std::exchange(_zoomFade, nullptr));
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

Tween::Pointer WinScreenPicture::FadeZoom(float alpha) {
    SafeKill(_zoomFade);
    // Join runs the second fade alongside the first, so both end after 0.3 seconds and not one
    // after the other.
    return _zoomFade = Sequence::Make()
                           ->Append(Tween::FadeTo(_background, alpha, ZoomFadeSeconds)->SetEase(Ease::OutCubic))
                           ->Join(Tween::FadeTo(_closeButton, alpha, ZoomFadeSeconds)->SetEase(Ease::OutCubic))
                           ->SetLink(this);
}

}  // namespace vellicor::screens
