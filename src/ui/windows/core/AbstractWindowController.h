#pragma once

#include "ui/windows/core/AbstractWindowView.h"
#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::ui {

// What controllers of all views have in common; derive from AbstractWindowController<View>.
class WindowControllerBase : public Object, public IWindowController {
public:
    JexoUiMultiTouch MultiTouch() const override;
    bool IsStatusBar() const override;
    StatusBarStyle StatusBar() const override;
    bool IsSubscribed() const override { return _isSubscribed; }
    bool IsShown() const override { return _isShown; }
    bool IsOneOff() const override;
    SafeAreaBase* SafeArea() const override;
    JexoScreenOrientation ActualWindowOrientation() const { return _orientation; }  // of the screen, last seen
    JexoScreenOrientation Orientation() const;                                      // those that the view is made for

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
    virtual void AfterHide() {}  // also when only a popup covers the window
    virtual void OnUnload() {}
    virtual void OnFinalize() {}

    // The navigation leads back here: the window was covered, not closed. Ask before letting go of an opening value.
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

// Base of the controllers: a plain object without constructor arguments, bound to a view of class T.
template <class T>
class AbstractWindowController : public WindowControllerBase {
public:
    const ClassInfo& ViewType() const override { return ClassOf<T>(); }

protected:
    // The window goes on with a view that is made for the new way of holding the screen.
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
