#include "engagement/gradual/GradualConditionsAnalytics.h"

#include "engine/text/Utf8.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::engagement {

std::string GradualConditionsAnalytics::Truncate(std::string_view text, size_t maxLength, bool trimFromEnd) {
    const std::u32string characters = DecodeUtf8(text);
    if (characters.size() <= maxLength) return std::string(text);
    return EncodeUtf8(characters.substr(trimFromEnd ? 0 : characters.size() - maxLength, maxLength));
}

void GradualConditionsAnalytics::SendGameHandledException(std::string_view source,
                                                          platform::HandledExceptionReason reason,
                                                          platform::TextOrNone object, platform::TextOrNone message) {
    auto& event = platform::TalvenorAnalytics::Create("game_handled_exception")
                      .AddParam("module", "gradual-conditions")
                      .AddParam("version", "1.0.0")
                      .AddParam("source", source)
                      .AddParam("reason", reason);
    if (object) event.AddParam("object", Truncate(*object));
    if (message) event.AddParam("message", Truncate(*message));
    event.Send();
}

}  // namespace vellicor::engagement
