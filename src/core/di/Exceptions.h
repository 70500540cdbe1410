/*
 * Defines logic errors whose messages are built from a service type, except for the last one,
 * which takes free text.
 */
#pragma once

#include <stdexcept>

#include "core/di/ServiceType.h"

// These exceptions report the misuse of services and containers.
namespace vellicor::core {

class EMultipleInitializationException : public std::logic_error {
public:
    explicit EMultipleInitializationException(const ServiceType& type) : std::logic_error(type.FullName()) {}
    // The added text tells a repeated SetInitialized from a repeated Initialize, which gives the
    // type name alone.
    EMultipleInitializationException(const ServiceType& type, const std::string& text)
        : std::logic_error(type.FullName() + " " + text) {}
};

class ENotInitializedException : public std::logic_error {
public:
    explicit ENotInitializedException(const ServiceType& type) : std::logic_error(type.Name()) {}
};

class EMultipleInstanceException : public std::logic_error {
public:
    explicit EMultipleInstanceException(const ServiceType& type) : std::logic_error(type.FullName()) {}
};

// Thrown when a container that is already registered is registered again.
class EMultipleContextException : public std::logic_error {
public:
    explicit EMultipleContextException(const ServiceType& type) : std::logic_error(type.Name()) {}
};

// Takes plain text because there may be no type to name, as when a null handler is added.
class EDependencyException : public std::logic_error {
public:
    using std::logic_error::logic_error;
};

}  // namespace vellicor::core
