#pragma once

#include <exception>

#include "engine/EnumNames.h"
#include "platform/analytics/HandledReasons.h"
#include "platform/analytics/TextOrNone.h"

namespace vellicor::app {

using platform::GameHandledReason;
using platform::TextOrNone;

// Failures of logic and use, beside the data failures of GameHandledReason.
enum class GameHandledReasonClient : int32_t {
    converting_exception = 0,
    invalid_usage = 1,
    threading_exception = 2,
    logic_error = 3,
};

// Sends the event by which the game reports a failure that it has recovered from.
struct ExceptionAnalytics {
    static void SendGameHandledException(TextOrNone source, TextOrNone reason, TextOrNone objectName,
                                         TextOrNone message);
};

// Reports a failure that the game has recovered from, as an error in the log and as an analytics event. It never throws.
//
//     EDebugUtils::LogToLocalAndAnalytics("catalog", fileName, error, GameHandledReason::read_exception);
struct EDebugUtils {
    static void LogToLocalAndAnalytics(TextOrNone source, TextOrNone objectName, TextOrNone message, TextOrNone reason);
    static void LogToLocalAndAnalytics(TextOrNone source, TextOrNone objectName, const std::exception& error,
                                       TextOrNone reason);

    template <class Failure, class Reason>
    requires std::is_enum_v<Reason>
    static void LogToLocalAndAnalytics(TextOrNone source, TextOrNone objectName, const Failure& failure,
                                       Reason reason) {
        LogToLocalAndAnalytics(source, objectName, failure, TextOrNone(EnumName(reason)));
    }
};

}  // namespace vellicor::app
