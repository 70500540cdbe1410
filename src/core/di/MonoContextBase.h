#pragma once

#include "core/di/ContextBase.h"
#include "engine/Component.h"
#include "engine/assets/Asset.h"

namespace vellicor::core {

// A base class for objects that own a container. It gives InitContainer short forms of the bind calls.
class ContextOwner {
public:
    virtual ~ContextOwner() = default;
    // This is called once, after the container is registered and before it is initialised. A service bound here can be
    // found at once and starts when this returns; one that is bound later starts immediately.
    virtual void InitContainer() = 0;

protected:
    template <class T, class Service>
    void Bind(Service&& object) {
        InternalContext->Bind<T>(std::forward<Service>(object));
    }
    void Bind(const ServiceType& type, const std::shared_ptr<Object>& object) { InternalContext->Bind(type, object); }
    template <class T, class Service>
    void BindWithImplementation(Service&& object) {
        InternalContext->BindWithImplementation<T>(std::forward<Service>(object));
    }
    template <class T, class... Factory>
    void BindLazy(Factory&&... getInstance) {
        InternalContext->BindLazy<T>(std::forward<Factory>(getInstance)...);
    }
    template <class T, class... Argument>
    std::shared_ptr<IContextBinding> BindConstructed() {
        return InternalContext->BindConstructed<T, Argument...>();
    }

    std::shared_ptr<ContextBase> InternalContext = std::make_shared<ContextBase>();
};

// An asset with services of its own, which start once the services that it declares as dependencies are ready.
class ScriptableContext : public Asset, public ContextOwner {
public:
    static void Describe(auto& fields) { fields.template Class<ScriptableContext, Asset>(); }

    bool IsInitialized() const { return _initState == InitState::Initialized; }
    void Initialize();
    virtual void Unload();

protected:
    virtual ServiceTypes Dependencies() const { return {}; }

private:
    enum class InitState { None, Started, Initialized, Unloaded };
    void Finish();

    InitState _initState = InitState::None;
    std::shared_ptr<DependencyResolver> _dependencyResolver;
};

// A container that lives with a node of the scene.
class MonoContextBase : public Component, public ContextOwner {
public:
    static void Describe(auto& fields) {
        fields.template Class<MonoContextBase, Component>();
        fields("scriptableContexts", &MonoContextBase::_scriptableContexts);
    }

    bool IsInitialized() const { return InternalContext->IsInitialized(); }
    bool IsUnloaded() const { return InternalContext->IsUnloaded(); }
    // Throws if the container is not initialised yet.
    virtual std::shared_ptr<Object> GetInstanceOfType(const ServiceType& type);

protected:
    void Initialize();
    virtual void Unload();

private:
    std::vector<std::shared_ptr<ScriptableContext>> _scriptableContexts;
};

// Adds the services of one scene while it is loaded.
class SceneContext : public MonoContextBase {
public:
    static void Describe(auto& fields) { fields.template Class<SceneContext, MonoContextBase>(); }
    void OnCreated() override;
    void OnDestroyed() override;
};

}  // namespace vellicor::core
