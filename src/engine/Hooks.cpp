/*
 * Keeps queues of components, nodes and dying objects, and empties them at fixed steps of the
 * frame. Components join the update lists in BeginRunning and leave them in EndRunning; their slot
 * fields hold their index there, so leaving needs no search. Hooks may start, stop, resize or
 * destroy others while a list is walked, so the loops read its size anew and a leaver's place is
 * nulled until the walk has ended.
 */
#include "engine/Hooks.h"

#include <algorithm>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/tween/Tweens.h"

namespace vellicor::engine {

void Hooks::RunStarts() {
    for (size_t i = 0; i < _starts.size(); ++i) {  // grows while it runs
        Component* component = _starts[i].Get();
        // One that is inactive now drops out of the queue; BeginRunning queues it again, because
        // _started is still false.
        if (component && component->IsActive()) component->EnsureStarted();
    }
    _starts.clear();
}

void Hooks::BeginRunning(Component* component) {
    const ComponentType& type = component->Type();
    if (type.Updates) {
        component->_updateSlot = static_cast<int>(_updates.size());
        _updates.push_back(component);
    }
    if (type.LateUpdates) {
        component->_lateUpdateSlot = static_cast<int>(_lateUpdates.size());
        _lateUpdates.push_back(component);
    }
    // A resize missed while inactive is made up for by queueing the whole node, so its other
    // active listeners hear of it again.
    if (type.Resizes && _resizedUnseen.erase(component)) _resized.push_back(component->GetNode());
    if (!component->_started) WaitForStart(component);
}

void Hooks::EndRunning(Component* component) {
    Leave(_updates, component->_updateSlot);
    Leave(_lateUpdates, component->_lateUpdateSlot);
}

void Hooks::Leave(std::vector<Component*>& list, int& slot) {
    if (slot < 0) return;
    // Slots up to _reached have had their turn. With _reached at 3, one that leaves slot 1 and
    // rejoins at slot 10 is skipped there; one that leaves slot 5 isn't noted, and gets its call
    // at the end.
    if (&list == _walked && static_cast<size_t>(slot) <= _reached) _left.push_back(list[slot]);
    list[slot] = nullptr;
    slot = -1;
}

// Calls each once, also one that is switched off and on again meanwhile.
template <int Component::*Slot, void (Component::*Hook)()>
void Hooks::Walk(std::vector<Component*>& list) {
    _walked = &list;
    for (_reached = 0; _reached < list.size(); ++_reached) {
        Component* component = list[_reached];
        if (!component || !component->_started || component->IsDestroyed()) continue;
        if (std::ranges::find(_left, component) == _left.end()) Contain([&] { (component->*Hook)(); });
    }
    _walked = nullptr;
    _left.clear();
    // Close the gaps that stopped components left.
    size_t kept = 0;
    // Writing can't overtake reading, as kept is at most the index being read: [A, null, C]
    // becomes [A, C], and C's slot goes from 2 to 1.
    for (Component* component : list) {
        if (!component) continue;
        component->*Slot = static_cast<int>(kept);
        list[kept++] = component;
    }
    list.resize(kept);
}

void Hooks::RunUpdates() {
    Walk<&Component::_updateSlot, &Component::OnUpdate>(_updates);
}
void Hooks::RunLateUpdates() {
    Walk<&Component::_lateUpdateSlot, &Component::OnLateUpdate>(_lateUpdates);
}

void Hooks::Resized(Node* node) {
    for (const auto& component : node->Components()) {
        if (component->Type().Resizes) {
            _resized.push_back(node);
            return;
        }
    }
}

void Hooks::RunResized() {
    for (size_t i = 0; i < _resized.size(); ++i) {  // grows while it runs
        Node* node = _resized[i].Get();
        if (!node) continue;
        for (Component* component : node->GetAll<Component>()) {
            if (!component->Type().Resizes) continue;
            if (component->IsActive()) {
                Contain([&] { component->OnResized(); });
            } else if (component->_created) {
                _resizedUnseen.insert(component);
            }
        }
        if (i > 100'000) {
            // Two hooks that resize each other's nodes would refill the queue forever, so the rest
            // is dropped.
            LogError("rectangles keep resizing each other at " + node->Path());
            break;
        }
    }
    _resized.clear();
}

void Hooks::RunDestructions() {
    if (_destroyed.empty() && _kept.empty() && !App().GetTweens().HasOrphans()) return;
    do {
        // Moved out first, since destroy hooks may add to _destroyed; what they add waits for the
        // next round.
        std::vector<std::shared_ptr<Object>> batch = std::move(_destroyed);
        _destroyed.clear();
        for (const auto& object : batch) {
            if (auto* node = dynamic_cast<Node*>(object.get())) {
                node->EndLives();  // also of what was added since
                node->RunDestroyHooks();
                if (node->_parent) node->Detach();
            } else if (auto* component = dynamic_cast<Component*>(object.get())) {
                component->RunDestroyed();
                if (component->_node) std::erase(component->_node->_components, object);
            }
            _kept.push_back(object);
        }
        if (_destroyed.empty()) App().GetTweens().EndOrphans();  // their callbacks may destroy more
    } while (!_destroyed.empty());
    // The destructors run as this goes out of scope, when _kept is empty again and can take new
    // objects.
    std::vector<std::shared_ptr<Object>> gone = std::move(_kept);
    _kept.clear();
}

}  // namespace vellicor::engine
