#pragma once

#include "engine/Application.h"
#include "engine/Scenes.h"

namespace vellicor::core {

// The one component of a class on a node of its own that survives every change of scene: made at its first use, made
// anew if it was destroyed, none once the application ends.
template <class T>
T* PersistentHost() {
    struct Host {
        Ref<T> Instance;
    };
    if (!Application::Running() || App().GetScenes().PersistentRoot()->IsDestroyed()) return nullptr;
    Ref<T>& instance = App().Shared<Host>().Instance;
    if (!instance) instance = App().GetScenes().PersistentRoot()->AddChild(ClassOf<T>().name)->template Add<T>();
    return instance.Get();
}

}  // namespace vellicor::core
