#pragma once

#include <stdexcept>

#include "core/di/ServiceType.h"

namespace vellicor::platform {

// For a second instance of a service of which there may be only one. The message is the name of its type.
class JexoMultipleInstanceException : public std::logic_error {
public:
    explicit JexoMultipleInstanceException(const ServiceType& type) : std::logic_error(type.Name()) {}
};

}  // namespace vellicor::platform
