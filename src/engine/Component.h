#pragma once

#include <functional>

#include "engine/Describe.h"
#include "engine/Object.h"

namespace vellicor::engine {

class Component;
class DrawingPart;
class IMeshHook;
class ILayoutElement;
class ILayoutGroup;
class Node;
class Rectangle;
class Routine;
class RoutineHandle;

// What the engine needs to know of a component's class.
struct ComponentType {
    const ClassInfo* Class = nullptr;
    bool Updates = false;
    bool LateUpdates = false;
    bool Resizes = false;
    bool Draws = false;          // a DrawingPart
    bool ChangesMeshes = false;  // an IMeshHook
    std::shared_ptr<Component> (*Make)() = nullptr;  // none for abstract classes
    // The component's part in the layout; none for classes without one.
    ILayoutElement* (*AsLayoutElement)(Component*) = nullptr;
    ILayoutGroup* (*AsLayoutGroup)(Component*) = nullptr;
};

template <class T>
const ComponentType& ComponentTypeOf();

// A piece of behaviour on a node, which owns it. The hooks run in this order:
//   created    once, inside the call that adds the component or its tree, when the node is active (else at first
//   activation) enabled    each time component and node become active started    once, before the first update updated
//   every frame; late updated after the tweens; resized when the own rectangle changed its size disabled   each time
//   component or node become inactive destroyed  once, if it was created; a parent's before its children's
// An error that leaves a hook is logged and ends that call alone.
class Component : public Object {
public:
    static void Describe(auto& fields) {
        fields.template Class<Component>();
        fields("enabled", &Component::_enabled);
    }

    Node* GetNode() const { return _node; }
    Rectangle* GetRectangle() const;  // none on a node without one
    const ComponentType& Type() const { return *_type; }

    bool Enabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    bool IsActive() const { return _running; }  // enabled, on an active node

    // The first component of a class or interface on the own node, on it or above, on it or below.
    template <class T>
    T* Get() const;
    template <class T>
    T* GetInParents() const;
    template <class T>
    T* GetInChildren(bool inactiveToo = false) const;

    // Runs until it ends, is stopped, or the node is deactivated or destroyed. The first step runs inside this call.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutines();

    // Calls `action` after scaled seconds; dropped like a routine.
    RoutineHandle Delay(float seconds, std::function<void()> action);

    // Brings the started hook forward; it runs once all the same.
    void EnsureStarted();

    // Removes the component at the frame's end; references to it are none from now on.
    void Destroy();

    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    virtual void OnStarted() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnResized() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}

private:
    friend class Node;
    friend class Hooks;
    friend class Routines;
    friend class Scenes;

    void RefreshRunning();
    void RunDestroyed();

    Node* _node = nullptr;
    const ComponentType* _type = nullptr;
    bool _enabled = true;
    bool _created = false;
    bool _started = false;
    bool _running = false;
    bool _hasRoutines = false;
    int _updateSlot = -1;
    int _lateUpdateSlot = -1;
};

template <class T>
const ComponentType& ComponentTypeOf() {
    static const ComponentType type = [] {
        ComponentType made{&ClassOf<T>()};
        // A hook that a class doesn't override keeps Component's own address.
        made.Updates = !std::is_same_v<decltype(&T::OnUpdate), void (Component::*)()>;
        made.LateUpdates = !std::is_same_v<decltype(&T::OnLateUpdate), void (Component::*)()>;
        made.Resizes = !std::is_same_v<decltype(&T::OnResized), void (Component::*)()>;
        made.Draws = std::is_base_of_v<DrawingPart, T>;
        made.ChangesMeshes = std::is_base_of_v<IMeshHook, T>;
        if constexpr (std::is_base_of_v<ILayoutElement, T>) {
            made.AsLayoutElement = [](Component* component) -> ILayoutElement* { return static_cast<T*>(component); };
        }
        if constexpr (std::is_base_of_v<ILayoutGroup, T>) {
            made.AsLayoutGroup = [](Component* component) -> ILayoutGroup* { return static_cast<T*>(component); };
        }
        if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>) {
            made.Make = []() -> std::shared_ptr<Component> { return std::make_shared<T>(); };
        }
        return made;
    }();
    return type;
}

}  // namespace vellicor::engine

#include "engine/Node.h"
