/*
 * Checks links, takes them apart and puts them together again. TryParseDeeplink lets through only
 * what IsValid accepts, lowers the whole text and cuts it into scheme, target and parameters.
 * ParseParameters turns the last part into ordered pairs, which TryGetParameter searches and
 * ToString writes out.
 */
#include "platform/utils/JexoDeeplink.h"

#include <algorithm>

#include "core/extensions/TextExtensions.h"

namespace vellicor::platform {

namespace {

constexpr std::string_view UrlSplitter = "://";

// Letters of other alphabets count as parts of words too.
bool IsWordCharacter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' ||
           static_cast<unsigned char>(c) >= 0x80;
}

// Web addresses are no links into the game: a scheme must have a letter outside of these.
bool MayBeginScheme(char c) {
    return std::string_view("https").find(c) == std::string_view::npos;
}

// "a=1&b&a=2" gives a with 2, then b without a value: a repeated name keeps its first place and
// takes the later value, or loses its value if the later one has none.
DeeplinkParameters ParseParameters(std::string_view text) {
    DeeplinkParameters parameters;
    while (!text.empty()) {
        std::string_view piece = text.substr(0, text.find('&'));
        // The last piece has no "&" after it, so the step is limited to what is left.
        text.remove_prefix(std::min(text.size(), piece.size() + 1));
        size_t equals = piece.find('=');
        std::string name(piece.substr(0, equals));
        if (name.empty()) continue;
        std::optional<std::string> value;
        // Only the first "=" splits: "a=b=c" has the value "b=c", while "a=" has none.
        if (equals != std::string_view::npos && equals + 1 < piece.size()) value = piece.substr(equals + 1);
        auto known = std::find_if(parameters.begin(), parameters.end(), [&](const auto& p) { return p.first == name; });
        if (known == parameters.end()) {
            parameters.emplace_back(std::move(name), std::move(value));
        } else {
            known->second = std::move(value);
        }
    }
    return parameters;
}

}  // namespace

bool JexoDeeplink::IsValid(std::string_view link) {
    for (size_t at = link.find(UrlSplitter); at != std::string_view::npos; at = link.find(UrlSplitter, at + 1)) {
        // Walks back from the splitter over word characters, so a scheme may also start in the
        // middle of the text.
        size_t start = at;
        while (start > 0 && IsWordCharacter(link[start - 1])) --start;
        if (start == at) continue;
        size_t rest = at + UrlSplitter.size();
        if (start == 0 && rest == link.size()) return true;  // a scheme alone
        std::string_view scheme = link.substr(start, at - start);
        // A scheme made up only of the letters h, t, p and s, such as "http", fails here, and the
        // search goes on to the next splitter.
        if (rest < link.size() && link[rest] != '\n' && std::any_of(scheme.begin(), scheme.end(), MayBeginScheme)) {
            return true;
        }
    }
    return false;
}

bool JexoDeeplink::TryParseDeeplink(std::string_view link, std::shared_ptr<IJexoDeeplink>& deeplink) {
    deeplink = nullptr;
    if (!IsValid(link)) return false;
    std::string text = core::ToLowerInvariant(link);
    size_t colon = text.find(':');
    size_t target = std::min(text.size(), colon + UrlSplitter.size());
    size_t question = std::min(text.size(), text.find('?', target));
    deeplink = std::make_shared<JexoDeeplink>(
        text.substr(0, colon), text.substr(target, question - target),
        ParseParameters(std::string_view(text).substr(std::min(text.size(), question + 1))));
    return true;
}

// Names are compared exactly, and those of a parsed link are in lower case, so the key must be
// too.
bool JexoDeeplink::TryGetParameter(std::string_view key, std::optional<std::string>& value) const {
    value.reset();
    for (const auto& [name, own] : _parameters) {
        if (name != key) continue;
        value = own;
        return true;
    }
    return false;
}

std::string JexoDeeplink::ToString() const {
    std::string text = _urlScheme + "://" + _target;
    char separator = '?';
    for (const auto& [name, value] : _parameters) {
        // A name without a value is written as "name=", which parses back to no value.
        text += separator + name + "=" + value.value_or("");
        separator = '&';
    }
    return text;
}

}  // namespace vellicor::platform
