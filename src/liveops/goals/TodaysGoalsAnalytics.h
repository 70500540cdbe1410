#pragma once

#include <string>
#include <string_view>

namespace vellicor::goals {

enum class TodaysGoalsRewardType { Levels = 0, InGameItems = 1 };

// Every analytics event of the module. Segments are passed by their index and sent counted from 1.
struct TodaysGoalsAnalytics {
    using Text = const std::string&;

    enum class ContentType { balance, levels, rewards, sequence, settings };
    enum class ScreenAction { claim, claim_x, claim_x_all };
    enum class ShowBannerReason { goal, percent, timeout };
    enum class ExceptionReason {
        no_data,
        invalid_value,
        parse_error,
        no_file,
        read_exception,
        write_exception,
        download_error
    };

    static constexpr const char* RewardScreenId = "tg_reward";
    static constexpr const char* WhatsNewScreenId = "tg_whats_new";

    static void SendBannerShow(int segment);
    static void SendTaskGet(Text taskId, int value, bool isAlt, int segment);
    static void SendTaskDone(Text taskId, int value, bool isAlt, int segment, int time1s);
    static void SendTaskDoneAll(int segment, int time1s);
    static void SendSecretLevelStart(Text levelId, Text difficulty, int allottedTime, int segment);
    static void SendSecretLevelFinish(Text levelId, Text difficulty, int allottedTime, int time1s, int segment);
    static void SendSegmentGet(Text newSegment, Text oldSegment, int recalculationCount);
    static void SendRequestFinished(Text id, ContentType contentType, bool success, Text error);
    static void SendDownloadPackFinished(Text id, ContentType contentType, bool success, Text error);
    static void SendSync();
    static void SendRewardGet(int goalOrder, Text rewardId, int amount, int multiplier);
    static void SendScreen(Text screen, Text placement);
    static void SendScreenAction(ScreenAction action);
    // The status is the day's progress in whole percent.
    static void SendBannerAction(int number, int status, int segment);
    static void SendProgressShow(ShowBannerReason reason, int status, int segment);

    // ---- "game_handled_exception" ----

    static void SendGameHandledException(Text source, ExceptionReason reason, Text subject, Text message);
    // These shorten what may be long: paths and the texts of errors.
    static void SendDataException(Text source, ExceptionReason reason, Text subject, Text message);
    static void SendCachedDataHandledException(Text source, Text message);
    static void SendExceptionNoData(ContentType contentType, Text message);
    static void SendExceptionPackageNoData(ContentType contentType, Text message);
    static void SendExceptionPackageParse(ContentType contentType, Text message);
    static void SendExceptionPackageParse(Text message);
    static void SendExceptionRewardNonValid(TodaysGoalsRewardType rewardType, Text rewardId, Text message);
};

struct TodaysGoalsAnalyticsUtils {
    // Counts UTF-16 code units, and never cuts a character in two. A negative length leaves the text whole.
    static std::string Truncate(std::string_view value, int maxLength = 128);
};

}  // namespace vellicor::goals
