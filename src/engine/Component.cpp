/*
 * Moves a component through its life and calls its hooks through Contain. RefreshRunning compares
 * the wanted state with the recorded one and acts only on a change; Destroy ends the life at once
 * and leaves the last hooks to RunDestroyed. Flags are set before the hooks run, so a hook that
 * calls back in finds them up to date.
 */
#include "engine/Component.h"

#include "engine/Application.h"
#include "engine/Hooks.h"
#include "engine/Log.h"
#include "engine/Rectangle.h"
#include "engine/Routine.h"
#include "engine/ui/Layout.h"

namespace vellicor::engine {

Rectangle* Component::GetRectangle() const {
    return _node->GetRectangle();
}

void Component::SetEnabled(bool enabled) {
    _enabled = enabled;
    if (!IsDestroyed() && _node) RefreshRunning();
}

void Component::RefreshRunning() {
    if (_node->Active() && !_created) {
        _created = true;
        Contain([&] { OnCreated(); });
    }
    // Worked out only after OnCreated, since that hook may disable or destroy the component;
    // OnEnabled then does not run.
    bool running = _enabled && _node->Active() && !IsDestroyed();
    if (running == _running) return;
    _running = running;
    Hooks& hooks = App().GetHooks();
    if (running) {
        hooks.BeginRunning(this);
        Contain([&] { OnEnabled(); });
    } else {
        hooks.EndRunning(this);
        Contain([&] { OnDisabled(); });
    }
}

void Component::EnsureStarted() {
    if (_started) return;
    _started = true;
    Contain([&] { OnStarted(); });
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (IsDestroyed() || !_node->Active()) {
        LogError("a routine needs an active node: " + _node->Path());
        return {};
    }
    _hasRoutines = true;
    return App().GetRoutines().Start(std::move(routine), this);
}

void Component::StopRoutines() {
    if (_hasRoutines) App().GetRoutines().StopAll(this);
}

namespace {
// Takes the action by value: the coroutine's frame keeps its own copy while the wait lasts.
Routine CallAfter(float seconds, std::function<void()> action) {
    co_await Wait(seconds);
    action();
}
}  // namespace

RoutineHandle Component::Delay(float seconds, std::function<void()> action) {
    return StartRoutine(CallAfter(seconds, std::move(action)));
}

void Component::Destroy() {
    if (IsDestroyed()) return;
    if (this == _node->GetRectangle()) {
        LogError("a node keeps its rectangle: " + _node->Path());
        return;
    }
    EndLife();
    StopRoutines();
    if (_type->AsLayoutElement || _type->AsLayoutGroup) App().GetLayout().Mark(_node);
    App().GetHooks().WaitForDestruction(shared_from_this());
}

void Component::RunDestroyed() {
    StopRoutines();
    if (_running) {
        _running = false;
        App().GetHooks().EndRunning(this);
        Contain([&] { OnDisabled(); });
    }
    // Without OnCreated there is nothing to undo, and clearing the flag below keeps OnDestroyed
    // from running twice.
    if (!_created) return;
    App().GetHooks().Forget(this);
    _created = false;
    Contain([&] { OnDestroyed(); });
}

}  // namespace vellicor::engine
