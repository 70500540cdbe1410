/*
 * Reports banner errors to analytics as handled exceptions, with the caller giving source, reason
 * and message.
 */
#pragma once

#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::ui::banners {

inline void ReportBannersError(const char* source, platform::HandledExceptionReason reason, const char* message) {
    platform::TalvenorAnalytics::HandledException("jexobanners", source, reason, "1.4.4", "", message);
}

}  // namespace vellicor::ui::banners
