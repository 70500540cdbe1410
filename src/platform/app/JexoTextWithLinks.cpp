/*
 * Marks the words of each link in a message with an a tag and lists the keys of the links in their
 * order.
 */
#include "platform/app/JexoTextWithLinks.h"

namespace vellicor::platform {

std::string JexoTextWithLinks::Message() const {
    std::string text = _message;
    for (const JexoUrl& url : _urls) {
        // A value of nothing but white space has no words to mark.
        size_t first = url.value.find_first_not_of(" \t\r\n");
        if (first == std::string::npos) continue;
        // Trims both ends: for a space, Terms and a line break, first is 1 and the last letter is
        // at 5, which gives a length of 5.
        std::string words = url.value.substr(first, url.value.find_last_not_of(" \t\r\n") - first + 1);
        if (size_t at = text.find(words); at != text.npos) text.replace(at, words.size(), "<a>" + words + "</a>");
    }
    return text;
}

std::vector<std::string> JexoTextWithLinks::Urls() const {
    std::vector<std::string> keys;
    for (const JexoUrl& url : _urls) keys.push_back(url.key);
    return keys;
}

}  // namespace vellicor::platform
