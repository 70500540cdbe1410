#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/Event.h"
#include "engine/Node.h"

namespace vellicor::engine {

// Holds the current scene, and beside it the nodes that survive a change of scene.
class Scenes {
public:
    // Fills a new scene's root with its content.
    using Builder = std::function<void(const std::string& name, Node* root)>;

    Scenes();
    ~Scenes();

    void SetBuilder(Builder builder) { _builder = std::move(builder); }
    // The change happens at the start of the next frame; the last request of a frame counts.
    void Load(std::string name) { _requested = std::move(name); }
    const std::string& Name() const { return _name; }
    bool IsLoading() const { return _requested.has_value(); }

    Node* Root() const { return _root.get(); }
    Node* PersistentRoot() const { return _persistent.get(); }
    // Keeps a top-level node through every change of scene.
    void Persist(Node* node) { node->SetParent(_persistent.get()); }

    // These search active nodes only.
    template <class T>
    T* Find() const {
        T* found = _root->GetInChildren<T>();
        return found ? found : _persistent->GetInChildren<T>();
    }
    template <class T>
    std::vector<T*> FindAll() const {
        std::vector<T*> found = _root->GetAllInChildren<T>();
        for (T* component : _persistent->GetAllInChildren<T>()) found.push_back(component);
        return found;
    }

    Event<std::string> Unloading;  // raised with the old scene's name, before anything is destroyed
    Event<std::string> Loaded;     // raised after OnCreated and OnEnabled of its components, before OnStarted

    void ChangeIfRequested();
    void Close();  // called when the application ends

private:
    static std::shared_ptr<Node> MakeRoot(std::string name);

    Builder _builder;
    std::string _name;
    std::optional<std::string> _requested;
    std::shared_ptr<Node> _root, _persistent;
};

}  // namespace vellicor::engine
