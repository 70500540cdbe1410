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

    // Logs each invalid header. Returns the valid ones, or nothing at the first invalid one if abortOnError is set.
    static std::optional<HttpHeaders> ValidateHeaders(const HttpHeaders& headers, const std::string& url,
                                                      bool abortOnError);
};

}  // namespace vellicor::net
