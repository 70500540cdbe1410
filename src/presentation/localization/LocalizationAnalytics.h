/*
 * Passes handled exceptions of the localization code on to the shared analytics, with the module
 * name and version filled in, so that callers name just source, reason and texts.
 */
#pragma once

#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::presentation {

// Reports what languages and fonts could not do.
struct LocalizationAnalytics {
    static constexpr const char* ModuleName = "localization";
    static constexpr const char* Version = "2.8.0";

    // The empty braces stand for no object and select the overload with four parameters.
    static void Ghe(const std::string& source, platform::HandledExceptionReason reason, platform::TextOrNone message) {
        Ghe(source, reason, {}, message);
    }
    static void Ghe(const std::string& source, platform::HandledExceptionReason reason, platform::TextOrNone obj,
                    platform::TextOrNone message) {
        platform::TalvenorAnalytics::HandledException(ModuleName, source, reason, Version, obj, message);
    }
};

}  // namespace vellicor::presentation
