/*
 * Shows, hides and ends a window's view, with or without animation. Show and Hide decide whether
 * an animation plays; ShowLogic and HideLogic make the actual switch, called directly or handed to
 * the animation. Input is a separate matter: the canvas takes touches only between Subscribe and
 * Unsubscribe. Init has to come first, since it finds the components that the rest relies on.
 */
#include "ui/windows/core/AbstractWindowView.h"

#include "engine/drawing/Canvas.h"
#include "engine/drawing/CanvasGroup.h"

namespace vellicor::ui {

SafeAreaBase* AbstractWindowView::SafeArea() const {
    return _safeArea.Get();
}

void AbstractWindowView::Init() {
    _canvasGroup = Get<CanvasGroup>();
    ShowAnimation = Get<IShowAnimation>();
    HideAnimation = Get<IHideAnimation>();
    _raycaster = Get<Canvas>();
    if (_raycaster) _raycaster->SetRaycasts(false);  // until it may take input
}

void AbstractWindowView::Show(bool playAnimation, Action onComplete) {
    // Ends a pending hide first, so that it can't hide the view after it has been shown again.
    CompleteHide();
    if (_safeArea && !_safeArea->IsApplied()) _safeArea->Apply();
    // Even without playAnimation the show animation plays if the earlier hide is still moving.
    if (!ShowAnimation || !(playAnimation || _hide.IsStillMoving())) return ShowLogic(std::move(onComplete));
    // Gets an empty callback because the animation receives onComplete itself; passing it to both
    // would report twice.
    auto showLogic = WhileAlive(this, [this] { ShowLogic({}); });
    ShowAnimation->PlayShow(showLogic, std::move(onComplete));
}

void AbstractWindowView::Hide(bool playAnimation, Action onComplete) {
    if (!playAnimation || !HideAnimation) {
        CompleteHide();
        return HideLogic(std::move(onComplete));
    }
    auto hideLogic = WhileAlive(this, [this] { HideLogic({}); });
    _hide.Play(*this, *HideAnimation, hideLogic, std::move(onComplete));
}

void AbstractWindowView::ShowLogic(Action onComplete) {
    if (_canvasGroup) {
        _canvasGroup->SetAlpha(1);
        _canvasGroup->SetInteractable(true);
        _canvasGroup->SetBlocksInput(true);
    }
    // With a group, too, the node may still be as its template left it.
    GetNode()->SetActive(true);
    GetNode()->SetAsLastSibling();
    Call(onComplete);
}

void AbstractWindowView::HideLogic(Action onComplete) {
    // With a group the node stays active, merely transparent and closed to input.
    if (_canvasGroup) {
        _canvasGroup->SetAlpha(0);
        _canvasGroup->SetInteractable(false);
        _canvasGroup->SetBlocksInput(false);
    } else {
        GetNode()->SetActive(false);
    }
    Call(onComplete);
}

void AbstractWindowView::Subscribe() {
    if (_raycaster) _raycaster->SetRaycasts(true);
}

void AbstractWindowView::Unsubscribe() {
    if (_raycaster) _raycaster->SetRaycasts(false);
    OnUnsubscribe();
}

void AbstractWindowView::OnOrientationChanged(JexoScreenOrientation orientation) {
    if (_safeArea) _safeArea->OnRotate(orientation);
}

void AbstractWindowView::Unload() {
    if (IsDestroyed()) return;
    CompleteHide();
    OnUnload();
    // Destroying the node may release the last other reference to this view, which is still needed
    // for the call below.
    std::shared_ptr<Object> keep = shared_from_this();
    GetNode()->Destroy();
    // A view that was never shown isn't told of its end.
    AbstractWindowView::OnDestroyed();
}

void AbstractWindowView::OnDestroyed() {
    // Emptied before the call, so the callback runs once although both Unload and the engine may
    // come here.
    Call(std::exchange(_finalizeCallback, {}));
}

}  // namespace vellicor::ui
