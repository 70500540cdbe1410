/*
 * Splits a search at "|" into trimmed lower-case texts, and accepts a message whose type is in the
 * set and whose condition holds at least one of them. The stack trace isn't searched. " Net | |
 * timeout" gives "net" and "timeout".
 */
#include "devtools/menu/pages/logs/PirkLogMessage.h"

#include <algorithm>

#include "core/extensions/SplitText.h"
#include "core/extensions/TextExtensions.h"

namespace vellicor::devtools {

LogFilter::LogFilter(int types, std::string_view search) : _types(types) {
    for (const std::string& part : core::SplitText(search, "|")) {
        if (const std::string_view text = core::Trim(part); !text.empty())
            _texts.push_back(core::ToLowerInvariant(text));
    }
}

bool LogFilter::Accepts(const PirkLogMessage& message) const {
    // The set 5 holds Info and Error, so a Warning, which is 2, fails here.
    if ((_types & static_cast<int>(message.LogType)) == 0) return false;
    if (_texts.empty()) return true;
    const std::string condition = core::ToLowerInvariant(message.Condition);
    return std::ranges::any_of(_texts, [&](const std::string& text) { return condition.find(text) != condition.npos; });
}

}  // namespace vellicor::devtools
