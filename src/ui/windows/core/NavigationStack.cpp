/*
 * Keeps the open windows in `_list`, lowest first, and drives their controllers as windows are
 * opened, covered, left and unloaded. A change to another window first updates `_list` and `_top`,
 * takes a number from `BeginChange`, and then hides the old window and shows the new one through
 * callbacks that may run much later. By then the stack may look different, so the callbacks carry
 * their entry and number and compare them with the current state. The same controller may stand in
 * several entries, each with its own opening value, so hiding or unloading it for one entry
 * affects the others.
 */
#include "ui/windows/core/NavigationStack.h"

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "ui/windows/core/BrokenWindow.h"
#include "ui/windows/core/Owed.h"

namespace vellicor::ui {

Event<const IWindowController*>& WindowBroke() {
    struct Broken {
        Event<const IWindowController*> Event;
    };
    return App().Shared<Broken>().Event;
}

// ---- Questions ----

bool NavigationStack::IsOpened(const ControllerType& type) const {
    // Only live controllers count: an entry whose window was unloaded is still listed, but its
    // null controller is an instance of nothing.
    return std::any_of(_list.begin(), _list.end(),
                       [&](const Entry& entry) { return type.IsInstance(entry->Controller.get()); });
}

bool NavigationStack::IsOpened(const IWindowController* controller) const {
    // Without the null check, a null argument would match entries whose controller was unloaded.
    return controller && std::any_of(_list.begin(), _list.end(),
                                     [&](const Entry& entry) { return entry->Controller.get() == controller; });
}

// Only popups lie over it.
bool NavigationStack::IsInSight(const Entry& entry) const {
    auto place = std::find(_list.begin(), _list.end(), entry);
    // An entry that was removed is not in sight, and the last one is, since nothing follows it. In
    // [A, B, popup C], B and C are in sight and A is not.
    return place != _list.end() &&
           std::all_of(place + 1, _list.end(), [](const Entry& above) { return above->IsPopup; });
}

// ---- Controllers ----

NavigationStack::ControllerPointer NavigationStack::Find(const ControllerType& type,
                                                         const ControllerType*& found) const {
    for (const Entry& entry : _list) {
        if (!type.IsInstance(entry->Controller.get())) continue;
        // The entry's own type may be derived from the requested one, and it is the one needed to
        // create the window again.
        found = entry->Type;
        return entry->Controller;
    }
    // Entries keep this pointer, so `type` must outlive them, as the static objects of
    // `ControllerType::Of` do.
    found = &type;
    return _controllersFactory->GetController(type);
}

// Windows that were unloaded come back as they were opened; so do those whose value another opening has replaced.
NavigationStack::ControllerPointer NavigationStack::GetCurrentOrNew(const Entry& entry) {
    bool isReady = false;
    Contain([&] {
        // It may still be on its way out, and be unloaded at the end of that.
        if (ControllerPointer controller = entry->Controller) controller->CompleteHide();
        if (!entry->Controller) entry->Controller = _controllersFactory->GetController(*entry->Type);
        if (entry->Controller && entry->Value && !entry->HasValue) GiveValue(entry);
        isReady = true;
    });
    if (isReady) return entry->Controller;
    // Something threw above. Clearing the mark makes the next attempt hand over the value again.
    entry->HasValue = false;
    return nullptr;
}

void NavigationStack::GiveValue(const Entry& entry) {
    // If A is opened with 1, then B, then A again with 2, the lower entry of A loses its mark
    // here, and going back to it hands over 1 again.
    for (const Entry& other : _list) {
        if (other->Controller == entry->Controller) other->HasValue = false;
    }
    entry->HasValue = true;
    entry->Value(*entry->Controller);
}

void NavigationStack::UnloadController(const ControllerPointer& controller) {
    // The entries stay listed with their type and value, from which `GetCurrentOrNew` restores the
    // window. Pass a pointer of your own: a reference to an entry's `Controller` would turn null
    // inside this loop.
    for (const Entry& entry : std::vector(_list)) {
        if (entry->Controller != controller) continue;
        entry->Controller = nullptr;
        entry->HasValue = false;
    }
    if (_controllersFactory) _controllersFactory->UnloadController(controller.get());
}

// ---- Calls to windows: one that fails must not hold up the player ----

void NavigationStack::ShowWindow(const Entry& entry, bool playAnimation, Action onComplete) {
    // This copy keeps the controller alive if a callback unloads the window during the call.
    ControllerPointer controller = entry->Controller;
    try {
        controller->Show(playAnimation, std::move(onComplete));
    } catch (...) {
        LogCurrentException();
        // A window that already takes input can be used in spite of the exception, so it stays.
        if (!controller->IsSubscribed()) LeaveBroken(entry);
    }
}

void NavigationStack::HideWindow(const ControllerPointer& controller, bool beforePopup, bool playAnimation,
                                 Action onComplete) {
    try {
        controller->Hide(beforePopup, playAnimation, std::move(onComplete));
    } catch (...) {
        LogCurrentException();
        Node* view = controller->GetView();
        // A failed hide could leave the view covering the next window. Before a popup the view is
        // meant to stay visible.
        if (view && !beforePopup) view->SetActive(false);
    }
}

void NavigationStack::GiveInput(const Entry& entry) {
    // Callbacks may arrive after another window has come on top, and a failing window gets no
    // input until the step posted by `LeaveBroken`.
    if (entry != _top || !entry->Controller || entry->IsFailing) return;
    try {
        entry->Controller->Subscribe();
    } catch (...) {
        LogCurrentException();
        LeaveBroken(entry);
    }
}

void NavigationStack::TakeInput(const ControllerPointer& controller) {
    Contain([&] { controller->Unsubscribe(); });
}

// Its opener still counts on it, so it goes in the next frame. Nothing lies beneath the lowest window, which therefore
// stays as far as it has come.
void NavigationStack::LeaveBroken(const Entry& entry) {
    entry->IsFailing = true;
    App().GetMainThread().Post(WhileAlive(this, [this, entry] {
        entry->IsFailing = false;
        // If another window has come on top in the meantime, the broken one is left where it is.
        if (entry != _top) return;
        const bool isLowest = _list.size() <= 1;
        // `Pop` refuses to work during a change, and the change that brought the broken window may
        // still count as running.
        if (!isLowest) _running = 0;
        TellBroken(entry->Controller);
        if (entry != _top) return;  // the answer may have closed it
        if (!isLowest) {
            Pop(nullptr, true);
        } else if (Node* view = entry->Controller ? entry->Controller->GetView() : nullptr) {
            view->SetActive(true);
            GiveInput(entry);
        }
    }));
}

void NavigationStack::TellBroken(const ControllerPointer& controller) {
    // The two calls are contained separately, so that a failing listener does not cost the popup's
    // opener its answer.
    Contain([&] { WindowBroke()(controller.get()); });
    auto* popup = dynamic_cast<IOwesAnswer*>(controller.get());
    if (popup) Contain([&] { popup->AnswerAsClosed(); });
}

// ---- Opening ----

IWindowController* NavigationStack::Push(const ControllerType& type, OpenCall value, bool isPopup,
                                         Transition transition) {
    const ControllerType* ownType = nullptr;
    ControllerPointer controller = Find(type, ownType);
    if (!controller) return nullptr;
    // This applies only with a value, and the new value is dropped. Without one, the same window
    // is listed a second time and covers itself.
    if (value && _top && _top->Controller == controller) return controller.get();

    // It may still be on its way out from an earlier opening, and be unloaded at the end of that.
    Contain([&] { controller->CompleteHide(); });
    controller = Find(type, ownType);
    if (!controller) return nullptr;

    auto entry = std::make_shared<NavigationObject>(controller, isPopup, ownType, std::move(value));
    // An exception from the window's `Open` reaches the caller here, while `_list`, `_top` and the
    // old window's input are still unchanged.
    if (entry->Value) GiveValue(entry);

    Entry old = std::exchange(_top, entry);
    _list.push_back(entry);
    int change = BeginChange();
    ControllerPointer oldController = old ? old->Controller : nullptr;
    if (!oldController) {
        // A transition needs two windows. With no old one, the new window simply appears, without
        // its own animation.
        Show(entry, change, !transition);
    } else if (transition) {
        TakeInput(oldController);
        ShowWindow(entry, false, {});
        if (Node* view = controller->GetView()) view->SetAsLastSibling();  // it may have been in sight already
        RunTransition(transition, old, entry, change, isPopup);
    } else if (isPopup) {
        TakeInput(oldController);
        // The old window stays visible beneath the popup, so there is no hide to wait for and the
        // popup is shown at once.
        HideWindow(oldController, true, false, {});
        Show(entry, change, true);
    } else {
        Cover(old, entry, change);
    }
    return entry->Controller.get();  // another one where the window covered itself
}

void NavigationStack::Cover(const Entry& old, const Entry& next, int change) {
    ControllerPointer oldController = old->Controller;
    TakeInput(oldController);
    // The next view goes beneath the old one, so that it does not cover the old one's hide
    // animation.
    if (Node* view = next->Controller ? next->Controller->GetView() : nullptr) view->SetAsFirstSibling();
    HideWindow(oldController, false, true, Later([this, old, next, change] {
                   // Closing comes before showing: if a one-off window covers itself, `Close`
                   // unloads the shared controller and `Show` then creates a new one.
                   Close(old);
                   Show(next, change, true);
               }));
}

void NavigationStack::RunTransition(const Transition& transition, const Entry& old, const Entry& next, int change,
                                    bool oldStaysInSight) {
    ControllerPointer oldController = old->Controller;
    auto end = Later([this, old, oldController, next, change, oldStaysInSight] {
        EndChange(change);
        // The comparison is by controller, because a window that was opened again stands in a new
        // entry. Hiding or closing it for the old entry would take it away from the player.
        bool isSeen = std::any_of(_list.begin(), _list.end(), [&](const Entry& entry) {
            return entry->Controller == oldController && IsInSight(entry);  // it may have been opened again meanwhile
        });
        if (oldController) HideWindow(oldController, oldStaysInSight || isSeen, false, {});
        if (!oldStaysInSight && !isSeen) Close(old);
        GiveInput(next);
        HideWindowsUnderLastWindow();
    });
    Node* oldView = oldController ? oldController->GetView() : nullptr;
    Node* nextView = next->Controller ? next->Controller->GetView() : nullptr;
    // With a view missing there is nothing to animate, so the change ends at once.
    if (!oldView || !nextView) return end();
    Contain([&] { transition->Transition(oldView, nextView, end); });
}

// The last step of most changes.
void NavigationStack::Show(const Entry& entry, int change, bool playAnimation) {
    // While the old window was hiding, this one may have been closed or covered by a full window.
    // Showing it now would put it over the current one.
    if (!IsInSight(entry)) return EndChange(change);
    if (!GetCurrentOrNew(entry)) {
        EndChange(change);
        return LeaveBroken(entry);
    }
    ShowWindow(entry, playAnimation, Later([this, entry, change] {
                   // Input comes last: a window that navigates back as soon as it is subscribed
                   // would be refused by `Pop` while the change still counted as running.
                   EndChange(change);
                   HideWindowsUnderLastWindow();
                   GiveInput(entry);
               }));
    // It may have been in sight already, under others; popups that came meanwhile stay over it.
    for (const Entry& shown : std::vector(std::find(_list.begin(), _list.end(), entry), _list.end())) {
        // Raising the views in list order keeps the last entry in front. If the entry was removed
        // during the show, the range is empty.
        Node* view = shown->Controller ? shown->Controller->GetView() : nullptr;
        if (view) view->SetAsLastSibling();
    }
}

void NavigationStack::EndChange(int change) {
    // A newer change may have replaced this one: when change 3 ends late while 4 is running,
    // `_running` stays 4.
    if (_running == change) _running = 0;
}

// ---- Leading back ----

IWindowController* NavigationStack::Pop(Transition transition, bool withOpenPrevious) {
    if (_running) return nullptr;
    if (_list.size() <= 1 || !withOpenPrevious) {
        // The top closes and nothing takes its place. Lower windows stay listed but are not shown,
        // and the null `_top` makes the next `Push` show its window without an old one.
        if (Entry old = std::exchange(_top, nullptr)) {
            if (_list.back() == old) _list.pop_back();
            HideAndClose(old, true);
        }
        return nullptr;
    }
    Entry old = _list.back();
    _list.pop_back();
    _top = _list.back();
    Entry next = _top;
    int change = BeginChange();
    ControllerPointer controller = GetCurrentOrNew(next);
    // A previous window that could not be created also goes this way, because `Show` at the end of
    // `Leave` tries again and handles the failure.
    if (transition || !old->IsPopup || !controller) {
        Leave(old, next, transition, change);
        return next->Controller.get();
    }
    // The window beneath is made ready first, so that it is already there while the popup animates
    // out in front of it.
    ShowWindow(next, false, {});
    if (ControllerPointer popup = old->Controller) {
        TakeInput(popup);
        if (Node* view = popup->GetView()) view->SetAsLastSibling();
        HideWindow(popup, false, true, Later([this, old, next, change] {
                       EndChange(change);
                       Close(old);
                       // If a popup lay over itself, both entries share a controller: hiding one
                       // hid the other, and `Close` has unloaded it if it is one-off.
                       bool isShown = next->Controller && next->Controller->IsShown();
                       if (isShown) return GiveInput(next);
                       // The same popup had been opened over itself.
                       Show(next, next == _top ? BeginChange() : change, true);
                   }));
    } else {
        EndChange(change);
        GiveInput(next);
    }
    return next->Controller.get();
}

IWindowController* NavigationStack::Pop(int count, Transition transition) {
    int size = static_cast<int>(_list.size());
    if (size < count) {
        LogError("[NavigationStack] Pop with count error : count in list : " + std::to_string(size) +
                 ", count : " + std::to_string(count));
        return nullptr;
    }
    // The lowest window is never removed here, so with a single window there is nothing to go back
    // to.
    if (size < 2 || count < 1) return GetTop();
    Entry old = _list.back();
    // This is the index of the first entry to go. With 5 windows and a count of 2 it is 3, so 3
    // and 4 go and 2 becomes the top. With 3 windows and a count of 3, `max` gives 0 and the index
    // is 1, which keeps the lowest.
    auto first = _list.begin() + std::max(0, size - count - 1) + 1;
    std::vector<Entry> between(first, _list.end() - 1);
    _list.erase(first, _list.end());
    _top = _list.back();
    Entry next = _top;
    int change = BeginChange();
    for (auto entry = between.rbegin(); entry != between.rend(); ++entry) {
        // Windows in between go without animation. One that shares the old top's controller is
        // skipped, since `Leave` still has to animate it out.
        if ((*entry)->Controller != old->Controller) HideAndClose(*entry, false);
    }
    // The result can be ignored: if there is no controller, `Show` tries again at the end of
    // `Leave`.
    GetCurrentOrNew(next);
    Leave(old, next, transition, change);
    return next->Controller.get();
}

IWindowController* NavigationStack::BackToSelectedWindow(const ControllerType& type, Transition transition) {
    if (!_top) return nullptr;
    Entry old = _top;
    if (type.Covers(*old->Type)) LogError("Attempt to return to the top window");
    auto found =
        std::find_if(_list.rbegin(), _list.rend(), [&](const Entry& entry) { return type.Covers(*entry->Type); });
    if (found == _list.rend()) {
        LogError("No window in navigation stack");
        return nullptr;
    }
    // `base()` points just past the match. In [A, B, C, D] with B found, `above` holds C and D,
    // and B becomes the top.
    std::vector<Entry> above(found.base(), _list.end());
    _list.erase(found.base(), _list.end());
    _top = _list.back();
    Entry next = _top;
    int change = BeginChange();
    for (auto entry = above.rbegin(); entry != above.rend(); ++entry) {
        if (*entry != old) HideAndClose(*entry, false);
    }
    GetCurrentOrNew(next);
    Leave(old, next, transition, change);
    return next->Controller.get();
}

// From the old top, which is no longer listed, to the new one.
void NavigationStack::Leave(const Entry& old, const Entry& next, const Transition& transition, int change) {
    ControllerPointer oldController = old->Controller;
    if (oldController) TakeInput(oldController);
    // If the new top is a popup, the windows it lies over must be visible again before the old
    // window goes.
    ShowWindowsUnderLastPopup();
    if (transition && next->Controller) {
        ShowWindow(next, false, {});
        return RunTransition(transition, old, next, change, false);
    }
    auto end = Later([this, old, next, change] {
        Close(old);
        Show(next, change, true);
    });
    // An old window that was already unloaded has nothing to hide, so the next one is shown at
    // once.
    oldController ? HideWindow(oldController, false, true, end) : end();
}

void NavigationStack::ShowWindowsUnderLastPopup() {
    if (_list.size() < 2 || !_list.back()->IsPopup) return;
    auto last = _list.end() - 1;
    // The walk stops at the nearest full window. In [A, B, popup C, popup D] it reaches B, so B
    // and C are shown, while A stays hidden and D is left to the caller.
    auto lowest = last - 1;
    while (lowest != _list.begin() && (*lowest)->IsPopup) --lowest;
    for (const Entry& entry : std::vector(lowest, last)) {
        if (entry->Controller && !entry->Controller->IsShown()) ShowWindow(entry, false, {});
    }
}

// A full window leaves nothing in sight beneath it: what a popup had left there goes, and so do windows that others
// have overtaken.
void NavigationStack::HideWindowsUnderLastWindow() {
    auto above = std::find_if(_list.rbegin(), _list.rend(), [](const Entry& entry) { return !entry->IsPopup; }).base();
    // `above` points just past the topmost full window. It equals `begin()` when only popups are
    // listed, and then nothing is covered.
    if (above == _list.begin()) return;
    std::vector<Entry> inSight(above - 1, _list.end()), below(_list.begin(), above - 1);
    // Until the full window is really visible, whatever lies beneath it stays, or the player would
    // see a gap.
    if (!inSight.front()->Controller || !inSight.front()->Controller->IsShown()) return;
    for (auto entry = below.rbegin(); entry != below.rend(); ++entry) {
        ControllerPointer controller = (*entry)->Controller;
        // A controller can be listed both below and in sight. Hiding it for the lower entry would
        // hide the visible window too.
        bool isCovered = std::none_of(inSight.begin(), inSight.end(),
                                      [&](const Entry& seen) { return seen->Controller == controller; });
        if (controller && controller->IsShown() && isCovered) HideWindow(controller, false, false, {});
    }
}

// ---- Closing ----

void NavigationStack::HideAndClose(const Entry& entry, bool playAnimation) {
    if (ControllerPointer controller = entry->Controller) {
        TakeInput(controller);
        // `WindowClosed` is raised only when the hide has finished. The list is not touched here,
        // so callers remove the entry themselves.
        HideWindow(controller, false, playAnimation, Later([this, entry] { Close(entry); }));
    }
}

void NavigationStack::Close(const Entry& entry) {
    ControllerPointer controller = entry->Controller;
    if (!controller) return;
    // Listeners are told before a one-off window is unloaded, so they still get a working
    // controller. The entry may still be listed, as when a full window covers it.
    Contain([&] { WindowClosed(controller.get()); });
    if (controller->IsOneOff()) {
        UnloadController(controller);
        entry->Controller = nullptr;  // also when it is listed no more
        entry->HasValue = false;
    }
}

bool NavigationStack::Close(const ControllerType& type, bool withOpenPrevious) {
    if (_list.empty()) return false;
    if (type.Covers(*_list.back()->Type)) {
        Pop(nullptr, withOpenPrevious);
        return true;
    }
    auto found = std::find_if(_list.rbegin(), _list.rend(),
                              [&](const Entry& entry) { return type.IsInstance(entry->Controller.get()); });
    if (found == _list.rend()) return false;
    // Copied first, because the iterator must not be used once the list changes.
    Entry entry = *found;
    Remove(entry);
    HideAndClose(entry, true);
    return true;
}

void NavigationStack::CloseAll() {
    // The stack is emptied before any window is called, so that listeners already find it without
    // windows.
    std::vector<Entry> entries = std::exchange(_list, {});
    _top = nullptr;
    _running = 0;
    while (!entries.empty()) {
        Entry last = entries.back();
        // The factory keeps one controller of each type, so one hide per type is enough. This also
        // removes `last` itself, which ends the loop.
        std::erase_if(entries, [&](const Entry& entry) { return entry->Type == last->Type; });
        HideAndClose(last, false);
    }
}

// ---- Unloading ----

void NavigationStack::End(const ControllerPointer& controller) {
    TakeInput(controller);
    HideWindow(controller, false, false, {});
    UnloadController(controller);
    // Here the event follows the unloading. The caller's pointer keeps the object alive for the
    // listeners.
    Contain([&] { WindowClosed(controller.get()); });
}

void NavigationStack::Unload(IWindowController* controller) {
    std::vector<Entry> holders;
    for (const Entry& entry : _list) {
        if (entry->Controller.get() == controller) holders.push_back(entry);
    }
    if (holders.empty()) return;
    // This pointer keeps the controller alive through the calls to `End`, after the list and the
    // factory have let go of it.
    ControllerPointer held = holders.front()->Controller;
    std::erase_if(_list, [&](const Entry& entry) { return entry->Controller == held; });
    if (_top && _top->Controller == held) {
        _top = nullptr;
        _running = 0;  // nobody will tell of the end of its animation
    }
    // `WindowClosed` is raised once for each place that the window had in the stack.
    for (size_t i = 0; i < holders.size(); ++i) End(held);
}

void NavigationStack::Unload() {
    std::vector<Entry> entries = std::exchange(_list, {});
    // The last entry moves to the front: [A, B, C] becomes [C, A, B]. A set `_top` also means that
    // the list is not empty, which `end() - 1` requires.
    if (_top) std::rotate(entries.begin(), entries.end() - 1, entries.end());  // the top goes first
    _top = nullptr;
    _running = 0;
    for (const Entry& entry : entries) {
        if (ControllerPointer controller = entry->Controller) End(controller);
    }
}

Action NavigationStack::Later(Action action) {
    return Owed(this, std::move(action));
}

}  // namespace vellicor::ui
