/*
 * Turns a failure record into text: nothing for success, the error's own text for an exception,
 * else the reason's name, with the resource index if there is one.
 */
#include "net/kiv/KivFailMessage.h"

#include <fmt/format.h>

namespace vellicor::net {

std::string KivFailMessage::GetAsStringMessage() const {
    if (Reason == KivFailReason::None) return "";
    if (Reason == KivFailReason::Exception) return Exception;
    if (ResourceIndex == -1) return EnumName(Reason);
    return fmt::format("{} on file with index: {}", EnumName(Reason), ResourceIndex);
}

}  // namespace vellicor::net
