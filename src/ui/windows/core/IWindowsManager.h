#pragma once

#include "ui/windows/core/ControllerType.h"

namespace vellicor::ui {

class AbstractWindowView;
class UiSceneSettingsBase;

// The way to every window: opens them over each other, leads back, and answers what is open.
//
//     manager->Open<ShopWindowController>(false);                     a full window
//     manager->Open<JexoPopupController>(popupData, true);            a popup, with the value that it opens with
//     manager->Back();
//
// Every request clears the override of the back key, so set `OnEscape` after opening.
class IWindowsManager {
public:
    using Transition = std::shared_ptr<IWindowTransition>;

    virtual ~IWindowsManager() = default;

    Event<IWindowController*> OpenWindow;    // the new top, before its animation
    Event<IWindowController*> WindowClosed;  // also when a full window has covered it
    Event<JexoScreenOrientation> OrientationChanged;

    virtual JexoScreenOrientation Orientation() const = 0;  // Portrait or Landscape
    virtual const Action& OnEscape() const = 0;
    virtual void SetOnEscape(Action action) = 0;  // what the back key does instead of leading back

    template <class T>
    bool IsOpened() const {
        return IsOpened(ControllerType::Of<T>());
    }
    virtual bool IsOpened(const IWindowController* controller) const = 0;
    virtual IWindowController* GetTop() const = 0;

    // None when the window can't be made.
    template <class T>
    IWindowController* Open(bool isPopup) {
        return Open(ControllerType::Of<T>(), {}, nullptr, isPopup);
    }
    template <class T>
    IWindowController* Open(Transition transition, bool isPopup) {
        return Open(ControllerType::Of<T>(), {}, std::move(transition), isPopup);
    }
    // Does nothing while the same window is on top.
    template <class T, class Value>
        requires(!std::is_convertible_v<Value, Transition>)
    IWindowController* Open(Value value, bool isPopup) {
        return Open<T, Value>(std::move(value), nullptr, isPopup);
    }
    template <class T, class Value>
    IWindowController* Open(Value value, Transition transition, bool isPopup) {
        return Open(ControllerType::Of<T>(), MakeOpenCall<T>(std::move(value)), std::move(transition), isPopup);
    }
    IWindowController* Open(const ControllerType& type, bool isPopup) { return Open(type, {}, nullptr, isPopup); }

    // The window that is on top now; none when there is none, or while another change is still under way.
    virtual IWindowController* Back(Transition transition = nullptr) = 0;
    virtual IWindowController* Back(int count, Transition transition = nullptr) = 0;
    template <class T>
    IWindowController* BackToSelectWindow(Transition transition = nullptr) {
        return BackToSelectWindow(ControllerType::Of<T>(), std::move(transition));
    }
    template <class T>
    bool Close(bool withOpenPrevious) {
        return Close(ControllerType::Of<T>(), withOpenPrevious);
    }
    virtual bool CloseTopmost(bool withOpenPrevious) = 0;  // whether a previous window was opened again

    // The view of a class for the way in which the screen is held, made at first use; throws when no template has one.
    template <class T>
    T* GetView() {
        return dynamic_cast<T*>(GetView(ClassOf<T>()));
    }
    virtual void AddUiSceneSettings(const std::shared_ptr<UiSceneSettingsBase>& settings) = 0;
    virtual void RemoveSceneSettings(const std::shared_ptr<UiSceneSettingsBase>& settings) = 0;  // with its windows
    virtual void Unload() = 0;

    // ---- The same by run-time types ----
    virtual bool IsOpened(const ControllerType& type) const = 0;
    virtual IWindowController* Open(const ControllerType& type, OpenCall value, Transition transition,
                                    bool isPopup) = 0;
    virtual IWindowController* BackToSelectWindow(const ControllerType& type, Transition transition) = 0;
    virtual bool Close(const ControllerType& type, bool withOpenPrevious) = 0;
    virtual AbstractWindowView* GetView(const ClassInfo& type) = 0;
};

}  // namespace vellicor::ui
