/*
 * Builds the team goal's own reports and sends them. Each public method starts a report with
 * Create, which stamps it with the event's id and type name, adds its own values and hands it to
 * Send. The values are read from the event's record at the moment of the call, so a report must go
 * out while the record still describes what it is about. The class stores nothing but a reference
 * to the event.
 */
#include "liveops/events/teamgoal/TeamGoalAnalytics.h"

#include <fmt/format.h>

#include "liveops/events/teamgoal/TeamGoalEvent.h"

namespace vellicor::teamgoal {

platform::TalvenorAnalytics& TeamGoalAnalytics::Create(const char* name) const {
    return platform::TalvenorAnalytics::Create(name)
        .AddParam("uid", _event.EventId())
        .AddParam("lo_type", _event.Info().Name);
}

// The module version is added here, after the caller's values, so no public method has to remember
// it.
void TeamGoalAnalytics::Send(platform::TalvenorAnalytics& report) const {
    report.AddParam("module_ver", _event.Info().Version).Send();
}

// The one size fills both places of the mask, as fields are square: a FieldSize of 5 gives "5x5".
// The record must already hold a field.
std::string TeamGoalAnalytics::Difficulty() const {
    return fmt::format("{0}x{0}", _event.Data().Progress->FieldSize);
}

// Completion is tested first, so an event that has finished with its goal met counts as
// "finish_complete". Only one that finished without it is a "finish_timeout".
std::string TeamGoalAnalytics::GetEventStateString() const {
    return _event.IsComplete() ? "finish_complete" : _event.IsFinished() ? "finish_timeout" : "active";
}

// The currency_count is the balance as it stands now, so whether it already includes the value
// depends on when the caller reports.
void TeamGoalAnalytics::CurrencyGot(uint32_t value, const std::string& source) const {
    Send(Create("lo_currency_got")
             .AddParam("segment", _event.Segment())
             .AddParam("value", value)
             .AddParam("currency_count", _event.Data().Currency)
             .AddParam("source", source));
}

// The player is sent as "user" and other members by number. The place joins the field's id with
// the cell: field 12, x 3, y 4 gives "12:3:4".
void TeamGoalAnalytics::ProgressChanged(uint32_t memberId, Cell cell, bool isJewel) const {
    const TeamGoalEventLevelProgressDataModel& field = *_event.Data().Progress;
    Send(Create("lo_progress")
             .AddParam("object", memberId == PlayerId ? "user" : std::to_string(memberId))
             .AddParam("count", _event.Data().Currency)
             .AddParam("place", fmt::format("{}:{}:{}", field.Id, cell.x, cell.y))
             .AddParam("is_jewel", isJewel ? 1 : 0)
             .AddParam("progress", field.OpenedCellsCount)
             .AddParam("progress_jewel", field.OpenedCellsWithJewelsCount)
             .AddParam("difficulty", Difficulty())
             .AddParam("segment", _event.Segment())
             .AddParam("target", field.CellsWithJewels)
             .AddParam("state", GetEventStateString()));
}

// The sequence and stage indexes are sent as stored, while StageFinished adds one to the stage.
void TeamGoalAnalytics::LevelStarted() const {
    const TeamGoalEventDataModel& data = _event.Data();
    Send(Create("lo_level_start")
             .AddParam("level_num", data.CurrentSequenceIndex)
             .AddParam("level_id", data.Progress->Id)
             .AddParam("segment_id", _event.Segment())
             .AddParam("stage", data.CurrentStageIndex)
             .AddParam("difficulty_level", Difficulty()));
}

// Reads the field's id from the record, so it must be called before the next field is laid out
// there.
void TeamGoalAnalytics::LevelFinished() const {
    const TeamGoalEventDataModel& data = _event.Data();
    Send(Create("lo_level_finish")
             .AddParam("time_1s", data.Time1S)
             .AddParam("level_num", data.CurrentSequenceIndex)
             .AddParam("level_id", data.Progress->Id)
             .AddParam("boosters", "")
             .AddParam("segment_id", _event.Segment())
             .AddParam("stage", data.CurrentStageIndex)
             .AddParam("difficulty_level", Difficulty()));
}

// An index of 0 is reported as stage 1. Call it before the index moves on, or the report names the
// following stage.
void TeamGoalAnalytics::StageFinished() const {
    Send(Create("lo_stage_finish")
             .AddParam("segment_id", _event.Segment())
             .AddParam("stage", _event.Data().CurrentStageIndex + 1)
             .AddParam("time_1s", _event.Report().SecondsSinceStart()));
}

}  // namespace vellicor::teamgoal
