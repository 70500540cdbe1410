#pragma once

#include "core/di/ContextCallback.h"

namespace vellicor::core {

// Waits for one dependency.
class IDependencyHandler : public IStoppable {
public:
    using Resolved = std::function<void(IDependencyHandler&, const std::shared_ptr<Object>&)>;
    virtual void Resolve(Resolved resolved) = 0;
    virtual ServiceType Type() const = 0;
};

// Waits for a service by its type. Destroying the handler cancels the wait.
class ContextDependency : public IDependencyHandler {
public:
    ContextDependency(IContext& context, const ServiceType& type, bool onlyBinding)
        : _context(&context), _type(type), _onlyBinding(onlyBinding) {}
    ~ContextDependency() override { Stop(); }

    void Resolve(Resolved resolved) override;
    ServiceType Type() const override { return _type; }
    void Stop() override;

private:
    Ref<IContext> _context;
    ServiceType _type;
    bool _onlyBinding;
    std::shared_ptr<ContextCallback> _wait;
};

// Waits until one given service is initialised. Destroying the handler cancels the wait.
class EInitializeDependency : public IDependencyHandler {
public:
    explicit EInitializeDependency(std::shared_ptr<Object> dependency);
    EInitializeDependency(std::shared_ptr<Object> dependency, const ServiceType& type);
    ~EInitializeDependency() override { Stop(); }

    void Resolve(Resolved resolved) override;
    ServiceType Type() const override { return _type; }
    void Stop() override;

private:
    std::shared_ptr<Object> _dependency;
    ServiceType _type;
    std::shared_ptr<Object> _listener;
};

// Waits for a set of dependencies. It calls `oneComplete` as each one arrives, and `allComplete` once after the last.
// Destroying the resolver cancels the wait.
class DependencyResolver : public Object, public IStoppable {
public:
    using AllComplete = Action;
    using OneComplete = std::function<void(const std::shared_ptr<Object>&)>;

    explicit DependencyResolver(AllComplete allComplete, OneComplete oneComplete = {})
        : _allComplete(std::move(allComplete)), _oneComplete(std::move(oneComplete)) {}
    // Returns a resolver that waits until the context has initialised services of all these types.
    static std::shared_ptr<DependencyResolver> OfTypes(IContext& context, const ServiceTypes& types,
                                                       AllComplete allComplete, OneComplete oneComplete = {});

    DependencyResolver& AddDependency(std::shared_ptr<IDependencyHandler> handler);
    // Dependencies that are already met complete inside this call, in reverse order of adding.
    void Start();
    void Stop() override;

private:
    void OnResolved(IDependencyHandler& handler, const std::shared_ptr<Object>& object);

    AllComplete _allComplete;
    OneComplete _oneComplete;
    std::vector<std::shared_ptr<IDependencyHandler>> _list;
    bool _stopped = false;
};

}  // namespace vellicor::core
