#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/web/HttpHeaders.h"
#include "engine/Namespaces.h"

namespace vellicor::net {

enum class HeaderErrorType { None = 0, EmptyKey = 3, IncorrectSymbolsKey = 4, IncorrectSymbolsValue = 5 };

// The strict header rules of WebRequestProvider: values are printable ASCII without quotes, parentheses and backslashes.
struct HeaderValidator {
    static HeaderErrorType ValidateHeaderKey(std::string_view key);
    static HeaderErrorType ValidateHeaderValue(std::string_view value);
    static HeaderErrorType ValidateHeaderKeyValue(std::string_view key, std::string_view value);

    // Returns the value, or an empty text if it is invalid. For what a server has told the game to send back: garbled on
    // the way or on the disk, it would keep all later requests from being sent.
    static std::string ValidOrEmpty(const std::string& value) {
        return ValidateHeaderValue(value) == HeaderErrorType::None ? value : "";
    }

    // Logs each invalid header. Returns the valid ones, or nothing at the first invalid one if abortOnError is set.
    static std::optional<HttpHeaders> ValidateHeaders(const HttpHeaders& headers, const std::string& url,
                                                      bool abortOnError);
};

}  // namespace vellicor::net
