#pragma once

#include <vector>

#include "ui/windows/core/INavigationStack.h"

namespace vellicor::ui {

// A popup leaves the window below it visible. A full window does not: the covered window is hidden and counts as
// closed, but it stays in the list, and is created again if necessary when the navigation returns to it.
//
// Showing and hiding take time, and other requests arrive meanwhile. A change that was overtaken still finishes, but it
// shows only what should still be visible, and gives input only to the top window.
//
// A window that fails while it comes or goes is logged, and the change ends all the same. If it can't be shown or can't
// take input, the navigation leads back to the one beneath, and whoever waits for its buttons hears that it was closed.
class NavigationStack : public Object, public INavigationStack {
public:
    explicit NavigationStack(IControllersFactory* factory) : _controllersFactory(factory) {}

    IWindowController* GetTop() const override { return _top ? _top->Controller.get() : nullptr; }
    bool IsOpened(const ControllerType& type) const override;
    bool IsOpened(const IWindowController* controller) const override;
    bool IsTopPopup() const override { return _top && _top->IsPopup; }
    IWindowController* Push(const ControllerType& type, OpenCall value, bool isPopup, Transition transition) override;
    IWindowController* BackToSelectedWindow(const ControllerType& type, Transition transition) override;
    IWindowController* Pop(Transition transition, bool withOpenPrevious) override;
    IWindowController* Pop(int count, Transition transition) override;
    bool Close(const ControllerType& type, bool withOpenPrevious) override;
    void CloseAll() override;
    void Unload(IWindowController* controller) override;
    void Unload() override;

private:
    using ControllerPointer = std::shared_ptr<IWindowController>;

    struct NavigationObject {
        ControllerPointer Controller;  // null once it has been unloaded
        bool IsPopup = false;
        const ControllerType* Type = nullptr;
        OpenCall Value;
        bool HasValue = false;   // the controller still holds this entry's value
        bool IsFailing = false;  // it could not be shown or take input, and goes in the next frame
    };
    using Entry = std::shared_ptr<NavigationObject>;

    // ---- Controllers ----
    ControllerPointer Find(const ControllerType& type, const ControllerType*& found) const;
    ControllerPointer GetCurrentOrNew(const Entry& entry);
    void GiveValue(const Entry& entry);
    void UnloadController(const ControllerPointer& controller);
    void End(const ControllerPointer& controller);
    void ShowWindow(const Entry& entry, bool playAnimation, Action onComplete);
    void HideWindow(const ControllerPointer& controller, bool beforePopup, bool playAnimation, Action onComplete);
    void GiveInput(const Entry& entry);
    void TakeInput(const ControllerPointer& controller);
    void LeaveBroken(const Entry& entry);
    void TellBroken(const ControllerPointer& controller);

    // ---- Steps of the changes ----
    int BeginChange() { return _running = ++_lastChange; }
    void EndChange(int change);
    void Cover(const Entry& old, const Entry& next, int change);
    void RunTransition(const Transition& transition, const Entry& old, const Entry& next, int change,
                       bool oldStaysInSight);
    void Leave(const Entry& old, const Entry& next, const Transition& transition, int change);
    void Show(const Entry& entry, int change, bool playAnimation);
    void HideAndClose(const Entry& entry, bool playAnimation);
    void Close(const Entry& entry);
    void ShowWindowsUnderLastPopup();
    void HideWindowsUnderLastWindow();

    bool IsInSight(const Entry& entry) const;
    void Remove(const Entry& entry) { std::erase(_list, entry); }
    Action Later(Action action);

    Ref<IControllersFactory> _controllersFactory;
    std::vector<Entry> _list;  // from the bottom up
    Entry _top;                // the last entry; empty after a close that opened nothing
    int _lastChange = 0;
    int _running = 0;  // the change that hasn't ended yet
};

}  // namespace vellicor::ui
