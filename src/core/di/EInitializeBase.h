#pragma once

#include "core/di/ServiceType.h"
#include "engine/Event.h"

namespace vellicor::core {

// A service that is asked to start and reports when it is ready, possibly much later. Service interfaces derive from it
// with `public virtual IEInitialize`, so that one class can implement several of them.
class IEInitialize {
public:
    virtual ~IEInitialize() = default;
    virtual bool IsInitialized() const = 0;
    // This is raised once, so a subscriber that may be late must check IsInitialized first.
    Event<IEInitialize&> Initialized;
    virtual void Initialize() = 0;

    // Returns the services that must be bound and initialised before the container calls Initialize. A derived class
    // passes its base's list to Needs.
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

// A service that stops its work when its container is unloaded.
class IEUnload {
public:
    virtual ~IEUnload() = default;
    virtual bool IsUnloaded() const = 0;
    virtual void Unload() = 0;
};

// A base class for services. OnInitialize starts the work, which must lead to exactly one call of SetInitialized.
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
