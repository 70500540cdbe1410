/*
 * Sends two analytics events of the hint offer: one for the display of its window, with a running
 * number and the level, and one for an action chosen in it. No state is kept here; the display
 * count lives in the screen events sender.
 */
#pragma once

#include <string>

#include "app/analytics/EventsSenders.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "game/analytics/LevelAnalytics.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::variants {

struct HintStoreAnalytics {
    static constexpr const char* ScreenId = "hint_offer_window";

    // Each call raises the display number, so it has to be called once for each opening.
    static void SendHintOfferDisplay(const levels::LevelModel& level) {
        const int number = app::OptionalService<app::IScreenEventsSender>().IncreaseDisplayNumber(ScreenId);
        platform::TalvenorAnalytics::Create("g_screen_display")
            .AddParam("screen", ScreenId)
            .AddParam("placement", app::Constants::Windows::GameScreen)
            .AddParam("number", number)
            .AddParam("level_id", game::LevelAnalytics::GetLevelId(level))
            .AddParam("level_num", game::LevelAnalytics::GetLevelNum(level))
            .Send();
    }

    // Neither screen nor level is sent along, so the action's text alone has to tell what was
    // chosen.
    static void SendAction(const std::string& action) {
        platform::TalvenorAnalytics::Create("g_screen_action").AddParam("action", action).Send();
    }
};

}  // namespace vellicor::variants
