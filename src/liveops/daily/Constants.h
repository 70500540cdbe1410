/*
 * Holds the fixed values of the daily challenge: package identity, file names, interface timings
 * and limits, text keys, notification hours and the names used with the server. They are plain
 * compile-time members, with nested structs for the groups that belong together. IsComplete at the
 * end turns the shared tolerance into the one test of whether a day is solved.
 */
#pragma once

namespace vellicor::daily {

// Needs no instance, since its values are all static. The strings are plain pointers, so comparing
// two with == compares addresses; wrap one in a string_view to compare text.
struct Constants {
    // Well above the spacing of floats just below 1, which is about 0.00000006, so it absorbs
    // rounding without accepting real gaps.
    static constexpr float Epsilon = 0.000001f;  // the tolerance of every comparison of progress
    // Goes out with the analytics events, as module_ver or as version.
    static constexpr const char* PackageVersion = "3.6.0";
    static constexpr const char* PackageId = "com.talvenor.dailychallenge";
    static constexpr const char* PackageName = "dailychallenge";

    // These names lead to stored data, so a renamed one would no longer find what an installed
    // game has written.
    static constexpr const char* ModuleDataFile = "ModuleData";
    static constexpr const char* CacheManagerDataFile = "CacheManagerData";
    static constexpr const char* ResourcesManagerDataFile = "ResourcesManagerData";
    static constexpr const char* StreamingPacksFolder = "Talvenor";

    // Times are seconds and distances are canvas units.
    static constexpr int PlaceholderAnimationIterationCount = 5;
    static constexpr float PlaceholderToCupTransitionDuration = 0.3f;
    static constexpr float PlaceholderShowDuration = 0.3f;
    static constexpr float PlaceholderMoveDuration = 1.2f;
    // Over the 1.2 seconds above this makes 312.5 units a second.
    static constexpr float PlaceholderMoveDistance = 375;
    static constexpr float ToastRequestWithoutInternetShowDelay = 0.3f;
    static constexpr float ToastShowingDuration = 5;
    static constexpr float ToastTopOffset = -10;
    static constexpr float WinScreenTabletWidgetWidth = 375;

    // A ring that is nearly closed would look solved.
    static constexpr float ProgressBarMaxProgressValue = 0.975f;
    static constexpr float BannerProgressBarMaxProgressValue = 0.95f;
    static constexpr float BannerContentProgressBarMinProgressValue = 0.95f;
    static constexpr float BannerContentProgressBarMaxProgressValue = 0.95f;

    // Keys of texts. MonthTextKey fills the three masks.
    static constexpr const char* MonthForBannerAndWinScreen = "month_{0}_day";
    static constexpr const char* MonthForCalendar = "month_{0}_year";
    static constexpr const char* MonthForCupScreen = "month_{0}_year_in_sentence";
    // Only the beginning of a key: it ends in an underscore, and the rest has to be appended.
    static constexpr const char* DayShort = "dc_short_";
    static constexpr const char* BannerPlay = "dc_banner_play";
    static constexpr const char* BannerContinue = "dc_banner_continue";
    static constexpr const char* BannerCompleted = "dc_banner_completed";
    static constexpr const char* WinDescription = "dc_complete_no_reward";
    static constexpr const char* CupDescription = "dc_complete_reward";
    static constexpr const char* NotificationTitle = "dc_notification_title";
    static constexpr const char* NotificationBody = "dc_notification_body";
    static constexpr const char* NoInternetPopupTitle = "dc_no_internet_popup_title";
    static constexpr const char* NoInternetPopupText = "dc_no_internet_popup_text";
    static constexpr const char* DatePopupTitle = "um_date_and_time_popup_title";
    static constexpr const char* DatePopupText = "um_date_and_time_popup_text";
    static constexpr const char* SmthWrongPopupTitle = "dc_smth_wrong_popup_title";
    static constexpr const char* SmthWrongPopupText = "dc_smth_wrong_popup_text";
    static constexpr const char* SmthWrongPopupButton = "um_smth_wrong_popup_button";
    // The same key as Localization::TutorialDone, so a new wording shows in both places.
    static constexpr const char* PopupButtonOk = "dc_tutorial_ok";
    static constexpr const char* LoseScreenProgressTitle = "dc_losescreen_title";
    static constexpr const char* ToastTitleError = "dc_toast_title";
    static constexpr const char* ToastTitleOffline = "dc_toast_offline_title";
    static constexpr const char* ToastDescriptionError = "dc_toast_description";
    static constexpr const char* ToastDescriptionOffline = "dc_toast_offline_description";
    // The cup screen has descriptions of its own, but there is no separate pair of titles for it.
    static constexpr const char* ToastCupScreenDescriptionError = "dc_win_toast_description";
    static constexpr const char* ToastCupScreenDescriptionOffline = "dc_win_toast_offline_description";

