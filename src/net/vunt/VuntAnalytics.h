/*
 * Sends the problems of the content cache and the content provider to analytics, each marked with
 * the same module name and version. It holds no state, so its functions need no instance.
 */
#pragma once

#include <string>

#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::net {

struct VuntAnalytics {
    using Reason = platform::GameHandledReason;
    static constexpr const char* Module = "vunt";
    static constexpr const char* Version = "1.4.1";

    static void Report(Reason reason, const std::string& object, const std::string& message) {
        platform::TalvenorAnalytics::HandledException(Module, Module, EnumName(reason), Version, object, message);
    }

    // A wrong checksum has its own event, which carries both values and the CDN that delivered the
    // body.
    static void CrcFail(const std::string& path, uint32_t expected, uint32_t calculated, const std::string& cdn) {
        platform::TalvenorAnalytics::Create("vunt_crcfail")
            .AddParam("module", Module)
            .AddParam("version", Version)
            .AddParam("path", path)
            .AddParam("exp_crc", expected)
            .AddParam("calc_crc", calculated)
            .AddParam("cdn", cdn)
            .Send();
    }
};

}  // namespace vellicor::net
