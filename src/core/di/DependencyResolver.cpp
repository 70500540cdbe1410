/*
 * Tracks a set of dependencies and reports each arrival and then the completion. Start asks the
 * handlers to resolve, and each answers through its callback, either inside Resolve or later from
 * an event. OnResolved takes the handler off the list, passes the object on and, once the list is
 * empty, makes the final call. Handlers have to be added before Start, which resolves only those
 * listed at that moment. The callbacks hold plain pointers to the handler and the resolver, so a
 * handler cancels its wait when it is destroyed.
 */
#include "core/di/DependencyResolver.h"

#include "core/di/Exceptions.h"

namespace vellicor::core {

void ContextDependency::Resolve(Resolved resolved) {
    auto ready = [this, resolved = std::move(resolved)](const std::shared_ptr<Object>& object) {
        resolved(*this, object);  // which may end this handler
    };
    _wait = std::make_shared<ContextCallback>(*_context, _type, ready, _onlyBinding);
    // The callback may run inside StartResolving and end this handler, which clears _wait; the
    // local copy keeps the wait alive until the call returns.
    auto wait = _wait;
    wait->StartResolving();
}

void ContextDependency::Stop() {
    if (auto wait = std::exchange(_wait, nullptr)) wait->Stop();
}

namespace {

// Stands between the service's event and the handler, which is no object of its own.
struct InitializedListener : Object {
    Action Call;
    void OnInitialized(IEInitialize&) {
        if (auto call = std::exchange(Call, nullptr)) call();
    }
};

// This also rejects an object that isn't an IEInitialize, so Resolve can use the result of its
// cast unchecked.
std::shared_ptr<Object> NotNone(std::shared_ptr<Object> dependency) {
    if (!dynamic_cast<IEInitialize*>(dependency.get())) throw std::invalid_argument("dependency is null");
    return dependency;
}

}  // namespace

// _type is read from _dependency, so _dependency must stay declared before it.
EInitializeDependency::EInitializeDependency(std::shared_ptr<Object> dependency)
    : _dependency(NotNone(std::move(dependency))), _type(ServiceType::OfObject(*_dependency)) {}

EInitializeDependency::EInitializeDependency(std::shared_ptr<Object> dependency, const ServiceType& type)
    : _dependency(NotNone(std::move(dependency))), _type(type) {
    if (!type.Accepts(_dependency.get())) {
        throw std::invalid_argument(ServiceType::OfObject(*_dependency).FullName() +
                                    " is not an instance of type: " + type.FullName());
    }
}

void EInitializeDependency::Resolve(Resolved resolved) {
    auto call = [this, object = _dependency, resolved = std::move(resolved)] {
        if (resolved) resolved(*this, object);
    };
    auto* service = dynamic_cast<IEInitialize*>(_dependency.get());
    // Initialized is raised once, so for a service that is already initialised the event would
    // never come.
    if (service->IsInitialized()) return call();
    auto listener = std::make_shared<InitializedListener>();
    listener->Call = call;
    service->Initialized.Add(listener, &InitializedListener::OnInitialized);
    _listener = listener;
}

void EInitializeDependency::Stop() {
    // Nothing is unsubscribed here. The cancel works by dropping the listener, so nothing else may
    // keep it alive.
    _listener = nullptr;
}

std::shared_ptr<DependencyResolver> DependencyResolver::OfTypes(IContext& context, const ServiceTypes& types,
                                                                AllComplete allComplete, OneComplete oneComplete) {
    auto resolver = std::make_shared<DependencyResolver>(std::move(allComplete), std::move(oneComplete));
    for (const ServiceType& type : types) {
        resolver->AddDependency(std::make_shared<ContextDependency>(context, type, false));
    }
    return resolver;
}

DependencyResolver& DependencyResolver::AddDependency(std::shared_ptr<IDependencyHandler> handler) {
    if (!handler) throw EDependencyException("dependency is null");
    _list.push_back(std::move(handler));
    return *this;
}

void DependencyResolver::Start() {
    // A callback may drop the last outside reference to the resolver. This also means that the
    // resolver must be owned by a shared_ptr.
    std::shared_ptr<Object> keep = shared_from_this();
    if (_list.empty()) return Call(std::exchange(_allComplete, nullptr));
    // OnResolved erases from _list during this loop. The copy keeps the iterators valid and the
    // handlers alive while their own callbacks run.
    auto pending = _list;
    for (auto handler = pending.rbegin(); handler != pending.rend() && !_stopped; ++handler) {
        (*handler)->Resolve([this](IDependencyHandler& resolved, const std::shared_ptr<Object>& object) {
            OnResolved(resolved, object);
        });
    }
}

void DependencyResolver::OnResolved(IDependencyHandler& handler, const std::shared_ptr<Object>& object) {
    std::shared_ptr<Object> keep = shared_from_this();
    auto found = std::ranges::find(_list, &handler, [](const auto& item) { return item.get(); });
    // A handler that has already been counted is ignored.
    if (found == _list.end()) return;
    std::shared_ptr<IDependencyHandler> done = *found;
    _list.erase(found);
    // A copy, since the callback may stop this; it may also make the last of the others arrive.
    if (OneComplete oneComplete = _oneComplete) oneComplete(object);
    // With A and B left, A's callback may make B arrive. The nested call then empties the list and
    // takes _allComplete, so the outer call, which finds the list empty too, gets only an empty
    // function.
    if (_list.empty()) Call(std::exchange(_allComplete, nullptr));
}

void DependencyResolver::Stop() {
    _stopped = true;
    for (const auto& handler : _list) handler->Stop();
    _allComplete = nullptr;
    _oneComplete = nullptr;
}

}  // namespace vellicor::core
