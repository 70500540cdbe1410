/*
 * Declares the events and error reports that the daily challenge sends to analytics. The functions
 * are static and the structs hold no state, so code can report without owning or receiving an
 * object. A level start carries enough values to be packed into CalendarPlay, while the other
 * events take plain arguments. An error report combines a cause, a free text and the area in which
 * it happened.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/DateTime.h"
#include "liveops/awards/Analytics.h"
#include "liveops/daily/DailyChallengeEnums.h"

namespace vellicor::daily {

// The area of a failure, passed along with an ErrorCode that gives the cause. A pack that can't be
// removed from disk is DeleteFile with os, and a month without content for its cup is
// NoExpectedData with cup.
enum class ErrorType { dc_content, cup, os, dc_content_local };
enum class ErrorCode {
    // Counting starts at 1 and the rest follow by position, so DeleteFile is 4 and RequestFailed
    // is 10. A new code belongs at the end, because one put in the middle renumbers those after
    // it.
    CantParseServerTime = 1,
    WriteToFile,
    ApplyUpdates,
    DeleteFile,
    ContentIsNotValid,
    CantParseContent,
    CantParseCdn,
    EmptyCdnList,
    NoExpectedData,
    RequestFailed,
};

// The start of a level, as the analytics describe it.
struct CalendarPlay {
    // The controller fills this struct with designated initializers, which C++ accepts only in the
    // order of declaration. Moving a field here means moving it there too.
    DateTime Date;
    float LevelProgress = 0;
    int CompletedDays = 0;  // of the date's month
    PlayClickSource Source{};
    std::string UserLevel, LevelId;
};

// The analytics events of the daily challenge. Those that take a level's date also say how long ago that day was.
struct DailyChallengeAnalytics {
    static constexpr const char* CalendarScreenId = "dc_calendar";
    static constexpr const char* TutorialScreenId = "dc_tutorial";
    static constexpr const char* GetAwardScreenId = "dc_get_award";
    static constexpr const char* WinScreenId = "dc_win_screen";
    static constexpr const char* LoseScreenId = "dc_lose_screen";
    static constexpr const char* NoInternetPopupId = "dc_no_internet";
    static constexpr const char* WrongTimePopupId = "dc_wrong_time";
    static constexpr const char* DownloadErrorPopupId = "dc_download_error";

    using WidgetNames = std::vector<std::string>;

    static void DailyChallengeCalendarShow(ShowCalendarPlacement placement, LoadingState state);
    static void DailyChallengeCalendarInfoShow();
    static void DailyChallengeMonthShow(const DateTime& month, CalendarMoving by);
    static void DailyChallengeCalendarPlay(const CalendarPlay& play);
    static void DailyChallengeCupGot(int count, int monthDiff, const std::string& monthYear,
                                     const std::string& userLevel);
    static void DailyChallengeBanner(LoadingState state);
    static void DailyChallengeToastShow(ToastScreen screen, DailyChallengeToastType type);

    static void DailyChallengeWinScreen(const WidgetNames& widgets, const std::string& levelId, const DateTime& date);
    static void DailyChallengeLoseScreen(const WidgetNames& widgets, int completedPercent, const std::string& levelId,
                                         const DateTime& date);
    static void DailyChallengeLoseScreenClose(const WidgetNames& widgets, LoseScreenAction action);

    static void DailyChallengeDownloadCatalogFinished(const DateTime& from, const DateTime& to, bool success,
                                                      const std::string& error);
    // Start and finish carry the same pack id, which lets the two events be matched.
    static void DailyChallengeDownloadPackStart(uint32_t id);
    static void DailyChallengeDownloadPackFinish(uint32_t id, bool success, const std::string& error);
    static void DailyChallengeNoContent(PopupReason reason);
    // The context is free text whose form depends on the caller: a path and the system's message
    // joined by "::" for a file, or just the number of the month for a cup.
    static void DailyChallengeError(ErrorCode errorCode, const std::string& context, ErrorType errorType);
};

using awards::GameHandledException;

// Inside this namespace the plain name Analytics means this struct, even where an outer namespace
// has one of the same name.
struct Analytics {
    static void SendGameHandledException(const std::string& source, GameHandledException reason,
                                         platform::TextOrNone object = {}, platform::TextOrNone message = {});
};

}  // namespace vellicor::daily
