/*
 * An error whose second constructor appends the inner exception's text to the message; the inner
 * exception itself is not kept.
 */
#pragma once

#include <stdexcept>
#include <string>

namespace vellicor::core {

class RoutineManagerException : public std::runtime_error {
public:
    explicit RoutineManagerException(const std::string& message = {}) : std::runtime_error(message) {}
    RoutineManagerException(const std::string& message, const std::exception& inner)
        : std::runtime_error(message + ": " + inner.what()) {}
};

}  // namespace vellicor::core
