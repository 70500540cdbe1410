#pragma once

#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"

namespace vellicor::tests {

// Makes the running game find this service from now on, whether it has bound one of its own or not.
template <class T>
void ReplaceService(const std::shared_ptr<std::type_identity_t<T>>& service) {
    struct Owner : ContextOwner {
        using ContextOwner::InternalContext;
    };
    auto replacement = std::make_shared<ContextBase>();
    replacement->Bind<T>(service);
    // The first container that has a service answers, so the game's own goes to the end.
    const std::shared_ptr<ContextBase> own = App().GetScenes().Find<ProjectContext>()->*&Owner::InternalContext;
    ProjectContext::UnregisterContext(own.get());
    ProjectContext::GetGlobalContext().RegisterContext(replacement);
    ProjectContext::GetGlobalContext().RegisterContext(own);
}

}  // namespace vellicor::tests
