/*
 * Reports a recovered failure twice, first as an error in the log and then as an analytics event.
 * The overload for exceptions builds a message and passes it to the one for texts, which does
 * both.
 */
#include "app/common/EDebugUtils.h"

#include <fmt/format.h>

#include <typeinfo>

#include "engine/Application.h"
#include "engine/Log.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::app {

void ExceptionAnalytics::SendGameHandledException(TextOrNone source, TextOrNone reason, TextOrNone objectName,
                                                  TextOrNone message) {
    // Outside a running application no event is sent, but the log line has already been written by
    // then.
    if (!Application::Running()) return;
    platform::TalvenorAnalytics& event = platform::TalvenorAnalytics::Create("game_handled_exception")
                                             .AddParam("module", "game")
                                             .AddParam("source", source)
                                             .AddParam("reason", reason);
    // Source and reason go into every event, while an empty object or message is left out.
    if (!objectName.NoneOrEmpty()) event.AddParam("object", objectName);
    if (!message.NoneOrEmpty()) event.AddParamWithValidation("message", message);
    event.Send(false, "SendGameHandledException");
}

void EDebugUtils::LogToLocalAndAnalytics(TextOrNone source, TextOrNone objectName, TextOrNone message,
                                         TextOrNone reason) {
    // A dash keeps the log line's four positions recognisable when a text is missing.
    auto shown = [](TextOrNone text) { return text.NoneOrEmpty() ? "-" : *text; };
    LogHandledError(fmt::format("{}, {}: {} ({})", shown(source), shown(objectName), shown(message), shown(reason)));
    ExceptionAnalytics::SendGameHandledException(source, reason, objectName, message);
}

void EDebugUtils::LogToLocalAndAnalytics(TextOrNone source, TextOrNone objectName, const std::exception& error,
                                         TextOrNone reason) {
    // typeid sees the thrown object's real type through the reference, so a std::out_of_range is
    // named as such and not as std::exception.
    std::string message = Demangled(typeid(error).name()) + " " + error.what();
    LogToLocalAndAnalytics(source, objectName, TextOrNone(message), reason);
}

}  // namespace vellicor::app
