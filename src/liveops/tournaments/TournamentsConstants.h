/*
 * Holds the fixed names, ids and configuration keys of the tournaments module as compile-time
 * constants, so that its parts agree on the exact texts. There is no state and nothing to
 * initialize.
 */
#pragma once

#include <cstdint>

namespace vellicor::tournaments {

// What several parts of the module share. The server's words are in Protocol, the curves in ui/controls/Curves.h.
struct Constants {
    // Sent as the module of every handled exception that TournamentsAnalytics reports.
    static constexpr const char* ModuleName = "Tournaments";
    // Goes out with the analytics events of tournaments and with handled exceptions, so a new
    // value shows up in the reports at once.
    static constexpr const char* Version = "2.13.0";
    static constexpr uint32_t SystemId = 100003, SubsystemId = 117;  // every id of a tournament begins with these

    // Keys of the remote configuration.
    struct Config {
        // Keys are matched by their text, so one that is changed here has to change in the remote
        // configuration too.
        static constexpr const char* Enabled = "tournaments_enabled";
        static constexpr const char* RankOnBannerEnabled = "tournaments_rank_on_banner_enabled";
        static constexpr const char* ChangeNicknameEnabled = "tournaments_change_nickname_enabled";
        static constexpr const char* NextUpdateHours = "tournaments_next_update_h";
    };

    struct Screens {
        static constexpr const char* NoInternet = "tournaments_no_internet_pop_up";
        static constexpr const char* WaitingResults = "tournaments_issue_waiting_results";
        static constexpr const char* ChangeNickname = "tournaments_change_nickname_popup";
        static constexpr const char* Maintenance = "tournaments_maintenance_popup";
        static constexpr const char* Promo = "tournaments_promo_popup";
        // Also sent as the "type" in the analytics of the locked popup, so a new name would split
        // those reports.
        static constexpr const char* GradualLocked = "g_locked_popup";
        static constexpr const char* Tutorial = "tournaments_tutorial_popup";
        static constexpr const char* CalibrationFinished = "tournaments_calibration_finished_pop_up";
        static constexpr const char* NextTime = "tournaments_tournament_next_time_pop_up";
        static constexpr const char* FinishAwards = "tournaments_finish_awards";
        static constexpr const char* AvatarsPromotion = "tournaments_avatars_promotion_pop_up";
        static constexpr const char* Loading = "jexo_loading_screen";
    };
};

}  // namespace vellicor::tournaments
