#pragma once

#include <unordered_map>

#include "core/di/ConstructorResolver.h"
#include "core/di/IContext.h"

namespace vellicor::core {

// A container of services, keyed by type. It starts each service once its dependencies are ready anywhere in the global
// context, and unloads them all together. Initialize starts the services in the order they were bound; a service that
// is bound later starts at once.
class ContextBase : public Object, public IOpenContext, public IEUnload, public virtual IEInitialize {
public:
    // ---- Binding. Once the container is unloaded, instances are ignored, and nothing that is bound is found. ----
    template <class T>
    void Bind(const std::shared_ptr<std::type_identity_t<T>>& object) {
        BindInstance(ServiceType::Of<T>(), ToObject(object), true);
    }
    // Binds a component, which its node owns.
    template <class T>
    void Bind(T* object) {
        auto* held = const_cast<Object*>(object ? ObjectOf(object) : nullptr);
        BindInstance(ServiceType::Of<T>(), held ? held->shared_from_this() : nullptr, true);
    }
    void Bind(const ServiceType& type, const std::shared_ptr<Object>& object) override;
    // Binds the object under T and also under its own class.
    template <class T>
    void BindWithImplementation(const std::shared_ptr<std::type_identity_t<T>>& object) {
        std::shared_ptr<Object> held = ToObject(object);
        BindInstance(ServiceType::Of<T>(), held, true);
        if (held && !(ServiceType::OfObject(*held) == ServiceType::Of<T>())) {
            BindInstance(ServiceType::OfObject(*held), held, true);
        }
    }
    // Creates the service at the first look-up. If the factory returns null, the next look-up calls it again.
    template <class T>
    void BindLazy(std::function<std::shared_ptr<T>()> getInstance) {
        if (!getInstance) throw std::invalid_argument("getInstance is null");
        AddLazy(ServiceType::Of<T>(), [getInstance] { return ToObject(getInstance()); });
    }
    template <class T>
    void BindLazy() {
        AddLazy(ServiceType::Of<T>(), [] { return std::make_shared<T>(); });
    }
    // Constructs T from a Ref to each of the Argument services, as soon as all of them are bound.
    template <class T, class... Argument>
    std::shared_ptr<IContextBinding> BindConstructed() {
        return AddConstructed(ServiceType::Of<T>(), {ServiceType::Of<Argument>()...},
                              [](const ConstructorResolver::Arguments& arguments) {
                                  return Construct<T, Argument...>(arguments, std::index_sequence_for<Argument...>());
                              });
    }

    // ---- Look-up. Nothing is found once the container is unloaded. ----
    ServiceTypes GetBoundTypes() const override;
    std::shared_ptr<Object> GetInstanceOfType(const ServiceType& type) override;

    // ---- Life ----
    bool IsInitialized() const override { return _isInitialized; }  // true as soon as Initialize begins
    void Initialize() override;
    bool IsUnloaded() const override { return _isUnloaded; }
    void Unload() override;

private:
    using Factory = std::function<std::shared_ptr<Object>()>;

    // Maps types to entries, and remembers the order of binding.
    template <class Value>
    struct TypeMap {
        std::vector<std::pair<ServiceType, Value>> Entries;
        std::unordered_map<std::type_index, size_t> Places;
        bool Has(const ServiceType& type) const { return Places.contains(type.Index()); }
        const Value* Find(const ServiceType& type) const {
            auto found = Places.find(type.Index());
            return found == Places.end() ? nullptr : &Entries[found->second].second;
        }
        void Add(const ServiceType& type, Value value) {
            Places.emplace(type.Index(), Entries.size());
            Entries.emplace_back(type, std::move(value));
        }
    };

    template <class T, class... Argument, size_t... Index>
    static std::shared_ptr<Object> Construct(const ConstructorResolver::Arguments& arguments,
                                             std::index_sequence<Index...>) {
        return std::make_shared<T>(ToService<Argument>(arguments[Index])...);
    }
    void BindInstance(const ServiceType& type, const std::shared_ptr<Object>& object, bool isNew);
    void AddLazy(const ServiceType& type, Factory factory);
    std::shared_ptr<IContextBinding> AddConstructed(const ServiceType& type, ServiceTypes arguments,
                                                    ConstructorResolver::Construct construct);
    void InitializeObject(const std::shared_ptr<Object>& object);
    void OnObjectInitialized(IEInitialize& object) { ObjectInitialized(object); }

    std::vector<std::shared_ptr<Object>> _initializes;  // each once, in the order of binding
    std::vector<std::shared_ptr<Object>> _unloads;
    TypeMap<Factory> _lazy;
    TypeMap<std::shared_ptr<Object>> _map;
    std::vector<std::shared_ptr<IStoppable>> _stoppables;
    bool _isInitialized = false;
    bool _isUnloaded = false;
};

}  // namespace vellicor::core
