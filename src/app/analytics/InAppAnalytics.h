/*
 * Turns the outcome of a purchase screen into a single analytics event.
 */
#pragma once

#include <string>

#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::app {

struct InAppAnalytics {
    // Reports how a purchase screen has ended.
    static void SendInAppScreenResult(bool isSuccess, bool isRestore, const std::string& productId) {
        // The type parameter is present even without a product: an empty id is sent as "none".
        platform::TalvenorAnalytics::Create("inapp_screen_result")
            .AddParam("response", isSuccess ? "success" : "failed")
            .AddParam("restore", isRestore ? 1 : 0)
            .AddParam("type", productId.empty() ? "none" : productId)
            .Send();
    }
};

}  // namespace vellicor::app
