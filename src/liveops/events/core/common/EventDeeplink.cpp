/*
 * Takes apart two kinds of text, links into the game and the intents of notifications, and builds
 * the latter. Each constructor lowers the case of a copy, then cuts pieces off its front with
 * TakeUntil and reads numbers with DecimalOf. Text that doesn't fit leaves IsValid false and the
 * parsed fields at their defaults.
 */
#include "liveops/events/core/common/EventDeeplink.h"

#include <fmt/format.h>

#include "core/extensions/ParseWhole.h"
#include "core/extensions/TextExtensions.h"
#include "platform/utils/JexoDeeplink.h"

namespace vellicor::events {

namespace {

constexpr std::string_view IntentMarker = "events_core";

std::optional<uint32_t> DecimalOf(std::string_view text) {
    uint32_t number = 0;
    return ParseWhole(text, number) ? std::optional(number) : std::nullopt;
}

// Returns what stands before the first separator, and leaves what follows it.
std::string_view TakeUntil(std::string_view& text, char separator) {
    const std::string_view part = text.substr(0, text.find(separator));
    // If the separator is missing, the part is the whole text, and the min stops the removal at
    // its end. From "a=1&b", '&' takes "a=1" and leaves "b"; a second call takes "b" and leaves
    // nothing.
    text.remove_prefix(std::min(text.size(), part.size() + 1));
    return part;
}

}  // namespace

EventDeeplink::EventDeeplink(std::string deeplink) : OriginalDeeplink(std::move(deeplink)) {
    const std::string lowerCase = core::ToLowerInvariant(OriginalDeeplink);
    const size_t splitter = lowerCase.find("://");
    // Without "://" splitter is npos, and the last comparison fails, since nothing is greater than
    // npos. Without '?' that comparison holds for every real position.
    IsValid = platform::JexoDeeplink::IsValid(OriginalDeeplink) && splitter + 3 < lowerCase.size() &&
              splitter < lowerCase.find('?');
    if (!IsValid) return;

    UrlScheme = lowerCase.substr(0, lowerCase.find(':'));
    std::string_view rest = std::string_view(lowerCase).substr(UrlScheme.size() + 3);
    Target = TakeUntil(rest, '?');
    while (!rest.empty()) {
        std::string_view item = TakeUntil(rest, '&');
        const std::string_view name = TakeUntil(item, '=');
        // "a&=5&b=1=2" gives "a" an empty value, drops the nameless item and gives "b" the value
        // "1=2".
        if (!name.empty()) Parameters.emplace(name, item);
    }
}

std::optional<uint32_t> EventDeeplink::EventIdParameter() const {
    const auto found = Parameters.find("eventid");
    return found == Parameters.end() ? std::nullopt : DecimalOf(found->second);
}

EventNotificationIntent::EventNotificationIntent(std::string originalIntent)
    : OriginalIntent(std::move(originalIntent)) {
    const std::string lowerCase = core::ToLowerInvariant(OriginalIntent);
    std::string_view rest = lowerCase;
    if (TakeUntil(rest, ':') != IntentMarker) return;
    const std::optional<uint32_t> type = DecimalOf(TakeUntil(rest, ':'));
    if (!type) return;
    IsValid = true;
    EventTypeId = *type;
    Data = rest;
    // Data that is no number leaves EventId empty, but the intent stays valid.
    EventId = DecimalOf(rest);
}

std::string EventNotificationIntent::GetIntentString(uint32_t eventType, uint32_t eventId) {
    return GetIntentString(eventType, std::to_string(eventId));
}

// The custom data may contain ':', as the constructor splits only at the first two, but its upper
// case is lost on reading.
std::string EventNotificationIntent::GetIntentString(uint32_t eventType, std::string_view customData) {
    return fmt::format("{}:{}:{}", IntentMarker, eventType, customData);
}

}  // namespace vellicor::events
