#pragma once

#include "core/di/DependencyResolver.h"

namespace vellicor::core {

// Constructs an object as soon as the services that its constructor takes are bound (they may still be starting), and
// passes it to the callback once. Destroying the resolver cancels the wait.
class ConstructorResolver : public Object, public IStoppable {
public:
    using Arguments = std::vector<std::shared_ptr<Object>>;
    using Construct = std::function<std::shared_ptr<Object>(const Arguments&)>;
    using Result = std::function<void(const std::shared_ptr<Object>&)>;

    ConstructorResolver(IContext& context, ServiceTypes types, Construct construct, Result onResolved)
        : _context(&context),
          _types(std::move(types)),
          _construct(std::move(construct)),
          _onResolved(std::move(onResolved)) {}

    void Start();
    void Stop() override;

private:
    void Take(size_t index, const std::shared_ptr<Object>& object);
    void Deliver();

    Ref<IContext> _context;
    ServiceTypes _types;
    Construct _construct;
    Result _onResolved;
    size_t _missing = 0;
    Arguments _arguments;
    std::vector<std::shared_ptr<ContextDependency>> _handlers;
};

// Binds a finished object under its own class.
class ContextBinding : public IContextBinding {
public:
    ContextBinding(IOpenContext& context, std::shared_ptr<Object> object);
    IContextBinding& As(const ServiceType& type) override;
    using IContextBinding::As;
    void Stop() override {}

private:
    Ref<IOpenContext> _context;
    std::shared_ptr<Object> _object;
};

// Binds an object once it has been constructed: first under the types added meanwhile, in reverse order, and then under
// its own class.
class ConstructorContextBinding : public IContextBinding {
public:
    ConstructorContextBinding(IOpenContext& context, IContext& argumentsFrom, const ServiceType& type,
                              ServiceTypes arguments, ConstructorResolver::Construct construct);
    ~ConstructorContextBinding() override { Stop(); }
    IContextBinding& As(const ServiceType& type) override;
    using IContextBinding::As;
    void Stop() override;

private:
    void OnResolved(const std::shared_ptr<Object>& object);

    Ref<IOpenContext> _context;
    ServiceTypes _targetTypes;
    std::shared_ptr<Object> _target;
    std::shared_ptr<ConstructorResolver> _resolver;
};

}  // namespace vellicor::core
