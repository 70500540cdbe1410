/*
 * Turns a position within a chapter into the numbers that a screen shows: a bar cut into sections,
 * and the currency taken so far. In Currency mode the bar counts currency and has a section for
 * each item; in the other modes it counts items, and a section ends where a piece opens. Nothing
 * is stored between calls.
 */
#include "liveops/events/bookstory/EventScreenHelper.h"

#include <algorithm>
#include <cmath>

namespace vellicor::bookstory {

namespace {

// The limits come before the cast, because casting a double outside the range of int is undefined.
int ToBarValue(double amount) {
    return amount > 0 ? static_cast<int>(std::min<double>(amount, INT32_MAX)) : 0;
}

// CurrencyInChapter is a running total that includes its own item. With a total of 300, a price of
// 100 and a progress of 0.5, the result is 200 + 50 = 250.
float CurrencyReached(EventScreenHelper::Items items, int progress, float itemProgress) {
    if (progress < 0 || items.empty()) return 0;
    if (progress >= std::ssize(items)) return float(items.back().CurrencyInChapter);
    const ProgressInfo& item = items[progress];
    return float(item.CurrencyInChapter - item.Currency) + float(item.Currency) * itemProgress;
}

}  // namespace

EventsBookStoryProgressBarData EventScreenHelper::GetProgressBarPercents(Items items, int progress, float itemProgress,
                                                                         LevelsMode mode, uint32_t currencySum) {
    if (mode == LevelsMode::Currency) {
        EventsBookStoryProgressBarData bar{ToBarValue(CurrencyReached(items, progress, itemProgress)),
                                           ToBarValue(currencySum)};
        for (const ProgressInfo& item : items) {
            bar.Percents.push_back(
                {float(item.Currency) / float(currencySum) * 100, ToBarValue(item.CurrencyInChapter)});
        }
        return bar;
    }
    EventsBookStoryProgressBarData bar{progress, static_cast<int>(items.size())};
    for (int end = 1, start = 0; end <= bar.Target; ++end) {
        // With five items, of which the second and the fifth open a piece, the sections are 40%
        // ending at 2 and 60% ending at 5. Items after the last opening get no section.
        if (!items[end - 1].OpenPiece) continue;
        bar.Percents.push_back({float(end - start) / float(bar.Target) * 100, end});
        start = end;
    }
    return bar;
}

uint32_t EventScreenHelper::GetCurrency(Items items, int progress, float itemProgress) {
    // This rounds to the nearest whole number, while the bar cuts the fraction off: 250.6 gives
    // 251 here and 250 there.
    return static_cast<uint32_t>(ToBarValue(std::nearbyint(CurrencyReached(items, progress, itemProgress))));
}

}  // namespace vellicor::bookstory
