/*
 * Builds the booster events as chains of parameters and sends each one at once. The use and add
 * events work with or without a level, since AddLevelOrBlanks fills the level fields in both
 * cases. The two ad events need a level and share CreateBoosterAdEvent, so they differ only in
 * name. Nothing is stored between calls.
 */
#include "game/analytics/BoosterEventsSender.h"

#include <cstdlib>

#include "game/analytics/LevelAnalytics.h"
#include "levels/model/LevelModelData.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::game {

using platform::TalvenorAnalytics;

namespace {

// Both keys are present even without a level, so the events keep one shape. The id loses its sign:
// -42 is sent as 42.
TalvenorAnalytics& AddLevelOrBlanks(TalvenorAnalytics& event, const levels::LevelModelData* level) {
    if (!level) return event.AddParam("level_id", "").AddParam("content_id", "");
    return event.AddParam("level_id", std::abs(level->OrvilId)).AddParam("content_id", level->ContentId());
}

// Takes the id from LevelAnalytics instead of reading it from the level's data as AddLevelOrBlanks
// does.
TalvenorAnalytics& CreateBoosterAdEvent(const char* name, const levels::LevelModel& level, savedata::BoosterType type) {
    return TalvenorAnalytics::Create(name)
        .AddParam("level_id", LevelAnalytics::GetLevelId(level))
        .AddParam("type", type);
}

}  // namespace

void BoosterEventsSender::SendBoosterUse(const levels::LevelModelData* level, const app::BoosterUseParams& use) {
    // The last three parameters depend on the use: an empty piece or level number, or a stage
    // without a value, makes its condition false.
    auto& event = TalvenorAnalytics::Create("g_hint_use")
                      .AddParam("volume", use.Volume)
                      .AddParam("current_volume", use.CurrentVolume)
                      .AddParam("currency_name", use.CurrencyName)
                      .AddParam("type", use.Type)
                      .AddOptionalParam("piece_id", !use.PieceId.empty(), use.PieceId)
                      .AddOptionalParam("stage", use.Stage.has_value(), use.Stage)
                      .AddOptionalParam("level_num", !use.LevelNum.empty(), use.LevelNum);
    AddLevelOrBlanks(event, level).Send();
}

void BoosterEventsSender::SendBoosterAdd(const levels::LevelModelData* level, const app::BoosterAddParams& add) {
    auto& event = TalvenorAnalytics::Create("g_hint_add")
                      .AddParam("type", add.Type)
                      .AddParam("reason", add.Reason)
                      .AddParam("volume", add.AddedCount)
                      .AddParam("current_volume", add.CurrentVolume)
                      .AddParam("currency_name", add.CurrencyName)
                      .AddOptionalParam("bundle", !add.Bundle.empty(), add.Bundle);
    // A null level is valid here and is how the observer reports a gain outside a level.
    AddLevelOrBlanks(event, level).Send();
}

void BoosterEventsSender::SendBoosterNotAvailable(levels::LevelModel& level, savedata::BoosterType type) {
    CreateBoosterAdEvent("g_hint_not_available", level, type).Send();
}

void BoosterEventsSender::SendBoosterWatchAd(levels::LevelModel& level, savedata::BoosterType type) {
    CreateBoosterAdEvent("g_hint_watch_ad", level, type).Send();
}

}  // namespace vellicor::game
