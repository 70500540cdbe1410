/*
 * Runs the start and end of containers that belong to assets and to scene nodes. Both kinds bind
 * their services in InitContainer and then initialise the container. A scriptable context first
 * waits for its dependencies and registers its container itself; a node's container is registered
 * by the subclass, before Initialize.
 */
#include "core/di/MonoContextBase.h"

#include "core/di/Exceptions.h"
#include "core/di/ProjectContext.h"

namespace vellicor::core {

void ScriptableContext::Initialize() {
    if (_initState != InitState::None) throw EMultipleInitializationException(ServiceType::OfObject(*this));
    _initState = InitState::Started;
    ServiceTypes dependencies = Dependencies();
    if (dependencies.empty()) return Finish();
    _dependencyResolver =
        DependencyResolver::OfTypes(App().Shared<GlobalContext>(), dependencies, [this] { Finish(); });
    // If all dependencies are ready, Finish runs inside this call; otherwise the state stays
    // Started until the last one arrives.
    _dependencyResolver->Start();
}

void ScriptableContext::Finish() {
    // Registering first lets global look-ups find a service as soon as InitContainer binds it.
    ProjectContext::RegisterContext(InternalContext);
    InitContainer();
    InternalContext->Initialize();
    _initState = InitState::Initialized;
}

void ScriptableContext::Unload() {
    if (_initState != InitState::Initialized) return;
    _initState = InitState::Unloaded;
    if (_dependencyResolver) _dependencyResolver->Stop();
    InternalContext->Unload();
}

std::shared_ptr<Object> MonoContextBase::GetInstanceOfType(const ServiceType& type) {
    if (!IsInitialized()) throw ENotInitializedException(ServiceType::OfObject(*this));
    return InternalContext->GetInstanceOfType(type);
}

void MonoContextBase::Initialize() {
    if (IsInitialized()) return;
    InitContainer();
    InternalContext->Initialize();
    // A copy, since a service that starts here may cause an Unload, which empties the member.
    auto contexts = _scriptableContexts;
    for (const auto& context : contexts) {
        if (context) context->Initialize();
    }
}

void MonoContextBase::Unload() {
    // Taking the list means a second Unload finds no contexts. They end in reverse order of
    // starting, and this object's own container, which started first, goes last.
    auto contexts = std::exchange(_scriptableContexts, {});
    for (auto context = contexts.rbegin(); context != contexts.rend(); ++context) {
        if (*context) (*context)->Unload();
    }
    InternalContext->Unload();
}

void SceneContext::OnCreated() {
    ProjectContext::RegisterContext(InternalContext);
    Initialize();
}

void SceneContext::OnDestroyed() {
    Unload();
    // Unregistering comes last, so the container is still listed while its services stop.
    ProjectContext::UnregisterContext(InternalContext.get());
}

}  // namespace vellicor::core
