/*
 * Rejects absent and empty names and words the reason, telling the two cases apart. The message is
 * written only on failure.
 */
#include "platform/analytics/EventsValidator.h"

#include "engine/Describe.h"

namespace vellicor::platform {

bool EventsValidator::IsParamValueValid(TextOrNone value, ParamName paramName, TextOrNone clientCaller,
                                        std::string& message, TextOrNone wrapperCaller) {
    if (!value.NoneOrEmpty()) return true;
    // An empty event id sent by Foo gives "event_id is empty, caller: Foo/SendEvent".
    message = EnumName(paramName) + " is " + (value ? "empty" : "null") + ", caller: ";
    if (!clientCaller.NoneOrEmpty()) message.append(*clientCaller).append("/");
    if (wrapperCaller) message.append(*wrapperCaller);
    return false;
}

}  // namespace vellicor::platform
