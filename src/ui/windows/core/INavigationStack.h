#pragma once

#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::ui {

// Lists the open full windows and popups, from the bottom up. Every change to it shows and hides windows.
class INavigationStack {
public:
    using Transition = std::shared_ptr<IWindowTransition>;

    virtual ~INavigationStack() = default;

    Event<IWindowController*> WindowClosed;

    virtual IWindowController* GetTop() const = 0;
    virtual bool IsOpened(const ControllerType& type) const = 0;
    virtual bool IsOpened(const IWindowController* controller) const = 0;
    virtual bool IsTopPopup() const = 0;
    // Opens the window with a value, unless it is already on top. Returns null if there is no controller.
    virtual IWindowController* Push(const ControllerType& type, OpenCall value, bool isPopup,
                                    Transition transition) = 0;
    virtual IWindowController* BackToSelectedWindow(const ControllerType& type, Transition transition) = 0;
    virtual IWindowController* Pop(Transition transition, bool withOpenPrevious) = 0;
    virtual IWindowController* Pop(int count, Transition transition) = 0;
    virtual bool Close(const ControllerType& type, bool withOpenPrevious) = 0;
    virtual void CloseAll() = 0;
    virtual void Unload(IWindowController* controller) = 0;
    virtual void Unload() = 0;
};

}  // namespace vellicor::ui
