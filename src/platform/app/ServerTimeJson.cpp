/*
 * Reads a time in Unix seconds from a JSON text, with a flag for its reliability where one is
 * wanted. Both methods share one check of the range, and on false they leave 0 seconds.
 */
#include "platform/app/ServerTimeJson.h"

#include "core/json/JsonValue.h"
#include "engine/DateTime.h"

namespace vellicor::platform {

using engine::DateTime;

// Beyond it there is no date; a server that counts milliseconds would get there.
constexpr int64_t LastSecond = (DateTime::MaxTicks - DateTime::UnixEpochTicks) / engine::TimeSpan::TicksPerSecond;

bool ServerTimeJson::TryParseActualDate(std::string_view json, int64_t& unixTimestampSeconds, bool& isReliable) {
    isReliable = false;
    if (!TryParseServerTimeUpdate(json, unixTimestampSeconds)) return false;
    // This parse can't meet an unreadable text, as the call above has already turned those away. A
    // missing flag leaves false, and the time still counts as read.
    JsonValue::Parse(json)["isReliable"].TryTo(isReliable);
    return true;
}

bool ServerTimeJson::TryParseServerTimeUpdate(std::string_view json, int64_t& unixTimestampSeconds) {
    unixTimestampSeconds = 0;
    const std::optional<JsonValue> parsed = JsonValue::TryParse(json);
    int64_t timestamp = 0;
    // The time has to be above 0 and no later than LastSecond, so that a DateTime can be made of
    // it without overflow.
    if (!parsed || !(*parsed)["timestamp"].TryTo(timestamp) || timestamp <= 0 || timestamp > LastSecond) return false;
    unixTimestampSeconds = timestamp;
    return true;
}

}  // namespace vellicor::platform
