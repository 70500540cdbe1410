/*
 * Turns a level into the values that analytics events carry, and adds them to an event. Placement
 * and mode come from the level's own data when they are set there, and otherwise from the strategy
 * registered for its type. The functions at the end return the event they were given, so that a
 * sender can add more parameters or send it in the same chain.
 */
#include "game/analytics/LevelAnalytics.h"

#include <cstdlib>

#include "core/di/ProjectContext.h"
#include "game/modifiers/AnalyticsModifierCollection.h"
#include "game/pieces/MagnetizeWrapper.h"
#include "levels/flow/LevelStrategyRegistry.h"
#include "levels/model/LevelModel.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::game {

using levels::LevelModel;
using platform::TalvenorAnalytics;

namespace {

// The level's Type alone selects the strategy, so two levels of one type share their defaults.
levels::ILevelStrategy& StrategyOf(const LevelModel& level) {
    return ProjectContext::GetInstance<levels::LevelStrategyRegistry>()->Get(level.Data->Type);
}

}  // namespace

std::string LevelAnalytics::GetPlaySourcePlacement(const LevelModel& level) {
    // A placement set on the level wins, and only an empty one falls back to the strategy.
    return level.Data->Placement.empty() ? GetDefaultPlaySourcePlacement(level) : level.Data->Placement;
}

std::string LevelAnalytics::GetDefaultPlaySourcePlacement(const LevelModel& level) {
    return StrategyOf(level).GetDefaultPlaySourcePlacement();
}

std::string LevelAnalytics::GetLevelMode(const LevelModel& level) {
    return level.Data->ModeForAnalytics.empty() ? StrategyOf(level).AnalyticsMode() : level.Data->ModeForAnalytics;
}

std::string LevelAnalytics::GetLevelSubtype(const LevelModel& level) {
    // Normal is the one subtype with a name of its own, and a new subtype is reported as
    // "undefined" until it is added here.
    return level.Data->Subtype == levels::LevelSubtype::Normal ? "free" : "undefined";
}

int LevelAnalytics::GetLevelId(const LevelModel& level) {
    // The sign is dropped for the events only, so a level with OrvilId -17 is reported as 17.
    return std::abs(level.Data->OrvilId);
}

std::string LevelAnalytics::GetLevelNum(const LevelModel& level) {
    return level.Data->LevelNumForAnalytics;
}

std::string LevelAnalytics::GetLevelContentId(const LevelModel& level) {
    return level.Data->ContentId();
}

std::string LevelAnalytics::GetBonusLevelId(const LevelModel& level) {
    return level.BonusLevelData ? std::to_string(level.BonusLevelData->OrvilId) : "";
}

int LevelAnalytics::GetHintUsage(const LevelModel& level) {
    // The usage is looked up with the signed OrvilId, not with GetLevelId. For -17 the player data
    // is asked about -17, although the event names level 17.
    auto usage = ProjectContext::GetInstance<savedata::PlayerData>()->GetBoostersUsage(level.Data->OrvilId);
    return usage[savedata::BoosterType::Hint];
}

float LevelAnalytics::GetMagnetForce() {
    return ProjectContext::GetInstance<MagnetizeWrapper>()->GetMagnetizeDistance();
}

// Adds the common description of a level. mode_id is the numeric value of the LevelType enum, so
// reordering that enum changes the reported numbers. bonus_level_id is added as an empty text when
// the level has no bonus data.
TalvenorAnalytics& AddLevelInfoParams(TalvenorAnalytics& event, const LevelModel& level) {
    return event.AddParam("placement", LevelAnalytics::GetPlaySourcePlacement(level))
        .AddParam("mode", LevelAnalytics::GetLevelMode(level))
        .AddParam("mode_id", static_cast<int>(level.Data->Type))
        .AddParam("level_type", LevelAnalytics::GetLevelSubtype(level))
        .AddParam("level_id", LevelAnalytics::GetLevelId(level))
        .AddParam("level_num", LevelAnalytics::GetLevelNum(level))
        .AddParam("content_id", LevelAnalytics::GetLevelContentId(level))
        .AddParam("bonus_level_id", LevelAnalytics::GetBonusLevelId(level));
}

// The event's name is passed beside the event, so that the modifiers can tell which event they are
// extending. It has to be the name with which the event was created.
TalvenorAnalytics& ModifyLevelEvent(TalvenorAnalytics& event, const std::string& eventName, LevelModel& level) {
    ProjectContext::GetInstance<AnalyticsModifierCollection>()->ModifyLevelEvent(event, eventName, level);
    return event;
}

TalvenorAnalytics& ModifyPieceEvent(TalvenorAnalytics& event, const std::string& eventName,
                                    const std::string& pieceId) {
    ProjectContext::GetInstance<AnalyticsModifierCollection>()->ModifyPieceEvent(event, eventName, pieceId);
    return event;
}

}  // namespace vellicor::game
