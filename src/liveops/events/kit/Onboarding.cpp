/*
 * Walks a player through the rows of an onboarding table. On looks for a row that fits the trigger
 * and the current step, while ChangeTutorialSlide counts slides inside the tutorial step. Both end
 * in Store, which packs the step and the slide count into one value for the owner to save, and
 * then reports.
 */
#include "liveops/events/kit/Onboarding.h"

#include <fmt/format.h>

namespace vellicor::events {

OnboardingTable OnboardingTable::FiveSteps() {
    using enum OnboardingTrigger;
    return {.TotalSteps = 5,
            .TutorialStep = 4,
            .Rows = {{BannerClick, 0, 0, 1, "1a"},
                     {WidgetClick, 0, 0, 1, "1b"},
                     {DeeplinkClick, 0, 0, 1, "1d"},
                     {PromoPopupClick, 0, 0, 1, "1e"},
                     {OpenEventScreen, 1, 1, 2, "2"},
                     {StartLevel, 2, 2, 3, "3"},
                     {OpenTutorial, 3, 3, 4, "4"},
                     {CompleteLevel, 3, 4, 5, "5"},
                     {CompleteLevel, 6, UINT16_MAX, 5, "5"}}};
}

OnboardingTable OnboardingTable::SixSteps() {
    using enum OnboardingTrigger;
    return {.TotalSteps = 6,
            .TutorialStep = 3,
            .Rows = {{BannerClick, 0, 0, 1, "1.1"},
                     {WidgetClick, 0, 0, 1, "1.2"},
                     {PromoPopupClick, 0, 0, 1, "1.3"},
                     {OpenEventScreen, 1, 1, 2, "2"},
                     {OpenTutorial, 2, 2, 3, "3"},
                     {StartLevel, 0, 3, 4, "4"},
                     {CompleteLevel, 0, 4, 5, "5"},
                     {OpenEventScreen, 5, 5, 6, "6"}}};
}

bool Onboarding::On(OnboardingTrigger trigger) {
    const uint16_t step = Step();
    for (const OnboardingRow& row : _table.Rows) {
        // The first row that fits wins and ends the search, so one trigger makes at most one move.
        if (row.Trigger != trigger || step < row.First || step > row.Last) continue;
        Store(row.To, SlidesSeen(), row.Text);
        return true;
    }
    return false;
}

void Onboarding::ChangeTutorialSlide(int index) {
    // The index counts from 0. At step 4 with one slide seen, index 2 stores three slides and
    // reports "4.3", while index 0 is ignored. The upper bound keeps index + 1 within 16 bits.
    if (Step() != _table.TutorialStep || index < SlidesSeen() || index >= UINT16_MAX) return;
    Store(Step(), static_cast<uint16_t>(index + 1), fmt::format("{}.{}", Step(), index + 1));
}

void Onboarding::Store(uint16_t step, uint16_t slidesSeen, const std::string& text) {
    _owner.Save(step | uint32_t{slidesSeen} << 16);
    if (!text.empty()) _owner.Report(text, _table.TotalSteps);
}

}  // namespace vellicor::events
