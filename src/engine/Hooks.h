#pragma once

#include <memory>
#include <unordered_set>
#include <vector>

#include "engine/Component.h"

namespace vellicor::engine {

// Calls the hooks of components at each step of the frame. The lists can hold plain pointers, because a component
// leaves them when it stops running and its memory lasts until the end of the frame.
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
    void Resized(Node* node);  // an inactive component gets OnResized when it is active again
    void Forget(const Component* component) { _resizedUnseen.erase(component); }
    void WaitForDestruction(std::shared_ptr<Object> object) { _destroyed.push_back(std::move(object)); }
    // Keeps an object in memory because a caller further up the stack may still be using it.
    void KeepUntilFrameEnd(std::shared_ptr<Object> object) { _kept.push_back(std::move(object)); }

private:
    void Leave(std::vector<Component*>& list, int& slot);
    template <int Component::*Slot, void (Component::*Hook)()>
    void Walk(std::vector<Component*>& list);

    std::vector<Ref<Component>> _starts;
    std::vector<Component*> _updates, _lateUpdates;
    // The list being walked, the position reached, and the components that left it after their call. One of those may
    // join the list again at its end, and must not be called twice in a frame.
    std::vector<Component*>* _walked = nullptr;
    size_t _reached = 0;
    std::vector<const Component*> _left;
    std::vector<Ref<Node>> _resized;
    std::unordered_set<const Component*> _resizedUnseen;
    std::vector<std::shared_ptr<Object>> _destroyed, _kept;
};

}  // namespace vellicor::engine
