#pragma once

#include <functional>
#include <utility>

#include "core/di/IContext.h"

namespace vellicor::core {

// Waits until a service is bound and, unless `onlyBind` is set, initialised; then it calls the callback once. The
// context or service that it waits for keeps it alive, so the caller does not have to.
class ContextCallback : public Object, public IStoppable {
public:
    using Ready = std::function<void(const std::shared_ptr<Object>&)>;

    ContextCallback(IContext& context, const ServiceType& type, Ready ready, bool onlyBind)
        : _context(&context), _type(type), _ready(std::move(ready)), _onlyBind(onlyBind) {}

    void StartResolving();
    void Stop() override;

private:
    void OnTypeBound(const ServiceType& type);
    void OnObjectInitialized();
    void Take(const std::shared_ptr<Object>& object);
    void Finish(const std::shared_ptr<Object>& object);

    Ref<IContext> _context;
    ServiceType _type;
    Ready _ready;
    bool _onlyBind;
    bool _waitsForContext = false;
    Ref<IEInitialize> _object;  // the service whose initialisation is awaited
};

// Does the same for several services. The callback receives them in the order they were asked for.
class DelegateContextCallback : public Object, public IStoppable {
public:
    using Target = std::function<void(const std::vector<std::shared_ptr<Object>>&)>;

    DelegateContextCallback(IContext& context, ServiceTypes types, Target target, bool onlyBind)
        : _context(&context), _types(std::move(types)), _target(std::move(target)), _onlyBind(onlyBind) {}

    void StartResolving();
    void Stop() override;

private:
    void Take(size_t index, const std::shared_ptr<Object>& object);
    void TryInvoke();

    Ref<IContext> _context;
    ServiceTypes _types;
    Target _target;
    bool _onlyBind;
    size_t _missing = 0;
    std::vector<std::shared_ptr<Object>> _arguments;
    std::vector<std::weak_ptr<ContextCallback>> _waits;  // weak, because they own this object
};

// Calls the callback once, when the given context has services of all these types.
template <class... T>
std::shared_ptr<IStoppable> AddContextCallback(IContext& context, std::function<void(Ref<T>...)> callback,
                                               bool onlyBind) {
    auto target = [callback = std::move(callback)](const std::vector<std::shared_ptr<Object>>& objects) {
        [&]<size_t... Index>(std::index_sequence<Index...>) {
            callback(ToService<T>(objects[Index])...);
        }(std::index_sequence_for<T...>());
    };
    auto wait = std::make_shared<DelegateContextCallback>(context, ServiceTypes{ServiceType::Of<T>()...},
                                                          std::move(target), onlyBind);
    wait->StartResolving();
    return wait;
}

}  // namespace vellicor::core
