/*
 * Brings up one project context and keeps it for the whole run. InitializeStatic looks for it in
 * the scenes and then makes it from the template; InitializeProject registers its container,
 * starts it and makes its node persist. A flag shared through the application records that this
 * has happened.
 */
#include "core/di/ProjectContext.h"

#include "core/di/Exceptions.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"

namespace vellicor::core {

namespace {

struct ProjectState {
    bool IsInitialized = false;
};

ProjectState& State() {
    return App().Shared<ProjectState>();
}

}  // namespace

void ProjectContext::InitializeStatic() {
    if (State().IsInitialized) return;
    auto* context = App().GetScenes().Find<ProjectContext>();
    if (!context) {
        if (auto shipped = App().GetAssets().Find<Template>("ProjectContext")) {
            context = shipped->Instantiate()->GetInChildren<ProjectContext>(true);
        }
    }
    // If OnCreated has already initialised this context, the call changes nothing: the flag is set
    // and its container is registered.
    if (context) context->InitializeProject();
}

void ProjectContext::InitializeProject() {
    if (!State().IsInitialized) {
        // Set before Initialize, because a service that starts there may look up another and so
        // enter InitializeStatic again.
        State().IsInitialized = true;
        GetGlobalContext().RegisterContext(InternalContext);
        Initialize();
        App().GetScenes().Persist(GetNode());
    } else if (!IsContextRegistered(InternalContext.get())) {
        // Another project context is already in use, so this one goes, together with its node.
        GetNode()->Destroy();
    }
}

void ProjectContext::RegisterContext(const std::shared_ptr<IContext>& context) {
    if (!context) throw std::invalid_argument("context is null");
    if (IsContextRegistered(context.get())) {
        throw EMultipleContextException(ServiceType::OfObject(*ObjectOf(context.get())));
    }
    // The project context comes first, so that its container is asked before this one in look-ups.
    InitializeStatic();
    GetGlobalContext().RegisterContext(context);
}

bool ProjectContext::IsProjectContext() {
    return State().IsInitialized && GetGlobalContext().ContextCount() > 0;
}

}  // namespace vellicor::core
