#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace vellicor::events {

// A link into the game, "scheme://target?name=value&name=value". Its parts are in lower case, and nothing is decoded.
class EventDeeplink {
public:
    explicit EventDeeplink(std::string deeplink);

    std::string OriginalDeeplink;
    bool IsValid = false;  // if not, the other fields are empty
    std::string UrlScheme, Target;
    std::map<std::string, std::string> Parameters;  // of a repeated name the first counts; a value may be empty

    std::optional<uint32_t> EventIdParameter() const;  // the number given as "eventid"
};

// What a reminder hands back when it is opened: "events_core:111:15" names a type and one of its events.
class EventNotificationIntent {
public:
    explicit EventNotificationIntent(std::string originalIntent);

    static std::string GetIntentString(uint32_t eventType, uint32_t eventId);
    static std::string GetIntentString(uint32_t eventType, std::string_view customData);

    std::string OriginalIntent;
    bool IsValid = false;
    uint32_t EventTypeId = 0;
    std::string Data;                 // the third part, in lower case
    std::optional<uint32_t> EventId;  // the same, if it is a number
};

}  // namespace vellicor::events
