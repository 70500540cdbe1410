#pragma once

#include "ui/windows/core/ControllerType.h"

namespace vellicor::ui {

class AbstractWindowView;
class UiSceneSettingsBase;

// Opens windows on top of each other, navigates back, and knows which windows are open.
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

    Event<IWindowController*> OpenWindow;    // raised with the new top window, before its animation
    Event<IWindowController*> WindowClosed;  // also raised when a full window covers it
    Event<JexoScreenOrientation> OrientationChanged;

    virtual JexoScreenOrientation Orientation() const = 0;  // Portrait or Landscape
    virtual const Action& OnEscape() const = 0;
    virtual void SetOnEscape(Action action) = 0;  // replaces the back key's default of navigating back

    template <class T>
    bool IsOpened() const {
        return IsOpened(ControllerType::Of<T>());
    }
    virtual bool IsOpened(const IWindowController* controller) const = 0;
    virtual IWindowController* GetTop() const = 0;

    // Returns null if the window cannot be created.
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

    // Returns the window that is now on top, or null if there is no window or another change is still running.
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
    virtual bool CloseTopmost(bool withOpenPrevious) = 0;  // returns true if a previous window was reopened

    // Returns the view of this class for the screen's orientation, and creates it on first use. Throws if no template
    // has such a view.
    template <class T>
    T* GetView() {
        return dynamic_cast<T*>(GetView(ClassOf<T>()));
    }
    virtual void AddUiSceneSettings(const std::shared_ptr<UiSceneSettingsBase>& settings) = 0;
    // Unloads its windows too.
    virtual void RemoveSceneSettings(const std::shared_ptr<UiSceneSettingsBase>& settings) = 0;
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
