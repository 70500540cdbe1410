/*
 * Turns the state of a preparation event into the lines on its cards. Each getter picks a text by
 * the event's mode and passes it to Fill, which puts two numbers into the mask. Nothing is cached,
 * so a card that asks again gets the current stage and step count. The object keeps only a
 * reference and must not outlive its event.
 */
#pragma once

#include <string>

#include "core/extensions/TextMask.h"
#include "liveops/events/preparation/PreparationEvent.h"

namespace vellicor::preparation {

// What the cards say about the steps of an event, ready to show.
class StepTexts {
public:
    explicit StepTexts(PreparationEvent& event) : _event(event) {}

    std::string GetTitle() const {
        if (!_event.IsCurrencyMode()) return _event.Texts().Own("widget_subtitle");
        return Fill("widget_currency_title", static_cast<int>(_event.Stage()), StepsCount());
    }

    std::string GetProgressText(int points, int target) const {
        if (_event.Mode() == LevelsMode::ScorePoints) return Fill("widget_subtitle_score_points", points, target);
        return Fill(_event.IsCurrencyMode() ? "widget_currency_description" : "widget_description", points, target);
    }

    std::string GetItemsText(int stepsDone) const {
        return Fill("widget_description_score_points", stepsDone, StepsCount());
    }

private:
    // Without a balance the count is 0, so a card drawn early shows a zero total instead of
    // following a null pointer.
    int StepsCount() const {
        const SegmentBalance* balance = _event.GetSegmentBalance();
        return balance ? static_cast<int>(balance->RewardsInfo.size()) : 0;
    }

    // The mask is fetched with Fix off because Fix runs once at the end, on the line that already
    // holds its numbers.
    std::string Fill(const char* name, int value, int target) const {
        const events::EventTexts& texts = _event.Texts();
        return texts.Fix(FillMask(texts.Own(name, {.Fix = false, .General = true}), value, target));
    }

    PreparationEvent& _event;
};

}  // namespace vellicor::preparation
