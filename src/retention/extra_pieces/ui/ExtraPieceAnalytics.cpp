/*
 * Passes what happens on a window to the analytics. Displays and plain actions go to the screen
 * events sender, while an action with a placement is built here as its own event, so that it can
 * also carry the number of times the window was opened.
 */
#include "retention/extra_pieces/ui/ExtraPieceAnalytics.h"

#include "app/analytics/EventsSenders.h"
#include "app/common/OptionalService.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "savedata/player/AnalyticParamsController.h"

namespace vellicor::retention {

void ExtraPieceAnalytics::SendDisplay(const std::string& screenId, const std::string& placement) {
    app::OptionalService<app::IScreenEventsSender>().SendDisplay(screenId, placement);
}

void ExtraPieceAnalytics::SendAction(const std::string& screenId, const std::string& action) {
    app::OptionalService<app::IScreenEventsSender>().SendAction(screenId, action);
}

// The second argument is the placement here but the action in the shorter overload. Both are
// strings, so a mix-up still compiles.
void ExtraPieceAnalytics::SendAction(const std::string& screenId, const std::string& placement,
                                     const std::string& action) {
    platform::TalvenorAnalytics::Create("g_screen_action")
        .AddParam("screen", screenId)
        .AddParam("placement", placement)
        .AddParam("action", action)
        .AddParam("number",
                  ProjectContext::GetInstance<savedata::AnalyticParamsController>()->GetWindowOpenings(screenId))
        .Send();
}

}  // namespace vellicor::retention
