/*
 * Sends the reports that are particular to the story book, and builds the parameters that it adds
 * to shared ones. Every value is read from the event at the moment of the call, so it matters
 * whether a caller reports before or after it changes the progress. GetAdditions is the base that
 * the other additions extend according to the mode. Totals of currency and score are not stored:
 * they are worked out from the position and the segment's balance.
 */
#include "liveops/events/bookstory/EventsBookStoryAnalytics.h"

#include <fmt/format.h>

#include "liveops/events/bookstory/BookStoryEvent.h"

namespace vellicor::bookstory {

using events::EventsCoreAnalytics;

// ---- Reports ----

void EventsBookStoryAnalytics::ProgressChanged(int finishedChapter) const {
    // The chapter is an argument and not read from the record, because AddProgress reports before
    // it moves the position, and one move can finish several chapters.
    platform::TalvenorAnalytics::SendEvent("lo_progress", {{"uid", _event.EventId()},
                                                           {"lo_type", _event.Info().Name},
                                                           {"time_1s", _event.Report().SecondsSinceStart()},
                                                           {"segment_id", _event.Segment()},
                                                           {"chapter", finishedChapter},
                                                           {"module_ver", _event.Info().Version}});
}

// The currency_count is what the record holds at the time of the call, so it includes the value
// only if the caller has already added it. The source is a text that atoi turns into a number; a
// text that does not begin with one becomes 0.
void EventsBookStoryAnalytics::CurrencyGot(uint32_t value, const events::IncomeSource& source) const {
    platform::TalvenorAnalytics::SendEvent("lo_currency_got", {{"boosters", source.Boosters},
                                                               {"uid", _event.EventId()},
                                                               {"lo_type", _event.Info().Name},
                                                               {"module_ver", _event.Info().Version},
                                                               {"segment_id", _event.Segment()},
                                                               {"currency_count", _event.Progress().Variant().Currency},
                                                               {"value", value},
                                                               {"source", std::atoi(source.Source.c_str())}});
}

void EventsBookStoryAnalytics::Won(const events::EventAwards::List& awards,
                                   const std::vector<events::EventsReward>& rewards) const {
    const events::EventReporter& report = _event.Report();
    // Each award is sent as a claim of its own, while the rewards below share a single one.
    // Complete has moved the position to the last item by now, so the chapter in these claims is
    // the final one.
    for (const events::MasterConfigEventAward& award : awards) {
        EventsCoreAnalytics::RewardClaim(report.Meta(), _event.Segment(), report.SecondsSinceStart(),
                                         EventsCoreAnalytics::ClaimedOf(award.AwardId), GetChapterAdditions());
    }
    // Without this test a book that has no rewards to give would still report an empty claim.
    if (!rewards.empty()) report.RewardClaim(EventsCoreAnalytics::ClaimedOf(std::nullopt, rewards));
    report.Finish(events::EventFinishReason::win);
}

void EventsBookStoryAnalytics::TimedOut() const {
    // A book can run out without ever having a valid balance. Segment and stage are then sent as
    // 0, because there is nothing to read them from.
    const bool hasBalance = _event.IsLevelsValid();
    EventsCoreAnalytics::EventFinish(
        _event.Report().Meta(), hasBalance ? _event.Segment() : 0, _event.IsSkipped() ? "skipped" : "time",
        hasBalance ? _event.Progress().Variant().CurrentStage : 0, GetFinishEventAdditions());
}

void EventsBookStoryAnalytics::InvalidLocalizationInPackage(events::EventPackageType package,
                                                            const std::string& key) const {
    // If the event has no such package, the id of a default one is used, so the failure is still
    // reported.
    const uint32_t packageId = _event.Package(package).value_or(events::MasterConfigEventPackage{}).PackageId;
    _event.Info().ReportFailure(fmt::format("package_{}_{}", EnumName(package), packageId),
                                events::ExceptionReason::invalid_value, "EventsBookStoryData",
                                fmt::format("event_id:{}. error: no_localization_key {}", _event.EventId(), key));
}

// ---- Additions ----

platform::EventArgs EventsBookStoryAnalytics::GetAdditions() const {
    // The source of progress depends on the mode, so it is left out until the record has a mode
    // stored. The additions built on this one then lack it too.
    if (!_event.Progress().Variant().Has(BookStoryEventDataFlags::IsLevelsModeSet)) return {};
    return {{"lo_progress_source", _event.ProgressSourceWord()}};
}

platform::EventArgs EventsBookStoryAnalytics::GetChapterAdditions() const {
    Args args = GetAdditions();
    // SetEventProgress narrows the chapter to a uint8_t; as an int it cannot be taken for a
    // character.
    args.emplace_back("chapter", int{_event.Progress().Variant().CurrentChapter});
    return args;
}

platform::EventArgs EventsBookStoryAnalytics::GetBannerAdditions() const {
    Args args = GetAdditions();
    args.emplace_back("mode", std::string(_event.Gradual().IsLocked() ? "locked" : "active"));
    return args;
}

platform::EventArgs EventsBookStoryAnalytics::GetFinishEventAdditions() const {
    Args args = GetAdditions();
    // The totals below need the balance, so without a valid one only the common additions are
    // sent.
    if (!_event.IsLevelsValid()) return args;
    if (_event.Mode() == LevelsMode::ScorePoints) args.emplace_back("score_earned", EarnedScore());
    if (_event.Mode() != LevelsMode::Currency) return args;
    args.emplace_back("currency_left_total", _event.Progress().Variant().Currency);
    args.emplace_back("currency_spent_total", SpentCurrency());
    args.emplace_back("currency_earned_total", EarnedCurrency());
    return args;
}

platform::EventArgs EventsBookStoryAnalytics::GetWidgetAdditions(const events::LastingWidgetReport& widget) const {
    const EventProgressVariantModel& variant = _event.Progress().Variant();
    // Score is counted only with a valid balance; otherwise the progress falls back to the index
    // of the current item.
    const bool countsScore = _event.Mode() == LevelsMode::ScorePoints && _event.IsLevelsValid();
    Args args = GetAdditions();
    args.insert(args.end(), {{"progress", countsScore ? EarnedScore() : _event.Progress().EventProgress()},
                             {"type", widget.Type.Text},
                             {"state", _event.WidgetStateWord()},
                             {"stage", variant.CurrentStage},
                             {"position", std::to_string(widget.Position)}});
    if (!widget.Boosters.empty()) args.emplace_back("boosters", widget.Boosters);
    // In Currency mode the value is the total earned, and the widget's own value is ignored. In
    // the other modes a negative widget value means that there is none, and the parameter is left
    // out.
    if (_event.Mode() == LevelsMode::Currency) {
        args.emplace_back("currency_count", variant.Currency);
        if (_event.IsLevelsValid()) args.emplace_back("value", EarnedCurrency());
    } else if (widget.Value >= 0) {
        args.emplace_back("value", widget.Value);
    }
    return args;
}

uint32_t EventsBookStoryAnalytics::SpentCurrency() const {
    const ProgressController& progress = _event.Progress();
    return _event.GetSegmentBalance()->GetSpentCurrency(progress.EventProgress(), progress.Variant().ItemProgress);
}

uint32_t EventsBookStoryAnalytics::EarnedCurrency() const {
    // What was earned is what was spent plus what is left, less what the player began with: 120
    // spent, 30 left and a start of 50 give 100. The sum is signed and 64 bits wide, so that a
    // start above the other two gives a negative number, which the clamp turns into 0, and does
    // not wrap round.
    const int64_t earned = int64_t{SpentCurrency()} + _event.Progress().Variant().Currency -
                           _event.GetSegmentBalance()->CurrencyStartValue();
    return static_cast<uint32_t>(std::clamp<int64_t>(earned, 0, UINT32_MAX));
}

// There is no store of unspent points, so the position and the part of the current item are
// enough. Points beyond the last item do not show up here.
int32_t EventsBookStoryAnalytics::EarnedScore() const {
    const ProgressController& progress = _event.Progress();
    return _event.GetSegmentBalance()->GetEarnedPoints(progress.EventProgress(), progress.Variant().ItemProgress);
}

}  // namespace vellicor::bookstory
