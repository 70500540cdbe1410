#pragma once

#include <span>
#include <vector>

#include "liveops/events/bookstory/records/BookStoryBalance.h"

namespace vellicor::bookstory {

// The bar of one page: a section for each piece of the picture.
struct EventsBookStoryProgressBarData {
    struct Section {
        float Percent = 0;  // of the bar's length
        int Value = 0;      // of the progress at its end
    };

    int Progress = 0, Target = 0;  // in items, or in currency
    std::vector<Section> Percents;
};

// These take the items of one chapter, and the index of the current one among them.
struct EventScreenHelper {
    using Items = std::span<const ProgressInfo>;

    static EventsBookStoryProgressBarData GetProgressBarPercents(Items items, int progress, float itemProgress,
                                                                 LevelsMode mode, uint32_t currencySum);
    static uint32_t GetCurrency(Items items, int progress, float itemProgress);  // that the chapter has taken so far
};

}  // namespace vellicor::bookstory
