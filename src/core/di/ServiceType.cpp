/*
 * Checks objects against a service type and makes readable names from it.
 */
#include "core/di/ServiceType.h"

#include "engine/Log.h"

namespace vellicor::core {

bool ServiceType::Accepts(const Object* object) const {
    return object && (_test ? _test(*object) : typeid(*object) == *_type);
}

std::string ServiceType::FullName() const {
    std::string name = Demangled(_type->name());
    // Cuts the 10 characters of the prefix, so "vellicor::core::IContext" becomes
    // "core::IContext".
    return name.starts_with("vellicor::") ? name.substr(10) : name;
}

std::string ServiceType::Name() const {
    std::string name = FullName();
    // The search ends at the first '<', so that "core::Box<game::Shop>" gives "Box<game::Shop>"
    // and not "Shop>".
    size_t space = name.substr(0, name.find('<')).rfind("::");
    return space == std::string::npos ? name : name.substr(space + 2);
}

}  // namespace vellicor::core
