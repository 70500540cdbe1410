#pragma once

#include <functional>

#include "core/di/IContext.h"

namespace vellicor::core {
class IDataProvider;
}

namespace vellicor::platform {

// The bridge's own services, for code that must find one without the project's container. They bind themselves here
// when their initialisation begins, each under its interface and its class. The container starts nothing.
class WrapperContext {
public:
    static constexpr const char* Tag = "[wrapper]";

    template <class T>
    static void Bind(T* service) {
        auto object = std::const_pointer_cast<Object>(ObjectOf(service)->shared_from_this());
        Bind(ServiceType::Of<T>(), object);
        if (typeid(*object) != typeid(T)) Bind(ServiceType::OfObject(*object), object);
    }
    static void Bind(const ServiceType& type, const std::shared_ptr<Object>& object);

    // Returns null when nothing is bound under the type.
    template <class T>
    static Ref<T> GetInstance() {
        return Context().GetInstance<T>();
    }
    template <class T>
    static bool TryGetInstance(Ref<T>& instance) {
        instance = GetInstance<T>();
        return static_cast<bool>(instance);
    }

    // Calls once the service is bound and initialised; the answer can call it off.
    template <class T>
    static std::shared_ptr<IStoppable> AddCallback(std::function<void(Ref<T>)> callback) {
        return Await(ServiceType::Of<T>(),
                     [callback = std::move(callback)](const std::shared_ptr<Object>& o) { callback(ToService<T>(o)); });
    }

    // The bridge's store of small values.
    static IDataProvider& GetDataProvider();

private:
    static IContext& Context();
    static std::shared_ptr<IStoppable> Await(const ServiceType& type,
                                             std::function<void(const std::shared_ptr<Object>&)> callback);
};

}  // namespace vellicor::platform
