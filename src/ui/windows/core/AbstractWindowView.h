#pragma once

#include "ui/windows/core/PendingHide.h"
#include "ui/windows/layout/SafeAreaBase.h"

namespace vellicor::engine {
class Canvas;
class CanvasGroup;
}  // namespace vellicor::engine

namespace vellicor::ui {

// The base class of window views. A view is a component on the root of a window's template, which starts inactive. If
// the root has a canvas group, that shows and hides the view; otherwise the node is switched on and off. If the root
// has a canvas, that opens and closes the view to touches.
class AbstractWindowView : public Component, public IWindowView {
public:
    static void Describe(auto& fields) {
        fields.template Class<AbstractWindowView, Component>();
        fields("isStatusBar", &AbstractWindowView::_isStatusBar);
        fields("statusBarStyle", &AbstractWindowView::_statusBarStyle);
        fields("isOneOff", &AbstractWindowView::_isOneOff);
        fields("multiTouch", &AbstractWindowView::_multiTouch);
        fields("orientation", &AbstractWindowView::_orientation);
        fields("safeArea", &AbstractWindowView::_safeArea);
    }

    JexoUiMultiTouch MultiTouch() const override { return _multiTouch; }
    bool IsStatusBar() const override { return _isStatusBar; }
    StatusBarStyle StatusBar() const override { return _statusBarStyle; }
    bool IsOneOff() const override { return _isOneOff; }
    SafeAreaBase* SafeArea() const override;
    JexoScreenOrientation Orientation() const override { return _orientation; }
    void SetOrientation(JexoScreenOrientation orientation) override { _orientation = orientation; }

    void Init() override;
    void Show(bool playAnimation, Action onComplete) override;
    void Hide(bool playAnimation, Action onComplete) override;
    void CompleteHide() override { _hide.Complete(); }
    void Subscribe() override;
    void Unsubscribe() override;
    void SetFinalizeCallback(Action callback) override { _finalizeCallback = std::move(callback); }
    void Unload() override;

    virtual void OnOrientationChanged(JexoScreenOrientation orientation);

    void OnDestroyed() override;

protected:
    virtual void OnUnsubscribe() = 0;
    virtual void OnUnload() {}
    virtual void ShowLogic(Action onComplete);
    virtual void HideLogic(Action onComplete);

    Ref<IShowAnimation> ShowAnimation;
    Ref<IHideAnimation> HideAnimation;
    Ref<CanvasGroup> _canvasGroup;

private:
    bool _isStatusBar = false;
    StatusBarStyle _statusBarStyle = StatusBarStyle::Default;
    bool _isOneOff = false;
    JexoUiMultiTouch _multiTouch = JexoUiMultiTouch::Ignore;
    JexoScreenOrientation _orientation = JexoScreenOrientation::Everything;
    Ref<SafeAreaBase> _safeArea;

    Ref<Canvas> _raycaster;
    Action _finalizeCallback;
    PendingHide _hide;
};

}  // namespace vellicor::ui
