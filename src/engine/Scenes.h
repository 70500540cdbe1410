#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/Event.h"
#include "engine/Node.h"

namespace vellicor::engine {

// The scene on stage, and beside it what survives every change of scene.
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
    // Takes a root node along through every change of scene.
    void Persist(Node* node) { node->SetParent(_persistent.get()); }

    // Active components only.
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

    Event<std::string> Unloading;  // the old scene's name, before anything of it goes
    Event<std::string> Loaded;     // after its components were created and enabled, before they start

    void ChangeIfRequested();
    void Close();  // the application ends

private:
    static std::shared_ptr<Node> MakeRoot(std::string name);

    Builder _builder;
    std::string _name;
    std::optional<std::string> _requested;
    std::shared_ptr<Node> _root, _persistent;
};

}  // namespace vellicor::engine
