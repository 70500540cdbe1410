/*
 * Holds the fixed vocabulary of the awards analytics and the stateless calls that turn it into
 * events.
 */
#pragma once

#include <cstdint>
#include <string>

#include "platform/analytics/TextOrNone.h"

namespace vellicor::awards {

// These are all sent by name.
enum class AwardsAnalyticsEvents {
    // Renaming one of these renames the event that is sent.
    g_awards_open,
    g_awards_action,
    awards_download_success,
    awards_download_error,
    awards_toast_show,
};
// AwardClick sends award together with the id of the award, while Action sends the bare name.
enum class AwardsActions { back, dc_calendar, retry, award, custom };
enum class ToastType { offline, error };
enum class GameHandledException {
    no_data,
    invalid_value,
    parse_error,
    serialize_error,
    no_file,
    read_exception,
    write_exception,
    download_error,
};
// The numbering starts at 1, so a zero matches no reason: disk_space is 2, config_error 3 and
// content 4.
enum class AwardsLoadFailReason { server = 1, disk_space, config_error, content };
enum class MigrationExceptionMessage { no_awards, missing_awards, excess_awards, unknown_award };

// The analytics events of the awards.
struct Analytics {
    static void Open();
    static void Action(AwardsActions action);
    static void AwardClick(uint32_t awardId);
    static void ToastShow(ToastType type);
    static void DownloadSuccess(int eventUid, int seconds, int64_t freeBytes);
    static void DownloadError(int eventUid, AwardsLoadFailReason reason, const std::string& message, int seconds);
    // The source and the reason are required; an object or a message left at its default adds no
    // parameter to the event.
    static void SendGameHandledException(const std::string& source, GameHandledException reason,
                                         platform::TextOrNone object = {}, platform::TextOrNone message = {});
};

}  // namespace vellicor::awards
