/*
 * Gathers the parameters of the preparation's reports from the event's current state. StageFinish
 * and CurrencyGot send a report themselves, while the three getters return arguments for the
 * caller to attach. GetAdditions is the common base of the stage, finish and widget parameters.
 * Nothing is cached, so the moment of the call decides which values are reported.
 */
#include "liveops/events/preparation/EventPreparationAnalytics.h"

#include "liveops/events/preparation/PreparationEvent.h"

namespace vellicor::preparation {

void EventPreparationAnalytics::StageFinish(const RewardInfo& reward) const {
    Args additions = GetAdditions();
    // Progress and index are both reported counting from one: Index 2 goes out as 3.
    additions.emplace_back("level_num", reward.EventProgressTo + 1);
    events::EventsCoreAnalytics::StageFinish(_event.Report().Meta(), _event.Segment(), reward.Index + 1,
                                             _event.Report().SecondsSinceStart(), additions);
}

void EventPreparationAnalytics::CurrencyGot(uint32_t value, const events::IncomeSource& source) const {
    Args args = {{"uid", _event.EventId()},
                 {"lo_type", _event.Info().Name},
                 {"segment_id", _event.Segment()},
                 {"value", value},
                 {"currency_count", _event.Variant().Currency},
                 {"source", source.Source},
                 {"module_ver", _event.Info().Version}};
    if (!source.Boosters.empty()) args.emplace_back("boosters", source.Boosters);
    platform::TalvenorAnalytics::SendEvent("lo_currency_got", args);
}

platform::EventArgs EventPreparationAnalytics::GetAdditions() const {
    Args args = {{"mode", std::string(_event.Gradual().IsLocked() ? "locked" : "active")}};
    if (_event.Variant().IsLevelsModeSet) args.emplace_back("lo_progress_source", _event.ProgressSourceWord());
    return args;
}

platform::EventArgs EventPreparationAnalytics::GetFinishEventAdditions() const {
    const VariantProgress& variant = _event.Variant();
    // Until a levels mode is set, even the common additions are left out.
    if (!variant.IsLevelsModeSet) return {};
    Args args = GetAdditions();
    // Outside the points mode the parameter is still sent, as 0.
    args.emplace_back("score_earned", _event.Mode() == LevelsMode::ScorePoints ? EarnedUnits() : 0);
    if (!_event.IsCurrencyMode()) return args;
    const uint32_t earned = variant.CurrencyEarnedTotal;
    args.insert(args.end(), {{"currency_earned_total", earned},
                             {"currency_left_total", variant.Currency},
                             {"currency_spent_total", earned - std::min(earned, variant.Currency)}});
    return args;
}

platform::EventArgs EventPreparationAnalytics::GetWidgetAdditions(const events::LastingWidgetReport& widget) const {
    if (!_event.IsLevelsValid()) return {};
    Args args = GetAdditions();
    args.insert(args.end(), {{"progress", EarnedUnits()},
                             {"type", widget.Type.Text},
                             {"state", _event.WidgetStateWord()},
                             {"position", std::to_string(widget.Position)},
                             {"stage", _event.Stage()}});
    // A negative value means there is none to report, whereas 0 is sent.
    if (widget.Value >= 0) args.emplace_back("value", widget.Value);
    if (!widget.Boosters.empty()) args.emplace_back("boosters", widget.Boosters);
    if (_event.IsCurrencyMode()) args.emplace_back("currency_count", _event.Variant().Currency);
    return args;
}

// The stored progress stops one unit short of the win.
int EventPreparationAnalytics::EarnedUnits() const {
    // For a goal of 10 units the stored value stays at 9, and the won flag lifts the reported one
    // to 10.
    return _event.EventProgress() + (_event.IsWon() ? 1 : 0);
}

}  // namespace vellicor::preparation
