#pragma once

#include "core/di/ContextBase.h"
#include "engine/Application.h"

namespace vellicor::core {

// Presents all registered containers as one. A look-up returns the service from the first container that has it.
class GlobalContext : public Object, public IContext {
public:
    // Raises TypeBound for every type that the container already holds.
    void RegisterContext(const std::shared_ptr<IContext>& context);
    bool UnregisterContext(const IContext* context);
    bool IsContextRegistered(const IContext* context) const;
    size_t ContextCount() const { return _contexts.size(); }

    ServiceTypes GetBoundTypes() const override;
    std::shared_ptr<Object> GetInstanceOfType(const ServiceType& type) override;

    // Calls the callback once the services are bound and, unless `onlyBind` is set, initialised; if they already are,
    // it is called at once. To cancel, call Stop on the result; dropping the result does not cancel.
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
