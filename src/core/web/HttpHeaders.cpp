/*
 * Keeps headers in a plain list that is searched from the front; additions pass through Set, so a
 * name stands in it once, whatever its case.
 */
#include "core/web/HttpHeaders.h"

#include <algorithm>

#include "core/extensions/TextExtensions.h"

namespace vellicor::core {

HttpHeaders::HttpHeaders(std::initializer_list<Header> headers) {
    for (const auto& [name, value] : headers) Set(name, value);
}

void HttpHeaders::Set(std::string name, std::string value) {
    auto found =
        std::ranges::find_if(_headers, [&](const Header& known) { return EqualsIgnoringCase(known.first, name); });
    // A replaced header keeps its place in the list but takes the new spelling of its name.
    Header& header = found != _headers.end() ? *found : _headers.emplace_back();
    header = {std::move(name), std::move(value)};
}

// An empty value leaves a header already there as it is.
void HttpHeaders::SetUnlessEmpty(std::string name, std::string value) {
    if (!value.empty()) Set(std::move(name), std::move(value));
}

std::optional<std::string> HttpHeaders::Find(std::string_view name) const {
    for (const auto& [known, value] : _headers) {
        if (EqualsIgnoringCase(known, name)) return value;
    }
    return std::nullopt;
}

}  // namespace vellicor::core
