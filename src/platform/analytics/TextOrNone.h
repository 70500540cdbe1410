#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace vellicor::platform {

// A text parameter that may be absent, which is not the same as empty. For parameters only: it keeps no copy.
class TextOrNone {
public:
    TextOrNone() = default;
    TextOrNone(std::nullptr_t) {}
    TextOrNone(std::nullopt_t) {}
    TextOrNone(const char* text) {
        if (text) _text = text;
    }
    TextOrNone(std::string_view text) : _text(text) {}
    TextOrNone(const std::string& text) : _text(text) {}
    TextOrNone(const std::optional<std::string>& text) {
        if (text) _text = *text;
    }

    explicit operator bool() const { return _text.has_value(); }
    std::string_view operator*() const { return *_text; }
    bool NoneOrEmpty() const { return !_text || _text->empty(); }

private:
    std::optional<std::string_view> _text;
};

}  // namespace vellicor::platform
