#pragma once

namespace vellicor::app {

// The names of the events that modifiers may extend, and of others that more than one place knows.
struct AnalyticsConstants {
    static constexpr const char* GGameStart = "g_game_start";
    static constexpr const char* GGamePreview = "g_game_preview";
    static constexpr const char* GGameMessage = "g_game_message";
    static constexpr const char* GGameFinish = "g_game_finish";
    static constexpr const char* GGameWin = "g_game_win";
    static constexpr const char* GGameContinue = "g_game_continue";
    static constexpr const char* GGameQuit = "g_game_quit";
    static constexpr const char* GGroupFinished = "g_group_finished";
    static constexpr const char* GPiecePulled = "g_piece_pulled";
    static constexpr const char* GMatchSuccess = "g_match_success";
    static constexpr const char* GMatchFailed = "g_match_failed";
    static constexpr const char* GpgsAuth = "gpgs_auth";
};

}  // namespace vellicor::app
