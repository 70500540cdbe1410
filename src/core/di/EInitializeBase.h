#pragma once

#include "core/di/ServiceType.h"
#include "engine/Event.h"

namespace vellicor::core {

// A service that is asked to start and tells when it is ready, maybe much later. Interfaces of services extend it by
// `public virtual IEInitialize`, so that a class can have several of them.
class IEInitialize {
public:
    virtual ~IEInitialize() = default;
    virtual bool IsInitialized() const = 0;
    // Raised once. Who may come late looks at IsInitialized first.
    Event<IEInitialize&> Initialized;
    virtual void Initialize() = 0;

    // What must be bound and initialised before the container calls Initialize. A derived class adds to its base's:
    //
    //     ServiceTypes Dependencies() const override { return Needs<IConfigController, IAdsManager>(); }
    virtual ServiceTypes Dependencies() const { return {}; }

protected:
    template <class... T>
    static ServiceTypes Needs(const ServiceTypes& ofTheBase = {}) {
        ServiceTypes types{ServiceType::Of<T>()...};
        types.insert(types.end(), ofTheBase.begin(), ofTheBase.end());
        return types;
    }
};

// A service that lets go of its work when its container is unloaded.
class IEUnload {
public:
    virtual ~IEUnload() = default;
    virtual bool IsUnloaded() const = 0;
    virtual void Unload() = 0;
};

// Base of services: OnInitialize starts the work, and sooner or later that leads to one call of SetInitialized.
class EInitializeBase : public Object, public virtual IEInitialize {
public:
    bool IsInitialized() const override { return _state == InitState::Initialized; }
    void Initialize() override;

protected:
    EInitializeBase() = default;
    virtual void OnInitialize() = 0;
    void SetInitialized();

private:
    enum class InitState { None, Started, Initialized };
    InitState _state = InitState::None;
};

}  // namespace vellicor::core
