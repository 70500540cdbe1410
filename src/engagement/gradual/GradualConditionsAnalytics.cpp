/*
 * Turns a refused or unreadable configuration into one analytics event. The module, version,
 * source and reason are set on each event, while the object and message are added when the caller
 * gives them.
 */
#include "engagement/gradual/GradualConditionsAnalytics.h"

#include "platform/analytics/ShortText.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::engagement {

void GradualConditionsAnalytics::SendGameHandledException(std::string_view source,
                                                          platform::HandledExceptionReason reason,
                                                          platform::TextOrNone object, platform::TextOrNone message) {
    auto& event = platform::TalvenorAnalytics::Create("game_handled_exception")
                      .AddParam("module", "gradual-conditions")
                      .AddParam("version", "1.0.0")
                      .AddParam("source", source)
                      .AddParam("reason", reason);
    // Just the start of a text is sent, so the telling part should come first.
    if (object) event.AddParam("object", platform::StartOfText(*object));
    if (message) event.AddParam("message", platform::StartOfText(*message));
    event.Send();
}

}  // namespace vellicor::engagement
