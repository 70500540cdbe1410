#pragma once

#include "core/di/EInitializeBase.h"

namespace vellicor::core {

// Finds services by their type.
class IContext {
public:
    virtual ~IContext() = default;

    // Once the container has started, this is raised for each bound service that is or becomes initialised.
    Event<IEInitialize&> ObjectInitialized;
    Event<const ServiceType&> TypeBound;

    virtual ServiceTypes GetBoundTypes() const = 0;
    // Returns null if nothing is bound under the type.
    virtual std::shared_ptr<Object> GetInstanceOfType(const ServiceType& type) = 0;

    template <class T>
    Ref<T> GetInstance() {
        return ToService<T>(GetInstanceOfType(ServiceType::Of<T>()));
    }
};

class IOpenContext : public IContext {
public:
    virtual void Bind(const ServiceType& type, const std::shared_ptr<Object>& object) = 0;
};

// A wait that can be cancelled. No callback runs after Stop.
class IStoppable {
public:
    virtual ~IStoppable() = default;
    virtual void Stop() = 0;
};

// A bind returns this, so that the caller can bind the same object under more types.
class IContextBinding : public IStoppable {
public:
    virtual IContextBinding& As(const ServiceType& type) = 0;
    template <class T>
    IContextBinding& As() {
        return As(ServiceType::Of<T>());
    }
};

}  // namespace vellicor::core
