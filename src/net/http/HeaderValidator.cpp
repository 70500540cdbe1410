/*
 * Checks header names and values before they go into a request, and filters whole collections by
 * the same checks. The checks for one header report an error code and log nothing; the one for a
 * collection logs and decides whether to go on.
 */
#include "net/http/HeaderValidator.h"

#include <fmt/format.h>

#include <algorithm>

#include "core/extensions/TextExtensions.h"
#include "core/web/WebRequest.h"
#include "engine/EnumNames.h"
#include "engine/Log.h"

namespace vellicor::net {

HeaderErrorType HeaderValidator::ValidateHeaderKey(std::string_view key) {
    // A key of blanks alone is reported as empty, not as one with wrong symbols.
    if (Trim(key).empty()) return HeaderErrorType::EmptyKey;
    return WebRequest::IsValidHeaderName(key) ? HeaderErrorType::None : HeaderErrorType::IncorrectSymbolsKey;
}

HeaderErrorType HeaderValidator::ValidateHeaderValue(std::string_view value) {
    // Tabs, line breaks and bytes above 0x7E fail, whether char is signed or not. An empty value
    // passes.
    auto isAllowed = [](char c) { return c >= ' ' && c <= '~' && c != '"' && c != '(' && c != ')' && c != '\\'; };
    return std::ranges::all_of(value, isAllowed) ? HeaderErrorType::None : HeaderErrorType::IncorrectSymbolsValue;
}

HeaderErrorType HeaderValidator::ValidateHeaderKeyValue(std::string_view key, std::string_view value) {
    HeaderErrorType error = ValidateHeaderKey(key);
    return error != HeaderErrorType::None ? error : ValidateHeaderValue(value);
}

std::optional<HttpHeaders> HeaderValidator::ValidateHeaders(const HttpHeaders& headers, const std::string& url,
                                                            bool abortOnError) {
    HttpHeaders valid;
    for (const auto& [key, value] : headers) {
        HeaderErrorType error = ValidateHeaderKeyValue(key, value);
        if (error == HeaderErrorType::None) {
            valid.Set(key, value);
            continue;
        }
        LogHandledError(fmt::format("Invalid header. key: '{}', value: '{}', error: {}, url: '{}'", key, value,
                                    EnumName(error), url));
        // Without abortOnError the result always holds a collection, which is empty if no header
        // passed.
        if (abortOnError) return std::nullopt;
    }
    return valid;
}

}  // namespace vellicor::net
