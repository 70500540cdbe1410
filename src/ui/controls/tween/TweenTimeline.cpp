/*
 * Works out when each step starts and ends in one pass over the lanes. Two values carry over
 * between lanes: the length so far, and the start of the last step that plays. Within a lane, a
 * cursor runs from step to step.
 */
#include "ui/controls/tween/TweenTimeline.h"

namespace vellicor::ui {

namespace {

float SlotDuration(const TweenTimelineInput& step) {
    return std::max(step.Duration, 0.f) * static_cast<float>(std::max(step.Loops, 1));
}

float DeriveStart(const TweenTimelineLane& lane, float length, std::optional<float> anchor) {
    if (lane.IsWait) return length;
    if (lane.Mode == JexoTweenMode::Insert) return std::max(lane.InsertTime, 0.f);
    return lane.Mode == JexoTweenMode::Join ? anchor.value_or(length) : length;
}

}  // namespace

TweenTimeline TweenTimeline::Calculate(const std::vector<TweenTimelineLane>& lanes) {
    TweenTimeline timeline;
    std::optional<float> anchor;
    for (const TweenTimelineLane& lane : lanes) {
        float cursor = DeriveStart(lane, timeline.Length, anchor);
        bool hasPlaced = false;
        for (const TweenTimelineInput& step : lane.Steps) {
            float start = cursor + std::max(step.Delay, 0.f);
            cursor = start + SlotDuration(step);
            bool plays = step.Enabled && !lane.Skipped;
            timeline.Slots.push_back({plays, start, cursor});
            if (plays) anchor = start;
            hasPlaced |= plays;
        }
        // A step that won't play still moves the cursor: in a lane from 0, a playing step of 0.5
        // and then a disabled one of 0.3 give a length of 0.8.
        if (hasPlaced) timeline.Length = std::max(timeline.Length, cursor);
    }
    return timeline;
}

}  // namespace vellicor::ui
