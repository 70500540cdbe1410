#pragma once

#include <cstdint>
#include <exception>
#include <string>

#include "engine/EnumNames.h"

namespace vellicor::net {

enum class KivFailReason : uint8_t {
    None = 0,
    InvalidResourceName = 1,
    InvalidPackageName = 2,
    PackageNotFound = 3,
    PackageBytesAreNull = 4,
    PackageStreamIsNull = 5,
    NotInitialized = 200,
    DoubleInitialization = 201,
    UsageAfterDispose = 230,
    ResourceNotFound = 254,
    Exception = 255,
};

// Why reading a package failed. A default one stands for success.
struct KivFailMessage {
    KivFailReason Reason = KivFailReason::None;
    std::string Exception;   // the error's text, when the reason is Exception
    int ResourceIndex = -1;  // within a request for several resources

    static KivFailMessage Error(std::string text, int index = -1) {
        return {KivFailReason::Exception, std::move(text), index};
    }
    std::string GetAsStringMessage() const;  // empty for success
};

// Carries a failure from inside a reader to its entry point.
struct KivFailure {
    KivFailMessage Message;
};

// Runs a read, and turns whatever it throws into the failure record. Returns whether it succeeded.
template <class Read>
bool TryKivRead(KivFailMessage& failMessage, Read read) {
    try {
        read();
        failMessage = {};
    } catch (const KivFailure& failure) {
        failMessage = failure.Message;
    } catch (const std::exception& error) {
        failMessage = KivFailMessage::Error(error.what());
    }
    return failMessage.Reason == KivFailReason::None;
}

}  // namespace vellicor::net

template <>
inline constexpr int vellicor::engine::EnumCount<vellicor::net::KivFailReason> = 256;
