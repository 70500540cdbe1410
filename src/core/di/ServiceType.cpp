#include "core/di/ServiceType.h"

#include <cxxabi.h>

#include <cstdlib>

namespace vellicor::core {

bool ServiceType::Accepts(const Object* object) const {
    return object && (_test ? _test(*object) : typeid(*object) == *_type);
}

std::string ServiceType::FullName() const {
    int status = 0;
    std::unique_ptr<char, decltype(&std::free)> text(abi::__cxa_demangle(_type->name(), nullptr, nullptr, &status),
                                                     &std::free);
    std::string name = status == 0 ? text.get() : _type->name();
    return name.starts_with("vellicor::") ? name.substr(10) : name;
}

std::string ServiceType::Name() const {
    std::string name = FullName();
    size_t space = name.substr(0, name.find('<')).rfind("::");
    return space == std::string::npos ? name : name.substr(space + 2);
}

}  // namespace vellicor::core
