/*
 * Builds and sends the event's own reports on moves received and levels started and finished. Each
 * begins in Create() with the event's id and type name, then adds values read from the event's
 * data during the call. A report therefore has to be sent while that data still describes the
 * level or income it is about.
 */
#include "liveops/events/watersort/WaterSortAnalytics.h"

#include "liveops/events/watersort/WaterSortEvent.h"

namespace vellicor::watersort {

platform::TalvenorAnalytics& WaterSortAnalytics::Create(const char* name) const {
    return platform::TalvenorAnalytics::Create(name)
        .AddParam("uid", _event.EventId())
        .AddParam("lo_type", _event.Info().Name);
}

// Here value is the income alone, and currency_count is the player's balance at the time of the
// call.
void WaterSortAnalytics::CurrencyGot(uint32_t value, const events::IncomeSource& source) const {
    Create("lo_currency_got")
        .AddParam("segment_id", _event.Segment())
        .AddParam("value", value)
        .AddParam("source", source.Source)
        .AddParam("currency_count", _event.Data().Currency)
        .AddParam("module_ver", _event.Info().Version)
        .AddOptionalParam("boosters", !source.Boosters.empty(), source.Boosters)
        .Send();
}

// The colour count is worked out by PrepareLevelRuntimeData(), so the level must have passed
// through it first.
void WaterSortAnalytics::LevelStarted() const {
    const WaterSortEventDataModel& data = _event.Data();
    Create("lo_level_start")
        .AddParam("level_num", data.CurrentSequenceIndex)
        .AddParam("level_id", data.Progress->Id)
        .AddParam("flasks", data.Progress->FlasksCount)
        .AddParam("colors", data.Progress->ColorsCount)
        .AddParam("segment_id", _event.Segment())
        .AddParam("stage", data.CurrentStage)
        .AddParam("difficulty_level", data.Progress->Difficulty)
        .AddParam("module_ver", _event.Info().Version)
        .Send();
}

// OnLevelCompleted() calls this before it raises the sequence index and zeroes the level's
// counters; afterwards the report would carry the next number and no time, moves or shuffles.
// Unlike in CurrencyGot(), currency_count is what this level has cost.
void WaterSortAnalytics::LevelFinished() const {
    const WaterSortEventDataModel& data = _event.Data();
    Create("lo_level_finish")
        .AddParam("segment_id", _event.Segment())
        .AddParam("level_num", data.CurrentSequenceIndex)
        .AddParam("level_id", data.Progress->Id)
        .AddParam("flasks", data.Progress->FlasksCount)
        .AddParam("colors", data.Progress->ColorsCount)
        .AddParam("difficulty_level", data.Progress->Difficulty)
        .AddParam("stage", data.CurrentStage)
        .AddParam("time_1s", data.Time1S)
        .AddParam("module_ver", _event.Info().Version)
        .AddParam("currency_count", data.CurrencySpent)
        .AddParam("currency_left", data.Currency)
        .AddParam("shuffle_count", data.Shuffles)
        .Send();
}

}  // namespace vellicor::watersort
