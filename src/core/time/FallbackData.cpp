/*
 * Writes each kind of fallback data as one line of JSON: numbers go in as they are, texts pass
 * through JsonValue to be quoted.
 */
#include "core/time/FallbackData.h"

#include <fmt/format.h>

#include "core/json/JsonValue.h"

namespace vellicor::core {

namespace {

std::string Quoted(const std::string& text) {
    return JsonValue(text).ToText();
}

// An exception_ptr can't be looked into, so it is thrown again and caught here. Null gives an
// empty text, and what is no std::exception gives "unknown".
std::string MessageOf(const std::exception_ptr& exception) {
    try {
        if (exception) std::rethrow_exception(exception);
        return "";
    } catch (const std::exception& error) {
        return error.what();
    } catch (...) {
        return "unknown";
    }
}

}  // namespace

std::string StorageFallbackData::ToString() const {
    // Doubled braces stand for single ones: 5 available and 9 required give {"Code":
    // 10001,"Available":5,"Required":9}.
    return fmt::format(R"({{"Code": {},"Available":{},"Required":{}}})", Code, AvailableSpace, RequiredStorageSpace);
}

std::string NetworkFallbackData::ToString() const {
    return fmt::format(R"({{"Code": {}}})", Code);
}

std::string ExceptionFallbackData::ToString() const {
    return fmt::format(R"({{"Code": {},"Message":{}}})", Code, Quoted(MessageOf(Exception)));
}

std::string MessageFallbackData::ToString() const {
    return fmt::format(R"({{"Code": {},"Message":{}}})", Code, Quoted(Message));
}

std::string ServerFallbackData::ToString() const {
    return fmt::format(R"({{"Code": {},"Message":{},"ServerCode":{},"Url":{}}})", Code, Quoted(Message), ServerCode,
                       Quoted(Url));
}

}  // namespace vellicor::core
