#include "platform/app/JexoTextWithLinks.h"

#include <regex>

namespace vellicor::platform {

std::string JexoTextWithLinks::Message() const {
    std::string text = _message;
    for (const JexoUrl& url : _urls) {
        size_t first = url.value.find_first_not_of(" \t\r\n");
        if (first == std::string::npos) continue;
        std::string words = url.value.substr(first, url.value.find_last_not_of(" \t\r\n") - first + 1);
        std::smatch match;
        if (std::regex_search(text, match, std::regex(words))) {
            text.replace(static_cast<size_t>(match.position()), static_cast<size_t>(match.length()),
                         "<a>" + words + "</a>");
        }
    }
    return text;
}

std::vector<std::string> JexoTextWithLinks::Urls() const {
    std::vector<std::string> keys;
    for (const JexoUrl& url : _urls) keys.push_back(url.key);
    return keys;
}

}  // namespace vellicor::platform
