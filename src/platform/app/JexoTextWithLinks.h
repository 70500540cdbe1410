#pragma once

#include <string>
#include <vector>

#include "engine/Describe.h"

namespace vellicor::platform {

struct JexoUrl {
    std::string key;
    std::string value;

    static void Describe(auto& fields) {
        fields.template Class<JexoUrl>();
        fields("key", &JexoUrl::key, Public);
        fields("value", &JexoUrl::value, Public);
    }
};

// A text in which some words are links.
class JexoTextWithLinks {
public:
    JexoTextWithLinks() = default;
    explicit JexoTextWithLinks(std::string message) : _message(std::move(message)) {}

    std::string Message() const;            // with the first occurrence of each link's words marked
    std::vector<std::string> Urls() const;  // the links' keys

    static void Describe(auto& fields) {
        fields.template Class<JexoTextWithLinks>();
        fields("message", &JexoTextWithLinks::_message, Public);
        fields("urls", &JexoTextWithLinks::_urls, Public);
    }

private:
    std::string _message;
    std::vector<JexoUrl> _urls;
};

}  // namespace vellicor::platform
