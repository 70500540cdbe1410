/*
 * Declares the vocabulary of the module's reports and the static functions that send them. Callers
 * pass the success counter and enumerators, whose spelling ends up in the events, so renaming an
 * enumerator changes the reported data.
 */
#pragma once

#include <string>
#include <vector>

namespace vellicor::engagement::rate_us {

// The module's reports. The enumerations' names are sent as they are spelled.
struct RateUsAnalytics {
    // Also names the directory in which RateUsController keeps its record, so another value would
    // leave existing saves behind.
    static constexpr const char* ModuleName = "com.talvenor.rateus";
    static constexpr const char* Version = "1.12.0";

    // The platform's dialog is reported as standart and the star window as filtred.
    enum class Type { custom, standart, filtred, feedback };
    enum class Placement { core, dc, liveops, todaysgoals, custom_2, custom_3, filter };
    // ShowRateDialog reports planned, ShowRateDialogForced extended.
    enum class Reason { planned, extended };
    enum class PopupAction { yes, no, close, stars1, stars5, send, cancel };
    // The order here is the order in which a failed event lists its reasons.
    enum class RateFailedReason {
        level_failed,
        previous_level_failed,
        days_after_rate,
        crash,
        anr,
        no_internet,
        other,
        inter_shown
    };

    static void SendDisplayEvent(int successCounter, Type type, Placement placement, Reason reason);
    static void SendFailedEvent(int successCounter, Type type, Placement placement,
                                std::vector<RateFailedReason> reasons);
    static void SendActionEvent(int successCounter, Type type, Placement placement, PopupAction action,
                                const std::string& scenario = {});
    static void SendFeedbackDisplayEvent(int successCounter);  // repeats the reason of the last display
    static void SendFeedbackActionEvent(int successCounter, PopupAction action);

    static void SendLocalizationReadFailedEvent(const std::string& source);
    static void SendLocalizationDownloadFailedEvent(const std::string& source);
    static void SendFontReadFailedEvent(const std::string& source);
    static void SendFontDownloadFailedEvent(const std::string& source);
};

}  // namespace vellicor::engagement::rate_us
