/*
 * Waits for the arguments of a constructor, builds the object and binds it in a context. A
 * ConstructorContextBinding starts a resolver, which fills one slot per argument, at once in Start
 * or later through Take. The last slot leads to Deliver, which constructs the object and hands it
 * to OnResolved for binding. Stopping the binding stops the resolver and so the wait.
 */
#include "core/di/ConstructorResolver.h"

#include <stdexcept>

namespace vellicor::core {

namespace {

void BindAs(IOpenContext& context, const std::shared_ptr<Object>& object, const ServiceType& type) {
    if (!type.Accepts(object.get())) {
        throw std::invalid_argument(ServiceType::OfObject(*object).FullName() + " is not instanceOfType " +
                                    type.FullName());
    }
    context.Bind(type, object);
}

}  // namespace

void ConstructorResolver::Start() {
    // Holds the resolver alive while callbacks run, even if one of them drops its last owner. This
    // needs a resolver that is owned by a shared_ptr.
    std::shared_ptr<Object> keep = shared_from_this();
    _missing = _types.size();
    _arguments.resize(_types.size());
    for (size_t i = 0; i < _types.size(); ++i) {
        if (std::shared_ptr<Object> object = _context->GetInstanceOfType(_types[i])) {
            _arguments[i] = object;
            --_missing;
            continue;
        }
        auto handler = std::make_shared<ContextDependency>(*_context, _types[i], true);
        _handlers.push_back(handler);
        handler->Resolve([this, i](IDependencyHandler&, const std::shared_ptr<Object>& arrived) { Take(i, arrived); });
    }
    // Covers an empty argument list and arguments that were all found above. If a handler already
    // delivered from inside the loop, the second Deliver finds no callback and does nothing.
    if (_missing == 0) Deliver();
}

void ConstructorResolver::Take(size_t index, const std::shared_ptr<Object>& object) {
    std::shared_ptr<Object> keep = shared_from_this();
    // A repeated arrival must not lower the count twice, or construction would begin with empty
    // slots.
    if (_arguments[index]) return;
    _arguments[index] = object;
    if (--_missing == 0) Deliver();
}

void ConstructorResolver::Deliver() {
    // The callback is taken out before it is used, so a nested call can't construct a second
    // object. After Stop it is empty, and nothing is constructed.
    Result onResolved = std::exchange(_onResolved, nullptr);
    if (onResolved) onResolved(_construct(_arguments));
}

void ConstructorResolver::Stop() {
    _onResolved = nullptr;
    for (auto handler = _handlers.rbegin(); handler != _handlers.rend(); ++handler) (*handler)->Stop();
}

ContextBinding::ContextBinding(IOpenContext& context, std::shared_ptr<Object> object)
    : _context(&context), _object(std::move(object)) {
    if (!_object) throw std::invalid_argument("obj is null");
    context.Bind(ServiceType::OfObject(*_object), _object);
}

IContextBinding& ContextBinding::As(const ServiceType& type) {
    BindAs(*_context, _object, type);
    return *this;
}

ConstructorContextBinding::ConstructorContextBinding(IOpenContext& context, IContext& argumentsFrom,
                                                     const ServiceType& type, ServiceTypes arguments,
                                                     ConstructorResolver::Construct construct)
    : _context(&context), _targetTypes{type} {
    _resolver =
        std::make_shared<ConstructorResolver>(argumentsFrom, std::move(arguments), std::move(construct),
                                              [this](const std::shared_ptr<Object>& object) { OnResolved(object); });
    // Start may deliver before it returns, in which case the object is bound already and a later
    // As binds directly.
    _resolver->Start();
}

IContextBinding& ConstructorContextBinding::As(const ServiceType& type) {
    if (_target) {
        _context->Bind(type, _target);
    } else {
        _targetTypes.push_back(type);
    }
    return *this;
}

void ConstructorContextBinding::OnResolved(const std::shared_ptr<Object>& object) {
    _target = object;
    // The loop uses only locals, so a Bind that leads back to Stop can't disturb it. With type T,
    // then As(A) and As(B), the order is B, A, T.
    ServiceTypes types = std::exchange(_targetTypes, {});
    Ref<IOpenContext> context = _context;
    for (auto type = types.rbegin(); type != types.rend(); ++type) BindAs(*context, object, *type);
}

void ConstructorContextBinding::Stop() {
    if (_resolver) _resolver->Stop();
    _targetTypes.clear();
}

}  // namespace vellicor::core
