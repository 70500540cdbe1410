#pragma once

#include "core/di/ContextBase.h"
#include "engine/Application.h"

namespace vellicor::core {

// All registered containers of the run as one: who asks for a service gets it from the first container that has it.
class GlobalContext : public Object, public IContext {
public:
    // Tells of every type that the container holds already.
    void RegisterContext(const std::shared_ptr<IContext>& context);
    bool UnregisterContext(const IContext* context);
    bool IsContextRegistered(const IContext* context) const;
    size_t ContextCount() const { return _contexts.size(); }

    ServiceTypes GetBoundTypes() const override;
    std::shared_ptr<Object> GetInstanceOfType(const ServiceType& type) override;

    // Calls back once with services that are bound and, unless that is enough, initialised: at once when they are
    // already. What is returned calls it off; letting go of it doesn't.
    //
    //     AddCallback<IAdsManager>([](Ref<IAdsManager> ads) { ... });
    template <class... T>
    std::shared_ptr<IStoppable> AddCallback(std::type_identity_t<std::function<void(Ref<T>...)>> callback,
                                            bool onlyBind = false) {
        return AddContextCallback<T...>(*this, std::move(callback), onlyBind);
    }

private:
    void OnTypeBound(const ServiceType& type) { TypeBound(type); }
    void OnObjectInitialized(IEInitialize& object) { ObjectInitialized(object); }

    std::vector<std::shared_ptr<IContext>> _contexts;
};

}  // namespace vellicor::core
