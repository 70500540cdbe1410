#pragma once

#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/Object.h"

namespace vellicor::core {

// A class or interface by which services are bound and found. Inheritance plays no part: a look-up of an interface
// finds what was bound under that interface, not what was bound under a class that implements it.
class ServiceType {
public:
    template <class T>
    static ServiceType Of() {
        return ServiceType(typeid(T), [](const Object& object) { return dynamic_cast<const T*>(&object) != nullptr; });
    }
    // Returns the object's dynamic type.
    static ServiceType OfObject(const Object& object) { return ServiceType(typeid(object), nullptr); }

    bool Accepts(const Object* object) const;
    std::type_index Index() const { return *_type; }
    std::string FullName() const;  // "game::Shop"
    std::string Name() const;      // "Shop"
    bool operator==(const ServiceType& other) const { return *_type == *other._type; }

private:
    using Test = bool (*)(const Object&);
    ServiceType(const std::type_info& type, Test test) : _type(&type), _test(test) {}

    const std::type_info* _type;
    Test _test;  // if it is null, only objects of exactly this class are accepted
};

using ServiceTypes = std::vector<ServiceType>;

// Returns the Object behind an interface.
template <class T>
std::shared_ptr<Object> ToObject(const std::shared_ptr<T>& service) {
    if constexpr (std::is_convertible_v<T*, Object*>) {
        return service;
    } else {
        return std::dynamic_pointer_cast<Object>(service);
    }
}

template <class T>
Ref<T> ToService(const std::shared_ptr<Object>& object) {
    return Ref<T>(dynamic_cast<T*>(object.get()));
}

}  // namespace vellicor::core
