#pragma once

#include "ui/controls/tween/JexoTweenTrack.h"

namespace vellicor::ui {

// A step as the timeline sees it. Negative times count as 0, and fewer loops than one as one.
struct TweenTimelineInput {
    bool Enabled = true;
    float Delay = 0;
    float Duration = 0;  // of one loop
    int Loops = 1;
};

struct TweenTimelineLane {
    JexoTweenMode Mode = JexoTweenMode::Append;
    std::vector<TweenTimelineInput> Steps;
    float InsertTime = 0;
    bool IsWait = false;   // always appended
    bool Skipped = false;  // disabled, or it has an issue
};

struct TweenTimelineSlot {
    bool Placed = false;  // the step will play
    float StartTime = 0, EndTime = 0;
    bool operator==(const TweenTimelineSlot&) const = default;
};

// The times of all steps. Append starts a lane where everything before it has ended, Join together with the step that
// was placed last, Insert at a fixed time. Lanes that place nothing move nothing.
struct TweenTimeline {
    std::vector<TweenTimelineSlot> Slots;  // lane after lane
    float Length = 0;

    static TweenTimeline Calculate(const std::vector<TweenTimelineLane>& lanes);
};

}  // namespace vellicor::ui
