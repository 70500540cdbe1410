#pragma once

#include "core/di/EInitializeBase.h"

namespace vellicor::core {

// Services by type.
class IContext {
public:
    virtual ~IContext() = default;

    // With each bound service that is initialised already or becomes so, from the container's own start on.
    Event<IEInitialize&> ObjectInitialized;
    Event<const ServiceType&> TypeBound;

    virtual ServiceTypes GetBoundTypes() const = 0;
    // None when nothing is bound under the type.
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

// Work that waits and can be called off; nothing is called afterwards.
class IStoppable {
public:
    virtual ~IStoppable() = default;
    virtual void Stop() = 0;
};

// What a bind answers, to bind the same object under more types.
class IContextBinding : public IStoppable {
public:
    virtual IContextBinding& As(const ServiceType& type) = 0;
    template <class T>
    IContextBinding& As() {
        return As(ServiceType::Of<T>());
    }
};

}  // namespace vellicor::core
