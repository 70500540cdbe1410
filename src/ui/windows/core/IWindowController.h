#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/localization/ILocalizationListener.h"
#include "engine/Node.h"
#include "platform/utils/IJexoUtils.h"
#include "ui/windows/core/JexoScreenOrientation.h"

// The interfaces between windows, their views and their animations.
namespace vellicor::ui {

class IWindowsManager;
class SafeAreaBase;
using platform::StatusBarStyle;

enum class JexoUiMultiTouch : int32_t {
    Ignore = 0,
    Enabled = 1,
    Disabled = 2,  // one finger at a time while the window takes input
};

// Animates the change from one window to another. Both are visible when it begins; `onComplete` is called once.
class IWindowTransition {
public:
    virtual ~IWindowTransition() = default;
    virtual void Transition(Node* oldWindow, Node* newWindow, Action onComplete) = 0;
};

// A component beside the view. It calls `showLogic` when it begins, which makes the view visible, and `onComplete`
// once, when the window may take input.
class IShowAnimation {
public:
    virtual ~IShowAnimation() = default;
    virtual void PlayShow(Action showLogic, Action onComplete) = 0;
};
// A component beside the view. When it has finished, it calls `hideLogic`, which hides the view, and then `onComplete`.
class IHideAnimation {
public:
    virtual ~IHideAnimation() = default;
    virtual void PlayHide(Action hideLogic, Action onComplete) = 0;
};

// A view decides what a window looks like; its controller decides what it does.
class IWindowView {
public:
    virtual ~IWindowView() = default;
    virtual JexoUiMultiTouch MultiTouch() const = 0;
    virtual bool IsStatusBar() const = 0;
    virtual StatusBarStyle StatusBar() const = 0;
    virtual bool IsOneOff() const = 0;
    virtual SafeAreaBase* SafeArea() const = 0;
    virtual JexoScreenOrientation Orientation() const = 0;  // the orientations that the view supports
    virtual void SetOrientation(JexoScreenOrientation orientation) = 0;
    virtual void Init() = 0;
    virtual void Show(bool playAnimation, Action onComplete) = 0;
    virtual void Hide(bool playAnimation, Action onComplete) = 0;
    virtual void CompleteHide() = 0;  // finishes a running hide animation at once
    virtual void Subscribe() = 0;
    virtual void Unsubscribe() = 0;
    virtual void SetFinalizeCallback(Action callback) = 0;  // it is called once the view is destroyed
    virtual void Unload() = 0;
};

// A screen or popup. The navigation shows and hides it, and switches its input on and off.
class IWindowController {
public:
    virtual ~IWindowController() = default;
    virtual JexoUiMultiTouch MultiTouch() const = 0;
    virtual bool IsStatusBar() const = 0;
    virtual StatusBarStyle StatusBar() const = 0;
    virtual bool IsSubscribed() const = 0;  // true while the window takes input
    virtual bool IsShown() const = 0;
    virtual bool IsOneOff() const = 0;  // true if the window is unloaded whenever it closes
    virtual SafeAreaBase* SafeArea() const = 0;

    // These are for callers. The navigation itself does not use them.
    std::shared_ptr<IWindowTransition> DefaultOpenTransaction, DefaultCloseTransaction;

    virtual const ClassInfo& ViewType() const = 0;
    virtual void Init(IWindowsManager* manager, IWindowView* view, ILocalizationListener* localization) = 0;
    virtual Node* GetView() const = 0;  // returns the visible node, or null without a view
    virtual std::string ScreenId() const = 0;
    virtual void Subscribe() = 0;
    virtual void Unsubscribe() = 0;
    virtual void Show(bool playAnimation, Action onComplete) = 0;
    // If the next window is a popup, this one stays visible.
    virtual void Hide(bool beforePopup, bool playAnimation, Action onComplete) = 0;
    virtual void CompleteHide() = 0;  // finishes a running hide animation at once
    virtual void Unload() = 0;
};

// A controller that is a component and its own view.
class IWindowViewController : public IWindowController {};

// A window that is opened with a value: it arrives before the window is shown, and again when the window returns to the
// screen after another value had replaced it.
template <class T>
class IOpen {
public:
    virtual ~IOpen() = default;
    virtual void Open(T value) = 0;
};

}  // namespace vellicor::ui
