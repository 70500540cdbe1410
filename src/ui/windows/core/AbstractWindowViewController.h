/*
 * Declares a window that is its own view. The public methods are driven from outside, keep the
 * flags and call the protected hooks at fixed points, so derived windows normally override only
 * the hooks. ShowLogic and HideLogic receive a callback that carries the rest of the sequence, so
 * an override has to call it. The fields in Describe are the settings that a template can give the
 * window.
 */
#pragma once

#include "ui/windows/core/IWindowsManager.h"
#include "ui/windows/core/PendingHide.h"
#include "ui/windows/layout/SafeAreaBase.h"

namespace vellicor::engine {
class Canvas;
}  // namespace vellicor::engine

namespace vellicor::ui {

// The base class of windows whose controller and view are one component, on the root of their template.
class AbstractWindowViewController : public Component, public IWindowViewController {
public:
    static void Describe(auto& fields) {
        fields.template Class<AbstractWindowViewController, Component>();
        fields("isStatusBar", &AbstractWindowViewController::_isStatusBar);
        fields("statusBarStyle", &AbstractWindowViewController::_statusBarStyle);
        fields("isOneOff", &AbstractWindowViewController::_isOneOff);
        fields("safeArea", &AbstractWindowViewController::_safeArea);
        fields("multiTouch", &AbstractWindowViewController::_multiTouch);
    }

    JexoUiMultiTouch MultiTouch() const override { return _multiTouch; }
    bool IsStatusBar() const override { return _isStatusBar; }
    StatusBarStyle StatusBar() const override { return _statusBarStyle; }
    bool IsSubscribed() const override { return _isSubscribed; }
    bool IsShown() const override { return _isShown; }
    bool IsOneOff() const override { return _isOneOff; }
    SafeAreaBase* SafeArea() const override;
    // Names the class of the object itself, since there is no separate view class.
    const ClassInfo& ViewType() const override { return *Type().Class; }
    // Nothing until Init has asked the manager.
    JexoScreenOrientation ActualWindowOrientation() const { return _orientation; }

    void Init(IWindowsManager* manager, IWindowView* view, ILocalizationListener* localization) override;
    Node* GetView() const override { return GetNode(); }
    void Subscribe() override;
    void Unsubscribe() override;
    void Show(bool playAnimation, Action onComplete) override;
    void Hide(bool beforePopup, bool playAnimation, Action onComplete) override;
    void CompleteHide() override { _hide.Complete(); }
    void Unload() override;

    void OnDestroyed() override;

protected:
    // ---- For derived windows, in the order of their life ----
    virtual void InitShowHideAnimations();
    // Runs last in Init, when the manager, the animations and the canvas have been looked up.
    virtual void OnInit() {}
    // An override must call onComplete or the base version; otherwise the language isn't applied
    // and AfterShow doesn't run.
    virtual void ShowLogic(Action onComplete);
    virtual void ApplyLocalization(const std::string& languageCode);  // called once it is visible, and at each change
    virtual void AfterShow() {}
    // Runs after the canvas has been opened to touches and the multi-touch setting taken.
    virtual void OnSubscribe() {}
    // An override should call the base version, which stores the orientation and turns the safe
    // area.
    virtual void OnOrientationChanged(JexoScreenOrientation orientation);
    virtual void OnUnsubscribe() {}
    // As with ShowLogic, AfterHide depends on the callback being called.
    virtual void HideLogic(Action onComplete);
    virtual void AfterHide() {}  // also called when only a popup covers the window
    virtual void OnUnload() {}

    bool IsStillOpen() const { return _manager && _manager->IsOpened(this); }  // covered, not closed

    Ref<IShowAnimation> ShowAnimation;
    Ref<IHideAnimation> HideAnimation;
    Ref<IWindowsManager> _manager;
    Ref<ILocalizationListener> _localization;

private:
    void Shown();
    void StopListening();

    bool _isStatusBar = false;
    StatusBarStyle _statusBarStyle = StatusBarStyle::Default;
    bool _isOneOff = false;
    Ref<SafeAreaBase> _safeArea;
    JexoUiMultiTouch _multiTouch = JexoUiMultiTouch::Ignore;

    Ref<Canvas> _raycaster;
    // Holds what TakeMultiTouch returned; it has meaning only while the window is subscribed.
    bool _wasMultiTouch = false;
    bool _unloaded = false;
    JexoScreenOrientation _orientation = JexoScreenOrientation::Nothing;
    // Kept apart from the shown flag because a window without a localization service is shown
    // without this listener.
    bool _isLocalizationSubscribed = false;
    bool _isSubscribed = false;
    // Stays true while a popup covers the window.
    bool _isShown = false;
    PendingHide _hide;
};

}  // namespace vellicor::ui
