#pragma once

#include <memory>
#include <unordered_set>
#include <vector>

#include "engine/Component.h"

namespace vellicor::engine {

// The components that wait for a step of the frame. Lists hold plain pointers: a component leaves them when it stops
// running, and its memory lasts to the frame's end.
class Hooks {
public:
    void RunStarts();
    void RunUpdates();
    void RunLateUpdates();
    void RunResized();
    void RunDestructions();

    void WaitForStart(Component* component) { _starts.push_back(component); }
    void BeginRunning(Component* component);
    void EndRunning(Component* component);
    void Resized(Node* node);  // who is inactive hears of it when it is back
    void Forget(const Component* component) { _resizedUnseen.erase(component); }
    void WaitForDestruction(std::shared_ptr<Object> object) { _destroyed.push_back(std::move(object)); }
    // Keeps memory that may still be in use up the stack.
    void KeepUntilFrameEnd(std::shared_ptr<Object> object) { _kept.push_back(std::move(object)); }

private:
    void Leave(std::vector<Component*>& list, int& slot);
    template <int Component::*Slot, void (Component::*Hook)()>
    void Walk(std::vector<Component*>& list);

    std::vector<Ref<Component>> _starts;
    std::vector<Component*> _updates, _lateUpdates;
    // The list that is being walked, how far, and who has left it since its call: it may be back at the end.
    std::vector<Component*>* _walked = nullptr;
    size_t _reached = 0;
    std::vector<const Component*> _left;
    std::vector<Ref<Node>> _resized;
    std::unordered_set<const Component*> _resizedUnseen;
    std::vector<std::shared_ptr<Object>> _destroyed, _kept;
};

}  // namespace vellicor::engine
