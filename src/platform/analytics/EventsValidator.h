#pragma once

#include <cstdint>
#include <string>

#include "platform/analytics/TextOrNone.h"

namespace vellicor::platform {

// Tells whether a name can be sent, and says in words what is wrong with one that can't.
class EventsValidator {
public:
    enum class ParamName : uint8_t { event_id = 0, key = 1, value = 2 };

    static bool IsParamValueValid(TextOrNone value, ParamName paramName, TextOrNone clientCaller, std::string& message,
                                  TextOrNone wrapperCaller);
};

}  // namespace vellicor::platform
