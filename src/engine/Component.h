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

// Holds what the engine needs to know about a component's class.
struct ComponentType {
    const ClassInfo* Class = nullptr;
    bool Updates = false;
    bool LateUpdates = false;
    bool Resizes = false;
    bool Draws = false;          // the class is a DrawingPart
    bool ChangesMeshes = false;  // the class is an IMeshHook
    std::shared_ptr<Component> (*Make)() = nullptr;  // null for abstract classes
    // These cast the component to its layout interfaces. They are null if the class takes no part in layout.
    ILayoutElement* (*AsLayoutElement)(Component*) = nullptr;
    ILayoutGroup* (*AsLayoutGroup)(Component*) = nullptr;
};

template <class T>
const ComponentType& ComponentTypeOf();

// A piece of behaviour that a node owns. The engine calls its hooks in this order:
//
//     OnCreated      once, inside the call that adds the component or its tree; on an inactive node, at activation
//     OnEnabled      each time both the component and its node become active
//     OnStarted      once, before the first update
//     OnUpdate       every frame
//     OnLateUpdate   every frame, after the tweens
//     OnResized      after the node's rectangle has changed its size
//     OnDisabled     each time the component or its node becomes inactive
//     OnDestroyed    once, if OnCreated ran; a parent's hook runs before its children's
//
// An exception that leaves a hook is logged and ends only that call.
class Component : public Object {
public:
    static void Describe(auto& fields) {
        fields.template Class<Component>();
        fields("enabled", &Component::_enabled);
    }

    Node* GetNode() const { return _node; }
    Rectangle* GetRectangle() const;  // returns null if the node has no rectangle
    const ComponentType& Type() const { return *_type; }

    bool Enabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    bool IsActive() const { return _running; }  // true if it is enabled and its node is active

    // These return the first component of a class or interface, or null. All three search this node; the second goes
    // on with its ancestors and the third with its descendants.
    template <class T>
    T* Get() const;
    template <class T>
    T* GetInParents() const;
    template <class T>
    T* GetInChildren(bool inactiveToo = false) const;

    // The routine runs until it ends, it is stopped, or the node is deactivated or destroyed. Its first step runs inside
    // this call.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutines();

    // Calls `action` after that many scaled seconds, unless the routines of this component are stopped first.
    RoutineHandle Delay(float seconds, Action action);

    // Runs OnStarted now if it has not run yet.
    void EnsureStarted();

    // Removes the component at the frame's end; every Ref to it becomes null at once.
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
