#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace vellicor::core {

// The headers of a request or a reply, in their order. Names are compared without regard to case.
class HttpHeaders {
public:
    using Header = std::pair<std::string, std::string>;

    HttpHeaders() = default;
    HttpHeaders(std::initializer_list<Header> headers);

    // Replaces the value of a header that is already there.
    void Set(std::string name, std::string value);
    void SetUnlessEmpty(std::string name, std::string value);

    std::optional<std::string> Find(std::string_view name) const;
    std::string Get(std::string_view name) const { return Find(name).value_or(""); }

    bool IsEmpty() const { return _headers.empty(); }
    auto begin() const { return _headers.begin(); }
    auto end() const { return _headers.end(); }

private:
    std::vector<Header> _headers;
};

}  // namespace vellicor::core
