/*
 * Sends an event for each animation shown in a level, provided the chosen analytics flag is on,
 * and turns errors on the way into failure reports. ReadGate has to run first, since nothing is
 * sent until it has opened the gate.
 */
#include "variants/animations/AnimationAnalytics.h"

#include "app/config/IConfigValueProvider.h"
#include "core/di/ProjectContext.h"
#include "game/analytics/LevelAnalytics.h"
#include "levels/model/MainModel.h"
#include "platform/analytics/AnalyticsEvents.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::variants {

void AnimationAnalytics::ReadGate(app::IConfigValueProvider& configuration) {
    const auto flags =
        configuration.GetValidatedConfigValue<app::AnalyticsFlagsParams>(app::ConfigValue::analytics_flags);
    // The gate is a pointer to a member, so each instance reads its own flag; only the value 1
    // opens it.
    _isEnabled = flags.*_gate == 1;
}

void AnimationAnalytics::OnAnimationDisplayed(const std::string& type) const {
    if (!_isEnabled) return;
    try {
        const auto level = ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel;
        if (!level) return;
        platform::TalvenorAnalytics::Create("g_animation_display")
            .AddParam("level_id", game::LevelAnalytics::GetLevelId(*level))
            .AddParam("level_num", game::LevelAnalytics::GetLevelNum(*level))
            .AddParam("type", type)
            .AddParam("session", ProjectContext::GetInstance<platform::IJexoAppController>()->SessionNumber())
            .Send();
    } catch (const std::exception& error) {
        // An error in the analytics must not stop the animation, so it ends here. For the type
        // "hint" the object is "g_animation_display.hint".
        ReportAnimationFailure("g_animation_display." + type, error.what(), "logic_error");
    }
}

void ReportAnimationFailure(const std::string& object, const std::string& message, const std::string& reason) {
    platform::AnalyticsEvents::SendCustomHandledException("game", "gs_animations", reason, object, message);
}

}  // namespace vellicor::variants
