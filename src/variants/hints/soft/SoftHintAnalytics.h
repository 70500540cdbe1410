/*
 * Sends the event for the second stage of a soft hint, with the ids of the level and the piece and
 * the app's session number.
 */
#pragma once

#include <string>

#include "core/di/ProjectContext.h"
#include "game/analytics/LevelAnalytics.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::variants {

struct SoftHintAnalytics {
    static void SendHintUseStage2(const levels::LevelModel* level, const std::string& pieceId) {
        // The level's id is part of the event, so without a level nothing is sent.
        if (!level) return;
        platform::TalvenorAnalytics::Create("g_hint_use_stage2")
            .AddParam("level_id", game::LevelAnalytics::GetLevelId(*level))
            .AddParam("piece_id", pieceId)
            .AddParam("session", ProjectContext::GetInstance<platform::IJexoAppController>()->SessionNumber())
            .Send();
    }
};

}  // namespace vellicor::variants
