#pragma once

#include "engine/Application.h"
#include "engine/Scenes.h"

namespace vellicor::app {

// An empty node that lives through all scenes; the levels in play hang there.
struct PersistentSceneRoot {
    static Node* Instance() {
        struct Holder {
            Ref<Node> Root;
        };
        Ref<Node>& root = App().Shared<Holder>().Root;
        if (!root) root = App().GetScenes().PersistentRoot()->AddChild("PersistentSceneRoot");
        return root.Get();
    }
};

}  // namespace vellicor::app
