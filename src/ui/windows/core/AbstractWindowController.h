#pragma once

#include "ui/windows/core/AbstractWindowView.h"
#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::ui {

// Holds what all controllers have in common, whatever their view. Derive from AbstractWindowController<View> instead.
class WindowControllerBase : public Object, public IWindowController {
public:
    JexoUiMultiTouch MultiTouch() const override;
    bool IsStatusBar() const override;
    StatusBarStyle StatusBar() const override;
    bool IsSubscribed() const override { return _isSubscribed; }
    bool IsShown() const override { return _isShown; }
    bool IsOneOff() const override;
    SafeAreaBase* SafeArea() const override;
    JexoScreenOrientation ActualWindowOrientation() const { return _orientation; }  // the screen's, as last seen
    // The orientations that the view supports.
    JexoScreenOrientation Orientation() const;

    void Init(IWindowsManager* manager, IWindowView* view, ILocalizationListener* localization) override;
    Node* GetView() const override;
    void Subscribe() override;
    void Unsubscribe() override;
    void Show(bool playAnimation, Action onComplete) override;
    void Hide(bool beforePopup, bool playAnimation, Action onComplete) override;
    void CompleteHide() override;
    void Unload() override;

protected:
    // ---- For derived controllers, in the order of a window's life ----
    virtual void OnInit() {}
    virtual void ApplyLocalization(const std::string& languageCode);  // mirrors the window for Arabic
    virtual void OnLanguageChanged(const std::string& languageCode) {}
    virtual void OnShow(bool playAnimation, Action onComplete);
    virtual void AfterShow() {}
    virtual void OnSubscribe() = 0;
    virtual void OnOrientationChanged(JexoScreenOrientation orientation) {}
    virtual void OnUnsubscribe() {}
    virtual void OnHide(bool playAnimation, Action onComplete);
    virtual void AfterHide() {}  // also called when only a popup covers the window
    virtual void OnUnload() {}
    virtual void OnFinalize() {}

    // Returns true if the window was only covered and the navigation will return to it. Check this before releasing the
    // value that the window was opened with.
    bool IsStillOpen() const;

    virtual IWindowView* CurrentView() const = 0;
    virtual void SetView(IWindowView* view) = 0;
    virtual void TellViewChange(IWindowView* oldView, IWindowView* newView) = 0;

    Ref<IWindowsManager> _manager;
    Ref<ILocalizationListener> _localization;

private:
    IWindowView& NeedView() const;
    void FollowOrientation(JexoScreenOrientation orientation);
    void ChangeView(IWindowView* newView);

    bool _isSubscribed = false;
    bool _wasMultiTouch = false;
    bool _unloaded = false;
    bool _isShown = false;
    JexoScreenOrientation _orientation = JexoScreenOrientation::Nothing;
};

// The base class of window controllers. A controller is a plain object with a default constructor and a view of class
// T.
template <class T>
class AbstractWindowController : public WindowControllerBase {
public:
    const ClassInfo& ViewType() const override { return ClassOf<T>(); }

protected:
    // Switches the window to a view that supports the screen's new orientation.
    virtual void OnViewChange(T* oldView, T* newView) {}

    Ref<T> _view;

private:
    IWindowView* CurrentView() const final { return _view.Get(); }
    void SetView(IWindowView* view) final { _view = dynamic_cast<T*>(view); }
    void TellViewChange(IWindowView* oldView, IWindowView* newView) final {
        OnViewChange(dynamic_cast<T*>(oldView), dynamic_cast<T*>(newView));
    }
};

}  // namespace vellicor::ui