    static constexpr int NotificationsCount = 7;
    // Together with the next value this allows 10:00 up to 21:59, and the preferred 18:58 lies
    // inside.
    static constexpr int NotificationsMinHour = 10;
    static constexpr int NotificationsMaxHour = 22;  // the first hour that is too late
    static constexpr int NotificationsPreferredHours = 18;
    static constexpr int NotificationsPreferredMinutes = 58;
    static constexpr const char* NotificationLargeIconName = "dcnot";

    struct Localization {
        static constexpr const char* TutorialTitle = "dc_tutorial_title";
        static constexpr const char* TutorialNext = "dc_tutorial_continue";
        static constexpr const char* TutorialDone = "dc_tutorial_ok";
    };

    struct Legacy {
        // Old locations have to stay exactly as spelled, or data written under them can't be
        // found.
        static constexpr const char* DataKey = "DailyChallengeCacheManager.Data";
        // Spelled out although it equals StreamingPacksFolder and PackageId joined, so a change to
        // those leaves the old path intact.
        static constexpr const char* LegacyDataFolder = "Talvenor/com.talvenor.dailychallenge";
    };

    struct Backend {
        // A relative path without a leading slash, to be joined to the address of a server.
        static constexpr const char* GetContentRequest = "api/v1/dc-content";
        static constexpr int DateForDownloadNextMonth = 20;

        static constexpr const char* ETag = "x-jexo-etag";
        static constexpr const char* XJexoQorv = "x-jexo-qorv";
        static constexpr const char* XJexoZolm = "x-jexo-zolm";
        static constexpr const char* XJexoVersion = "x-jexo-app-version";
        static constexpr const char* XJexoModuleVersion = "x-jexo-module-version";
        static constexpr const char* XJexoScreenResolution = "x-jexo-screen-resolution";
        // HTTP ignores the case of header names, so the capitals don't matter on the wire; a
        // case-sensitive lookup in a map would notice them.
        static constexpr const char* ServerTime = "X-Jexo-Time";
        static constexpr const char* ContentType = "Content-Type";
        // Marks a body of raw bytes, not of text.
        static constexpr const char* ContentTypeValue = "application/octet-stream";
        static constexpr const char* From = "x-jexo-from";
        static constexpr const char* To = "x-jexo-to";
        static constexpr const char* Status = "x-jexo-status";
        static constexpr const char* Ab = "x-jexo-ab";
        // The standard header of a conditional request, to which a server may answer 304 without a
        // body. The tag itself has a custom name here.
        static constexpr const char* IfNoneMatch = "If-None-Match";
        static constexpr const char* Platform = "x-jexo-platform";
        static constexpr const char* JexoRam = "x-jexo-ram";
        static constexpr const char* UserAgent = "user-agent";
    };
};

// Whether a day with this progress is solved.
constexpr bool IsComplete(float progress) {
    // 0.9999995 passes and 0.99 does not. The comparison has no upper limit, so values above 1 are
    // complete too.
    return progress > 1 - Constants::Epsilon;
}

}  // namespace vellicor::daily
