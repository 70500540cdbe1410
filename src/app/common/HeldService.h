#pragma once

#include <memory>

#include "core/di/IContext.h"

namespace vellicor::app {

// Returns an owning pointer, or null if T is not bound.
template <class T>
std::shared_ptr<T> HeldService(IContext& context) {
    return std::dynamic_pointer_cast<T>(context.GetInstanceOfType(ServiceType::Of<T>()));
}

}  // namespace vellicor::app
