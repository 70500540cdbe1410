/*
 * Keeps services by type and drives them from binding through start to unloading. BindInstance is
 * where instances enter, including those a lazy factory makes at look-up, and it starts them
 * itself once Initialize has begun. Dependencies and constructor arguments are sought in the
 * global context, while results are bound here. Pending waits are kept in _stoppables so that
 * Unload can end them.
 */
#include "core/di/ContextBase.h"

#include "core/di/Exceptions.h"
#include "core/di/GlobalContext.h"
#include "core/extensions/CollectionExtensions.h"

namespace vellicor::core {

void ContextBase::Bind(const ServiceType& type, const std::shared_ptr<Object>& object) {
    if (!type.Accepts(object.get())) {
        throw std::invalid_argument("obj is not instance of type: " + type.FullName());
    }
    BindInstance(type, object, true);
}

void ContextBase::BindInstance(const ServiceType& type, const std::shared_ptr<Object>& object, bool isNew) {
    if (_isUnloaded) return;
    if (!object) throw std::invalid_argument("obj is null");
    if (_map.Has(type)) throw EMultipleInstanceException(type);
    _map.Add(type, object);
    // Announced after the entry is in the map, so listeners can look it up. A lazy service was
    // announced by AddLazy already and passes false.
    if (isNew) TypeBound(type);
    if (dynamic_cast<IEUnload*>(object.get())) AddOnce(_unloads, object);
    // An object bound under two types is listed, and so started, once. Before Initialize it only
    // waits in the list.
    if (dynamic_cast<IEInitialize*>(object.get()) && AddOnce(_initializes, object) && _isInitialized) {
        InitializeObject(object);
    }
}

void ContextBase::AddLazy(const ServiceType& type, Factory factory) {
    if (_map.Has(type) || _lazy.Has(type)) throw EMultipleInstanceException(type);
    _lazy.Add(type, std::move(factory));
    TypeBound(type);
}

std::shared_ptr<IContextBinding> ContextBase::AddConstructed(const ServiceType& type, ServiceTypes arguments,
                                                             ConstructorResolver::Construct construct) {
    auto binding = std::make_shared<ConstructorContextBinding>(*this, App().Shared<GlobalContext>(), type,
                                                               std::move(arguments), std::move(construct));
    _stoppables.push_back(binding);
    return binding;
}

ServiceTypes ContextBase::GetBoundTypes() const {
    ServiceTypes types;
    for (const auto& [type, object] : _map.Entries) types.push_back(type);
    for (const auto& [type, factory] : _lazy.Entries) types.push_back(type);
    return types;
}

std::shared_ptr<Object> ContextBase::GetInstanceOfType(const ServiceType& type) {
    if (_isUnloaded) return nullptr;
    if (const auto* object = _map.Find(type)) return *object;
    const Factory* lazy = _lazy.Find(type);
    if (!lazy) return nullptr;
    // Copied because the factory may bind further lazy services, which can move the entries and
    // leave the pointer dangling.
    Factory factory = *lazy;
    std::shared_ptr<Object> object = factory();
    if (object) BindInstance(type, object, false);
    return object;
}

void ContextBase::Initialize() {
    if (_isInitialized || _isUnloaded) return;
    _isInitialized = true;
    // Services bound during the loop are started by BindInstance, as the flag is already set.
    // Walking a copy keeps the loop valid and avoids starting them a second time.
    auto bound = _initializes;
    for (const auto& object : bound) InitializeObject(object);
    Initialized(*this);
}

void ContextBase::InitializeObject(const std::shared_ptr<Object>& object) {
    auto* service = dynamic_cast<IEInitialize*>(object.get());
    if (service->IsInitialized()) return ObjectInitialized(*service);
    // Subscribed before the start, so a service that finishes inside its Initialize is still
    // reported.
    service->Initialized.Add(this, &ContextBase::OnObjectInitialized);
    ServiceTypes dependencies = service->Dependencies();
    if (dependencies.empty()) return service->Initialize();
    // The callback captures the object too, which keeps the raw service pointer valid during the
    // wait.
    auto resolver = DependencyResolver::OfTypes(App().Shared<GlobalContext>(), dependencies,
                                                [object, service] { service->Initialize(); });
    _stoppables.push_back(resolver);
    resolver->Start();
}

void ContextBase::Unload() {
    if (!_isInitialized || _isUnloaded) return;
    // A copy, since a service may bind others while it unloads. The unloaded flag is set last, so
    // services can still look each other up until then.
    auto unloads = _unloads;
    for (const auto& object : unloads) {
        auto* service = dynamic_cast<IEUnload*>(object.get());
        if (!service->IsUnloaded()) service->Unload();
    }
    for (const auto& stoppable : std::exchange(_stoppables, {})) stoppable->Stop();
    _initializes.clear();
    _unloads.clear();
    _lazy = {};
    _isUnloaded = true;
}

}  // namespace vellicor::core
