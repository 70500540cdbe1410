/*
 * Turns a handled failure into one "game_handled_exception" event. The two methods that take an
 * enum convert its value and pass everything to SendCustomHandledException, which fills a pooled
 * builder and sends it. After Send the builder belongs to the pool again, so nothing may be added
 * past that call.
 */
#include "platform/analytics/AnalyticsEvents.h"

#include "core/extensions/NameOrNumber.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::platform {

void AnalyticsEvents::SendGameHandledException(TextOrNone source, GameHandledReason reason, TextOrNone obj,
                                               TextOrNone message) {
    SendCustomHandledException("game", source, NameOrNumber(reason), obj, message);
}

void AnalyticsEvents::SendModuleHandledException(TextOrNone module, TextOrNone source, GameHandledReason reason,
                                                 TextOrNone obj, TextOrNone message, TextOrNone version) {
    SendCustomHandledException(module, source, NameOrNumber(reason), obj, message, version);
}

void AnalyticsEvents::SendCustomHandledException(TextOrNone module, TextOrNone source, TextOrNone reason,
                                                 TextOrNone obj, TextOrNone message, TextOrNone version) {
    TalvenorAnalytics& event = TalvenorAnalytics::Create("game_handled_exception");
    event.AddParam("module", module).AddParam("source", source).AddParam("reason", reason);
    event.AddParamIfNotNull("version", version);
    // AddParamWithValidation writes an absent value as an empty text, so the check is what leaves
    // the field out for a null object or message.
    if (obj) event.AddParamWithValidation("object", obj);
    if (message) event.AddParamWithValidation("message", message);
    event.Send(false, "SendCustomHandledException");
}

}  // namespace vellicor::platform
