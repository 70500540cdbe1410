/*
 * Cuts a demangled type name after its last colon; without one, `npos + 1` is 0 and the whole name
 * stays.
 */
#include "ui/windows/core/ControllerType.h"

#include "engine/Log.h"

namespace vellicor::ui {

std::string ControllerType::NameOf(const std::type_info& type) {
    std::string name = Demangled(type.name());
    return name.substr(name.rfind(':') + 1);
}

}  // namespace vellicor::ui
