#pragma once

#include "engine/Node.h"
#include "engine/assets/Asset.h"

namespace vellicor::engine {

struct AssetData;

// An authored tree of nodes with their components. It is parsed once, and every instance is a copy whose hooks run
// inside the call that creates it.
class Template : public Asset {
public:
    static void Describe(auto& fields) { fields.template Class<Template, Asset>(); }

    explicit Template(std::shared_ptr<Node> prototype) : _prototype(std::move(prototype)) {}
    static std::shared_ptr<Template> Load(const AssetData& data);

    // Creates an instance under the parent, or at the root of the scene if the parent is null.
    Node* Instantiate(Node* parent = nullptr) const;
    Node* InstantiateAt(Vec3 worldPosition, Node* parent = nullptr) const;
    // Does the same and returns the first T in the instance, even on an inactive node. Throws NoneError if there is no
    // T.
    template <class T>
    T* Instantiate(Node* parent = nullptr) const {
        Node* node = Instantiate(parent);
        if (T* found = node->GetInChildren<T>(true)) return found;
        node->Destroy();
        throw NoneError(typeid(T).name());
    }
    // Creates an instance outside the scene, so that the caller can change it before Node::Adopt runs its hooks.
    std::shared_ptr<Node> InstantiateDetached() const;

    // Returns the tree that instances are copied from. Do not change it.
    const Node& Prototype() const { return *_prototype; }

protected:
    void OnDestroyed() override { _prototype = Node::Make(Name()); }

private:
    std::shared_ptr<Node> _prototype;
};

}  // namespace vellicor::engine
