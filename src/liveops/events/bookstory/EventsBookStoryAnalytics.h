/*
 * Declares the sender of the story book's reports, which is tied to one event and keeps no data of
 * its own.
 */
#pragma once

#include "liveops/events/kit/lasting/LastingEvent.h"

namespace vellicor::bookstory {

// A forward declaration is enough for the reference below, and avoids a circular include if the
// event's header needs this one.
class BookStoryEvent;

// The reports that only the story book sends, and the parameters that it adds to the common ones.
class EventsBookStoryAnalytics {
public:
    using Args = platform::EventArgs;

    explicit EventsBookStoryAnalytics(const BookStoryEvent& event) : _event(event) {}

    void ProgressChanged(int finishedChapter) const;
    void CurrencyGot(uint32_t value, const events::IncomeSource& source) const;
    void Won(const events::EventAwards::List& awards, const std::vector<events::EventsReward>& rewards) const;
    void TimedOut() const;
    void InvalidLocalizationInPackage(events::EventPackageType package, const std::string& key) const;

    Args GetAdditions() const;
    Args GetChapterAdditions() const;
    Args GetBannerAdditions() const;
    Args GetFinishEventAdditions() const;
    Args GetWidgetAdditions(const events::LastingWidgetReport& widget) const;

private:
    // These read the segment's balance without a check, so a caller must test IsLevelsValid first.
    uint32_t SpentCurrency() const;
    uint32_t EarnedCurrency() const;
    int32_t EarnedScore() const;

    // Not owned: the event has to outlive this object.
    const BookStoryEvent& _event;
};

}  // namespace vellicor::bookstory
