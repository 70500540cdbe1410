#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"

namespace vellicor::engine {

class Scenes;

// An element of the scene tree. It has a name and a transform, and owns its children and components. A node that is not
// in a scene yet is inactive, so a whole tree can be built before any of its hooks run.
//
// Use plain pointers for parameters and locals. To keep a node or component beyond a call, store a Ref.
class Node : public Object {
public:
    // Creates a node that is not in any scene.
    static std::shared_ptr<Node> Make(std::string name = {});
    ~Node() override;

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    int Layer() const { return _layer; }
    void SetLayer(int layer, bool wholeTree = false);

    // ---- Tree ----
    Node* Parent() const;  // returns null for the top-level nodes of a scene
    // Destroyed children stay in this list until the end of the frame.
    const std::vector<std::shared_ptr<Node>>& Children() const { return _children; }
    int ChildCount() const;  // does not count destroyed children
    Node* Child(int index) const;
    Node* AddChild(std::string name = {});
    Node* Adopt(std::shared_ptr<Node> node);  // takes a node from Make, and runs its hooks now
    void SetParent(Node* parent, bool keepWorldPlace = true);
    int SiblingIndex() const;
    void SetSiblingIndex(int index);  // the order among siblings is the order of drawing
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(-1); }
    bool IsInside(const Node* ancestor) const;  // a node is inside itself
    Node* Find(std::string_view path) const;    // takes "Panel/Ok"; finds inactive nodes too; may return null
    std::string Path() const;

    bool ActiveSelf() const { return _activeSelf; }
    bool Active() const { return _active; }  // true in a scene, if all its ancestors are active too
    void SetActive(bool active);

    // Destroys the tree at the end of the frame. Every Ref into it becomes null at once.
    void Destroy();
    // Destroys the tree inside this call. Only its memory stays until the end of the frame.
    void DestroyNow();

    // Copies the tree with all its components. References within the tree point into the copy.
    Node* Copy(Node* parent) const;
    std::shared_ptr<Node> CopyDetached() const;

    // ---- Components ----
    template <class T>
    T* Add() {
        return static_cast<T*>(Add(ComponentTypeOf<T>()));
    }
    Component* Add(const ComponentType& type);
    const std::vector<std::shared_ptr<Component>>& Components() const { return _components; }

    template <class T>
    T* Get() const {
        for (const auto& component : _components) {
            if (T* found = As<T>(component.get())) return found;
        }
        return nullptr;
    }
    template <class T>
    T* GetOrAdd() {
        T* found = Get<T>();
        return found ? found : Add<T>();
    }
    template <class T>
    std::vector<T*> GetAll() const {
        std::vector<T*> found;
        for (const auto& component : _components) {
            if (T* wanted = As<T>(component.get())) found.push_back(wanted);
        }
        return found;
    }
    template <class T>
    T* GetInParents(bool inactiveToo = true) const {
        for (const Node* node = this; node; node = node->Parent()) {
            if (T* found = inactiveToo || node->Active() ? node->Get<T>() : nullptr) return found;
        }
        return nullptr;
    }
    // Searches depth first, starting with this node.
    template <class T>
    T* GetInChildren(bool inactiveToo = false) const {
        if (!inactiveToo && !_activeSelf) return nullptr;
        if (T* found = Get<T>()) return found;
        for (const auto& child : _children) {
            if (T* found = child->IsDestroyed() ? nullptr : child->GetInChildren<T>(inactiveToo)) return found;
        }
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAllInChildren(bool inactiveToo = false) const {
        std::vector<T*> found;
        CollectInChildren(inactiveToo, found);
        return found;
    }

    // ---- Transform ----
    Vec3 Position() const;  // in the parent's space
    void SetPosition(Vec3 position);
    const Quat& Rotation() const { return _rotation; }
    void SetRotation(const Quat& rotation);
    Vec3 Euler() const { return _rotation.Euler(); }
    void SetEuler(Vec3 degrees) { SetRotation(Quat::FromEuler(degrees)); }
    Vec3 Scale() const { return _scale; }
    void SetScale(Vec3 scale);
    void SetScale(float scale) { SetScale({scale, scale, scale}); }

    const Transform3& World() const;  // converts this node's space to world space
    Vec3 WorldPosition() const { return World().origin; }
    void SetWorldPosition(Vec3 position);
    Quat WorldRotation() const;
    void SetWorldRotation(const Quat& rotation);
    Vec3 WorldScale() const;  // keeps the signs, as far as the rotations allow
    Vec3 ToWorld(Vec3 point) const { return World().Point(point); }
    Vec3 ToLocal(Vec3 worldPoint) const { return World().Inverse().Point(worldPoint); }
    // Returns a number that changes whenever the world transform or the size of the node's rectangle does.
    unsigned PlaceVersion() const {
        World();
        return _placeVersion;
    }

    Rectangle* GetRectangle() const { return _rectangle; }

private:
    friend class Component;
    friend class Hooks;
    friend class Rectangle;
    friend class Scenes;

    template <class T>
    static T* As(Component* component) {
        if (component->IsDestroyed()) return nullptr;
        if constexpr (std::is_same_v<T, Component>) return component;
        return dynamic_cast<T*>(component);
    }
    template <class T>
    void CollectInChildren(bool inactiveToo, std::vector<T*>& found) const {
        if (!inactiveToo && !_activeSelf) return;
        for (T* component : GetAll<T>()) found.push_back(component);
        for (const auto& child : _children) {
            if (!child->IsDestroyed()) child->CollectInChildren(inactiveToo, found);
        }
    }

    void RefreshActive();
    void CollectActivation(bool parentActive, std::vector<std::shared_ptr<Component>>& changed);
    void MarkMoved() const;
    void ChildrenChanged();
    void EndLives();
    void RunDestroyHooks();
    std::shared_ptr<Node> Detach();

    std::string _name;
    Node* _parent = nullptr;
    std::vector<std::shared_ptr<Node>> _children;
    std::vector<std::shared_ptr<Component>> _components;
    Rectangle* _rectangle = nullptr;
    Quat _rotation;
    Vec3 _position;  // used only if the node has no rectangle
    Vec3 _scale{1, 1, 1};
    mutable Transform3 _world;
    mutable unsigned _placeVersion = 1;
    mutable bool _moved = true;
    bool _activeSelf = true;
    bool _active = false;
    bool _isSceneRoot = false;
    bool _hasLayoutGroup = false;
    int _layer = 0;
};

template <class T>
T* Component::Get() const {
    return _node->Get<T>();
}
template <class T>
T* Component::GetInParents() const {
    return _node->GetInParents<T>();
}
template <class T>
T* Component::GetInChildren(bool inactiveToo) const {
    return _node->GetInChildren<T>(inactiveToo);
}

}  // namespace vellicor::engine
