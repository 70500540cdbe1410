#include "liveops/events/watersort/WaterSortAnalytics.h"

#include "liveops/events/watersort/WaterSortEvent.h"

namespace vellicor::watersort {

platform::TalvenorAnalytics& WaterSortAnalytics::Create(const char* name) const {
    return platform::TalvenorAnalytics::Create(name)
        .AddParam("uid", _event.EventId())
        .AddParam("lo_type", _event.Info().Name);
}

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

void WaterSortAnalytics::WidgetShow(const events::AnalyticsWord& type, int position, int amount,
                                    bool rewardedEnable) const {
    _event.Report().WidgetShow(GetWidgetAdditions(type, position, amount, rewardedEnable ? "rewarded" : nullptr));
}

void WaterSortAnalytics::WidgetAction(const events::AnalyticsWord& action, const events::AnalyticsWord& type,
                                      int position, int amount, bool clickOnRewarded) const {
    _event.Report().WidgetAction(
        action, GetWidgetAdditions(type, position, amount, clickOnRewarded ? "double_currency" : nullptr));
}

platform::EventArgs WaterSortAnalytics::GetWidgetAdditions(const events::AnalyticsWord& type, int position, int amount,
                                                           const char* boosters) const {
    using enum events::EventState;
    const bool isTimedOut = _event.Meta().FinishReason == events::FinishReason::Timeout;
    platform::EventArgs args = {{"type", type.Text},
                                {"stage", _event.Data().CurrentStage},
                                {"state", !_event.IsFinished() ? active
                                          : isTimedOut         ? time_out
                                                               : completed},
                                {"position", std::to_string(position)},
                                {"currency_count", _event.Data().Currency}};
    if (amount >= 0) args.emplace_back("value", amount);
    if (boosters) args.emplace_back("boosters", std::string(boosters));
    return args;
}

}  // namespace vellicor::watersort
