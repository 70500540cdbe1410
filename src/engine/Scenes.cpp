/*
 * Swaps the scene tree when a change has been requested: ChangeIfRequested announces the old
 * scene, puts an empty root in place, tears the old tree down, and then builds and announces the
 * new one. A second root is left untouched until Close.
 */
#include "engine/Scenes.h"

#include "engine/Application.h"
#include "engine/Hooks.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/assets/Assets.h"

namespace vellicor::engine {

Scenes::Scenes() : _root(MakeRoot("Scene")), _persistent(MakeRoot("Persistent")) {}
Scenes::~Scenes() = default;

std::shared_ptr<Node> Scenes::MakeRoot(std::string name) {
    std::shared_ptr<Node> root = Node::Make(std::move(name));
    root->_isSceneRoot = true;
    root->_active = true;
    return root;
}

void Scenes::ChangeIfRequested() {
    if (!_requested) return;
    std::string next = std::move(*_requested);
    // Cleared before any callback runs, so a Load made by a handler or the builder waits for the
    // next call.
    _requested.reset();
    Contain([&] { Unloading(_name); });
    std::shared_ptr<Node> old = std::exchange(_root, MakeRoot(next));
    old->EndLives();
    old->RunDestroyHooks();
    App().GetHooks().KeepUntilFrameEnd(std::move(old));
    _name = next;
    if (_builder) Contain([&] { _builder(next, _root.get()); });
    App().GetMainThread().Open();
    // In the next frame, when the old scene's memory is free.
    App().GetMainThread().Post([] { App().GetAssets().ReleaseUnreferenced(); });
    App().MarkChanged();
    Contain([&] { Loaded(next); });
}

void Scenes::Close() {
    for (const auto& root : {_root, _persistent}) {
        root->EndLives();
        root->RunDestroyHooks();
    }
}

}  // namespace vellicor::engine
