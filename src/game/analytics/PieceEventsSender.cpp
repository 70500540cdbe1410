/*
 * Builds and sends the events for pulling and matching pieces, finishing a group and swiping the
 * deck. Helpers create an event with the level's id, and the senders add their own parameters to
 * it. Apart from the deck swipe, the events then pass through the modifiers of the active
 * features, and Send comes last, so that it includes what those have added.
 */
#include "game/analytics/PieceEventsSender.h"

#include "app/common/AnalyticsConstants.h"
#include "game/analytics/LevelAnalytics.h"
#include "levels/model/LevelModel.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::game {

using app::AnalyticsConstants;
using levels::LevelModel;
using platform::TalvenorAnalytics;

namespace {

// The reference that Create returns is passed along the chain, and the caller must finish it with
// Send.
TalvenorAnalytics& CreateWithLevelId(const char* name, const LevelModel& level) {
    return TalvenorAnalytics::Create(name).AddParam("level_id", LevelAnalytics::GetLevelId(level));
}

// Successful and failed matches share these parameters, so a change here reaches both events.
TalvenorAnalytics& CreateMatchEvent(const char* name, const LevelModel& level, const std::string& pieceId,
                                    float secondsDragged) {
    return CreateWithLevelId(name, level)
        .AddParam("piece_id", pieceId)
        .AddParam("time_1s", secondsDragged)
        .AddParam("level_num", LevelAnalytics::GetLevelNum(level))
        .AddParam("content_id", LevelAnalytics::GetLevelContentId(level));
}

}  // namespace

void PieceEventsSender::SendPiecePulled(LevelModel& level, const std::string& pieceId) {
    auto& event = CreateWithLevelId(AnalyticsConstants::GPiecePulled, level).AddParam("piece_id", pieceId);
    // The constant given here must be the same as the one in Create above, because the modifiers
    // go by this name.
    ModifyPieceEvent(event, AnalyticsConstants::GPiecePulled, pieceId).Send();
}

void PieceEventsSender::SendMatchSuccess(LevelModel& level, const std::string& pieceId, float secondsDragged,
                                         std::optional<Vec2> normalizedPosition) {
    auto& event = CreateMatchEvent(AnalyticsConstants::GMatchSuccess, level, pieceId, secondsDragged);
    // Without a position both parameters are left out. Despite their names they carry the
    // normalized x and y of the position, not the size of the screen.
    if (normalizedPosition) {
        event.AddParam("screen_width", normalizedPosition->x).AddParam("screen_height", normalizedPosition->y);
    }
    ModifyPieceEvent(event, AnalyticsConstants::GMatchSuccess, pieceId).Send();
}

void PieceEventsSender::SendMatchFailed(LevelModel& level, const std::string& pieceId, float secondsDragged) {
    auto& event = CreateMatchEvent(AnalyticsConstants::GMatchFailed, level, pieceId, secondsDragged);
    ModifyPieceEvent(event, AnalyticsConstants::GMatchFailed, pieceId).Send();
}

void PieceEventsSender::SendGroupFinished(LevelModel& level, int seconds, int stage, int piecesCount) {
    // The first level has index 0 and is reported as level 1. The force sent as magnet_force is
    // the distance that MagnetizeWrapper returns.
    auto& event = CreateWithLevelId(AnalyticsConstants::GGroupFinished, level)
                      .AddParam("time_1s", seconds)
                      .AddParam("level_num", level.Data->IndexInScroll + 1)  // a number here, a text everywhere else
                      .AddParam("stage", stage)
                      .AddParam("magnet_force", LevelAnalytics::GetMagnetForce())
                      .AddParam("hint_usage", LevelAnalytics::GetHintUsage(level))
                      .AddParam("piece_amount", piecesCount);
    // A group belongs to the level and not to one piece, so the level's modifiers are used here.
    ModifyLevelEvent(event, AnalyticsConstants::GGroupFinished, level).Send();
}

void PieceEventsSender::SendSwipeDeck(LevelModel& level) {
    // This event carries the level's id alone and skips the modifiers.
    CreateWithLevelId("g_swipe_deck", level).Send();
}

}  // namespace vellicor::game
