#pragma once

#include <string>

#include "platform/analytics/HandledReasons.h"

namespace vellicor::tournaments {

enum class TournamentWidgetType { promo, progress, locked };
enum class TournamentsWidgetPlacement { tr_promo, tr_progress };
enum class TournamentStateAnalytics {
    active,
    calibraion,
    time_out,
    no_internet
};  // the receivers expect this spelling
enum class TournamentWidgetAction { open };

// Sends the module's events. `name` is always the tournament's name, and enumerations are sent by their members' names.
struct TournamentsAnalytics {
    enum class PopupType {
        tr_event_reward,
        tr_event_next_time,
        tr_event_calibration,
        tr_screen_sum_tab,
        tr_screen_best_tab,
        tr_screen,
        tr_calibration,
        tr_onboarding,
        tr_banner,
        tr_game,
        tr_lb_anim,
        tr_no_connection,
        tr_avatar_reward,
        tr_avatar_prom,
        tr_promo_popup,
        tr_change_nickname_popup,
        tr_maintenance_popup,
    };
    // `continue_` is sent as "continue".
    enum class CloseAction {
        play,
        claim,
        collect,
        continue_,
        ok,
        back,
        close,
        info,
        done,
        retry,
        apply_avatar,
        later_avatar
    };
    using ExceptionReason = platform::GameHandledReason;
    using Text = const std::string&;

    // ---- The tournament's life ----
    static void NewTournament(Text name, Text state);
    static void TournamentCalibrationFinish(Text name, int gamesCount, int scoreGroup, int timezone);
    static void TournamentNameChange(Text name, int scoreGroup, int timezone);
    // A place counts from 1, and a negative one is sent as an empty text.
    static void TournamentFinish(Text name, Text medalSum, int positionSum, Text medalBest, int positionBest);

    // ---- Screens and popups ----
    // Sends nothing for the banner. Only the calibration screen sends the number.
    static void TournamentScreen(Text name, PopupType type, Text from, bool isOnMaintenance, int number = 0);
    // Sends nothing for any screen but the tutorial.
    static void TournamentScreenWithStep(Text name, PopupType type, Text from, int step, bool isOnMaintenance);
    static void TournamentScreenAction(Text name, PopupType type, CloseAction action, bool isOnMaintenance);
    static void TournamentScreenActionWithStep(Text name, PopupType type, CloseAction action, int step,
                                               bool isOnMaintenance);
    static void TournamentLockedPopupShow(Text name, Text from, bool isOnMaintenance);
    static void TournamentLockedPopupAction(Text name, Text from, CloseAction action, bool isOnMaintenance);

    // ---- The ways in. A banner's mode is "active" or "locked". ----
    static void ShowBannerFirst(Text name, Text bannerMode);
    static void ClickBanner(Text name, Text bannerMode);
    static void WidgetShow(Text name, int placeSum, int placeBest, TournamentStateAnalytics state,
                           TournamentWidgetType widgetType, int position);
    static void WidgetAction(Text name, int placeSum, int placeBest, TournamentStateAnalytics state,
                             TournamentWidgetType widgetType, TournamentWidgetAction action, int position);
    static TournamentsWidgetPlacement ConvertWidgetTypeToPlacement(TournamentWidgetType widgetType);
    static void Deeplink(Text url, bool hasTournament);

    // ---- Failures ----
    static void DownLoadError(Text name, Text message);
    static void ContentError(Text name);
    static void GameHandledException(Text source, ExceptionReason reason, Text subject = {}, Text message = {});
};

}  // namespace vellicor::tournaments
