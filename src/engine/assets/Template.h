#pragma once

#include "engine/Node.h"
#include "engine/assets/Asset.h"

namespace vellicor::engine {

struct AssetData;

// A tree of nodes with their components, as an author wrote it. It is read once; every instance is a copy, whose hooks
// run inside the call.
class Template : public Asset {
public:
    static void Describe(auto& fields) { fields.template Class<Template, Asset>(); }

    explicit Template(std::shared_ptr<Node> prototype) : _prototype(std::move(prototype)) {}
    static std::shared_ptr<Template> Load(const AssetData& data);

    // Under a parent; without one at the root of the scene.
    Node* Instantiate(Node* parent = nullptr) const;
    Node* InstantiateAt(Vec3 worldPosition, Node* parent = nullptr) const;
    // The same, giving the first component of a class in it, inactive nodes too; throws NoneError without one.
    template <class T>
    T* Instantiate(Node* parent = nullptr) const {
        Node* node = Instantiate(parent);
        if (T* found = node->GetInChildren<T>(true)) return found;
        node->Destroy();
        throw NoneError(typeid(T).name());
    }
    // An instance that hangs nowhere yet: for changes before its hooks run. Node::Adopt takes it in.
    std::shared_ptr<Node> InstantiateDetached() const;

    // The tree that is copied; for reading.
    const Node& Prototype() const { return *_prototype; }

protected:
    void OnDestroyed() override { _prototype = Node::Make(Name()); }

private:
    std::shared_ptr<Node> _prototype;
};

}  // namespace vellicor::engine
